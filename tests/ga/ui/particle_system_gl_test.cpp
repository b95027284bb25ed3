/*
 * Loads particle systems from plist files, steps them by hand and compares the particles, pixels
 * and log lines with what the settings call for. A fixture writes the settings to a temporary
 * folder and creates the system from them, adding a plain white texture; the test of broken files
 * writes its dictionaries itself. The lengths passed to update decide how much is emitted, how far
 * particles age and when they vanish, so the expected counts change with them.
 */
#include <cstdlib>
#include <map>

#include "ga/console/console.h"
#include "ga/graphics/graphics.h"
#include "ga/ui/effect.h"
#include "ga/ui/particle_system.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/log.h"
#include "tests/support/gl_surface.h"
#include "tests/support/temp_folder.h"

using namespace ga::ui;

namespace {

using Values = std::map<std::string, std::string>;

class ParticleSystemTest : public GlTest {
protected:
    ParticleSystemTest() : GlTest(200, 100)
    {
        texture_ = folder_.path() + "white.png";
        platform::files::write(texture_,
                               platform::gl::encodePng({8, 8, std::vector<uint8_t>(8 * 8 * 4, 255)}));
    }
    // Runs before GlTest's destructor, while the base part of the fixture still exists.
    ~ParticleSystemTest() override { ga::graphics::Destroy(); }

    // Each call overwrites the same effect.plist. The values, even the texture's path, all go out
    // as real, so the loader has to read the text whatever its tag.
    std::string write(const Values& values) const
    {
        std::string text = "<plist><dict>";
        for (const auto& [key, value] : values)
            text += "<key>" + key + "</key><real>" + value + "</real>";
        return folder_.write("effect.plist", text + "</dict></plist>");
    }
    std::unique_ptr<ParticleSystemQuad> create(Values values) const
    {
        values.insert({"textureFileName", texture_});
        return ParticleSystemQuad::create(write(values).c_str());
    }

