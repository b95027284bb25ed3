package game.channel;

import android.content.Intent;
import game.shell.GameHelper;

/** A channel that lets everybody in and answers from a thread of its own. */
public final class UBProxy {
    private static final UBProxy INSTANCE = new UBProxy();

    static UBProxy getInstance() {
        GameHelper.note("getInstance");
        return INSTANCE;
    }

    /** What the channel does when the app starts. */
    static void start() { answer(UBCallback::init); }

    void setUserActionListener() { GameHelper.note("setUserActionListener"); }

    void login() { answer(() -> UBCallback.loginSuccess(new UBUser("旅人 🙂"))); }

    void logout() {
        answer(() -> {
            UBCallback.loginSuccess(null);
            UBCallback.loginFailed(null);
            UBCallback.loginFailed("no 🙂");
            UBCallback.logout();
        });
    }

    void pay(String id, String name, int order, int price, String extra, Intent intent) {
        GameHelper.note(id + " " + name + " " + order + " " + price + " " + extra + " " + intent);
        answer(() -> {
            UBCallback.payPending(new UBPayResult("order"));
            UBCallback.paySuccess(new UBPayResult("order"));
            UBCallback.payFailed(null);
        });
    }

    void exit() { answer(() -> UBCallback.exit((byte) -1)); }

    void destroy() { GameHelper.note("destroy"); }

    String getPayChannel() { return GameHelper.answer("channel"); }

    int getOperatorCode() { return GameHelper.answer(7); }

    void extFunc(int event, Intent intent) {
        GameHelper.note(event + " " + intent);
        answer(() -> UBCallback.extFunc(event, intent));
    }

    private static void answer(Runnable action) {
        Thread thread = new Thread(action);
        thread.start();
        try {
            thread.join();
        } catch (InterruptedException e) {
            throw new IllegalStateException(e);
        }
    }
}
