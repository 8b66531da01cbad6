// Observable values, and values computed from them.
#pragma once

#include <concepts>
#include <initializer_list>
#include <optional>
#include <utility>
#include <vector>

#include "engine/types/FieldKind.h"
#include "engine/viewmodel/Member.h"
#include "engine/viewmodel/ScriptWatch.h"

namespace engine {

template <class T>
inline constexpr bool kComparable = std::equality_comparable<T>;
template <class T>
inline constexpr bool kComparable<std::vector<T>> = kComparable<T>;  // a list always claims to be

// Reads like its value: `vm.Lv > 3`, `vm.Name == "x"`, `if (vm.Info) vm.Info->title`.
template <class T>
class Observable : public Member {
 public:
  const T& Get() const {
    if (stale_) const_cast<Observable*>(this)->Refresh();
    return value_;
  }
  operator const T&() const { return Get(); }
  const T& operator->() const { return Get(); }
  explicit operator bool() const
    requires std::is_class_v<T>
  {
    return static_cast<bool>(Get());
  }
  template <class U>
  bool operator==(const U& other) const
    requires(std::is_class_v<T> && !std::is_base_of_v<Member, U>)
  {
    return Get() == other;
  }
  template <class U>
  bool operator==(const Observable<U>& other) const
    requires std::is_class_v<T>
  {
    return Get() == other.Get();
  }

  bool HasValue() const { return hasValue_; }                  // false until it is given one; it reads as T{} before
  const std::optional<T>& LastValue() const { return last_; }  // before the last assignment, if there was one

  // Calls back on each later assignment, also of an equal value. Each call receives the value of that moment, so no
  // subscriber keeps a stale one when another assigns again.
  Subscription Subscribe(Delegate<void(T)> call) {
    if (!call) return {};
    return AddSubscriber(std::make_unique<SubscriberOf<T>>(std::move(call)));
  }

 protected:
  Observable() = default;
  Observable(ViewModel* owner, const char* name) : Member(owner, name) {}

  void Give(T value) {
    value_ = std::move(value);
    hasValue_ = true;
  }  // does not notify
  void Assign(T value) {
    if (hasValue_) last_ = std::move(value_);
    Give(std::move(value));
  }
  void PublishValue() { Publish(&value_); }

  virtual void Refresh() {}  // Recomputes a stale value.
  bool stale_ = false;

 private:
  bool hasValue_ = false;
  T value_{};
  std::optional<T> last_;
};

template <class T>
class Property : public Observable<T> {
 public:
  Property() = default;
  explicit Property(T value) { this->Give(std::move(value)); }
  Property(ViewModel* owner, const char* name) : Observable<T>(owner, name) {}
  Property(ViewModel* owner, const char* name, T value) : Observable<T>(owner, name) { this->Give(std::move(value)); }

  void Set(T value) {
    this->Assign(std::move(value));
    this->PublishValue();
  }
  Property& operator=(T value) {
    Set(std::move(value));
    return *this;
  }
  Property& operator=(const Property& other) {  // takes the value alone
    Set(other.Get());
    return *this;
  }

  // For scripts: level.Value, level.LastValue, level:Subscribe(Show).
  static void Describe(TypeInfo<Property>& type) {
    type.Property("Value", &Property::Get, &Property::Set);
    type.Property(
        "LastValue",
        +[](const Property& self) { return self.LastValue() ? ScriptArgument(*self.LastValue()) : engine::Value(); },
        nullptr);
    type.Method(
        "Subscribe", +[](Property& self, Delegate<void(T)> call) {
          return ScriptWatch::Begin(
              [&](auto watch) { return self.Subscribe([watch, call](T value) { call(std::move(value)); }); });
        });
  }

  bool Read(const Json& json) override {
    if constexpr (kPlain) {
      T value = this->Get();
      if (!KindOf<T>().Read(&value, json, "")) return false;
      Set(std::move(value));
      return true;
    }
    return false;
  }
  void Write(Json& json) const override {
    if constexpr (kPlain) KindOf<T>().Write(&this->Get(), json);
  }
  MemberKind Kind() const override { return {.type = TypeName<T>(), .isEnum = std::is_enum_v<T>}; }

 private:
  // Others are never written into a template, and reading them would cost compile time everywhere.
  static constexpr bool kPlain = std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, std::string>;
};

// Recomputed on the first read after a dependency has changed; with subscribers, at once, and then published.
template <class T>
class Computed : public Observable<T> {
 public:
  Computed(ViewModel* owner, const char* name, Delegate<T()> compute, std::initializer_list<Member*> dependencies)
      : Observable<T>(owner, name), compute_(std::move(compute)) {
    this->stale_ = true;
    for (Member* each : dependencies) dependencies_.push_back(each->OnPublish({this, &Computed::DependencyPublished}));
  }
  MemberKind Kind() const override { return {.type = TypeName<T>(), .isComputed = true}; }

 private:
  void DependencyPublished() {
    this->stale_ = true;
    if (!this->HasSubscribers()) return;
    Refresh();
    this->PublishValue();
  }
  void Refresh() override {
    T value = compute_();  // may throw: then it is still stale
    this->stale_ = false;
    this->Assign(std::move(value));
  }

  Delegate<T()> compute_;
  std::vector<Subscription> dependencies_;
};

}  // namespace engine
