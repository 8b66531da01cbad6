#include "engine/base/Delegate.h"

#include <utility>

#include "engine/base/TypeNames.h"

namespace engine {

namespace {

// A pointer to a method holds its address, or its place in the class's table plus 1, and how far into the object its
// class begins. Seen from the whole object, the same method reads alike from a base and from a derived class.
struct MethodWords {
  uintptr_t code;  // 0: of a lambda
  char* self;
};

MethodWords Read(void* const words[2], void* target) {
  auto code = reinterpret_cast<uintptr_t>(words[0]);
  auto shift = reinterpret_cast<ptrdiff_t>(words[1]);
#if defined(__aarch64__) || defined(__arm__)  // there the 1 stands below the doubled shift
  code += shift & 1;
  shift >>= 1;
#endif
  return {code, static_cast<char*>(target) + shift};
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
  const auto mine = Read(code_.words, target_), its = Read(other.code_.words, other.target_);
  if (!mine.code || !its.code) return shared_ && shared_ == other.shared_;  // lambdas
  if (!(object_ == other.object_)) return false;
  if (life_ != other.life_) {  // only one names it by its shared_ptr: the address tells, as long as the target lives
    if (!object_.Id() && !(*this && other)) return false;
  } else if (life_ == Life::Shared) {
    const auto &a = shared_->owner, &b = other.shared_->owner;
    if (a.owner_before(b) || b.owner_before(a)) return false;
  }
  return mine.code == its.code && mine.self == its.self;
}

std::string DelegateBase::Text() const {
  if (!call_) return "nothing";
  const auto method = Read(code_.words, target_);
  if (!method.code) return SymbolName(reinterpret_cast<void*>(call_));
  if (!target_ || !(method.code & 1)) return SymbolName(code_.words[0]);
  if (life_ == Life::Object && !object_.Reachable()) return "a method of a destroyed object";
  if (life_ == Life::Shared && shared_->owner.expired()) return "a method of a destroyed record";
  void* const* table = *reinterpret_cast<void* const* const*>(method.self);  // of virtual methods
  return SymbolName(table[(method.code - 1) / sizeof(void*)]);
}

}  // namespace engine
