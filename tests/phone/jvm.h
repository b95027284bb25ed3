// A JVM that checks all calls between Java and the library, with the app's classes. Once a process.
#pragma once

#include <gtest/gtest.h>
#include <jni.h>

extern "C" jint JNI_OnLoad(JavaVM* vm, void*);

inline void startJvm()
{
    static char classes[] = "-Djava.class.path=" APP_JAR;
    static char checks[] = "-Xcheck:jni";
    static char memory[] = "-Xmx32m";
    JavaVMOption options[] = {{classes, nullptr}, {checks, nullptr}, {memory, nullptr}};
    JavaVMInitArgs arguments{JNI_VERSION_1_8, std::size(options), options, false};
    JavaVM* vm = nullptr;
    void* env = nullptr;
    ASSERT_EQ(JNI_CreateJavaVM(&vm, &env, &arguments), JNI_OK);
    ASSERT_EQ(JNI_OnLoad(vm, nullptr), JNI_VERSION_1_4);
}
