package game.shell;

/** Holds the soft keyboard. */
final class GameActivity {
    static boolean isKeyboardOpen;

    static void showKeyboard(boolean visible) {
        GameHelper.answer(0);
        isKeyboardOpen = visible;
    }

    static int IsIMEEnable() { return GameHelper.answer(isKeyboardOpen ? 1 : 0); }
}
