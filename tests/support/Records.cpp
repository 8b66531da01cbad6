#include "support/Records.h"

#include <set>

#include "engine/types/TypeRegistry.h"
#include "model/UserInfo.h"

namespace Tolvane {
namespace {

using engine::FieldKind, engine::RecordPlace, engine::TypeMember;

constexpr std::string_view kCountdown = "TimeLeft";  // changes by itself

// Other questions may find fault with a record.
bool IsList(const TypeMember& member) {
  return member.IsMethod() && member.isConst && member.parameters == 0 &&
         (member.name.starts_with("GetAll") || member.name.starts_with("GetObservable"));
}

class Reader {
 public:
  // A record: its fields and lists.
  void Read(const RecordPlace& record) {
    if (!record.type || !reading_.insert(record.address).second) return;
    for (const TypeMember& member : record.type->Members()) {
      if (member.name == kCountdown) continue;
      text += '\n' + member.name + ' ';
      if (member.IsField())
        member.Visit(record.address, false, [this](const FieldKind& kind, void* field) { return Read(kind, field); });
      else if (IsList(member))
        Read(*member.Call(record.address));
    }
    reading_.erase(record.address);
  }
  void Read(Value answer) {
    if (answer.Is<Value::List>()) {
      for (const Value& each : answer.Get<Value::List>()) Read(each);
    } else if (const RecordPlace record = engine::fields::PlaceIn(answer); record.address) {
      Read(record);
    } else {
      text += answer.Text() + ' ';
    }
  }

  std::string text;

 private:
  bool Read(const FieldKind& kind, void* field) {
    for (const Value& key : kind.Keys(field)) {
      text += key.Text() + ' ';
      kind.Visit(field, key, [this](const FieldKind& itemKind, void* item) { return Read(itemKind, item); });
    }
    if (const RecordPlace record = kind.Place(field); record.address)
      Read(record);
    else if (!kind.HasItems())
      Read(kind.Plain(field));
    return true;
  }

  std::set<const void*> reading_;  // one may lead back to itself
};

}  // namespace

std::string ReadRecords() {
  Reader reader;
  Mirel::Data::Entity::UserInfo& user = Mirel::Data::Entity::UserInfo::GetInstance();
  for (const TypeMember& member : engine::TypeRegistry::Instance().Of(typeid(user))->Members()) {
    if (member.IsMethod() && member.isConst && member.parameters == 0) reader.Read(*member.Call(&user));
  }
  return reader.text;
}

}  // namespace Tolvane
