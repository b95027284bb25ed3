/*
 * Keeps all callbacks in one map by id; a Subscription holds just its id, and 0 means that it has
 * no entry. notify() first collects the matching ids, so callbacks may add or remove listeners,
 * and one added meanwhile doesn't hear the current notice.
 */
#include "platform/notifications.h"

#include <map>
#include <utility>
#include <vector>

namespace platform {

namespace {

struct Listener {
    std::string name;
    std::function<void()> callback;
};

std::map<int, Listener>& listeners()
{
    static auto* all = new std::map<int, Listener>;  // listeners may outlive static destruction
    return *all;
}

int g_lastId = 0;

}  // namespace

Subscription::Subscription(std::string_view name, std::function<void()> callback) : id_(++g_lastId)
{
    listeners().emplace(id_, Listener{std::string(name), std::move(callback)});
}

Subscription::~Subscription()
{
    if (id_)
        listeners().erase(id_);
}

Subscription::Subscription(Subscription&& other) noexcept : id_(std::exchange(other.id_, 0)) {}

Subscription& Subscription::operator=(Subscription&& other) noexcept
{
    // The former subscription of this object moves to `other` and lasts until that is destroyed.
    std::swap(id_, other.id_);
    return *this;
}

void notify(std::string_view name)
{
    std::vector<int> due;
    for (const auto& [id, listener] : listeners())
        if (listener.name == name)
            due.push_back(id);
    for (const int id : due) {
        const auto it = listeners().find(id);  // an earlier one may have removed it
        if (it == listeners().end())
            continue;
        // A copy, since a callback may end its own subscription, which destroys the stored
        // function while it runs.
        const auto callback = it->second.callback;
        callback();
    }
}

}  // namespace platform
