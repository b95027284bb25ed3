/*
 * Encodes a tone into a voice file, decodes it again and counts the frames of 160 samples that
 * come out. A voice file is a row of frames, each with a 32 bit length in front, and the tests
 * also build such frames with false lengths. The codec keeps its state between calls, so the
 * fixture destroys it after each test.
 */
#include "ga/tool/voice.h"

#include <cmath>
#include <numeric>

#include "tests/support/temp_folder.h"

using namespace ga::tool;

namespace {

constexpr size_t kPcmFrame = 160 * sizeof(int16_t);

std::string frame(int32_t length, const std::string& bytes)
{
    // The length is written in the byte order of the machine.
    return std::string(reinterpret_cast<const char*>(&length), sizeof length) + bytes;
}

struct VoiceTest : testing::Test {
    ~VoiceTest() override { Destroy(); }

    // How many frames come out of a voice file with this content.
    size_t decodedFrames(const std::string& content)
    {
        EXPECT_EQ(DecodeSound(folder.write("voice.spx", content).c_str()), 0);
        // DecodeSound puts the samples into a second file, named after the first with .pcm behind
        // it.
        return folder.read("voice.spx.pcm").size() / kPcmFrame;
    }

    // A tone of so many samples as a voice file, told in pieces of at most `piece`.
    std::string record(int count, int piece = 8000)
    {
        std::vector<int16_t> samples(static_cast<size_t>(count));
        for (size_t i = 0; i < samples.size(); ++i)
            samples[i] = static_cast<int16_t>(8000 * std::sin(static_cast<double>(i) * 0.3));
        EXPECT_TRUE(BeginEncodeSound((folder.path() + "record.spx").c_str()));
        EXPECT_FALSE(IsEncodeFinish());
        for (int at = 0; at < count; at += piece)
            EncodeSound(samples.data() + at, std::min(piece, count - at));
        // A piece without samples must change nothing.
        EncodeSound(samples.data(), 0);
        EndEncodeSound();
        EXPECT_TRUE(IsEncodeFinish());
        return folder.read("record.spx");
    }

    TempFolder folder;
};

TEST_F(VoiceTest, ComesBackFromAFile)
{
    // 400 samples are two and a half frames, and the last one is filled up to a whole one. 8000
    // samples are exactly 50.
    EXPECT_EQ(decodedFrames(record(400)), 3u);
    EXPECT_EQ(decodedFrames(record(8000)), 50u);

    const std::string pcm = folder.read("voice.spx.pcm");
    const std::vector<int16_t> samples(reinterpret_cast<const int16_t*>(pcm.data()),
                                       reinterpret_cast<const int16_t*>(pcm.data() + pcm.size()));
    const double energy = std::accumulate(samples.begin(), samples.end(), 0.0,
                                          [](double sum, double sample) { return sum + sample * sample; });
    // The tone has an effective value of about 5700, so 500 tells it from silence without asking
    // for an exact copy.
    EXPECT_GT(std::sqrt(energy / static_cast<double>(samples.size())), 500);
}

TEST_F(VoiceTest, IsTheSameInPiecesOfAnyLength)
{
    const std::string whole = record(1000);
    // 512 is three frames and 32 samples over, 160 is just one frame, and with 7 a frame is
    // gathered over 23 calls.
    for (const int piece : {512, 160, 7}) {
        Destroy();  // the codec adapts to what it has heard
        EXPECT_EQ(record(1000, piece), whole) << piece;
    }
}

// Voice comes from other players.
TEST_F(VoiceTest, FalseLengthsEndTheMessage)
{
    const std::string good = record(160);
    const std::string bytes = good.substr(4);
    // Only the first frame comes out, as the good one behind the false length isn't reached. For
    // 161 there are enough bytes, so it is the length itself that is refused.
    for (const int32_t length : {-1, 0, 161, INT32_MIN, INT32_MAX})
        EXPECT_EQ(decodedFrames(good + frame(length, std::string(200, 'x')) + good), 1u) << length;
    // The last frame is one byte short, and in the next case there is not even a whole length.
    EXPECT_EQ(decodedFrames(good + good.substr(0, good.size() - 1)), 1u);
    EXPECT_EQ(decodedFrames(good + "\x01"), 1u);
    EXPECT_EQ(decodedFrames(""), 0u);
    EXPECT_NE(DecodeSound((folder.path() + "missing.spx").c_str()), 0);

    std::vector<int16_t> samples(160, 99);
    EXPECT_EQ(DecodeSound(bytes.data(), static_cast<int>(bytes.size()), samples.data()), 0);
    const std::string noMode(160, '\x48');
    // The length 161 is more than the 160 bytes that noMode holds, so it has to be refused before
    // anything is read.
    const std::pair<const std::string&, int> damaged[] = {
        {bytes, -1}, {bytes, 0}, {noMode, 161}, {noMode, 160}};
    for (const auto& [frame, length] : damaged) {
        // The 99 shows that a failed call overwrites the samples with silence.
        samples.assign(160, 99);
        EXPECT_NE(DecodeSound(frame.data(), length, samples.data()), 0) << length;
        EXPECT_EQ(samples, std::vector<int16_t>(160, 0)) << length;
    }
}

}  // namespace
