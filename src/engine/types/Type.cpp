#include "engine/types/Type.h"

#include <cxxabi.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/Text.h"
#include "engine/base/TypeNames.h"
#include "engine/core/Log.h"
#include "engine/types/ReadScope.h"
#include "engine/types/TypeRegistry.h"

namespace engine {

// --- members

namespace {

struct Job {  // what travels through a property's own value
  const FieldKind& kind;
  const Value* in = nullptr;
  Value* out = nullptr;
  const FieldKind::Json* json = nullptr;
  FieldKind::Json* written = nullptr;
  std::string_view below;
};

}  // namespace

std::optional<Value> TypeMember::Get(const void* object) const {
  if (kind == Constant) return constant_;
  if (kind != ClassField && (kind != Field || !object)) return {};
  if (!through_) return type->Get(Self(object));
  Value value;
  Job job{*type, nullptr, &value};
  through_(
      *this, Self(object), Use::Look,
      [](void* field, void* context) {
        auto& job = *static_cast<Job*>(context);
        *job.out = job.kind.Get(field);
        return true;
      },
      &job);
  return value;
}

bool TypeMember::Set(void* object, const Value& value) const {
  if (kind != ClassField && (kind != Field || !object)) return false;
  if (!through_) return type->Set(Self(object), value);
  Job job{*type, &value};
  return through_(
      *this, Self(object), Use::Replace,
      [](void* field, void* context) {
        auto& job = *static_cast<Job*>(context);
        return job.kind.Set(field, *job.in);
      },
      &job);
}

RecordPlace TypeMember::Part(const void* object) const {
  if (kind != Field || through_ || !object) return {};
  RecordPlace place = type->Place(Self(object));
  return place.address == Self(object) ? place : RecordPlace();
}

bool TypeMember::Visit(void* object, bool change, FieldWork work) const {
  if (!through_) return object && work(*type, Self(object));
  const std::pair job(type, work);
  return through_(
      *this, Self(object), change ? Use::Change : Use::Look,
      [](void* field, void* context) {
        const auto& [kind, work] = *static_cast<decltype(job)*>(context);
        return work(*kind, field);
      },
      const_cast<void*>(static_cast<const void*>(&job)));
}

std::optional<Value> TypeMember::Call(void* object, const std::vector<Value>& args) const {
  if (!invoke_ || (IsMethod() && !object)) return {};
  return invoke_(*this, object ? Self(object) : nullptr, args);
}

void* TypeMember::LookUp(void* object, const std::vector<Value>& args) const {
  if (!lookUp_ || (IsMethod() && !object)) return nullptr;
  return lookUp_(*this, object ? Self(object) : nullptr, args);
}

// --- building

TypeMember& TypeBuilder::Add(const char* name, TypeMember::Kind kind) {
  TypeMember& member = type_.own_.emplace_back();
  member.name = name;
  member.kind = kind;
  return member;
}

void TypeBuilder::AddField(const char* name, ptrdiff_t offset, const FieldKind& kind) {
  TypeMember& member = Add(name, TypeMember::Field);
  member.type = &kind;
  member.shift_ = offset;
}

void TypeBuilder::MarkOptional() { type_.own_.back().optional = true; }

void TypeBuilder::TakeArgument(const TypeMember& member, size_t index, const Value& passed, const FieldKind& kind,
                               void* out) {
  if (kind.Set(out, passed)) return;
  if (passed.Is<std::string>()) {  // at first as a whole number: ids have more digits than a double
    const std::string& text = passed.Get<std::string>();
    if (const auto whole = Text::ToInt64(text); whole && kind.Set(out, *whole)) return;
    if (const auto real = Text::ToDouble(text); real && kind.Set(out, *real)) return;
  }
  Log::Warning("{}: argument {} cannot be \"{}\"; it stays empty", member.name, index + 1, passed.Text());
}

// --- the class and its bases

void Type::FindBases() {
  bases_.clear();
  auto& registry = TypeRegistry::Instance();
  // Where the bases begin, straight from the compiler's own tables. Members of objects count from their Object in every
  // class alike, so only records need the offset.
  auto add = [&](auto&& self, const std::type_info& info, ptrdiff_t offset) -> void {
    auto visit = [&](const abi::__class_type_info* base, ptrdiff_t at) {
      if (const Type* known = registry.Of(*base))
        bases_.push_back({known, known->IsObject() ? 0 : at + traits_.shift});
      else
        self(self, *base, at);
    };
    if (auto* single = dynamic_cast<const abi::__si_class_type_info*>(&info)) {
      visit(single->__base_type, offset);
    } else if (auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&info)) {
      for (unsigned i = 0; i < several->__base_count; ++i) {
        if (!several->__base_info[i].__is_virtual_p())
          visit(several->__base_info[i].__base_type, offset + several->__base_info[i].__offset());
      }
    }
  };
  add(add, *traits_.type, 0);
}

