/*
 * Plays the whole game at random, with touches, keys, typed texts, opened screens and single lines
 * of the sample tracks. The choices draw on random_, which the constructor seeds, so a seed
 * repeats them as long as the draws keep their order. goTo brings the player to a given scene, by
 * a server command or by a new launch, and playFrames then lets chance work there frame by frame.
 * Between frames, lines_ holds the rest of the track being played and fingers_ the touches that
 * are still down.
 */
#include "tests/support/fuzzed_game.h"

#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "Classes/net/records/login.h"
#include "Classes/openers/interface.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/ui/manager.h"
#include "platform/log.h"
#include "platform/loop.h"
#include "platform/settings.h"
#include "tests/support/long_runs.h"
#include "tests/support/source_path.h"

using platform::TouchPhase;

namespace {

// The checks run from left to right, so player and scene are known to exist before the player's
// parent is compared. A player who exists but hangs in another scene, or in none, does not count.
bool isInScene()
{
    const CPlayer* const player = GetMainPlayer();
    const bool isPlaying = GetGameState() == E_MAINLOOP || GetGameState() == E_FIGHTLOOP;
    return isPlaying && IsConnected() && player && GetCurrentScene() &&
           player->GetParent() == static_cast<CGameObject*>(GetCurrentScene());
}

}  // namespace

FuzzedGame::FuzzedGame()
{
    // FUZZ_SEED wins if it is set. Otherwise a run with FUZZ_SECONDS draws a new seed, and a usual
    // run takes 1 and so makes the same choices each time.
    const unsigned seed = setting("FUZZ_SEED", std::getenv("FUZZ_SECONDS") ? std::random_device{}() : 1);
    std::printf("FUZZ_SEED=%u\n", seed);
    std::fflush(stdout);  // it is needed most when the run ends badly
    random_.seed(seed);
    srand48(seed);
    // Takes the place of the sink from PlayedTrack's constructor, the one that fills log_ and
    // faults_.
    platform::setLogSink([](std::string_view) {});  // it would be long, and full of what is missing
    // The account is registered again after a new launch.
    server().setAnswer(host::Request::Login, 7, [](host::GameLink& link, const RecordReader& request) {
        // The answer is the request itself with its result set to 1.
        auto registration = request.as<Cmd::tagLoginMsgRegister>();
        registration.result = 1;
        link.send(registration);
    });
}

bool FuzzedGame::goesOn(unsigned seconds)
{
    const auto now = std::chrono::steady_clock::now();
    // A default time point means that the clock has not started. The first call fixes the end, and
    // the seconds of later calls are ignored.
    if (end_ == decltype(end_)())
        end_ = now + std::chrono::seconds(setting("FUZZ_SECONDS", seconds));
    return now < end_ && !HasFailure();
}

bool FuzzedGame::isAt(int scene)
{
    if (!isInScene() || GetCurrentSceneID() != scene)
        return false;
    // A scene without fights needs no foe, so this starts as true there. On a fight map one
    // monster with HP left is enough; once all are beaten the scene counts as left, and goTo
    // enters it again.
    bool hasFoe = !GetCurrentScene()->GetIsFightMap();
    for (const CMonster* monster : GetCurrentScene()->Monsters())
        hasFoe |= monster->GetHP() > 0;
    return hasFoe;
}

void FuzzedGame::goTo(int scene)
{
    // The server's command takes effect only while frames are played, so this waits for it, for
    // 300 frames at most.
    const auto enter = [&] {
        server().obey("scene " + std::to_string(scene));
        for (int frame = 0; frame < 300 && !isAt(scene); ++frame)
            runner_.frame(nullptr);
    };
    // The short way works only for a connected player in some scene; otherwise a new launch
    // follows.
    if (!isAt(scene) && isInScene())
        enter();
    if (isAt(scene))
        return;
    // The track may already end in the wanted scene, in which case no command is sent.
    beginAnew();
    if (!isAt(scene))
        enter();
    // A failure here does not throw, but it makes goesOn return false from then on.
    EXPECT_TRUE(isAt(scene));
}

void FuzzedGame::beginAnew()
{
    // The track needs a freshly launched game, so the launch comes first. lines_ and fingers_ are
    // kept across it.
    restart();
    platform::settings::open("");
    playFile("veteran.track");
}

void FuzzedGame::playFrames(size_t frames)
{
    // The draws are independent, so one frame may get several inputs or none. A line of a track
    // plays up to 100 frames of its own, which are not counted here.
    for (; frames > 0; --frames) {
        if (chance(10))
            openScreen();
        if (chance(10))
            playLineOfTrack();
        if (chance(2))
            touch();
        if (chance(10))
            press();
        runner_.frame(nullptr);
    }
}

