// Music and sound effects. Files are names for platform/files.h; a missing one is silent.
#pragma once

#include <string>

namespace platform {

// Volumes above 1 are taken as 1.
class Sound {
public:
    virtual ~Sound() = default;
    virtual void playMusic(const std::string& /*file*/, bool /*loop*/) {}
    virtual void stopMusic() {}
    virtual void pauseMusic() {}
    virtual void resumeMusic() {}
    virtual void setMusicVolume(float volume) { musicVolume_ = volume; }
    float musicVolume() const { return musicVolume_; }

    // Gives a number that stops it, 0 when it doesn't play.
    virtual int playEffect(const std::string& /*file*/, bool /*loop*/ = false) { return 0; }
    virtual void stopEffect(int /*id*/) {}
    // Hints: an effect is loaded anyway when it is first played.
    virtual void preloadEffect(const std::string& /*file*/) {}
    virtual void unloadEffect(const std::string& /*file*/) {}
    virtual void stopAllEffects() {}
    virtual void pauseAllEffects() {}
    virtual void resumeAllEffects() {}
    virtual void setEffectsVolume(float volume) { effectsVolume_ = volume; }
    float effectsVolume() const { return effectsVolume_; }

    // Stops everything and frees the device.
    virtual void end() {}

private:
    float musicVolume_ = 1;
    float effectsVolume_ = 1;
};

// Silent until a real one is set; null makes it silent again.
void setSound(Sound* sound);
Sound& sound();

}  // namespace platform
