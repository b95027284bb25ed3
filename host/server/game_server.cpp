/*
 * Serves the login and the game clients in one loop: flush() runs what is due and sends, then
 * serveFor() waits in poll, reads what came and hands each record to its answer in a table. The
 * loop runs on a thread of its own until step() is first called, and from then on only within
 * step(). One mutex guards the shared state and is let go only during the wait, so setters take
 * effect between two rounds. Answers, pushes and orders run with it held and must not call a
 * method that locks it again.
 */
#include "host/server/game_server.h"

#include <fcntl.h>
#include <poll.h>
#include <unistd.h>

#include <algorithm>
#include <sstream>

namespace host {

namespace {

constexpr size_t kRequestsKept = 1000;

// Of two waits, where -1 is for ever.
int sooner(int one, int other)
{
    // If one is -1 the larger is the real wait: -1 and 40 give 40, 30 and 40 give 30, and -1 twice
    // stays -1.
    return one < 0 || other < 0 ? std::max(one, other) : std::min(one, other);
}

}  // namespace

GameServer::GameServer(std::string loginKey, uint16_t loginPort)
    : loginKey_(std::move(loginKey)), login_(loginPort)
{
    addLoginAnswers();
    addGameAnswers();
    addScriptAnswers();
    // Started last, when the tables are filled and the pipe that ends its wait is open. If a port
    // or the pipe fails there is no thread.
    if (login_.port() && game_.port() && pipe2(wakePipe_, O_CLOEXEC) == 0)
        thread_ = std::thread([this] { run(); });
}

GameServer::~GameServer()
{
    // Comes first, so that nothing changes the state while save() reads it without the lock.
    stopThread();
    save();
    for (const int descriptor : {wakePipe_[0], wakePipe_[1], kept_.lock})
        close(descriptor);
}

void GameServer::stopThread()
{
    // There is none if it never started or an earlier step() has ended it.
    if (!thread_.joinable())
        return;
    {
        const std::lock_guard lock(mutex_);
        isStopping_ = true;
    }
    // The thread may be waiting without a limit. It needs the mutex to leave its wait, so the lock
    // is released before join().
    wake();
    thread_.join();
}

void GameServer::setScenario(Scenario scenario)
{
    const std::lock_guard lock(mutex_);
    scenario_ = std::move(scenario);
}

void GameServer::setRealm(Realm& realm)
{
    const std::lock_guard lock(mutex_);
    realm_ = &realm;
}

GameServer::Answer GameServer::setAnswer(Request kind, int number, Answer answer)
{
    const std::lock_guard lock(mutex_);
    // Gives back the answer replaced, or an empty function if there was none, so a caller can put
    // it back or build on it.
    return std::exchange(answers_[{kind, number}], std::move(answer));
}

GameServer::Function GameServer::setFunction(const std::string& name, Function function)
{
    const std::lock_guard lock(mutex_);
    return std::exchange(functions_[name], std::move(function));
}

void GameServer::setOrder(const std::string& name, Order order)
{
    const std::lock_guard lock(mutex_);
    orders_[name] = std::move(order);
}

void GameServer::setWelcome(Action welcome)
{
    const std::lock_guard lock(mutex_);
    welcome_ = std::move(welcome);
}

void GameServer::setWelcomeBack(Action welcome)
{
    const std::lock_guard lock(mutex_);
    welcomeBack_ = std::move(welcome);
}

void GameServer::addPush(uint32_t milliseconds, Action action)
{
    const std::lock_guard lock(mutex_);
    pushes_.push_back({milliseconds, std::move(action)});
}

void GameServer::forLinks(const Action& action)
{
    {
        const std::lock_guard lock(mutex_);
        for (const auto& link : links_)
            if (link->isGameServer())
                action(*link);
    }
    // The actions ran on the caller's thread and only queued their records; the server's thread
    // has to wake to send them.
    wake();
}

bool GameServer::obey(const std::string& words)
{
    std::istringstream stream(words);
    std::string name;
    stream >> name;
    const std::lock_guard lock(mutex_);
    // Early, but the thread can't go on before this method releases the mutex, so it sees all that
    // changes below.
    wake();
    using Trouble = void (GameLink::*)();
    constexpr std::pair<std::string_view, Trouble> kTroubles[] = {
        {"cut", &GameLink::cut}, {"mute", &GameLink::loseAnswers}, {"deaf", &GameLink::loseAll}};
    for (const auto& [order, trouble] : kTroubles) {
        // Compares the whole text, so "cut now" is no trouble but is looked up as an order named
        // "cut". A trouble strikes the login links too.
        if (order != words)
            continue;
        for (const auto& link : links_)
            (*link.*trouble)();
        return true;
    }
    const auto order = orders_.find(name);
    // Tested from left to right: the order exists, a client plays, the order accepts its words,
    // and none is left over. The last is known only after the order has run.
    return order != orders_.end() && player() && order->second(*player(), stream) && !(stream >> name);
}

void GameServer::step(const platform::Clock& clock)
{
    stopThread();
    std::unique_lock lock(mutex_);
    time_.follow(clock);
    // Goes on until a round finds nothing ready. Answers to what came in one round are sent at the
    // start of the next.
    do
        flush();
    while (serveFor(lock, 0));
}

std::vector<std::vector<uint8_t>> GameServer::requests() const
{
    const std::lock_guard lock(mutex_);
    return {requests_.begin(), requests_.end()};
}

// Has the thread look at what changed.
void GameServer::wake()
{
    // The value doesn't matter. A byte written before the thread begins to wait stays in the pipe
    // and ends that wait at once, so no change is missed.
    const char any = 0;
    (void)!write(wakePipe_[1], &any, 1);
}

void GameServer::run()
{
    std::unique_lock lock(mutex_);
    while (!isStopping_)
        serveFor(lock, flush());
}

bool GameServer::serveFor(std::unique_lock<std::mutex>& lock, int milliseconds)
{
    // The order matters: three fixed entries, then the links, so that link i is found at 3 + i
    // below.
    std::vector<pollfd> watched = {
        {wakePipe_[0], POLLIN, 0}, {login_.socket(), POLLIN, 0}, {game_.socket(), POLLIN, 0}};
    for (const auto& link : links_)
        watched.push_back({link->socket(), POLLIN, 0});

    // Lets other threads in during the wait. They may change the tables but not `links_`, which
    // only this loop alters, so the positions still fit afterwards.
    lock.unlock();
    const int ready = poll(watched.data(), watched.size(), milliseconds);
    lock.lock();

    char drained[64];
    if (watched[0].revents)
        (void)!read(wakePipe_[0], drained, sizeof drained);
    // Must come before accept(), which lengthens `links_` beyond what was watched.
    for (size_t i = 0; i < links_.size(); ++i)
        if (watched[3 + i].revents)
            serve(*links_[i]);
    if (watched[1].revents)
        accept(login_);
    if (watched[2].revents)
        accept(game_);
    return ready > 0;
}

GameLink* GameServer::player() const
{
    // Searches from the newest connection back, so a client who has returned is found on his new
    // link even while the old one is still listed.
    const auto link =
        std::find_if(links_.rbegin(), links_.rend(), [](auto& link) { return link->isAdmitted(); });
    return link == links_.rend() ? nullptr : link->get();
}

// Does what is due without a request. Gives the time until more is, -1 for none.
int GameServer::push()
{
    GameLink* link = player();
    if (!link)
        return -1;
    const uint32_t now = time_.ms();
    int wait = -1;
    for (auto& [interval, action, last] : pushes_) {
        if (platform::elapsed(last, now, interval)) {
            // Moves on by whole intervals, so the rhythm holds and missed calls become one. With
            // an interval of 500, `last` at 1000 and now 2700, it becomes 2500 and the next is due
            // in 300.
            last = now - (now - last) % interval;
            action(*link);
        }
        wait = sooner(wait, static_cast<int>(last + interval - now));
    }
    return wait;
}

// Sends what is due and drops the links that are over. Gives the time until more is due, -1 for none.
int GameServer::flush()
{
    // First, so that what the pushes queue can go out in this same round.
    int wait = push();
    for (const auto& link : links_)
        wait = sooner(wait, link->flush());
    if (std::erase_if(links_, [](const auto& link) { return link->isOver(); }) > 0)
        save();
    return wait;
}

void GameServer::accept(const Listener& listener)
{
    const int client = listener.accept();
    if (client < 0)
        return;
    const bool isGame = &listener == &game_;
    links_.push_back(std::make_unique<GameLink>(client, isGame, scenario_, time_, unheard_));
    // A game link starts without a key and gets it from the token in its first request.
    if (!isGame)
        links_.back()->setKey(loginKey_);
}

void GameServer::serve(GameLink& link)
{
    link.receive();
    // Takes all whole records, as one read may bring several. Each is deciphered only when its
    // turn comes, so a key set by one answer already holds for the next record.
    while (const auto request = link.next()) {
        requests_.emplace_back(request->bytes().begin(), request->bytes().end());
        if (requests_.size() > kRequestsKept)
            requests_.pop_front();
        answer(link, *request);
    }
}

void GameServer::answer(GameLink& link, const RecordReader& request)
{
    const auto header = request.as<Cmd::tagGameMsgEx>();
    std::pair<Request, int> which = {link.isGameServer() ? Request::Game : Request::Login, header.byParam};
    if (link.isGameServer() && header.byParam == Cmd::kExtendedMessage)
        which = {Request::Extended, header.subCode};
    const auto found = answers_.find(which);
    // Keep-alives that reach this point get no answer, whatever their number. A request without an
    // entry is passed over in silence, though it stays in `requests_`.
    if (header.byCmd != Cmd::kKeepAlive && found != answers_.end())
        found->second(link, request);
}

}  // namespace host
