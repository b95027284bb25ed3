/*
 * Checks the desktop's sound output and its shell against real files in a temporary folder. The
 * sound test plays a generated wave and counts SDL_mixer's active channels, and the shell test
 * looks at which folders are emptied.
 */
#include "host/desktop_shell.h"
#include "host/sdl_sound.h"
#include "platform/files.h"
#include "tests/support/temp_folder.h"

namespace {

// A tenth of a second of silence.
std::string wave()
{
    constexpr uint32_t kRate = 8000, kSamples = kRate / 10;
    const auto number = [](uint32_t value, int bytes) {
        // Copies the lowest bytes first on a little-endian machine, which is the order a WAV file
        // needs.
        return std::string(reinterpret_cast<const char*>(&value), bytes);
    };
    // One channel of 8 bits at 8000 Hz makes 800 samples 800 bytes, so the RIFF size is 36 + 800 =
    // 836. Unsigned 8-bit samples rest at 0x80, hence the fill value.
    return "RIFF" + number(36 + kSamples, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
           number(kRate, 4) + number(kRate, 4) + number(1, 2) + number(8, 2) + "data" + number(kSamples, 4) +
           std::string(kSamples, '\x80');
}

TEST(SdlSound, PlaysWhatIsASoundAndStaysSilentElse)
{
    const TempFolder folder;
    const std::string step = folder.write("step.wav", wave());
    const std::string broken = folder.write("broken.wav", "RIFF");
    host::SdlSound sound(false);
    EXPECT_EQ(sound.playEffect(broken, false), 0);
    EXPECT_EQ(sound.playEffect(folder.path() + "missing.wav", false), 0);
    const int first = sound.playEffect(step, true);
    const int second = sound.playEffect(step, true);
    EXPECT_TRUE(first && second && first != second);
    EXPECT_EQ(Mix_Playing(-1), 2);
    sound.stopEffect(first);
    // 0 is what a failed playEffect() returns, so stopping it must leave the second effect
    // playing.
    sound.stopEffect(0);
    EXPECT_EQ(Mix_Playing(-1), 1);

    sound.playMusic(step, true);
    EXPECT_TRUE(Mix_PlayingMusic());
    // A file that can't be played still ends the music before it.
    sound.playMusic(broken, true);
    EXPECT_FALSE(Mix_PlayingMusic());
    sound.setMusicVolume(1.2f);
    EXPECT_EQ(sound.musicVolume(), 1);
    sound.end();
    EXPECT_EQ(sound.playEffect(step, false), 0);
}

TEST(DesktopShell, ClearsOnlyFoldersOfTheGame)
{
    const TempFolder folder;
    folder.write("data/morel/ui/old.png", "old");
    folder.write("other/keep.txt", "keep");
    platform::files::setWritablePath(folder.path() + "data/");
    host::DesktopShell shell;
    shell.call(12, folder.path() + "data/morel/");
    shell.call(12, folder.path() + "other/");
    // This path begins with the writable folder but leads out of it, so comparing the beginnings
    // of the paths wouldn't be enough.
    shell.call(12, folder.path() + "data/../other/");
    EXPECT_TRUE(std::filesystem::is_empty(folder.path() + "data/morel"));
    EXPECT_EQ(folder.read("other/keep.txt"), "keep");
    EXPECT_EQ(shell.externalStoragePath(), folder.path() + "data/storage");
}

}  // namespace
