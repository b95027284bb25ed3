/*
 * Feeds touch events into the shared input queue and checks what reaches the sink with each
 * Update(). The fixture registers itself as the sink and notes type and first finger of whatever
 * it is handed. Finger positions are kept apart from the events: they come in through
 * RefleshTouchPoint() and can be read without an Update().
 */
#include "ga/input/input.h"

using namespace ga::input;

namespace {

tagTouchesEvent event(TouchEventType type, int count = 1, int id = 0)
{
    tagTouchesEvent result;
    result.eTouchEventType = type;
    result.count = count;
    result.touches[0].id = id;
    return result;
}

struct InputTest : testing::Test, InputSink {
    InputTest() { queue.SetSink(this); }
    // The queue is a singleton and would otherwise keep a pointer to a destroyed fixture.
    ~InputTest() override { queue.SetSink(nullptr); }

    void dispatchInput(const tagTouchesEvent& event) override
    {
        EXPECT_EQ(&event, queue.GetCurTouchesEvent());
        seen.emplace_back(event.eTouchEventType, event.touches[0].id);
        if (event.eTouchEventType == TET_TOUCHES_MOVE)
            queue.PushTouchesEvent(event);  // the queue isn't locked meanwhile
    }

    // The type is written out because Seen is declared further down, and a return type sees only
    // names declared before it.
    std::vector<std::pair<int, int>> update()
    {
        seen.clear();
        queue.Update();
        return seen;
    }

    using Seen = std::vector<std::pair<int, int>>;
    Manager& queue = Manager::GetInstance();
    Seen seen;
};

TEST_F(InputTest, HandsOnOneEventAFrameAndMovesTogether)
{
    for (const auto& pushed :
         {event(TET_TOUCHES_BEGIN, 1, 1), event(TET_TOUCHES_MOVE, 1, 2), event(TET_TOUCHES_MOVE, 2, 3),
          event(TET_TOUCHES_END, 1, 4), event(TET_TOUCHES_BEGIN, 2, 5), event(TET_TOUCHES_END, 2, 6),
          event(TET_KEY_BACK, 0)})
        queue.PushTouchesEvent(pushed);

    EXPECT_EQ(update(), (Seen{{TET_TOUCHES_BEGIN, 1}}));
    // A run of moves goes out in one update. The sink pushes both moves again, but they land
    // behind the key event, so they do not lengthen this run.
    EXPECT_EQ(update(), (Seen{{TET_TOUCHES_MOVE, 2}, {TET_TOUCHES_MOVE, 3}}));
    EXPECT_EQ(update(), (Seen{{TET_TOUCHES_END, 4}}));
    EXPECT_EQ(update(), Seen{});  // two fingers at once
    // A begin with two touches becomes the current event although the sink never sees it.
    EXPECT_EQ(queue.GetCurTouchesEvent()->touches[0].id, 5);
    EXPECT_EQ(update(), (Seen{{TET_TOUCHES_END, 6}}));
    EXPECT_EQ(update(), (Seen{{TET_KEY_BACK, 0}}));
}

TEST_F(InputTest, KnowsWhereTheFingersAre)
{
    // The changes apply in order: both fingers go down, the first is lifted, the second moves. A
    // lookup for the lifted finger fails and leaves the point at 5, 5.
    const tagTouchesPointInfo changes[] = {
        {false, 1, {10, 20}}, {false, 2, {30, 40}}, {true, 1, {}}, {false, 2, {31, 41}}};
    queue.RefleshTouchPoint(changes);

    platform::Point point{5, 5};
    EXPECT_FALSE(queue.GetTouchPointByID(1, point));
    EXPECT_EQ(point, (platform::Point{5, 5}));
    EXPECT_TRUE(queue.GetTouchPointByID(2, point));
    EXPECT_EQ(point, (platform::Point{31, 41}));
    EXPECT_EQ(queue.GetCurTouchesPoint().size(), 1u);

    // With nothing queued, Update() leaves a current event of unknown type rather than the last
    // one.
    queue.Update();
    EXPECT_EQ(queue.GetCurTouchesEvent()->eTouchEventType, TET_TOUCHES_UNKNOWEN);
}

}  // namespace
