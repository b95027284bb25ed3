// A line that arrives while the chat is full, at an open and at a closed chat room; and what the
// open one adds to a frame.
#include "Classes/openers/interface.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "bench/played_benchmark.h"

namespace {

class Chat : public PlayedBenchmark {
protected:
    void prepare() override
    {
        PlayedBenchmark::prepare();
        if (!error_.empty())
            return;
        runner().setServer(nullptr);
        room().Open();
        for (int i = 0; i < 1000; ++i)
            say(i);
    }

    static CChatRoomPage& room() { return *GetPage<CChatRoomPage>(); }
    static void say(int number)
    {
        room().decodechatcontent("燕小七", "", number % 3 ? Cmd::kChatWorld : Cmd::kChatSystem,
                                 "听说渡口那边今夜有人放河灯，顺流而下能看到玉京城外，同去的在灯市门口等我，"
                                 "戌时三刻出发，过时不候" +
                                     std::to_string(number),
                                 3);
    }
};

}  // namespace

BENCHMARK_F(Chat, NewLine)(benchmark::State& state)
{
    if (!error_.empty())
        state.SkipWithError(error_.c_str());
    int number = 0;
    for (auto _ : state)
        say(++number);
}

// Whole frames of the town, with the room closed and open.
BENCHMARK_DEFINE_F(Chat, Frame)(benchmark::State& state)
{
    if (!error_.empty())
        return state.SkipWithError(error_.c_str());
    if (!state.range(0))
        room().Close();
    timeFrames(state);
}
BENCHMARK_REGISTER_F(Chat, Frame)->Arg(0)->Arg(1)->Iterations(600)->Unit(benchmark::kMicrosecond);