void FuzzedGame::openScreen()
{
    const auto& screens = ga::ui::Manager::GetInstance()->GetDialogList();
    // An empty list or an empty entry is passed over. The three ways, ShowWindow, Open() and Open
    // with a flag, get a third of the cases each.
    if (ga::ui::Dialog* const screen = screens.empty() ? nullptr : screens[below(screens.size())])
        chance(3) ? screen->ShowWindow(chance(2)) : chance(2) ? screen->Open() : screen->Open(chance(2));
}

// The tracks know the ways to most screens, and fill them.
std::vector<std::string> FuzzedGame::linesOfAnyTrack()
{
    std::vector<std::filesystem::path> tracks;
    for (const auto& track : std::filesystem::directory_iterator(sourcePath("sample/tracks")))
        tracks.push_back(track.path());
    // The order of a directory listing is unspecified; without sorting, one seed could pick
    // different tracks on different machines.
    std::ranges::sort(tracks);
    std::vector<std::string> lines;
    std::ifstream track(oneOf(tracks));
    for (std::string line; std::getline(track, line);) {
        if (!line.starts_with("include") && !line.starts_with("shot") && !line.starts_with("quit"))
            lines.push_back(line);
    }
    return lines;
}

void FuzzedGame::playLineOfTrack()
{
    // A new track takes up this whole turn: its lines are reversed so that pop_back yields them in
    // file order, and the open interface is hidden. Its first line is played at the next call.
    if (lines_.empty()) {
        lines_ = linesOfAnyTrack();
        std::ranges::reverse(lines_);
        if (GetInterface())
            GetInterface()->HideAll();
        return;
    }
    std::string error;
    auto line = host::Track::parse(lines_.back(), error);
    lines_.pop_back();
    // A line that waits for something chance has made impossible is dropped after 100 frames.
    for (int frame = 0; frame < 100 && !line->isFinished(); ++frame)
        runner_.frame(&*line);
}

void FuzzedGame::touch()
{
    const int finger = chance(5) ? 1 : 0;
    // try_emplace adds the finger only if it is not down, so isNew tells a touch that begins from
    // one that goes on. A finger that is down moves in 1 of 3 cases, is cancelled in 2 of 27 and
    // lifted in the other 16.
    const auto [place, isNew] = fingers_.try_emplace(finger, POINTF());
    const TouchPhase phase = isNew       ? TouchPhase::Began
                             : chance(3) ? TouchPhase::Moved
                             : chance(9) ? TouchPhase::Cancelled
                                         : TouchPhase::Ended;
    if (isNew || phase == TouchPhase::Moved)
        place->second = anyPlace();
    // Places count y from the top and raw touches from the bottom: 100 becomes 540.
    const platform::RawTouch raw{finger, {place->second.x, 640 - place->second.y}};
    platform::touches(phase, {&raw, 1});
    // Forgetting the finger makes its next touch begin anew.
    if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled)
        fingers_.erase(finger);
}

// Mostly on a screen that is open, and on its controls.
POINTF FuzzedGame::anyPlace()
{
    std::vector<ga::ui::Dialog*> screens = ga::ui::Manager::GetInstance()->GetDialogList();
    std::erase_if(screens, [](const auto* screen) { return !screen->IsVisible(); });
    RECTF area{.left = 0, .right = 1136, .top = 0, .bottom = 640};
    // Seven times in eight the place lies on a visible screen: half of these take the front of the
    // list, the others any screen. Otherwise it is anywhere in the 1136 by 640 picture.
    if (!screens.empty() && !chance(8)) {
        const ga::ui::Dialog& screen = chance(2) ? *screens.front() : *oneOf(screens);
        const auto& controls = screen.GetControls();
        area = controls.empty() || chance(3) ? screen.GetRect() : oneOf(controls)->GetRect();
    }
    const auto between = [this](float from, float to) {
        // The share runs from 0 to 0.99, so the right and bottom edges are never hit: across 1136
        // units the last place is 1124.64.
        return std::lerp(from, to, static_cast<float>(below(100)) / 100);
    };
    return {between(area.left, area.right), between(area.top, area.bottom)};
}

void FuzzedGame::press()
{
    if (chance(2)) {
        // Half of the presses type a text that is awkward to handle: a digit, Chinese, format
        // specifiers, a byte that is not UTF-8 before markup, or 3000 digits. The rest are split
        // evenly between back and a key.
        runner_.keyboard().type(oneOf({std::string("7"), std::string("阿梅"), std::string("%s%n"),
                                       std::string("\xff<a href=x>\n"), std::string(3000, '9')}));
    } else if (chance(2)) {
        runner_.back();
    } else {
        const auto code = static_cast<int>(below(0x70));  // those beyond are for the makers
        // The key goes down and up with no frame between.
        runner_.key(code, true);
        runner_.key(code, false);
    }
}
