#include "engine/base/Delegate.h"

#include <utility>

#include "engine/base/TypeNames.h"

namespace engine {

namespace {

// A pointer to a method holds its address, or its place in the class's table, and how far into the object its class
// begins. Seen from the whole object, the same method reads alike from a base and from a derived class.
struct Method {
  uintptr_t code;  // the address or the place
  bool isVirtual;  // it is the place
  char* self;

  bool IsNone() const { return !code && !isVirtual; }  // the delegate calls a lambda
  bool operator==(const Method&) const = default;
};

Method Read(void* const words[2], void* target) {
  const auto code = reinterpret_cast<uintptr_t>(words[0]);
  const auto shift = reinterpret_cast<ptrdiff_t>(words[1]);
  char* const object = static_cast<char*>(target);
#if defined(__aarch64__) || defined(__arm__)  // addresses may be odd there, so the second word tells which it is
  return {code, (shift & 1) != 0, object + (shift >> 1)};
#else
  return {code & ~uintptr_t{1}, (code & 1) != 0, object + shift};
#endif
}

}  // namespace

DelegateBase& DelegateBase::operator=(DelegateBase&& other) noexcept {
  call_ = std::exchange(other.call_, nullptr);
  target_ = other.target_;
  code_ = other.code_;
  object_ = other.object_;
  life_ = other.life_;
  shared_ = std::move(other.shared_);  // last: what the old lambda holds may look at this delegate as it ends
  return *this;
}

void DelegateBase::SetShared(std::shared_ptr<Shared> shared, std::weak_ptr<const void> owner) {
  if (!shared) shared = std::make_shared<Shared>();  // a plain function has no state of its own
  shared->owner = std::move(owner);
  shared_ = std::move(shared);
  life_ = Life::Shared;
}

bool DelegateBase::Same(const DelegateBase& other) const {
  if (!call_ || !other.call_) return !call_ && !other.call_;
  const Method mine = Read(code_.words, target_), its = Read(other.code_.words, other.target_);
  if (mine.IsNone() || its.IsNone()) return shared_ && shared_ == other.shared_;
  if (!(object_ == other.object_)) return false;
  if (life_ != other.life_) {  // only one names it by its shared_ptr: the address tells, as long as the target lives
    if (!object_.Id() && !(*this && other)) return false;
  } else if (life_ == Life::Shared) {
    const auto &a = shared_->owner, &b = other.shared_->owner;
    if (a.owner_before(b) || b.owner_before(a)) return false;
  }
  return mine == its;
}

std::string DelegateBase::Text() const {
  if (!call_) return "nothing";
  const Method method = Read(code_.words, target_);
  if (method.IsNone()) return SymbolName(reinterpret_cast<void*>(call_));
  if (!target_ || !method.isVirtual) return SymbolName(code_.words[0]);
  if (life_ == Life::Object && !object_.Reachable()) return "a method of a destroyed object";
  if (life_ == Life::Shared && shared_->owner.expired()) return "a method of a destroyed record";
  void* const* table = *reinterpret_cast<void* const* const*>(method.self);  // of virtual methods
  return SymbolName(table[method.code / sizeof(void*)]);
}

}  // namespace engine
