package game.shell;

import java.io.DataInputStream;
import java.io.FileInputStream;
import java.io.IOException;
import java.lang.management.ManagementFactory;
import java.util.HashMap;
import java.util.Map;
import java.util.regex.Matcher;
import java.util.regex.Pattern;
import javax.management.ObjectName;

/** A phone that notes what the game has it do, and keeps secrets in memory. */
public final class GameHelper {
    static native String CallNativeFunction(int code, String text);
    static native void beginencodepcm(String path);
    static native int encodepcm(short[] samples, int count);
    static native void endencodepcm();
    static native int decode(byte[] data, short[] samples, int length);

    // For tests alone.

    private static boolean isBroken;
    private static final StringBuilder notes = new StringBuilder();
    /** Whether every call fails from now on. */
    static void setBroken(boolean broken) { isBroken = broken; }

    private static String storage = "storage";
    static void setStorage(String path) { storage = path; }

    static String takeNotes() {
        String taken = notes.toString();
        notes.setLength(0);
        return taken;
    }

    /** How many objects native code keeps alive, as the dump of all threads tells. */
    static int countReferences() throws Exception {
        Object dump = ManagementFactory.getPlatformMBeanServer().invoke(
            new ObjectName("com.sun.management:type=DiagnosticCommand"), "threadPrint",
            new Object[] {new String[0]}, new String[] {String[].class.getName()});
        Matcher count = Pattern.compile("JNI global refs: (\\d+)").matcher((String) dump);
        return count.find() ? Integer.parseInt(count.group(1)) : -1;
    }

    public static <T> T answer(T result) {
        if (isBroken)
            throw new IllegalStateException("broken");
        return result;
    }

    public static void note(String what) { notes.append(answer(what)).append('\n'); }

    // What a phone does.

    private static final Map<String, String> secrets = new HashMap<>();

    private static final int MAY_RECORD = 26;

    static String CallJavaFunction(String text, int code) {
        return answer(code == MAY_RECORD ? "1" : code + " " + text);
    }
    static String getExternalStoragePath() { return answer(storage); }
    static int GetCurNetType() { return answer(1); }

    static String getLocalMacAddress() { return answer("local mac"); }
    static String getMyDeviceModel() { return answer("model"); }
    static String getDeviceOSVersion() { return answer("os"); }
    static String getDeviceIMEI() { return answer("imei"); }
    static String getDeviceMacAddress() { return answer("mac"); }
    static String getDeviceChannelCode() { return answer("channel code"); }
    static String getDeviceProviderName() { return answer("provider"); }
    static String getDeviceCpuInfo() { return answer("cpu"); }
    static String getDeviceTotalMemory() { return answer("memory"); }
    static String getDeviceWeithAndHeight() { return answer(null); }

    static String getSecret(String key) { return answer(secrets.get(key)); }
    static boolean putSecret(String key, String text) {
        answer(secrets.put(key, text));
        return true;
    }

    static void playMusic(String path, boolean loop) { note("music " + path + " " + loop); }
    static void stopMusic() { note("stop music"); }
    static void pauseMusic() { note("pause music"); }
    static void resumeMusic() { note("resume music"); }
    static void setMusicVolume(float volume) { note("music volume " + volume); }
    static int playEffect(String path, boolean loop) {
        note("effect " + path + " " + loop);
        return 5;
    }
    static void stopEffect(int id) { note("stop effect " + id); }
    static void stopAllEffects() { note("stop effects"); }
    static void pauseAllEffects() { note("pause effects"); }
    static void resumeAllEffects() { note("resume effects"); }
    static void setEffectsVolume(float volume) { note("effects volume " + volume); }
    static void endSound() { note("end sound"); }

    static void Vibrator(int value) { note("vibrate " + value); }
    static void openURL(String url) { note("open " + url); }

    // Voice messages: a second of a tone in place of a microphone.

    static void StartRecord() {
        short[] samples = new short[500];
        beginencodepcm(getExternalStoragePath() + "/audiorecordtest.spx");
        for (int i = 0; i < 16; i++) {
            for (int k = 0; k < samples.length; k++)
                samples[k] = (short) (8000 * Math.sin((i * 500 + k) * 0.35));
            encodepcm(samples, samples.length);
        }
        encodepcm(samples, 0);
        encodepcm(samples, -1);
    }

    static void StopRecord() { endencodepcm(); }

    static void PlaySpxSound(String path) throws IOException {
        int frames = 0;
        long loudness = 0;
        short[] samples = new short[160];
        try (DataInputStream file = new DataInputStream(new FileInputStream(path))) {
            for (; file.available() > 0; frames++) {
                byte[] frame = new byte[Integer.reverseBytes(file.readInt())];
                file.readFully(frame);
                if (decode(frame, samples, frame.length) != 160)
                    throw new IOException("a short frame");
                for (short sample : samples)
                    loudness += Math.abs(sample);
            }
        }
        note(frames + " frames, " + (loudness > frames * 160L * 100 ? "heard" : "silent"));
    }
}