void Type::Prepare() const {
  int state = TypeRegistry::Instance().State();
  if (preparedFor_ == state) return;
  Type& self = const_cast<Type&>(*this);
  if (!described_) {
    self.described_ = true;
    if (traits_.describe) traits_.describe(self);
    state = TypeRegistry::Instance().State();  // describing may add bases
  }
  bool first = preparedFor_ < 0;
  auto before = std::move(self.bases_);
  self.FindBases();
  self.preparedFor_ = state;
  // A constructor of a base would make no more than that.
  const auto isInherited = [](const TypeMember& member) { return member.kind != TypeMember::Constructor; };
  size_t inherited = 0;
  for (const Base& base : bases_) inherited += std::ranges::count_if(base.type->Members(), isInherited);
  auto same = [](const Base& a, const Base& b) { return a.type == b.type; };
  if (!first && std::ranges::equal(before, bases_, same) && members_.size() == own_.size() + inherited) return;

  self.members_.clear();
  for (const Base& base : bases_) {
    for (TypeMember member : base.type->Members()) {
      if (!isInherited(member)) continue;
      member.shift_ += base.offset;
      self.members_.push_back(std::move(member));
    }
  }
  self.members_.insert(members_.end(), own_.begin(), own_.end());

  self.byName_.clear();
  for (size_t i = 0; i < members_.size(); ++i) self.byName_.emplace_back(members_[i].name, static_cast<int>(i));
  // The class's own first.
  std::ranges::sort(self.byName_, [](const auto& a, const auto& b) {
    return a.first != b.first ? a.first < b.first : a.second > b.second;
  });

  self.copySteps_.clear();
  for (const TypeMember& member : members_) {
    if (!member.IsField() || Find(member.name) != &member) continue;
    int bytes = member.through_ ? 0 : member.type->plainSize;
    self.copySteps_.push_back({&member, member.shift_, bytes});
  }
}

const std::vector<TypeMember>& Type::Members() const {
  Prepare();
  return members_;
}

bool Type::Is(const Type& base) const {
  if (this == &base) return true;
  Prepare();
  return std::ranges::any_of(bases_, [&](const Base& each) { return each.type->Is(base); });
}

int Type::Order() const {
  Prepare();
  if (order_) return *order_;
  for (const Base& base : bases_) {
    if (int order = base.type->Order()) return order;
  }
  return 0;
}

std::vector<const Type*> Type::Required() const {
  Prepare();
  std::vector<const Type*> all;
  for (const Base& base : bases_) {
    for (const Type* each : base.type->Required()) all.push_back(each);
  }
  for (const std::type_info* each : required_) {
    const Type* type = TypeRegistry::Instance().Of(*each);
    if (type)
      all.push_back(type);
    else
      Log::Error("{} needs {}, which was never added", name_, ReadableTypeName(each->name()));
  }
  return all;
}

// --- by name

const TypeMember* Type::Find(std::string_view name) const {
  Prepare();
  auto place = std::ranges::lower_bound(byName_, name, {}, &std::pair<std::string_view, int>::first);
  return place != byName_.end() && place->first == name ? &members_[place->second] : nullptr;
}

