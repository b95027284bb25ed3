#include "platform/jni/services.h"

#include <algorithm>
#include <map>

#include "platform/files.h"
#include "platform/jni/names.h"
#include "platform/secret_store.h"
#include "platform/shell.h"
#include "platform/sound.h"
#include "platform/text_input.h"

// Also for native code besides the game: not 0 while the soft keyboard is open.
extern "C" JNIEXPORT int IsAndroidIMEEnable()
{
    return platform::jni::activity::IsIMEEnable();
}

namespace platform::jni {

namespace {

class JavaShell : public Shell {
public:
    std::string call(int code, const std::string& text) override
    {
        return helper::CallJavaFunction(text, code);
    }
    DeviceInfo deviceInfo() override
    {
        return {
            .localMacAddress = helper::getLocalMacAddress(),
            .model = helper::getMyDeviceModel(),
            .osVersion = helper::getDeviceOSVersion(),
            .imei = helper::getDeviceIMEI(),
            .macAddress = helper::getDeviceMacAddress(),
            .channelCode = helper::getDeviceChannelCode(),
            .providerName = helper::getDeviceProviderName(),
            .cpuInfo = helper::getDeviceCpuInfo(),
            .totalMemory = helper::getDeviceTotalMemory(),
            .screenSize = helper::getDeviceWeithAndHeight(),
        };
    }
    std::string channelCode() override { return helper::getDeviceChannelCode(); }
    std::string localMacAddress() override { return helper::getLocalMacAddress(); }
    std::string externalStoragePath() override { return helper::getExternalStoragePath(); }
    int networkType() override { return helper::GetCurNetType(); }

    void vibrate(int value) override { helper::Vibrator(value); }
    void openUrl(const std::string& url) override { helper::openURL(url); }

    void startRecording() override { helper::StartRecord(); }
    void stopRecording() override { helper::StopRecord(); }
    void playVoice(const std::string& path) override { helper::PlaySpxSound(path); }
};

class JavaKeyboard : public Keyboard {
public:
    void show(bool visible) override { activity::showKeyboard(visible); }
    bool isOpen() override { return IsAndroidIMEEnable() != 0; }
};

class JavaSecrets : public SecretStore {
public:
    std::string get(const std::string& key) override { return helper::getSecret(key); }
    bool put(const std::string& key, const std::string& text) override
    {
        return helper::putSecret(key, text);
    }
};

class JavaSound : public Sound {
public:
    void playMusic(const std::string& file, bool loop) override
    {
        if (files::exists(file))
            helper::playMusic(playable(file), loop);
        else
            stopMusic();
    }
    void stopMusic() override { helper::stopMusic(); }
    void pauseMusic() override { helper::pauseMusic(); }
    void resumeMusic() override { helper::resumeMusic(); }
    void setMusicVolume(float volume) override
    {
        Sound::setMusicVolume(volume);
        helper::setMusicVolume(std::clamp(volume, 0.0f, 1.0f));
    }

    int playEffect(const std::string& file, bool loop) override
    {
        return files::exists(file) ? helper::playEffect(playable(file), loop) : 0;
    }
    void stopEffect(int id) override { helper::stopEffect(id); }
    void stopAllEffects() override { helper::stopAllEffects(); }
    void pauseAllEffects() override { helper::pauseAllEffects(); }
    void resumeAllEffects() override { helper::resumeAllEffects(); }
    void setEffectsVolume(float volume) override
    {
        Sound::setEffectsVolume(volume);
        helper::setEffectsVolume(std::clamp(volume, 0.0f, 1.0f));
    }

    void end() override { helper::endSound(); }

private:
    // The phone's players open files themselves, so packed ones are unpacked for them, once a run.
    std::string playable(const std::string& file)
    {
        const std::string path = files::fullPath(file);
        if (!files::isPacked(path))
            return path;
        std::string& plain = unpacked_[path];
        if (plain.empty()) {
            const auto content = files::read(file);
            plain = files::writablePath() + "sounds/" + std::to_string(unpacked_.size());
            files::write(plain, content ? *content : files::Bytes());
        }
        return plain;
    }

    std::map<std::string, std::string> unpacked_;
};

}  // namespace

void installServices()
{
    static JavaShell shell;
    static JavaKeyboard keyboard;
    static JavaSecrets secrets;
    static JavaSound sound;
    setShell(&shell);
    setKeyboard(&keyboard);
    setSecretStore(&secrets);
    setSound(&sound);
    installChannelSdk();
}

}  // namespace platform::jni
