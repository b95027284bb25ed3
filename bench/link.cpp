// Small records from the socket to their handler: read, deciphered, cut and dispatched.
#include <benchmark/benchmark.h>
#include <sys/socket.h>
#include <unistd.h>

#include "Classes/net/records/session.h"
#include "Classes/session/game_manager.h"
#include "bench/allocations.h"
#include "host/server/loopback.h"

// Times how a link takes in what its peer sends over loopback. The frames are enciphered once, up
// front, and each iteration sends the same bytes and then calls link.Update() until they should be
// consumed. Both ends live on one thread, so the socket has to hold a whole batch before the first
// read; a short send ends the run with an error.
static void ReceivePings(benchmark::State& state)
{
    constexpr size_t kReadSize = 1024;
    const host::Listener listener;
    auto& link = *GameManager::GetInstance()->m_pClientConnect;
    link.SetServerAddr("127.0.0.1", listener.port(), false);
    link.ConnectServerBlock();
    const int peer = listener.accept();
    installSessionKey("sixteen letters!");

    Cmd::tagPing ping{};
    std::vector<uint8_t> frames;
    size_t count = 0;
    // Stops at the first whole frame that reaches 65,536 bytes, so count is the number of complete
    // frames.
    for (; frames.size() < 64 * kReadSize; ++count)
        ga::net::appendFrame(frames, {reinterpret_cast<uint8_t*>(&ping), sizeof ping}, &key);

    uint64_t allocations = 0;
    for (auto _ : state) {
        if (send(peer, frames.data(), frames.size(), 0) != static_cast<ssize_t>(frames.size()))
            state.SkipWithError("the socket doesn't take it all");
        const uint64_t before = allocationCount();
        // One call for each kilobyte begun: 65,536 bytes take 64 calls, 65,540 take 65.
        for (size_t read = 0; read < frames.size(); read += kReadSize)
            link.Update();
        allocations += allocationCount() - before;
    }
    state.SetItemsProcessed(state.iterations() * count);
    state.counters["allocations"] = static_cast<double>(allocations);
    close(peer);
    link.Disconnect();
}
BENCHMARK(ReceivePings);
