// A first evening with a phone's Java side: it sends the frames and touches, and answers what the game asks
// of a phone.
#include <stdexcept>

#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "platform/jni/names.h"
#include "tests/phone/jvm.h"
#include "tests/support/played_track.h"

namespace {

using platform::jni::StaticMethod;
using platform::jni::viewClass;

const StaticMethod<bool()> frameOfJava{viewClass, "frame"};
const StaticMethod<void(int, int, float, float)> touchOfJava{viewClass, "touch"};

class JavaEntrance : public host::Entrance {
public:
    void frame() override
    {
        if (!frameOfJava())
            throw std::runtime_error("Java has no more frames.");
    }
    void touch(platform::TouchPhase phase, const platform::RawTouch& touch) override
    {
        touchOfJava(static_cast<int>(phase), touch.id, touch.position.x, touch.position.y);
    }
};

struct EveningOnAPhone : PlayedTrack {
    static void SetUpTestSuite() { startJvm(); }
};

TEST_F(EveningOnAPhone, LeadsToTheSecondStage)
{
    JavaEntrance java;
    runner_.setEntrance(java);
    restart();  // with a login of our own in place of the channel's
    ASSERT_TRUE(reaches(versionupdate::E_CONFIRM)) << "it pays for its network";
    play("tap 568 40");
    ASSERT_TRUE(playFile("first_evening.track"));
    EXPECT_EQ(GetMainPlayer()->GetLevel(), 3);
    EXPECT_EQ(realm().player()->mainTask.id, 1001);
}

}  // namespace
