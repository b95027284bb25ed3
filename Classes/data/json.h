// JSON as servers, scripts and the app's shell write it.
//
//     const Json answer = Json::parse(text);
//     const int price = answer["price"].number();
//     for (const Json& good : answer["goods"].items())
//         add(good["name"].text(), good["count"].number(1));
//
//     playernotify("buy", Json::object({{"id", 7}, {"name", name}}).dump());
#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "ga/math/saturate.h"

struct json_t;

// A value, or nothing. Whatever is missing or of another type reads as the fallback, however deep one asks.
// Copies, members and items share the value and keep it alive.
class Json {
public:
    enum class Top { kContainer, kAnyValue };  // what a text may hold: an object or array only, or anything

    // Nothing when the text is null or no JSON.
    static Json parse(std::string_view text, Top top = Top::kContainer);
    static Json parse(const char* text, Top top = Top::kContainer);
    static Json parse(const char* text, size_t length, Top top = Top::kContainer);
    static Json object(std::initializer_list<std::pair<const char*, Json>> members = {});
    static Json array(std::initializer_list<Json> items = {});

    Json() = default;
    Json(bool value);
    template <class T>
    requires std::is_integral_v<T> || std::is_enum_v<T> Json(T value) : Json(ofInteger(int64_t(value))) {}
    Json(double value);
    // Nothing when the text is null or no UTF-8.
    Json(const char* text);
    Json(std::string_view text);
    Json(const std::string& text) : Json(std::string_view(text)) {}
    Json(const void*) = delete;  // would pass for a bool

    Json(const Json& other);
    Json(Json&& other) noexcept : m_value(std::exchange(other.m_value, nullptr)) {}
    Json& operator=(Json other) noexcept;
    ~Json();

    // Whether there is a value, be it null or false.
    explicit operator bool() const { return m_value; }
    bool isObject() const;
    bool isArray() const;
    bool isText() const;
    bool isNumber() const;
    bool isInteger() const;  // a number written without fraction or exponent
    bool isBool() const;
    bool isNull() const;

    // Integer types lose the fraction, and what is beyond them becomes their nearest value.
    template <class T = int>
    T number(std::type_identity_t<T> fallback = {}) const
    {
        if (isInteger())
            return ga::math::saturate<T>(integerValue());
        return isNumber() ? ga::math::saturate<T>(realValue()) : fallback;
    }
    // The same where a number with a fraction or an exponent counts as none.
    template <class T = int>
    T integer(std::type_identity_t<T> fallback = {}) const
    {
        return isInteger() ? number<T>() : fallback;
    }
    // Lives as long as the value, or as what holds the value.
    const char* text(const char* fallback = "") const;
    bool boolean(bool fallback = false) const;

    // Objects
    bool has(const char* key) const;
    Json operator[](const char* key) const;
    Json operator[](const std::string& key) const { return (*this)[key.c_str()]; }
    // In the order of the text.
    std::vector<std::pair<std::string, Json>> members() const;
    // Does nothing when the value is nothing.
    Json& set(const char* key, const Json& value);

    // Arrays
    Json at(size_t index) const;
    std::vector<Json> items() const;
    Json& append(const Json& value);

    // Of an array or an object.
    size_t size() const;

    // `{"a": 1, "b": [2, 3]}`, or without the spaces; "" for nothing.
    std::string dump() const;
    std::string dumpCompact() const;
    // A line a value.
    std::string dumpIndented(int spaces) const;

private:
    static Json adopt(json_t* value);
    static Json share(json_t* value);
    static Json ofInteger(int64_t value);
    int64_t integerValue() const;
    double realValue() const;

    json_t* m_value = nullptr;
};
