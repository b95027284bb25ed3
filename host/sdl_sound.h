// Sound through SDL_mixer. Without a device everything stays silent.
#pragma once

#include <SDL_mixer.h>

#include <map>
#include <memory>
#include <vector>

#include "platform/files.h"
#include "platform/sound.h"

namespace host {

class SdlSound : public platform::Sound {
public:
    // An unheard one plays to no device, for runs that nobody listens to.
    explicit SdlSound(bool heard);
    ~SdlSound() override;

    void playMusic(const std::string& file, bool loop) override;
    void stopMusic() override;
    void pauseMusic() override;
    void resumeMusic() override;
    void setMusicVolume(float volume) override;

    int playEffect(const std::string& file, bool loop) override;
    void stopEffect(int id) override;
    void preloadEffect(const std::string& file) override;
    void unloadEffect(const std::string& file) override;
    void stopAllEffects() override;
    void pauseAllEffects() override;
    void resumeAllEffects() override;
    void setEffectsVolume(float volume) override;

    void end() override;

private:
    template <auto Free>
    struct Freeing {
        template <class T>
        void operator()(T* sound) const
        {
            Free(sound);
        }
    };
    using Music = std::unique_ptr<Mix_Music, Freeing<Mix_FreeMusic>>;
    using Effect = std::unique_ptr<Mix_Chunk, Freeing<Mix_FreeChunk>>;

    Mix_Chunk* effect(const std::string& file);

    bool open_ = false;
    std::optional<platform::files::Bytes> musicFile_;  // read while it plays
    Music music_;
    std::map<std::string, Effect> effects_;  // null for files that are no sound
    std::vector<int> playing_;               // the number of the last effect of each channel
    int lastEffect_ = 0;
};

}  // namespace host
