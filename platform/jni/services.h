// The phone's services through Java: shell, keyboard, sound, secrets and the channel's SDK.
#pragma once

namespace platform::jni {

// Once, after the library was loaded.
void installServices();

// One of them: the SDK, with the functions that it calls.
void installChannelSdk();

}  // namespace platform::jni
