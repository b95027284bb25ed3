// The game as the library that a phone loads: what the app's Java side calls, by the names in
// platform/jni/names.h.
#include <algorithm>
#include <array>
#include <vector>

#include "Classes/app/application.h"
#include "Classes/app/java_commands.h"
#include "ga/tool/voice.h"
#include "platform/files.h"
#include "platform/jni/names.h"
#include "platform/jni/services.h"
#include "platform/loop.h"
#include "platform/settings.h"
#include "platform/text_input.h"

using namespace platform::jni;

namespace {

// The view

jboolean start(JNIEnv* env, jclass, jstring package, jstring folder)
{
    // Without the resources nothing else is set up, and no app is installed.
    if (!platform::files::setPackagedResources(fromJava(env, package)))
        return false;
    platform::files::setWritablePath(fromJava(env, folder));
    // The path is read back from writablePath(), so setWritablePath() has to come first.
    platform::settings::open(platform::files::writablePath() + "settings");
    platform::install(std::make_unique<CGameApplication>());
    return true;
}

jboolean surfaceCreated(JNIEnv*, jclass, jint width, jint height)
{
    return platform::surfaceCreated(width, height);
}

jboolean frame(JNIEnv*, jclass)
{
    platform::runFrame();
    if (!platform::shouldQuit())
        return true;
    // The game asked to quit during this frame or earlier. The false below tells the caller that
    // end() has run and that it must not ask for more frames.
    platform::end();
    return false;
}

jdouble frameInterval(JNIEnv*, jclass)
{
    return platform::frameInterval();
}

void touches(JNIEnv* env, jclass, jint phase, jintArray ids, jfloatArray xs, jfloatArray ys)
{
    // Size of the buffers on the stack; touches beyond the sixteenth in one call are dropped.
    constexpr size_t kFingers = 16;
    std::array<jint, kFingers> id;
    std::array<float, kFingers> x, y;
    // The three arrays belong together by index. Taking the shortest keeps the copies below within
    // each of them, as JNI throws an exception for a region outside of an array.
    const jsize count = std::min({env->GetArrayLength(ids), env->GetArrayLength(xs), env->GetArrayLength(ys),
                                  static_cast<jsize>(kFingers)});
    env->GetIntArrayRegion(ids, 0, count, id.data());
    env->GetFloatArrayRegion(xs, 0, count, x.data());
    env->GetFloatArrayRegion(ys, 0, count, y.data());
    std::vector<platform::RawTouch> touches;
    for (int i = 0; i < count; ++i)
        touches.push_back({id[i], {x[i], y[i]}});
    // The Java side has to send the numeric values of TouchPhase; they are not checked here.
    platform::touches(static_cast<platform::TouchPhase>(phase), touches);
}

void backKey(JNIEnv*, jclass)
{
    // Keys can come before the game has launched; they are dropped then.
    if (platform::isLaunched())
        platform::app()->backKey();
}

void menuKey(JNIEnv*, jclass)
{
    if (platform::isLaunched())
        platform::app()->menuKey();
}

void insertText(JNIEnv* env, jclass, jstring text)
{
    // Text that arrives when nothing is being edited has no listener and is dropped.
    if (auto* listener = platform::textInputListener())
        listener->insertText(fromJava(env, text));
}

void deleteBackward(JNIEnv*, jclass)
{
    if (auto* listener = platform::textInputListener())
        listener->deleteBackward();
}

jstring contentText(JNIEnv* env, jclass)
{
    auto* listener = platform::textInputListener();
    // Java gets "" rather than null when nothing is being edited.
    return toJava(env, listener ? listener->contentText() : "");
}

void pause(JNIEnv*, jclass)
{
    platform::pause();
}

void resume(JNIEnv*, jclass)
{
    platform::resume();
}

// Commands and voice

jstring callNativeFunction(JNIEnv* env, jclass, jint code, jstring text)
{
    return toJava(env, JavaCallNativeFun::CallNativeFunction(code, fromJava(env, text)));
}

void beginEncode(JNIEnv* env, jclass, jstring path)
{
    // The converted path is a temporary that lives only until this statement ends.
    ga::tool::BeginEncodeSound(fromJava(env, path).c_str());
}

jint encode(JNIEnv* env, jclass, jshortArray samples, jint count)
{
    std::array<int16_t, 512> part;
    // Takes at most 512 samples a call and treats a negative count as 0. Of 1200 samples the first
    // 512 are encoded and 512 is returned, so the caller has to come back with the rest.
    count = std::clamp(count, 0, std::min(env->GetArrayLength(samples), jsize{part.size()}));
    env->GetShortArrayRegion(samples, 0, count, part.data());
    ga::tool::EncodeSound(part.data(), count);
    return count;
}

void endEncode(JNIEnv*, jclass)
{
    ga::tool::EndEncodeSound();
}

jint decode(JNIEnv* env, jclass, jbyteArray data, jshortArray samples, jint length)
{
    std::array<char, 160> frame;
    // DecodeSound() isn't told this size, so a decoded frame must fit into 160 samples.
    std::array<int16_t, 160> decoded;
    // One call takes one piece of at most 160 bytes, and no more than the Java array holds; a
    // negative length becomes 0.
    length = std::clamp(length, 0, std::min(env->GetArrayLength(data), jsize{frame.size()}));
    env->GetByteArrayRegion(data, 0, length, reinterpret_cast<jbyte*>(frame.data()));
    ga::tool::DecodeSound(frame.data(), length, decoded.data());
    // Copies no more than the Java array has room for; the result tells the caller how many
    // samples were written.
    const jsize count = std::min(env->GetArrayLength(samples), ga::tool::GetDecodeFrameSize());
    env->SetShortArrayRegion(samples, 0, count, decoded.data());
    return count;
}

// Pairs the names that Java declares with the functions above. The parameters after the class must
// agree with the Java declaration.
const NativeFunction kViewFunctions[] = {
    {view::start, start},
    {view::surfaceCreated, surfaceCreated},
    {view::frame, frame},
    {view::frameInterval, frameInterval},
    {view::touches, touches},
    {view::backKey, backKey},
    {view::menuKey, menuKey},
    {view::insertText, insertText},
    {view::deleteBackward, deleteBackward},
    {view::contentText, contentText},
    {view::pause, pause},
    {view::resume, resume},
};

const NativeFunction kHelperFunctions[] = {
    {helper::CallNativeFunction, callNativeFunction},
    {helper::beginencodepcm, beginEncode},
    {helper::encodepcm, encode},
    {helper::endencodepcm, endEncode},
    {helper::decode, decode},
};

}  // namespace

// The VM calls this once when it loads the library, before Java can call any of the functions
// above.
extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* vm, void*)
{
    // Has to succeed before anything is registered; JNI_ERR makes the VM refuse the library.
    if (!load(vm, kClasses))
        return JNI_ERR;
    registerNatives(viewClass, kViewFunctions);
    registerNatives(helperClass, kHelperFunctions);
    installServices();
    return JNI_VERSION_1_4;
}
