#include "scripting/LuaMessages.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

#include <memory>
#include <stdexcept>

#include "engine/types/TypeInfo.h"
#include "proto/Reading.h"

namespace Tolvane {
namespace {

namespace protobuf = google::protobuf;
using protobuf::FieldDescriptor, protobuf::Reflection;

LuaMessages::Message FieldsOf(const protobuf::Message& message);

// Returns one value of a field: that of a single one, or an item of a list.
Value Read(const protobuf::Message& message, const FieldDescriptor* field, std::optional<int> item = {}) {
  const Reflection& fields = *message.GetReflection();
  const auto with = [&](auto readOne, auto readItem) -> Value {
    return item ? Value((fields.*readItem)(message, field, *item)) : Value((fields.*readOne)(message, field));
  };
  switch (field->cpp_type()) {
    case FieldDescriptor::CPPTYPE_BOOL:
      return with(&Reflection::GetBool, &Reflection::GetRepeatedBool);
    case FieldDescriptor::CPPTYPE_INT32:
      return with(&Reflection::GetInt32, &Reflection::GetRepeatedInt32);
    case FieldDescriptor::CPPTYPE_INT64:
      return with(&Reflection::GetInt64, &Reflection::GetRepeatedInt64);
    case FieldDescriptor::CPPTYPE_UINT32:
      return with(&Reflection::GetUInt32, &Reflection::GetRepeatedUInt32);
    case FieldDescriptor::CPPTYPE_UINT64:
      return with(&Reflection::GetUInt64, &Reflection::GetRepeatedUInt64);
    case FieldDescriptor::CPPTYPE_FLOAT:
      return with(&Reflection::GetFloat, &Reflection::GetRepeatedFloat);
    case FieldDescriptor::CPPTYPE_DOUBLE:
      return with(&Reflection::GetDouble, &Reflection::GetRepeatedDouble);
    case FieldDescriptor::CPPTYPE_ENUM:
      return with(&Reflection::GetEnumValue, &Reflection::GetRepeatedEnumValue);
    case FieldDescriptor::CPPTYPE_STRING:
      return with(&Reflection::GetString, &Reflection::GetRepeatedString);
    case FieldDescriptor::CPPTYPE_MESSAGE:
      return FieldsOf(item ? fields.GetRepeatedMessage(message, field, *item) : fields.GetMessage(message, field));
  }
  return {};
}

Value ReadAll(const protobuf::Message& message, const FieldDescriptor* field) {
  Value::List items;
  for (int i = 0; i < message.GetReflection()->FieldSize(message, field); ++i) items.push_back(Read(message, field, i));
  return items;
}

LuaMessages::Message FieldsOf(const protobuf::Message& message) {
  LuaMessages::Message values;
  const protobuf::Descriptor& type = *message.GetDescriptor();
  for (int i = 0; i < type.field_count(); ++i) {
    const FieldDescriptor* field = type.field(i);
    const bool isAbsent = field->has_presence() && !message.GetReflection()->HasField(message, field);
    if (!isAbsent) values.Set(field->name(), field->is_repeated() ? ReadAll(message, field) : Read(message, field));
  }
  return values;
}

}  // namespace

LuaMessages::Message LuaMessages::decode(const std::string& type, const std::string& bytes) {
  const protobuf::Descriptor* known = protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName(type);
  if (!known) throw std::invalid_argument("the schema has no message " + type);
  const std::unique_ptr<protobuf::Message> message(
      protobuf::MessageFactory::generated_factory()->GetPrototype(known)->New());
  proto::ParseInto(*message, bytes);
  return FieldsOf(*message);
}

void LuaMessages::Describe(engine::TypeInfo<LuaMessages>& type) { STATICS(decode); }

}  // namespace Tolvane
