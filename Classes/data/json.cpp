/*
 * Wraps jansson values in a handle that owns one reference and gives it back in its destructor.
 * Copying a handle shares the value, so a change made through one copy shows in the others. A
 * handle may also hold nothing, which is how failed parsing, missing members and indexes out of
 * range come back; reading from such a handle gives fallbacks, zeros or empty lists, so lookups
 * can be chained without checks.
 */
#include "Classes/data/json.h"

#include <jansson.h>

namespace {

std::string dumped(const json_t* value, size_t flags)
{
    std::string text;
    // Returning 0 tells jansson to go on; it hands over the text in pieces.
    const auto append = [](const char* piece, size_t length, void* to) {
        static_cast<std::string*>(to)->append(piece, length);
        return 0;
    };
    // JSON_ENCODE_ANY allows a bare number or text at the top. If dumping fails midway, the pieces
    // so far are dropped and the result is empty.
    return value && json_dump_callback(value, append, &text, flags | JSON_ENCODE_ANY) == 0 ? text : "";
}

}  // namespace

// For values that come with a reference of their own, as from json_object() or json_loadb().
// Counting them again would leak them.
Json Json::adopt(json_t* value)
{
    Json json;
    json.m_value = value;
    return json;
}

// For borrowed values, as from json_object_get(). Without the extra reference the destructor would
// release one that belongs to the container.
Json Json::share(json_t* value)
{
    return adopt(json_incref(value));
}

Json Json::parse(const char* text, size_t length, Top top)
{
    // Unless any value is allowed, the top must be an object or an array: "5" fails, "[5]"
    // doesn't. Failure gives an empty handle without a reason.
    return adopt(json_loadb(text, length, top == Top::kAnyValue ? JSON_DECODE_ANY : 0, nullptr));
}

Json Json::parse(std::string_view text, Top top)
{
    return parse(text.data(), text.size(), top);
}

Json Json::parse(const char* text, Top top)
{
    // A string_view can't be made from a null pointer, so null is caught here.
    return text ? parse(std::string_view(text), top) : Json();
}

Json Json::object(std::initializer_list<std::pair<const char*, Json>> members)
{
    Json object = adopt(json_object());
    // A repeated key keeps its last value, and a member whose handle is empty is left out.
    for (const auto& [key, value] : members)
        object.set(key, value);
    return object;
}

Json Json::array(std::initializer_list<Json> items)
{
    Json array = adopt(json_array());
    // Empty handles are skipped, so the array can be shorter than the list.
    for (const Json& item : items)
        array.append(item);
    return array;
}

Json Json::ofInteger(int64_t value)
{
    return adopt(json_integer(value));
}

Json::Json(bool value) : m_value(json_boolean(value)) {}
// JSON has no NaN or infinity; jansson gives null for them, and the handle is empty.
Json::Json(double value) : m_value(json_real(value)) {}
Json::Json(const char* text) : m_value(json_string(text)) {}
// A default string_view has a null pointer, which jansson refuses; "" makes it an empty text
// instead.
Json::Json(std::string_view text) : m_value(json_stringn(text.empty() ? "" : text.data(), text.size())) {}
Json::Json(const Json& other) : m_value(json_incref(other.m_value)) {}

// The parameter is already a copy. After the swap it holds the old value and releases it on
// return, which also makes self-assignment work.
Json& Json::operator=(Json other) noexcept
{
    std::swap(m_value, other.m_value);
    return *this;
}

Json::~Json()
{
    json_decref(m_value);
}

bool Json::isObject() const
{
    return json_is_object(m_value);
}

bool Json::isArray() const
{
    return json_is_array(m_value);
}

bool Json::isText() const
{
    return json_is_string(m_value);
}

bool Json::isNumber() const
{
    return json_is_number(m_value);
}

bool Json::isInteger() const
{
    return json_is_integer(m_value);
}

bool Json::isBool() const
{
    return json_is_boolean(m_value);
}

bool Json::isNull() const
{
    // True for a JSON null only; an empty handle gives false.
    return json_is_null(m_value);
}

int64_t Json::integerValue() const
{
    // No conversion: a real such as 5.0 gives 0 here, and realValue() gives 0 for the integer 5.
    return json_integer_value(m_value);
}

double Json::realValue() const
{
    return json_real_value(m_value);
}

const char* Json::text(const char* fallback) const
{
    // The pointer belongs to the value and is valid only while some reference keeps that alive.
    return isText() ? json_string_value(m_value) : fallback;
}

bool Json::boolean(bool fallback) const
{
    return isBool() ? json_is_true(m_value) : fallback;
}

bool Json::has(const char* key) const
{
    // A member that is a JSON null counts as present.
    return json_object_get(m_value, key);
}

Json Json::operator[](const char* key) const
{
    return share(json_object_get(m_value, key));
}

std::vector<std::pair<std::string, Json>> Json::members() const
{
    std::vector<std::pair<std::string, Json>> members;
    // Anything but an object has no iterator, so the list is empty.
    for (void* at = json_object_iter(m_value); at; at = json_object_iter_next(m_value, at))
        members.emplace_back(json_object_iter_key(at), share(json_object_iter_value(at)));
    return members;
}

Json& Json::set(const char* key, const Json& value)
{
    // Stores a reference, not a copy: later changes to the value show in the object too.
    json_object_set(m_value, key, value.m_value);
    return *this;
}

Json Json::at(size_t index) const
{
    return share(json_array_get(m_value, index));
}

std::vector<Json> Json::items() const
{
    std::vector<Json> items;
    // The size of anything but an array is 0, so the loop doesn't run.
    for (size_t i = 0; i < json_array_size(m_value); ++i)
        items.push_back(at(i));
    return items;
}

Json& Json::append(const Json& value)
{
    json_array_append(m_value, value.m_value);
    return *this;
}

size_t Json::size() const
{
    return isObject() ? json_object_size(m_value) : json_array_size(m_value);
}

std::string Json::dump() const
{
    return dumped(m_value, 0);
}

std::string Json::dumpIndented(int spaces) const
{
    // jansson keeps only the low five bits, so the widest indent is 31; 0 puts everything on one
    // line.
    return dumped(m_value, JSON_INDENT(spaces));
}

std::string Json::dumpCompact() const
{
    return dumped(m_value, JSON_COMPACT);
}
