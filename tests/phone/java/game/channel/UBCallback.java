package game.channel;

import android.content.Intent;

/** What the SDK tells the game, from any thread. */
final class UBCallback {
    static native void init();
    static native void loginSuccess(UBUser user);
    static native void loginFailed(String reason);
    static native void logout();
    static native void paySuccess(UBPayResult result);
    static native void payPending(UBPayResult result);
    static native void payFailed(String reason);
    static native void exit(byte flag);
    static native void extFunc(int event, Intent result);
}
