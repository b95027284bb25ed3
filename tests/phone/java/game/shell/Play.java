package game.shell;

/** Plays the game's library to the login, types a name there, and saves the picture. */
final class Play {
    private static final int WIDTH = 1136, HEIGHT = 640;

    private static final int PATIENCE = 300;  // taps

    // Where the login has the field for the name, and a check box.
    private static final int NAME_X = 960, NAME_Y = 180, CHECK_X = 830, CHECK_Y = 290;

    // Of the test's own library.
    private static native void makeSurface(int width, int height);
    private static native void loseSurface();
    private static native void savePicture(String file);

    public static void main(String[] arguments) throws Exception {
        launch(arguments);
        type(NAME_X, NAME_Y, "旅 🙂 a");
        frames(2);
        check(GameView.contentText().equals("旅 🙂 a"), "what was typed");
        tap(CHECK_X, CHECK_Y);  // no caret blinks in the name then

        GameView.pause();
        frames(2);
        loseSurface();
        check(GameView.surfaceCreated(WIDTH, HEIGHT), "the new surface");
        GameView.resume();
        frames(100);  // for what the server still has to tell
        end(arguments);
    }

    /** The arguments are the game's library, the one of the surface, the app's package, a folder and a picture. */
    static void launch(String[] arguments) {
        System.load(arguments[0]);
        System.load(arguments[1]);
        makeSurface(WIDTH, HEIGHT);
        check(GameView.start(arguments[2], arguments[3]), "resources");
        check(GameView.surfaceCreated(WIDTH, HEIGHT), "launch");
    }

    static void end(String[] arguments) {
        savePicture(arguments[4]);
        GameHelper.CallNativeFunction(3, "");
        check(!GameView.frame(), "the end");
    }

    /** Waits for the line of text at this place. */
    static void type(float x, float y, String text) throws InterruptedException {
        for (int i = 0; i < PATIENCE && !GameActivity.isKeyboardOpen; i++)
            tap(x, y);
        check(GameActivity.isKeyboardOpen, "a line to type in");
        GameView.insertText(text);
    }

    /** Taps until the game has played this sound. */
    static void tapUntilHeard(float x, float y, String sound) throws InterruptedException {
        for (int i = 0; i < PATIENCE; i++) {
            tap(x, y);
            if (GameHelper.takeNotes().contains(sound))
                return;
        }
        check(false, sound);
    }

    static void check(boolean holds, String what) {
        if (!holds)
            throw new AssertionError(what);
    }

    static void tap(float x, float y) throws InterruptedException {
        GameView.touch(0, 0, x, y);
        GameView.touch(2, 0, x, y);
        frames(20);  // so that he sees what it has done
    }

    static void frames(int count) throws InterruptedException {
        for (int i = 0; i < count; i++) {
            check(GameView.frame(), "a frame");
            Thread.sleep((long) (GameView.frameInterval() * 1000));
        }
    }
}
