/*
 * Turns recorded samples into a file of length-prefixed Speex frames, and such frames back into
 * samples. Encoding runs from BeginEncodeSound through any number of EncodeSound calls to
 * EndEncodeSound; samples collect in g_rest, and writeFrame takes them 160 at a time. Decoding
 * handles a single frame or a whole file. Both directions share one codec, made at first use, and
 * g_mutex lets one call at a time work on it and on the file.
 */
#include "ga/tool/voice.h"

#include <speex/speex.h>
#include <speex/speex_preprocess.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <fstream>
#include <memory>
#include <mutex>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "ga/console/console.h"
#include "ga/resource/byte_reader.h"
#include "ga/resource/resource.h"
#include "platform/files.h"

namespace ga::tool {

namespace {

constexpr int kFrameSize = 160;  // samples of a narrowband frame; an encoded one has no more bytes than that
constexpr int kSampleRate = 8000;
constexpr int kQuality = 5;

using Frame = std::array<int16_t, kFrameSize>;

class Codec {
public:
    // The member initialisers have made the three Speex states before this body runs. Speex takes
    // each setting by pointer, hence the variables.
    Codec()
    {
        speex_bits_init(&encoderBits_);
        speex_bits_init(&decoderBits_);
        int quality = kQuality;
        speex_encoder_ctl(encoder_, SPEEX_SET_QUALITY, &quality);
        int on = 1;
        speex_preprocess_ctl(preprocessor_, SPEEX_PREPROCESS_SET_DENOISE, &on);
        speex_preprocess_ctl(preprocessor_, SPEEX_PREPROCESS_SET_AGC, &on);
        console::OutputEx(10, "g_DecodeFrame_size:%d g_EncodeFrame_size[%d]\n", kFrameSize, kFrameSize);
    }
    ~Codec()
    {
        speex_preprocess_state_destroy(preprocessor_);
        speex_decoder_destroy(decoder_);
        speex_encoder_destroy(encoder_);
        speex_bits_destroy(&decoderBits_);
        speex_bits_destroy(&encoderBits_);
    }
    Codec(const Codec&) = delete;

    // Takes a copy of the samples because the preprocessor changes them in place. The bits are
    // reset before encoding, or the previous frame would be written out again with this one.
    std::string encode(Frame samples)
    {
        speex_preprocess_run(preprocessor_, samples.data());
        speex_bits_reset(&encoderBits_);
        speex_encode_int(encoder_, samples.data(), &encoderBits_);
        std::string frame(kFrameSize, 0);
        frame.resize(static_cast<size_t>(speex_bits_write(&encoderBits_, frame.data(), kFrameSize)));
        return frame;
    }

    // Speex's result: 0 when it worked. Without a frame the samples are silent.
    int decode(std::span<const char> frame, int16_t* samples)
    {
        // Stays -1 for an empty or oversized frame, which never reaches Speex.
        int result = -1;
        if (!frame.empty() && frame.size() <= kFrameSize) {
            speex_bits_read_from(&decoderBits_, frame.data(), static_cast<int>(frame.size()));
            result = speex_decode_int(decoder_, &decoderBits_, samples);
        }
        if (result != 0)
            std::fill_n(samples, kFrameSize, int16_t{0});
        return result;
    }

private:
    SpeexBits encoderBits_;
    SpeexBits decoderBits_;
    void* encoder_ = speex_encoder_init(&speex_nb_mode);
    void* decoder_ = speex_decoder_init(&speex_nb_mode);
    SpeexPreprocessState* preprocessor_ = speex_preprocess_state_init(kFrameSize, kSampleRate);
};

std::mutex g_mutex;  // guards the codec and the file
std::unique_ptr<Codec> g_codec;
std::ofstream g_file;
std::vector<int16_t> g_rest;  // samples that don't fill a frame yet
std::atomic<bool> g_finished = false;

Codec& codec()
{
    // Callers hold g_mutex, so two threads can't both make it.
    if (!g_codec)
        g_codec = std::make_unique<Codec>();
    return *g_codec;
}

void writeFrame(std::span<const int16_t> samples)
{
    // Starts as zeros, so a short last piece ends in silence: 100 samples leave 60 zeros. More
    // than 160 samples would overrun it.
    Frame frame{};
    std::ranges::copy(samples, frame.begin());
    const std::string encoded = codec().encode(frame);
    const auto length = static_cast<int32_t>(encoded.size());
    g_file.write(reinterpret_cast<const char*>(&length), sizeof length);
    g_file.write(encoded.data(), length);
}

}  // namespace

bool BeginEncodeSound(const char* path)
{
    const std::lock_guard lock(g_mutex);
    g_finished = false;
    g_rest.clear();
    g_file = std::ofstream(path, std::ios::binary);
    return g_file.is_open();
}

void EncodeSound(const int16_t* samples, int count)
{
    if (count <= 0)
        return;
    const std::lock_guard lock(g_mutex);
    console::Output("EncodeSound[%d]->[%d]\n", kFrameSize, count);
    g_rest.insert(g_rest.end(), samples, samples + count);
    // With 50 samples kept from before and 400 new ones, two frames take 320 and 130 stay for the
    // next call. Erasing after the loop moves the remainder only once.
    auto rest = g_rest.begin();
    for (; g_rest.end() - rest >= kFrameSize; rest += kFrameSize)
        writeFrame({rest, kFrameSize});
    g_rest.erase(g_rest.begin(), rest);
    g_file.flush();  // who waits too long for the end takes what there is
}

void EndEncodeSound()
{
    const std::lock_guard lock(g_mutex);
    if (!g_rest.empty())
        writeFrame(std::exchange(g_rest, {}));
    g_file.close();
    // Set after the file is closed, so whoever sees true finds it closed. It is atomic because
    // IsEncodeFinish reads it without the lock.
    g_finished = true;
}

bool IsEncodeFinish()
{
    return g_finished;
}

int DecodeSound(const char* frame, int length, int16_t* samples)
{
    const std::lock_guard lock(g_mutex);
    return codec().decode({frame, static_cast<size_t>(std::max(length, 0))}, samples);
}

int DecodeSound(const char* path)
{
    // Read before taking the lock, so slow storage doesn't hold up other calls.
    const auto file = resource::OpenFile(path);
    if (!file)
        return -1;
    const std::lock_guard lock(g_mutex);
    resource::ByteReader reader(*file);
    std::vector<int16_t> samples;
    while (true) {
        const auto frame = reader.bytes(reader.u32());
        if (frame.empty() || frame.size() > kFrameSize)
            break;
        // A frame that Speex rejects still fills its 160 samples with silence, so later ones keep
        // their time. The pointer is taken after the resize, which may move the samples.
        samples.resize(samples.size() + kFrameSize);
        codec().decode({reinterpret_cast<const char*>(frame.data()), frame.size()},
                       samples.data() + samples.size() - kFrameSize);
    }
    const std::span bytes(reinterpret_cast<const uint8_t*>(samples.data()), samples.size() * sizeof(int16_t));
    return platform::files::write(std::string(path) + ".pcm", bytes) ? 0 : -1;
}

int GetDecodeFrameSize()
{
    return kFrameSize;
}

int GetEncodeFrameSize()
{
    return kFrameSize;
}

void Destroy()
{
    const std::lock_guard lock(g_mutex);
    g_codec.reset();
}

}  // namespace ga::tool
