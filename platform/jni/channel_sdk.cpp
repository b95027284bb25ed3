#include "platform/channel_sdk.h"

#include <atomic>
#include <optional>

#include "platform/jni/names.h"
#include "platform/jni/services.h"
#include "platform/tasks.h"

namespace platform::jni {

namespace {

class JavaIntent : public Intent {
public:
    explicit JavaIntent(IntentObject object) : object_(std::move(object)) {}

    void putText(const std::string& key, const std::string& value) override
    {
        intent::putText(get(), key, value);
    }
    void putInt(const std::string& key, int32_t value) override { intent::putInt(get(), key, value); }
    void putLong(const std::string& key, int64_t value) override { intent::putLong(get(), key, value); }
    void putBool(const std::string& key, bool value) override { intent::putBool(get(), key, value); }
    std::string getText(const std::string& key) const override { return intent::getText(get(), key); }
    int32_t getInt(const std::string& key) const override { return intent::getInt(get(), key, 0); }
    int64_t getLong(const std::string& key) const override { return intent::getLong(get(), key, 0); }
    bool getBool(const std::string& key) const override { return intent::getBool(get(), key, false); }

    const IntentObject& object() const { return object_; }

private:
    jobject get() const { return object_.get(); }

    IntentObject object_;
};

// What Java knows of an intent; null for none.
const IntentObject& objectOf(const Intent* intent)
{
    static const IntentObject none;
    return intent ? static_cast<const JavaIntent*>(intent)->object() : none;
}

std::atomic<bool> g_isReady = false;

// Render thread only, as all who use them.
UBUserActionListener* g_userActions = nullptr;
UBPayListener* g_pay = nullptr;
UBExitListener* g_exit = nullptr;
UBExtFuncListener* g_extFunc = nullptr;

class JavaProxy : public UBVexilProxy {
public:
    void setUserActionListener(UBUserActionListener* listener) override
    {
        g_userActions = listener;
        if (listener)
            proxy::setUserActionListener(object());
    }
    void login() override { proxy::login(object()); }
    void logout() override { proxy::logout(object()); }
    void pay(const Purchase& purchase, UBPayListener* listener) override
    {
        g_pay = listener;
        proxy::pay(object(), purchase.productId, purchase.productName, purchase.order, purchase.price,
                   purchase.extra, objectOf(purchase.intent));
    }
    void exit(UBExitListener* listener) override
    {
        g_exit = listener;
        proxy::exit(object());
    }
    void destroy() override { proxy::destroy(object()); }

    std::string getPayChannel() override { return proxy::getPayChannel(object()); }
    int getOperatorCode() override { return object() ? proxy::getOperatorCode(object()) : -1; }

    std::unique_ptr<Intent> newIntent() override
    {
        auto made = g_isReady ? intent::make() : IntentObject();
        return made ? std::make_unique<JavaIntent>(std::move(made)) : nullptr;
    }
    void extFunc(UBExtFuncListener* listener, int event, const Intent& intent) override
    {
        g_extFunc = listener;
        proxy::extFunc(object(), event, objectOf(&intent));
    }

private:
    // Null until there is one.
    jobject object()
    {
        if (g_isReady && !object_)
            object_ = proxy::getInstance();
        return object_.get();
    }

    Object<proxyClass> object_;
};

// What the SDK calls, on threads of its own. Listeners hear of it with the next frame.

template <class Listener, class Answer>
void answer(Listener*& listener, Answer answer)
{
    post([&listener, answer = std::move(answer)] {
        if (listener)
            answer(*listener);
    });
}

void init(JNIEnv*, jclass)
{
    g_isReady = true;
}

void loginSuccess(JNIEnv*, jclass, jobject object)
{
    if (!object)
        return;
    const UBUser user = {
        .payChannel = user::getPayChannel(object),
        .channelUserId = user::getChannelUserId(object),
        .channelUserName = user::getChannelUserName(object),
        .token = user::getUBToken(object),
        .time = user::getUBTime(object),
        .sign = user::getUBSign(object),
    };
    answer(g_userActions, [user](UBUserActionListener& listener) { listener.onLoginSuccess(user); });
}

void loginFailed(JNIEnv* env, jclass, jstring reason)
{
    answer(g_userActions, [isGiven = reason != nullptr, text = fromJava(env, reason)](auto& listener) {
        listener.onLoginFailed(isGiven ? text.c_str() : nullptr);
    });
}

void logout(JNIEnv*, jclass)
{
    answer(g_userActions, [](UBUserActionListener& listener) { listener.onLogout(); });
}

template <auto Operation>
void payAnswer(JNIEnv*, jclass, jobject object)
{
    if (!object)
        return;
    const UBPayResult result = {
        .channelUserId = payResult::getChannelUserId(object),
        .channelUserName = payResult::getChannelUserName(object),
        .payOrderId = payResult::getPayOrderId(object),
    };
    answer(g_pay, [result](UBPayListener& listener) { (listener.*Operation)(result); });
}

void payFailed(JNIEnv* env, jclass, jstring reason)
{
    answer(g_pay,
           [text = fromJava(env, reason)](UBPayListener& listener) { listener.onPayFail(text.c_str()); });
}

void exitAnswer(JNIEnv*, jclass, jbyte flag)
{
    answer(g_exit, [flag](UBExitListener& listener) { listener.onExit(static_cast<uint8_t>(flag)); });
}

void extFuncAnswer(JNIEnv* env, jclass, jint event, jobject object)
{
    const auto intent = object ? std::make_shared<JavaIntent>(IntentObject(env, object)) : nullptr;
    answer(g_extFunc, [event, intent](auto& listener) { listener.onExtFunc(event, intent.get()); });
}

const NativeFunction kCallbacks[] = {
    {callback::init, init},
    {callback::loginSuccess, loginSuccess},
    {callback::loginFailed, loginFailed},
    {callback::logout, logout},
    {callback::paySuccess, payAnswer<&UBPayListener::onPaySuccess>},
    {callback::payPending, payAnswer<&UBPayListener::onPayPending>},
    {callback::payFailed, payFailed},
    {callback::exit, exitAnswer},
    {callback::extFunc, extFuncAnswer},
};

}  // namespace

void installChannelSdk()
{
    static JavaProxy sdk;
    setChannelSdk(&sdk);
    registerNatives(callbackClass, kCallbacks);
}

}  // namespace platform::jni
