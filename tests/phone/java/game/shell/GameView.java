package game.shell;

/** What a GL surface tells the game, on the surface's thread. */
final class GameView {
    static native boolean start(String appPackage, String folder);
    static native boolean surfaceCreated(int width, int height);
    static native boolean frame();
    static native double frameInterval();
    static native void touches(int phase, int[] ids, float[] x, float[] y);
    static native void backKey();
    static native void menuKey();
    static native void insertText(String line);
    static native void deleteBackward();
    static native String contentText();
    static native void pause();
    static native void resume();

    /** What one finger does. */
    static void touch(int phase, int finger, float x, float y) {
        touches(phase, new int[] {finger}, new float[] {x}, new float[] {y});
    }
}