    TempFolder folder_;
    std::string texture_;
};

// Four particles at most, each a little different.
const Values kMixed = {
    {"maxParticles", "4"},
    {"duration", "-1"},
    {"particleLifespan", "1"},
    {"particleLifespanVariance", "0.5"},
    {"sourcePositionVariancex", "20"},
    {"sourcePositionVariancey", "10"},
    {"startColorRed", "1"},
    {"startColorGreen", "0.5"},
    {"startColorVarianceGreen", "0.25"},
    {"startColorAlpha", "1"},
    {"finishColorRed", "1"},
    {"finishColorGreen", "0.2"},
    {"startParticleSize", "20"},
    {"startParticleSizeVariance", "5"},
    {"finishParticleSize", "4"},
    {"finishParticleSizeVariance", "1"},
    {"rotationStartVariance", "90"},
    {"rotationEnd", "180"},
    {"angle", "90"},
    {"angleVariance", "30"},
    {"speed", "60"},
    {"speedVariance", "20"},
    {"radialAcceleration", "10"},
    {"radialAccelVariance", "5"},
    {"tangentialAcceleration", "30"},
    {"gravityx", "4"},
    {"gravityy", "-80"},
    // These belong to the other mode.
    {"maxRadius", "50"},
    {"maxRadiusVariance", "10"},
    {"minRadius", "-1"},
    {"rotatePerSecond", "90"},
    {"rotatePerSecondVariance", "45"},
};

// The expected values depend on the order and number of the random draws as well as on the
// formulas, so one more draw, or another order, shifts what follows. Mode 0 moves particles by
// speed and gravity, mode 1 by radius and rotation. In mode 1 a finishing size of -1 keeps the
// starting one: the four sizes lie within 20 ± 5. Likewise a minRadius of -1 keeps the radius: the
// first particle, at (45.709, -6.007), is 46.1 from the origin, within 50 ± 10.
TEST_F(ParticleSystemTest, ASeedDecidesEveryParticle)
{
    struct Seen {
        float x, y, size, rotation, green;
    };
    const struct {
        const char* mode;
        const char* endSize;
        std::vector<Seen> particles;
    } cases[] = {
        {"0",
         "4",
         {{-18.574f, 9.749f, 14.157f, 45.243f, 0.275f},
          {-17.121f, -1.843f, 16.519f, 10.060f, 0.256f},
          {6.693f, 39.382f, 6.369f, 151.483f, 0.262f}}},
        {"1",
         "-1",
         {{45.709f, -6.007f, 24.399f, 105.578f, 0.230f},
          {2.645f, -57.640f, 16.848f, 94.160f, 0.491f},
          {43.614f, -27.820f, 15.666f, 156.608f, 0.240f},
          {41.211f, -34.081f, 15.840f, 99.474f, 0.327f}}},
    };
    for (const auto& [mode, endSize, expected] : cases) {
        Values values = kMixed;
        values["emitterType"] = mode;
        values["finishParticleSize"] = endSize;
        const auto particles = create(values);
        ASSERT_TRUE(particles);
        // Seeded after loading, so numbers drawn while creating the system can't matter. The 24
        // steps make 1.5 seconds, the longest life possible here (1 + 0.5), and 0.0625 adds up
        // without rounding.
        srand48(7);
        for (int frame = 0; frame < 24; ++frame)
            particles->update(0.0625f);
        ASSERT_EQ(particles->getParticles().size(), expected.size());
        for (size_t i = 0; i < expected.size(); ++i) {
            const tagParticle& particle = particles->getParticles()[i];
            EXPECT_NEAR(particle.position.x, expected[i].x, 0.01f);
            EXPECT_NEAR(particle.position.y, expected[i].y, 0.01f);
            EXPECT_NEAR(particle.size, expected[i].size, 0.01f);
            EXPECT_NEAR(particle.rotation, expected[i].rotation, 0.01f);
            EXPECT_NEAR(particle.color.y, expected[i].green, 0.001f);
        }
    }
}

TEST_F(ParticleSystemTest, EmitsAtItsRateUntilItsTimeIsOver)
{
    const auto particles = create({{"maxParticles", "100"}, {"particleLifespan", "2"}, {"duration", "0.1"}});
    const auto count = [&] { return particles->getParticles().size(); };
    particles->update(0.016f);
    EXPECT_EQ(count(), 2) << "one is owed from the start";
    particles->update(0.1f);
    EXPECT_EQ(count(), 2) << "so long a frame is left out";

    particles->resetSystem();
    EXPECT_EQ(count(), 0);
    particles->update(0.016f);
    EXPECT_EQ(count(), 1);
    // Unlike the step of 0.1 above, 0.09 still counts. 0.016 + 0.09 passes the duration of 0.1,
    // which ends the emission but leaves living particles alone.
    particles->update(0.09f);
    EXPECT_FALSE(particles->isActive());
    const size_t last = count();
    // After 30 steps the oldest particle has lived about 1.9 of its 2 seconds; five more bring
    // even the youngest to 2.1.
    for (int frame = 0; frame < 30; ++frame)
        particles->update(0.06f);
    EXPECT_EQ(count(), last);
    for (int frame = 0; frame < 5; ++frame)
        particles->update(0.06f);
    EXPECT_EQ(count(), 0);
}

// The single particle has no speed and is 20 wide, so it covers x 40 to 60 and y 30 to 50. Losing
// the surface takes the graphics objects but not the particles, so draw has to rebuild the former
// and give the same picture.
TEST_F(ParticleSystemTest, DrawsTheSameOnceTheSurfaceIsBack)
{
    const auto particles = create({{"maxParticles", "1"},
                                   {"particleLifespan", "9"},
                                   {"startParticleSize", "20"},
                                   {"finishParticleSize", "20"},
                                   {"startColorRed", "1"},
                                   {"startColorAlpha", "1"},
                                   {"finishColorRed", "1"},
                                   {"finishColorAlpha", "1"}});
    particles->setPosition({50, 40});
    particles->update(0.016f);
    particles->setPosition({150, 40});
    particles->update(0.016f);  // a free particle stays
    const auto draw = [&] {
        ga::graphics::ClearColor(0, 0, 0, 1);
        particles->draw();
        return pixels().pixels;
    };
    const auto before = draw();
    EXPECT_EQ(pixel(41, 31), 0xFFFF0000);
    EXPECT_EQ(pixel(59, 49), 0xFFFF0000);
    EXPECT_EQ(pixel(61, 40), 0xFF000000);
    EXPECT_EQ(pixel(150, 40), 0xFF000000);
    loseSurface();
    EXPECT_EQ(draw(), before);

    // A grouped particle follows its system, unlike a free one. The reset empties the only slot,
    // so that the next step can emit under the new setting.
    particles->settings().positionType = kPositionGrouped;
    particles->resetSystem();
    particles->setPosition({50, 40});
    particles->update(0.016f);
    particles->setPosition({150, 40});
    // Zero seconds let the system take up its new position without ageing the particle.
    particles->update(0);
    draw();
    EXPECT_EQ(pixel(150, 40), 0xFFFF0000);
    EXPECT_EQ(pixel(50, 40), 0xFF000000);
}

TEST_F(ParticleSystemTest, BrokenFilesCostOneLineInTheLog)
{
    const std::string life = "<key>particleLifespan</key><real>1</real>",
                      texture = "<key>textureFileName</key><string>" + texture_ + "</string>";
    // The last field is the largest number of particles allowed: a file that asks for 2000000000
    // loads but is held to 16384, and one that gives no number loads with none. Of these cases
    // just the negative number makes create answer null.
    const struct {
        const char* what;
        std::string dictionary;
        bool loads;
        size_t most;
    } cases[] = {
        {"fewer than none", "<key>maxParticles</key><integer>-5</integer>" + life + texture, false, 0},
        {"far too many", "<key>maxParticles</key><integer>2000000000</integer>" + life + texture, true,
         16384},
        {"no number of particles", life + texture, true, 0},
        {"a key without a value",
         "<key>maxParticles</key><integer>5</integer>" + life + "<key/><x/><key>angle</key>", true, 5},
        {"no such texture",
         "<key>maxParticles</key><integer>5</integer>" + life +
             "<key>textureFileName</key><string>no.png</string>",
         true, 5},
        {"a texture in the file",
         "<key>maxParticles</key><integer>5</integer>" + life +
             "<key>textureImageData</key><string>AAAA</string>",
         true, 5},
    };
    ga::console::EnableConsole(true);
    for (const auto& [what, dictionary, loads, most] : cases) {
        const std::string file =
            folder_.write("effect.plist", "<plist><dict>" + dictionary + "</dict></plist>");
        int complaints = 0;
        // Counts the lines that begin with the file's path. The sink refers to locals of this
        // pass, so it is removed right after loading.
        platform::setLogSink([&](std::string_view line) { complaints += line.starts_with(file + " "); });
        const auto particles = ParticleSystemQuad::create(file.c_str());
        platform::setLogSink({});
        EXPECT_EQ(complaints, 1) << what;
        EXPECT_EQ(particles != nullptr, loads) << what;
        if (!particles)
            continue;
        // 12 steps of 0.09 make 1.08 seconds, just past the lifespan of 1, so the first particles
        // also get to expire.
        for (int frame = 0; frame < 12; ++frame)
            particles->update(0.09f);
        particles->draw();
        EXPECT_LE(particles->getParticles().size(), most) << what;
    }
    ga::console::EnableConsole(false);
    EXPECT_EQ(ParticleSystemQuad::create(folder_.write("text.plist", "text").c_str()), nullptr);
}

TEST_F(ParticleSystemTest, AnEffectThatDidNotLoadShowsNothing)
{
    // The object exists without a particle system, so each of these calls has to cope with that.
    Effect effect("missing.plist");
    effect.Restart();
    effect.DrawAt({10, 10});
    effect.Stop();
    EXPECT_EQ(effect.Get(), nullptr);
}

// Saving, loading and saving again must give the same text, so what the loader reads the writer
// has to put out unchanged. The rate isn't in kMixed: 4 particles over a life of 1 second make 4.
TEST_F(ParticleSystemTest, AFileThatWasSavedIsTheSameEffect)
{
    const auto particles = create(kMixed);
    const std::string first = folder_.path() + "first.plist", second = folder_.path() + "second.plist";
    EXPECT_TRUE(particles->SaveToFile(first.c_str()));
    const auto again = ParticleSystemQuad::create(first.c_str());
    ASSERT_TRUE(again);
    EXPECT_FLOAT_EQ(again->settings().flight.gravity.y, -80);
    EXPECT_FLOAT_EQ(again->settings().emissionRate, 4);
    EXPECT_NE(again->getTexture(), 0);
    EXPECT_TRUE(again->SaveToFile(second.c_str()));
    EXPECT_EQ(folder_.read("first.plist"), folder_.read("second.plist"));
}

}  // namespace
