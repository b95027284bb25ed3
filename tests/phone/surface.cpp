// A GL surface off screen for an app that runs without a phone. It is a library of its own beside the game's.
#include "host/surface.h"

#include <jni.h>

#include <fstream>
#include <memory>

#include "platform/gl/image.h"

namespace {
std::unique_ptr<host::Surface> g_surface;
}

extern "C" {

JNIEXPORT void JNICALL Java_game_shell_Play_makeSurface(JNIEnv* env, jclass, jint width, jint height)
{
    std::string error;
    g_surface = host::Surface::open(width, height, true, error);
    if (!g_surface)
        env->FatalError(error.c_str());
}

JNIEXPORT void JNICALL Java_game_shell_Play_loseSurface(JNIEnv* env, jclass)
{
    if (!g_surface->recreate())
        env->FatalError("There is no second GL surface.");
}

JNIEXPORT void JNICALL Java_game_shell_Play_savePicture(JNIEnv* env, jclass, jstring file)
{
    const auto picture = platform::gl::readPixels(0, 0, g_surface->width(), g_surface->height());
    const std::vector<uint8_t> png = platform::gl::encodePng(picture, false);
    const char* path = env->GetStringUTFChars(file, nullptr);
    std::ofstream(path, std::ios::binary).write(reinterpret_cast<const char*>(png.data()), std::ssize(png));
    env->ReleaseStringUTFChars(file, path);
}

}  // extern "C"