const TypeMember* Type::FindMethod(std::string_view name, size_t arguments) const {
  const TypeMember* first = nullptr;
  Prepare();
  auto place = std::ranges::lower_bound(byName_, name, {}, &std::pair<std::string_view, int>::first);
  for (; place != byName_.end() && place->first == name; ++place) {
    const TypeMember& member = members_[place->second];
    if (!member.IsMethod() && member.kind != TypeMember::Static) continue;
    if (static_cast<size_t>(member.parameters) == arguments) return &member;
    if (!first || &member < first) first = &member;
  }
  return first;
}

const TypeMember* Type::BareField() const {
  const TypeMember* unnamed = Find("");  // or a constructor
  return unnamed && unnamed->IsField() ? unnamed : nullptr;
}

std::optional<Value> Type::Get(const void* object, std::string_view field) const {
  const TypeMember* member = Find(field);
  return member ? member->Get(object) : std::nullopt;
}

bool Type::Set(void* object, std::string_view field, const Value& value) const {
  const TypeMember* member = Find(field);
  return member && member->Set(object, value);
}

std::optional<Value> Type::Call(void* object, std::string_view method, const std::vector<Value>& args) const {
  const TypeMember* member = FindMethod(method, args.size());
  return member ? member->Call(object, args) : std::nullopt;
}

std::unique_ptr<Object> Type::Make() const {
  if (!traits_.isObject || traits_.isComponent || !traits_.make) return nullptr;
  return std::unique_ptr<Object>(traits_.make());
}

std::shared_ptr<void> Type::MakeRecord() const {
  return traits_.makeRecord ? std::shared_ptr<void>(traits_.makeRecord(), traits_.dropRecord) : nullptr;
}

// --- content and copies

bool Type::Read(void* object, const Json& json, std::string_view below) const {
  Prepare();
  auto read = [&](const TypeMember& member, const Json& value) {
    if (!member.through_) return member.type->Read(member.Self(object), value, below);
    Job job{*member.type, nullptr, nullptr, &value, nullptr, below};
    return member.through_(
        member, member.Self(object), TypeMember::Use::Change,
        [](void* field, void* context) {
          auto& job = *static_cast<Job*>(context);
          return job.kind.Read(field, *job.json, job.below);
        },
        &job);
  };
  if (const TypeMember* bare = BareField()) return read(*bare, json);
  if (!json.is_object()) return fields::Misfit(json);

  bool fits = true;
  for (const auto& [name, value] : json.items()) {
    if (value.is_null()) continue;
    ReadScope::Step step(name);
    const TypeMember* member = Find(name);
    const bool isField = member && member->IsField();
    if (isField && !member->readOnly)
      fits &= read(*member, value);
    else if (auto* scope = ReadScope::Current(); scope && name != "type" && name != "enabled")
      scope->Complain(name_ + (isField ? " does not let it be set" : " has no such field"));
  }
  return fits;
}

void Type::Write(const void* object, Json& json) const {
  Prepare();
  const TypeMember* bare = BareField();
  if (!bare && !json.is_object()) json = Json::object();
  for (const CopyStep& step : copySteps_) {
    const TypeMember& member = *step.member;
    Json& place = bare ? json : json[member.name];
    if (!member.through_) {
      member.type->Write(member.Self(object), place);
      continue;
    }
    Job job{*member.type, nullptr, nullptr, nullptr, &place};
    member.through_(
        member, member.Self(object), TypeMember::Use::Look,
        [](void* field, void* context) {
          auto& job = *static_cast<Job*>(context);
          job.kind.Write(field, *job.written);
          return true;
        },
        &job);
  }
}

void Type::Copy(void* to, const void* from) const {
  Prepare();
  for (const CopyStep& step : copySteps_) {
    char* target = static_cast<char*>(to) + step.offset;
    const char* source = static_cast<const char*>(from) + step.offset;
    if (step.bytes == 4)
      std::memcpy(target, source, 4);
    else if (step.bytes)
      std::memcpy(target, source, step.bytes);
    else if (step.member->copy_)
      step.member->copy_(*step.member, target, source);
    else
      step.member->type->Copy(target, source);
  }
}

}  // namespace engine
