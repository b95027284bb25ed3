// Named notices from one place to all that listen, delivered at once on the render thread.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace platform {

// Posted after the GL surface was made again and textures and programs are back.
inline constexpr std::string_view kForegroundNotice = "event_come_to_foreground";

// Listens while it lives.
class Subscription {
public:
    Subscription() = default;
    Subscription(std::string_view name, std::function<void()> callback);
    ~Subscription();
    Subscription(Subscription&& other) noexcept;
    Subscription& operator=(Subscription&& other) noexcept;

private:
    int id_ = 0;
};

void notify(std::string_view name);

}  // namespace platform
