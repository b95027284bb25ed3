// The contract with the app's Java side: every Java name that the library knows, with its types. Classes and
// methods that an app lacks do nothing.
#pragma once

#include "platform/jni/call.h"

namespace platform::jni {

// Classes

inline JavaClass activityClass{"game/shell/GameActivity"};
inline JavaClass viewClass{"game/shell/GameView"};      // has the GL surface
inline JavaClass helperClass{"game/shell/GameHelper"};  // everything else that a phone does

// Of the channel's SDK.
inline JavaClass proxyClass{"game/channel/UBProxy"};
inline JavaClass callbackClass{"game/channel/UBCallback"};
inline JavaClass userClass{"game/channel/UBUser"};
inline JavaClass payResultClass{"game/channel/UBPayResult"};
inline JavaClass intentClass{"android/content/Intent"};

inline JavaClass* const kClasses[] = {&activityClass, &viewClass, &helperClass,    &proxyClass,
                                      &callbackClass, &userClass, &payResultClass, &intentClass};

// What the game calls

namespace activity {
// Not 0 while the soft keyboard is open.
inline const StaticMethod<int()> IsIMEEnable{activityClass, "IsIMEEnable"};
inline const StaticMethod<void(bool)> showKeyboard{activityClass, "showKeyboard"};
}  // namespace activity

namespace helper {
// A text for the command with this number.
inline const StaticMethod<std::string(std::string, int)> CallJavaFunction{helperClass, "CallJavaFunction"};

// Without a last "/".
inline const StaticMethod<std::string()> getExternalStoragePath{helperClass, "getExternalStoragePath"};
// Not 0 on a mobile data network.
inline const StaticMethod<int()> GetCurNetType{helperClass, "GetCurNetType"};

inline const StaticMethod<std::string()> getLocalMacAddress{helperClass, "getLocalMacAddress"};
inline const StaticMethod<std::string()> getMyDeviceModel{helperClass, "getMyDeviceModel"};
inline const StaticMethod<std::string()> getDeviceOSVersion{helperClass, "getDeviceOSVersion"};
inline const StaticMethod<std::string()> getDeviceIMEI{helperClass, "getDeviceIMEI"};
inline const StaticMethod<std::string()> getDeviceMacAddress{helperClass, "getDeviceMacAddress"};
inline const StaticMethod<std::string()> getDeviceChannelCode{helperClass, "getDeviceChannelCode"};
inline const StaticMethod<std::string()> getDeviceProviderName{helperClass, "getDeviceProviderName"};
inline const StaticMethod<std::string()> getDeviceCpuInfo{helperClass, "getDeviceCpuInfo"};
inline const StaticMethod<std::string()> getDeviceTotalMemory{helperClass, "getDeviceTotalMemory"};
inline const StaticMethod<std::string()> getDeviceWeithAndHeight{helperClass, "getDeviceWeithAndHeight"};

inline const StaticMethod<void(int)> Vibrator{helperClass, "Vibrator"};
inline const StaticMethod<void(std::string)> openURL{helperClass, "openURL"};

inline const StaticMethod<void()> StartRecord{helperClass, "StartRecord"};
inline const StaticMethod<void()> StopRecord{helperClass, "StopRecord"};
inline const StaticMethod<void(std::string)> PlaySpxSound{helperClass, "PlaySpxSound"};

// Texts that only this app can read, encrypted where the phone can do that. An empty text removes the key.
inline const StaticMethod<std::string(std::string)> getSecret{helperClass, "getSecret"};
inline const StaticMethod<bool(std::string, std::string)> putSecret{helperClass, "putSecret"};

// Sounds are whole paths; those that begin with "assets/" lie in the app's package. Volumes are 0 to 1.
inline const StaticMethod<void(std::string, bool)> playMusic{helperClass, "playMusic"};
inline const StaticMethod<void()> stopMusic{helperClass, "stopMusic"};
inline const StaticMethod<void()> pauseMusic{helperClass, "pauseMusic"};
inline const StaticMethod<void()> resumeMusic{helperClass, "resumeMusic"};
inline const StaticMethod<void(float)> setMusicVolume{helperClass, "setMusicVolume"};
// Gives a number that stops it, 0 when it doesn't play.
inline const StaticMethod<int(std::string, bool)> playEffect{helperClass, "playEffect"};
inline const StaticMethod<void(int)> stopEffect{helperClass, "stopEffect"};
inline const StaticMethod<void()> stopAllEffects{helperClass, "stopAllEffects"};
inline const StaticMethod<void()> pauseAllEffects{helperClass, "pauseAllEffects"};
inline const StaticMethod<void()> resumeAllEffects{helperClass, "resumeAllEffects"};
inline const StaticMethod<void(float)> setEffectsVolume{helperClass, "setEffectsVolume"};
inline const StaticMethod<void()> endSound{helperClass, "endSound"};
}  // namespace helper

using IntentObject = Object<intentClass>;

namespace proxy {
inline const StaticMethod<Object<proxyClass>()> getInstance{proxyClass, "getInstance"};
inline const ObjectMethod<void()> setUserActionListener{proxyClass, "setUserActionListener"};
inline const ObjectMethod<void()> login{proxyClass, "login"};
inline const ObjectMethod<void()> logout{proxyClass, "logout"};
// Product id and name, order, price in hundredths, a JSON text, and null or an intent.
inline const ObjectMethod<void(std::string, std::string, int, int, std::string, IntentObject)> pay{proxyClass,
                                                                                                   "pay"};
inline const ObjectMethod<void()> exit{proxyClass, "exit"};
inline const ObjectMethod<void()> destroy{proxyClass, "destroy"};
inline const ObjectMethod<std::string()> getPayChannel{proxyClass, "getPayChannel"};
inline const ObjectMethod<int()> getOperatorCode{proxyClass, "getOperatorCode"};
inline const ObjectMethod<void(int, IntentObject)> extFunc{proxyClass, "extFunc"};
}  // namespace proxy

namespace user {
inline const ObjectMethod<std::string()> getPayChannel{userClass, "getPayChannel"};
inline const ObjectMethod<std::string()> getChannelUserId{userClass, "getChannelUserId"};
inline const ObjectMethod<std::string()> getChannelUserName{userClass, "getChannelUserName"};
inline const ObjectMethod<std::string()> getUBToken{userClass, "getUBToken"};
inline const ObjectMethod<std::string()> getUBTime{userClass, "getUBTime"};
inline const ObjectMethod<std::string()> getUBSign{userClass, "getUBSign"};
}  // namespace user

namespace payResult {
inline const ObjectMethod<std::string()> getChannelUserId{payResultClass, "getChannelUserId"};
inline const ObjectMethod<std::string()> getChannelUserName{payResultClass, "getChannelUserName"};
inline const ObjectMethod<std::string()> getPayOrderId{payResultClass, "getPayOrderId"};
}  // namespace payResult

namespace intent {
inline const Constructor<intentClass> make;
template <class Value>
using Put = ObjectMethod<IntentObject(std::string, Value)>;
template <class Value>
using Get = ObjectMethod<Value(std::string, Value)>;
inline const Put<std::string> putText{intentClass, "putExtra"};
inline const Put<int32_t> putInt{intentClass, "putExtra"};
inline const Put<int64_t> putLong{intentClass, "putExtra"};
inline const Put<bool> putBool{intentClass, "putExtra"};
inline const ObjectMethod<std::string(std::string)> getText{intentClass, "getStringExtra"};
inline const Get<int32_t> getInt{intentClass, "getIntExtra"};
inline const Get<int64_t> getLong{intentClass, "getLongExtra"};
inline const Get<bool> getBool{intentClass, "getBooleanExtra"};
}  // namespace intent

// What Java calls: static native methods

// On the thread of the GL surface, with it current.
namespace view {
// Before all others: the app's package with the resources, and the folder that the app may write to.
inline constexpr Native start{"start", "(Ljava/lang/String;Ljava/lang/String;)Z"};
// A GL surface was made, with this size in pixels. False when the game can't run.
inline constexpr Native surfaceCreated{"surfaceCreated", "(II)Z"};
// Draws a frame. False when the game has ended: then nothing may be called any more, and the process must
// end.
inline constexpr Native frame{"frame", "()Z"};
// How long a frame should last, in seconds.
inline constexpr Native frameInterval{"frameInterval", "()D"};
// 0 began, 1 moved, 2 ended, 3 cancelled; then the fingers' ids, and their pixels from the upper left corner.
inline constexpr Native touches{"touches", "(I[I[F[F)V"};
inline constexpr Native backKey{"backKey", "()V"};
inline constexpr Native menuKey{"menuKey", "()V"};
// The whole line of the soft keyboard after each change; "\n" is the enter key.
inline constexpr Native insertText{"insertText", "(Ljava/lang/String;)V"};
inline constexpr Native deleteBackward{"deleteBackward", "()V"};
// What is being edited, for the line to start with.
inline constexpr Native contentText{"contentText", "()Ljava/lang/String;"};
inline constexpr Native pause{"pause", "()V"};
inline constexpr Native resume{"resume", "()V"};
}  // namespace view

// On any thread, from here on.
namespace helper {
// A command to the game; most give "".
inline constexpr Native CallNativeFunction{"CallNativeFunction", "(ILjava/lang/String;)Ljava/lang/String;"};
// Voice messages: 16-bit mono samples at 8000 Hz, at most 512 a call, into a file of Speex frames.
inline constexpr Native beginencodepcm{"beginencodepcm", "(Ljava/lang/String;)V"};
inline constexpr Native encodepcm{"encodepcm", "([SI)I"};
inline constexpr Native endencodepcm{"endencodepcm", "()V"};
// One frame of at most 160 bytes back into samples. Gives their number.
inline constexpr Native decode{"decode", "([B[SI)I"};
}  // namespace helper

namespace callback {
// The SDK is ready. Until then the game doesn't call it.
inline constexpr Native init{"init", "()V"};
inline constexpr Native loginSuccess{"loginSuccess", "(Lgame/channel/UBUser;)V"};
inline constexpr Native loginFailed{"loginFailed", "(Ljava/lang/String;)V"};
inline constexpr Native logout{"logout", "()V"};
inline constexpr Native paySuccess{"paySuccess", "(Lgame/channel/UBPayResult;)V"};
inline constexpr Native payPending{"payPending", "(Lgame/channel/UBPayResult;)V"};
inline constexpr Native payFailed{"payFailed", "(Ljava/lang/String;)V"};
inline constexpr Native exit{"exit", "(B)V"};
inline constexpr Native extFunc{"extFunc", "(ILandroid/content/Intent;)V"};
}  // namespace callback

}  // namespace platform::jni
