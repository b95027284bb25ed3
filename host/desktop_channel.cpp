/*
 * Answers requests through tasks handed to platform::post; login and logout reply to the
 * registered listener, pay and exit to the one passed in.
 */
#include "host/desktop_channel.h"

#include "Classes/app/java_commands.h"
#include "Classes/openers/notices.h"
#include "platform/tasks.h"

namespace host {

void DesktopChannel::login()
{
    // The listener is looked up when the task runs, so one set or removed in the meantime counts.
    // This object must still exist then.
    platform::post([this] {
        if (listener_)
            listener_->onLoginSuccess({.payChannel = getPayChannel(),
                                       .channelUserId = "guest",
                                       .channelUserName = "guest",
                                       .token = "guest",
                                       .time = "0",
                                       .sign = "guest"});
    });
}

void DesktopChannel::logout()
{
    platform::post([this] {
        if (listener_)
            listener_->onLogout();
    });
}

void DesktopChannel::pay(const platform::Purchase&, platform::UBPayListener* listener)
{
    constexpr int kPaymentHasEnded = 31;  // on a phone the app's Java side says so
    constexpr int kOnlyOnPhones = 60858;
    // The pointer is used when the task runs: it must not be null and must still be valid then.
    platform::post([listener] {
        TNotify(kOnlyOnPhones);
        listener->onPayFail("Nothing is sold here.");
        JavaCallNativeFun::CallNativeFunction(kPaymentHasEnded, "0");
    });
}

void DesktopChannel::exit(platform::UBExitListener* listener)
{
    platform::post([listener] { listener->onExit(1); });
}

}  // namespace host
