// Voice messages: 16-bit mono samples at 8000 Hz to Speex and back.
//
// A voice file is a row of frames: i32 length, then that many bytes. Any thread may call; calls wait for each
// other.
#pragma once

#include <cstdint>

namespace ga::tool {

// Starts a voice file; false when it can't be written.
bool BeginEncodeSound(const char* path);
// Appends the samples. They may come in pieces of any length.
void EncodeSound(const int16_t* samples, int count);
// Closes the file; a last partial frame is filled up with silence.
void EndEncodeSound();
// Whether the voice file is complete: false from BeginEncodeSound to EndEncodeSound.
bool IsEncodeFinish();

// Decodes one frame into GetDecodeFrameSize() samples. 0 when that worked; else they are silent.
int DecodeSound(const char* frame, int length, int16_t* samples);
// Decodes a voice file into raw samples in a file beside it, named as it with ".pcm" appended. Damaged frames
// end it.
int DecodeSound(const char* path);

// Samples a frame: 160.
int GetDecodeFrameSize();
int GetEncodeFrameSize();

// Frees the codec; the next call makes it again.
void Destroy();

}  // namespace ga::tool
