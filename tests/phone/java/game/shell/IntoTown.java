package game.shell;

/** Plays the game's library from the launch into the town: registers, logs in, and takes the first role. */
final class IntoTown {
    public static void main(String[] arguments) throws Exception {
        Play.launch(arguments);
        Play.tapUntilHeard(1052, 290, "press.wav");  // "Register"
        Play.frames(30);
        Play.type(975, 180, "mei");
        Play.tap(975, 238);
        GameView.insertText("paper-lantern");
        Play.tapUntilHeard(954, 320, "press.wav");
        Play.frames(60);
        Play.tapUntilHeard(954, 356, "chime.wav");  // "Log in"
        Play.tapUntilHeard(952, 580, "stop music");  // "Enter"
        Play.frames(300);
        Play.end(arguments);
    }
}
