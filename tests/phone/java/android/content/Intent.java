package android.content;

import java.util.TreeMap;

/** As much of a phone's class as the game uses. */
public class Intent {
    private final TreeMap<String, Object> extras = new TreeMap<>();

    public Intent putExtra(String key, String value) { return put(key, value); }
    public Intent putExtra(String key, int value) { return put(key, value); }
    public Intent putExtra(String key, long value) { return put(key, value); }
    public Intent putExtra(String key, boolean value) { return put(key, value); }

    public String getStringExtra(String key) { return get(key, null); }
    public int getIntExtra(String key, int other) { return get(key, other); }
    public long getLongExtra(String key, long other) { return get(key, other); }
    public boolean getBooleanExtra(String key, boolean other) { return get(key, other); }

    private Intent put(String key, Object value) {
        extras.put(key, value);
        return this;
    }

    @SuppressWarnings("unchecked")
    private <T> T get(String key, T other) {
        return (T) extras.getOrDefault(key, other);
    }

    @Override
    public String toString() { return extras.toString(); }
}
