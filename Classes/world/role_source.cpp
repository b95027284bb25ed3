/*
 * Reads values by key from either JSON or a protobuf message through one interface. Looking up a
 * key gives another source: a JSON value, a message, or a message together with one of its fields.
 * Such a field is read through reflection only when a conversion asks for it. A JSON value is
 * tried first in most conversions, and absent or unfitting values end as 0 or empty text.
 */
#include "Classes/world/role_source.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;

// An entry of -1 means the field as a whole. Messages become sources of their own without a field,
// so that their members can be looked up. A whole repeated field of messages stays a field, for
// list() to open.
RoleSource RoleSource::valueOf(const Message& message, const FieldDescriptor& field, int entry)
{
    const Reflection& access = *message.GetReflection();
    if (field.cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE) {
        if (entry >= 0)
            return access.GetRepeatedMessage(message, &field, entry);
        if (!field.is_repeated())
            return access.GetMessage(message, &field);
    }
    RoleSource value(message);
    value.m_field = &field;
    value.m_entry = entry;
    return value;
}

RoleSource RoleSource::operator[](Key key) const
{
    if (m_json)
        return key.json ? m_json[key.json] : Json();
    // A source with a field is a plain value or a list, and neither has members.
    if (!m_message || m_field || !key.proto)
        return {};
    const FieldDescriptor* field = m_message->GetDescriptor()->FindFieldByName(key.proto);
    // HasField may not be asked of a repeated field, so that test comes first. A proto3 field
    // without presence counts as absent while it holds its default.
    if (!field || !(field->is_repeated() || m_message->GetReflection()->HasField(*m_message, field)))
        return {};
    return valueOf(*m_message, *field, -1);
}

std::vector<RoleSource> RoleSource::list() const
{
    std::vector<RoleSource> entries;
    for (Json& item : m_json.items())
        entries.emplace_back(std::move(item));
    // An entry still carries its repeated field, and only m_entry tells it from the whole. Without
    // that test an entry would list all its siblings.
    if (m_field && m_field->is_repeated() && m_entry < 0) {
        const int count = m_message->GetReflection()->FieldSize(*m_message, m_field);
        for (int entry = 0; entry < count; ++entry)
            entries.push_back(valueOf(*m_message, *m_field, entry));
    }
    return entries;
}

// Of the types that the schema has.
int64_t RoleSource::protoInteger() const
{
    if (!m_field)
        return 0;
    // Reflection takes a getter of the wrong type as a fatal error, so the type is checked before
    // each call.
    const Reflection& access = *m_message->GetReflection();
    const FieldDescriptor::CppType type = m_field->cpp_type();
    if (m_field->is_repeated()) {
        const bool isNumber = m_entry >= 0 && type == FieldDescriptor::CPPTYPE_INT32;
        return isNumber ? access.GetRepeatedInt32(*m_message, m_field, m_entry) : 0;
    }
    switch (type) {
        case FieldDescriptor::CPPTYPE_INT32:
            return access.GetInt32(*m_message, m_field);
        case FieldDescriptor::CPPTYPE_INT64:
            return access.GetInt64(*m_message, m_field);
        case FieldDescriptor::CPPTYPE_BOOL:
            return access.GetBool(*m_message, m_field);
        default:
            return 0;
    }
}

int32_t RoleSource::toInt() const
{
    return m_json ? m_json.number<int32_t>() : static_cast<int32_t>(protoInteger());
}

uint32_t RoleSource::toUnsigned() const
{
    // A protobuf int32 of -1 widens to 64 bits and is cut to 32 again, which reads 4294967295.
    return m_json ? m_json.number<uint32_t>() : static_cast<uint32_t>(protoInteger());
}

uint64_t RoleSource::toUnsigned64() const
{
    return m_json ? toUnsigned() : static_cast<uint64_t>(protoInteger());
}

float RoleSource::toFloat() const
{
    // Other fields go through protoInteger, so a bool field reads 1 or 0, which read() relies on
    // for a bool. Integers beyond 16777216 may be rounded.
    if (m_field && !m_field->is_repeated() && m_field->cpp_type() == FieldDescriptor::CPPTYPE_FLOAT)
        return m_message->GetReflection()->GetFloat(*m_message, m_field);
    return m_json ? m_json.number<float>() : static_cast<float>(protoInteger());
}

std::string RoleSource::toText() const
{
    // For a field that isn't text m_json is empty, so this gives "".
    if (!m_field || m_field->cpp_type() != FieldDescriptor::CPPTYPE_STRING)
        return m_json.text();
    const Reflection& access = *m_message->GetReflection();
    if (m_entry >= 0)
        return access.GetRepeatedString(*m_message, m_field, m_entry);
    // GetString is only for single fields, so a whole repeated one reads as empty.
    return m_field->is_repeated() ? "" : access.GetString(*m_message, m_field);
}
