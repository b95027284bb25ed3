/*
 * Plays one piece of music and up to 32 effects at a time through SDL_mixer. Effects are loaded
 * once, kept by file name and played on whichever channel is free; playing_ ties the number given
 * to the caller to that channel. When the audio device didn't open, open_ stays false and nothing
 * is loaded or played. end() gives everything back and may be called more than once.
 */
#include "host/sdl_sound.h"

#include <SDL.h>

#include <algorithm>
#include <utility>

#include "platform/log.h"

namespace host {

namespace {

constexpr int kChannels = 32;

int mixVolume(float volume)
{
    // Half volume gives 64 of MIX_MAX_VOLUME's 128. Callers clamp to 0..1 first.
    return static_cast<int>(volume * MIX_MAX_VOLUME);
}

}  // namespace

SdlSound::SdlSound(bool heard) : playing_(kChannels)
{
    if (!heard)
        SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
    open_ = Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 2048) == 0;
    if (open_)
        Mix_AllocateChannels(kChannels);
    else
        platform::log(std::string("No sound: ") + Mix_GetError());
}

SdlSound::~SdlSound()
{
    end();
}

void SdlSound::playMusic(const std::string& file, bool loop)
{
    // The old music reads from the bytes in musicFile_, so it must be gone before they are
    // replaced.
    stopMusic();
    musicFile_ = platform::files::read(file);
    if (!open_ || !musicFile_)
        return;
    music_.reset(
        Mix_LoadMUS_RW(SDL_RWFromConstMem(musicFile_->data(), static_cast<int>(musicFile_->size())), 1));
    if (music_)
        Mix_PlayMusic(music_.get(), loop ? -1 : 1);
}

void SdlSound::stopMusic()
{
    music_.reset();  // stops it
    musicFile_.reset();
}

void SdlSound::pauseMusic()
{
    Mix_PauseMusic();
}

void SdlSound::resumeMusic()
{
    Mix_ResumeMusic();
}

void SdlSound::setMusicVolume(float volume)
{
    Sound::setMusicVolume(std::clamp(volume, 0.0f, 1.0f));
    Mix_VolumeMusic(mixVolume(musicVolume()));
}

int SdlSound::playEffect(const std::string& file, bool loop)
{
    Mix_Chunk* sound = open_ ? effect(file) : nullptr;
    const int channel = sound ? Mix_PlayChannel(-1, sound, loop ? -1 : 0) : -1;
    // No sound, or no free channel. 0 is never the number of an effect, as the count starts at 1.
    if (channel < 0)
        return 0;
    return playing_[channel] = ++lastEffect_;
}

void SdlSound::stopEffect(int id)
{
    const auto channel = std::ranges::find(playing_, id);
    // Channels not used yet hold 0, so an id of 0 must not match them. An effect whose channel has
    // since been given to another is no longer found, and the newer one plays on.
    if (id && channel != playing_.end())
        Mix_HaltChannel(static_cast<int>(channel - playing_.begin()));
}

void SdlSound::preloadEffect(const std::string& file)
{
    if (open_)
        effect(file);
}

void SdlSound::unloadEffect(const std::string& file)
{
    const auto known = effects_.find(file);
    if (known == effects_.end())
        return;
    for (int channel = 0; channel < std::ssize(playing_); ++channel) {
        if (Mix_Playing(channel) && Mix_GetChunk(channel) == known->second.get())
            return;  // somebody else still wants it
    }
    effects_.erase(known);
}

void SdlSound::stopAllEffects()
{
    if (open_)
        Mix_HaltChannel(-1);
}

void SdlSound::pauseAllEffects()
{
    Mix_Pause(-1);
}

void SdlSound::resumeAllEffects()
{
    Mix_Resume(-1);
}

void SdlSound::setEffectsVolume(float volume)
{
    Sound::setEffectsVolume(std::clamp(volume, 0.0f, 1.0f));
    Mix_Volume(-1, mixVolume(effectsVolume()));
}

void SdlSound::end()
{
    // The destructor calls this again after an explicit end(), and the second call must do
    // nothing.
    if (!std::exchange(open_, false))
        return;
    stopMusic();
    Mix_HaltChannel(-1);
    // Chunks are freed while the mixer is still open, not later with the members.
    effects_.clear();
    Mix_CloseAudio();
    Mix_Quit();
}

Mix_Chunk* SdlSound::effect(const std::string& file)
{
    // The entry is made before loading, so a file that fails stays known as null and isn't read
    // again until it is unloaded. The chunk has its own decoded samples, so `content` may go,
    // unlike the bytes of music.
    const auto [known, isNew] = effects_.try_emplace(file);
    if (!isNew)
        return known->second.get();
    if (const auto content = platform::files::read(file))
        known->second.reset(
            Mix_LoadWAV_RW(SDL_RWFromConstMem(content->data(), static_cast<int>(content->size())), 1));
    return known->second.get();
}

}  // namespace host
