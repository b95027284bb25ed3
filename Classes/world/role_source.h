// What the server says of a role, its items or its spirits. It comes as JSON or as a protobuf message, mostly
// under the same names, so that one decoder reads both:
//
//     source.read("occ", m_nOcc);                                     // untouched when the key is absent
//     for (const RoleSource& skill : source[{"skillarray", "skills"}].list())  // JSON key, protobuf field
//         levels[skill["id"].toInt()] = skill["level"].toInt();
//
// A source only refers to a protobuf message, which must outlive it.
#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "Classes/data/json.h"

namespace google::protobuf {
class FieldDescriptor;
class Message;
}  // namespace google::protobuf

class RoleSource {
public:
    // Null for a form that has no such member.
    struct Key {
        Key(const char* both) : json(both), proto(both) {}
        Key(const char* json, const char* proto) : json(json), proto(proto) {}

        const char* json;
        const char* proto;
    };

    // An absent value: false, without members, and reading 0 or "".
    RoleSource() = default;
    RoleSource(Json value) : m_json(std::move(value)) {}
    RoleSource(const google::protobuf::Message& message) : m_message(&message) {}

    explicit operator bool() const { return m_json || m_message; }
    // For where the two forms differ; nothing in a protobuf message.
    const Json& json() const { return m_json; }

    // Absent when it wasn't sent. A repeated field is there even when it has no entries.
    RoleSource operator[](Key key) const;
    // The entries of an array or a repeated field; none of anything else.
    std::vector<RoleSource> list() const;
    // How many members a JSON object has, which limits a count of numbered keys such as "sprite_%d".
    size_t memberCount() const { return m_json.isObject() ? m_json.size() : 0; }

    // A value of another type reads 0 or "". JSON numbers are cut towards zero and stop at the ends of the
    // type's range; protobuf integers keep their bits.
    int32_t toInt() const;
    uint32_t toUnsigned() const;
    // Of a JSON number only 32 bits, as the servers send no more that way.
    uint64_t toUnsigned64() const;
    float toFloat() const;
    std::string toText() const;

    // Says whether the member is there; only then `out` changes. A bool is whether a number isn't 0.
    template <class T>
    bool read(Key key, T& out) const
    {
        const RoleSource value = (*this)[key];
        if (!value)
            return false;
        if constexpr (std::same_as<T, std::string>)
            out = value.toText();
        else if constexpr (std::same_as<T, bool> || std::floating_point<T>)
            out = static_cast<T>(value.toFloat());
        else if constexpr (sizeof(T) == 8)
            out = static_cast<T>(value.toUnsigned64());
        else if constexpr (std::unsigned_integral<T>)
            out = static_cast<T>(value.toUnsigned());
        else
            out = static_cast<T>(value.toInt());
        return true;
    }

private:
    // A field's value, or one entry of it.
    static RoleSource valueOf(const google::protobuf::Message& message,
                              const google::protobuf::FieldDescriptor& field, int entry);
    int64_t protoInteger() const;

    Json m_json;
    // Without a field the message itself is meant.
    const google::protobuf::Message* m_message = nullptr;
    const google::protobuf::FieldDescriptor* m_field = nullptr;
    int m_entry = -1;  // of a repeated field
};
