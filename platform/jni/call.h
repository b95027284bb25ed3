// Calls to Java, from any thread. Whatever goes wrong there, a class or method that the app lacks or an
// exception, gives the empty result: "", 0, false or null. No call leaves a reference behind.
//
//     inline const StaticMethod<std::string(int)> getName{helperClass, "getName"};
//     std::string name = getName(3);
#pragma once

#include <jni.h>

#include <atomic>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <utility>

namespace platform::jni {

// A class of the app by its full name, "package/Name".
struct JavaClass {
    const char* name;
    jclass found = nullptr;  // null until the library was loaded, and when the app lacks it
};

// Once, while Java loads the library: only then can Java find classes of the app. False when Java is
// unusable.
bool load(JavaVM* vm, std::span<JavaClass* const> classes);

// The environment of the calling thread, which Java gets to know with the first call. Null without a Java.
JNIEnv* environment();

// Java texts may hold what the short way to convert them doesn't bear: emoji and broken sequences.
std::string fromJava(JNIEnv* env, jstring text);
jstring toJava(JNIEnv* env, std::string_view text);

// A function that Java calls.
struct Native {
    const char* name;
    const char* signature;
};
struct NativeFunction {
    template <class Result, class... Arguments>
    NativeFunction(Native name, Result (*function)(JNIEnv*, jclass, Arguments...))
        : native(name), function(reinterpret_cast<void*>(function))
    {
    }
    Native native;
    void* function;
};
// Connects static native methods of a class; those that the class lacks are left out.
void registerNatives(const JavaClass& owner, std::span<const NativeFunction> functions);

// Keeps a Java object alive.
class Reference {
public:
    Reference() = default;
    Reference(JNIEnv* env, jobject object);
    Reference(Reference&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    Reference& operator=(Reference&& other) noexcept
    {
        std::swap(object_, other.object_);
        return *this;
    }
    ~Reference();

    jobject get() const { return object_; }
    explicit operator bool() const { return object_; }

private:
    jobject object_ = nullptr;
};

// The same for one of a certain class, with which it stands in signatures.
template <const JavaClass& Class>
class Object : public Reference {
public:
    using Reference::Reference;
};

// How types look to Java: their letter in signatures, and both ways between them.
template <class T>
struct JavaType;

class Method {
public:
    Method(const Method&) = delete;

protected:
    enum class Kind { Static, OfObject, Constructor };
    using Signature = std::string (*)();
    constexpr Method(const JavaClass& owner, const char* name, Signature signature, Kind kind)
        : owner_(owner), name_(name), signature_(signature), kind_(kind)
    {
    }

    template <class Result, class... Arguments>
    static std::string signature()
    {
        return "(" + (std::string() + ... + JavaType<Arguments>::name()) + ")" + JavaType<Result>::name();
    }

    template <class Result, class... Arguments>
    Result call(jobject object, const Arguments&... arguments) const
    {
        const LocalReferences references;
        JNIEnv* env = references.env;
        if (!env)
            return Result();
        const jvalue values[] = {JavaType<Arguments>::to(env, arguments)..., jvalue()};
        const jvalue result = invoke(env, object, JavaType<Result>::name()[0], values);
        if constexpr (!std::is_void_v<Result>)
            return JavaType<Result>::from(env, result);
    }

private:
    // Frees what a call makes, since the render thread may stay within one call of Java's for ever.
    struct LocalReferences {
        LocalReferences();
        ~LocalReferences();
        LocalReferences(const LocalReferences&) = delete;
        JNIEnv* env;
    };

    jmethodID find(JNIEnv* env) const;
    jvalue invoke(JNIEnv* env, jobject object, char resultType, const jvalue* arguments) const;

    const JavaClass& owner_;
    const char* name_;
    Signature signature_;
    Kind kind_;
    mutable std::atomic<jmethodID> id_ = nullptr;
};

template <class>
class StaticMethod;
template <class Result, class... Arguments>
class StaticMethod<Result(Arguments...)> : Method {
public:
    constexpr StaticMethod(const JavaClass& owner, const char* name)
        : Method(owner, name, signature<Result, Arguments...>, Kind::Static)
    {
    }
    Result operator()(const Arguments&... arguments) const { return call<Result>(nullptr, arguments...); }
};

// Makes an object of a class without arguments.
template <const JavaClass& Class>
class Constructor : Method {
public:
    constexpr Constructor() : Method(Class, "<init>", signature<void>, Kind::Constructor) {}
    Object<Class> operator()() const { return call<Object<Class>>(nullptr); }
};

// Called with the object first; nothing happens for null.
template <class>
class ObjectMethod;
template <class Result, class... Arguments>
class ObjectMethod<Result(Arguments...)> : Method {
public:
    constexpr ObjectMethod(const JavaClass& owner, const char* name)
        : Method(owner, name, signature<Result, Arguments...>, Kind::OfObject)
    {
    }
    Result operator()(jobject object, const Arguments&... arguments) const
    {
        return object ? call<Result>(object, arguments...) : Result();
    }
};

// Types

template <class T, char Letter, auto Member>
struct PlainJavaType {
    static std::string name() { return {Letter}; }
    static jvalue to(JNIEnv*, T value)
    {
        jvalue result;
        result.*Member = value;
        return result;
    }
    static T from(JNIEnv*, jvalue value) { return value.*Member; }
};
template <>
struct JavaType<void> {
    static std::string name() { return "V"; }
};
template <>
struct JavaType<bool> : PlainJavaType<bool, 'Z', &jvalue::z> {
};
template <>
struct JavaType<int32_t> : PlainJavaType<int32_t, 'I', &jvalue::i> {
};
template <>
struct JavaType<int64_t> : PlainJavaType<int64_t, 'J', &jvalue::j> {
};
template <>
struct JavaType<float> : PlainJavaType<float, 'F', &jvalue::f> {
};
template <>
struct JavaType<std::string> {
    static std::string name() { return "Ljava/lang/String;"; }
    static jvalue to(JNIEnv* env, std::string_view text) { return {.l = toJava(env, text)}; }
    static std::string from(JNIEnv* env, jvalue value)
    {
        return fromJava(env, static_cast<jstring>(value.l));
    }
};
template <const JavaClass& Class>
struct JavaType<Object<Class>> {
    static std::string name() { return "L" + std::string(Class.name) + ";"; }
    static jvalue to(JNIEnv*, const Object<Class>& object) { return {.l = object.get()}; }
    static Object<Class> from(JNIEnv* env, jvalue value) { return {env, value.l}; }
};

}  // namespace platform::jni
