/*
 * Connects C++ to Java through JNI: it finds classes, converts texts, registers native functions
 * and calls Java methods. load must come first, as it stores the VM and finds the classes that the
 * rest relies on. environment then gives a thread its JNIEnv, attaching the thread if Java doesn't
 * know it. An exception from a called method is cleared here and becomes a null, empty or zero
 * result.
 */
#include "platform/jni/call.h"

#include "platform/log.h"

namespace platform::jni {

namespace {

constexpr jint kVersion = JNI_VERSION_1_4;
constexpr jint kReferencesOfACall = 16;

JavaVM* g_vm = nullptr;

// What converts texts.
JavaClass g_stringClass{"java/lang/String"};
jmethodID g_getBytes = nullptr;
jmethodID g_fromBytes = nullptr;
jobject g_utf8 = nullptr;

// True when there was an exception.
bool forgetException(JNIEnv* env)
{
    // With an exception pending, most JNI calls aren't allowed, so it is cleared before going on.
    const bool isPending = env->ExceptionCheck();
    if (isPending)
        env->ExceptionClear();
    return isPending;
}

void find(JNIEnv* env, JavaClass& javaClass)
{
    const jclass found = env->FindClass(javaClass.name);
    if (forgetException(env)) {
        log(std::string("The app has no class ") + javaClass.name);
        return;
    }
    // FindClass gives a local reference, which ends with the native call and holds on one thread
    // only. The global one lasts, and by keeping the class loaded it keeps method IDs valid.
    javaClass.found = static_cast<jclass>(env->NewGlobalRef(found));
    env->DeleteLocalRef(found);
}

// Where the environment of a thread goes. The phone's JNI and the computer's want different pointers to it.
struct Destination {
    JNIEnv** env;
    operator void**() const { return reinterpret_cast<void**>(env); }
    operator JNIEnv**() const { return env; }
};

// Java waits at its end for threads that it knows.
struct Detachment {
    ~Detachment() { g_vm->DetachCurrentThread(); }
};

}  // namespace

bool load(JavaVM* vm, std::span<JavaClass* const> classes)
{
    g_vm = vm;
    JNIEnv* env = environment();
    if (!env)
        return false;
    find(env, g_stringClass);
    // Java's own converter is used, because JNI's UTF functions work in modified UTF-8, which
    // encodes zero and characters beyond U+FFFF differently.
    g_getBytes = env->GetMethodID(g_stringClass.found, "getBytes", "(Ljava/lang/String;)[B");
    g_fromBytes = env->GetMethodID(g_stringClass.found, "<init>", "([BLjava/lang/String;)V");
    const jstring utf8 = env->NewStringUTF("utf-8");
    g_utf8 = env->NewGlobalRef(utf8);
    env->DeleteLocalRef(utf8);
    // Looked up now, because on a thread attached from C++ Android's FindClass sees only system
    // classes. A class that isn't found is logged and doesn't make load fail.
    for (JavaClass* javaClass : classes)
        find(env, *javaClass);
    return true;
}

JNIEnv* environment()
{
    JNIEnv* env = nullptr;
    if (!g_vm || g_vm->GetEnv(reinterpret_cast<void**>(&env), kVersion) == JNI_OK)
        return env;
    if (g_vm->AttachCurrentThread(Destination{&env}, nullptr) != JNI_OK)
        return nullptr;
    // Made once on each thread that was attached here. Threads that Java knew already have
    // returned above, so they are not detached.
    static thread_local const Detachment atThreadEnd;
    return env;
}

std::string fromJava(JNIEnv* env, jstring text)
{
    if (!text)
        return {};
    const auto bytes = static_cast<jbyteArray>(env->CallObjectMethod(text, g_getBytes, g_utf8));
    if (forgetException(env))
        return {};
    std::string result(static_cast<size_t>(env->GetArrayLength(bytes)), 0);
    env->GetByteArrayRegion(bytes, 0, static_cast<jsize>(result.size()),
                            reinterpret_cast<jbyte*>(result.data()));
    env->DeleteLocalRef(bytes);
    return result;
}

jstring toJava(JNIEnv* env, std::string_view text)
{
    const auto length = static_cast<jsize>(text.size());
    const jbyteArray bytes = env->NewByteArray(length);
    if (forgetException(env))
        return nullptr;
    env->SetByteArrayRegion(bytes, 0, length, reinterpret_cast<const jbyte*>(text.data()));
    const jobject result = env->NewObject(g_stringClass.found, g_fromBytes, bytes, g_utf8);
    env->DeleteLocalRef(bytes);
    return forgetException(env) ? nullptr : static_cast<jstring>(result);
}

void registerNatives(const JavaClass& owner, std::span<const NativeFunction> functions)
{
    JNIEnv* env = environment();
    if (!owner.found)
        return;
    for (const auto& [native, function] : functions) {
        const JNINativeMethod method{const_cast<char*>(native.name), const_cast<char*>(native.signature),
                                     function};
        // One at a time, so that a method the class lacks doesn't stop the others from being
        // registered.
        env->RegisterNatives(owner.found, &method, 1);
        if (forgetException(env))
            log(std::string(owner.name) + " has no native method " + native.name + native.signature);
    }
}

// References

Reference::Reference(JNIEnv* env, jobject object) : object_(object ? env->NewGlobalRef(object) : nullptr) {}

Reference::~Reference()
{
    if (!object_)
        return;
    if (JNIEnv* env = environment())
        env->DeleteGlobalRef(object_);
}

Method::LocalReferences::LocalReferences() : env(environment())
{
    if (env && env->PushLocalFrame(kReferencesOfACall) != JNI_OK) {
        env->ExceptionClear();
        // No frame was pushed, so null keeps the destructor from popping one that belongs to
        // somebody else.
        env = nullptr;
    }
}

Method::LocalReferences::~LocalReferences()
{
    // Frees the local references made since the push, so an object result must be converted or
    // made global before.
    if (env)
        env->PopLocalFrame(nullptr);
}

// Methods

jmethodID Method::find(JNIEnv* env) const
{
    // Looked up at the first call and kept. A failed lookup leaves its exception pending for
    // invoke to clear, and is tried again at the next call.
    if (!id_ && owner_.found)
        id_ = kind_ == Kind::Static ? env->GetStaticMethodID(owner_.found, name_, signature_().c_str())
                                    : env->GetMethodID(owner_.found, name_, signature_().c_str());
    return id_;
}

jvalue Method::invoke(JNIEnv* env, jobject object, char resultType, const jvalue* arguments) const
{
    const jclass owner = owner_.found;
    const jmethodID id = find(env);
    const bool isStatic = kind_ == Kind::Static;
    jvalue result{.j = 0};
    if (!id) {
        // The app lacks it.
    } else if (kind_ == Kind::Constructor) {
        result.l = env->NewObjectA(owner, id, arguments);
    } else if (resultType == 'V') {
        isStatic ? env->CallStaticVoidMethodA(owner, id, arguments)
                 : env->CallVoidMethodA(object, id, arguments);
    } else if (resultType == 'Z') {
        result.z = isStatic ? env->CallStaticBooleanMethodA(owner, id, arguments)
                            : env->CallBooleanMethodA(object, id, arguments);
    } else if (resultType == 'I') {
        result.i = isStatic ? env->CallStaticIntMethodA(owner, id, arguments)
                            : env->CallIntMethodA(object, id, arguments);
    } else if (resultType == 'J') {
        result.j = isStatic ? env->CallStaticLongMethodA(owner, id, arguments)
                            : env->CallLongMethodA(object, id, arguments);
    } else {
        result.l = isStatic ? env->CallStaticObjectMethodA(owner, id, arguments)
                            : env->CallObjectMethodA(object, id, arguments);
    }
    return forgetException(env) ? jvalue{.j = 0} : result;
}

}  // namespace platform::jni
