// Callbacks that know their target: they do nothing once it is gone, and can be compared.
#pragma once

#include <cstring>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>

#include "engine/base/Ref.h"

namespace engine {

template <class Signature>
class Delegate;

// The part of a delegate that does not depend on its signature.
class DelegateBase {
 public:
  // False when empty or when the target is destroyed.
  explicit operator bool() const { return call_ && (life_ == Life::Free || TargetLives()); }
  std::string Text() const;  // for logs

 protected:
  DelegateBase() = default;
  DelegateBase(const DelegateBase&) = default;
  DelegateBase& operator=(const DelegateBase&) = default;
  DelegateBase(DelegateBase&& other) noexcept { *this = std::move(other); }
  DelegateBase& operator=(DelegateBase&& other) noexcept;  // leaves the other one empty

  enum class Life : uint8_t { Free, Object, Shared };  // What the delegate's lifetime is tied to.
  // State shared by the copies of a delegate: its lambda, or the ownership of a shared target.
  struct Shared {
    virtual ~Shared() = default;
    std::weak_ptr<const void> owner;
  };
  struct KeptTarget : Shared {
    explicit KeptTarget(std::shared_ptr<const void> target) : target(std::move(target)) {}
    std::shared_ptr<const void> target;
  };
  template <class F>
  struct SharedLambda : Shared {
    explicit SharedLambda(F f) : function(std::move(f)) {}
    F function;
  };
  struct Code {  // a pointer to a function or method
    void* words[2] = {};
    template <class M>
    explicit Code(M method) {
      std::memcpy(words, &method, sizeof(M));
    }
    Code() = default;
    template <class M>
    M As() const {
      M method;
      std::memcpy(&method, words, sizeof(M));
      return method;
    }
  };

  template <class T>
  void SetOwner(T* owner) {
    if constexpr (std::is_convertible_v<T*, const Object*>) {
      SetObject(Handle(owner));
    } else if constexpr (std::is_polymorphic_v<T>) {
      if (auto* object = dynamic_cast<const Object*>(owner)) SetObject(Handle(object));
    }
  }
  void SetObject(Handle handle) {
    object_ = handle;
    life_ = Life::Object;
  }
  void SetShared(std::shared_ptr<Shared> shared, std::weak_ptr<const void> owner);

  bool TargetLives() const { return life_ == Life::Object ? object_.Alive() : !shared_->owner.expired(); }
  bool Same(const DelegateBase& other) const;

  void (*call_)() = nullptr;  // really Delegate::Call
  void* target_ = nullptr;
  Code code_;
  Handle object_;
  Life life_ = Life::Free;
  std::shared_ptr<Shared> shared_;
};

template <class T>
inline constexpr bool kIsDelegate = std::is_base_of_v<DelegateBase, T>;

// The type in which an argument is forwarded, given that several handlers may receive the same one. Declared outside
// Delegate so that argument types may be incomplete where a delegate is only a field.
template <class T>
auto PassedAs() {
  if constexpr (std::is_reference_v<T>)
    return std::type_identity<T>();
  else if constexpr (std::is_trivially_copyable_v<T> && sizeof(T) <= 16)
    return std::type_identity<T>();
  else if constexpr (std::is_copy_constructible_v<T>)
    return std::type_identity<const T&>();
  else
    return std::type_identity<T&&>();
}
template <class T>
using Passed = typename decltype(PassedAs<T>())::type;

template <class R, class... A>
class Delegate<R(A...)> : public DelegateBase {
 public:
  Delegate() = default;
  Delegate(std::nullptr_t) {}

  // Binds a method of `target`. An exact signature is preferred, which resolves overloaded names.
  template <class T>
  Delegate(T* target, R (std::type_identity_t<T>::*method)(A...)) {
    Bind(target, method);
  }
  template <class T>
  Delegate(T* target, R (std::type_identity_t<T>::*method)(A...) const) {
    Bind(target, method);
  }
  template <class T, class M>
    requires(std::is_member_function_pointer_v<M> && !std::is_convertible_v<M, R (T::*)(A...)> &&
             !std::is_convertible_v<M, R (T::*)(A...) const>)
  Delegate(T* target, M method) {
    Bind(target, method);
  }
  template <class T>
  Delegate(const Ref<T>& target, R (std::type_identity_t<T>::*method)(A...)) : Delegate(Reached(target), method) {}
  template <class T>
  Delegate(const Ref<T>& target, R (std::type_identity_t<T>::*method)(A...) const)
      : Delegate(Reached(target), method) {}
  template <class T, class M>
  Delegate(const Ref<T>& target, M method) : Delegate(Reached(target), method) {}
  template <class T>
  Delegate(const std::shared_ptr<T>& target, R (std::type_identity_t<T>::*method)(A...))
      : Delegate(target.get(), method) {
    Hold(target);
  }
  template <class T>
  Delegate(const std::shared_ptr<T>& target, R (std::type_identity_t<T>::*method)(A...) const)
      : Delegate(target.get(), method) {
    Hold(target);
  }
  template <class T, class M>
    requires std::is_member_function_pointer_v<M>
  Delegate(const std::shared_ptr<T>& target, M method) : Delegate(target.get(), method) {
    Hold(target);
  }

  // Keeps its target alive.
  template <class T, class M>
  static Delegate Keeping(const std::shared_ptr<T>& target, M method) {
    Delegate delegate(target, method);
    if (target) delegate.SetShared(std::make_shared<KeptTarget>(target), target);
    return delegate;
  }

  // Binds a lambda. With an owner, the delegate becomes empty when the owner is destroyed.
  template <class T, class F>
    requires(!std::is_member_function_pointer_v<F> && std::is_invocable_r_v<R, F&, A...>)
  Delegate(T* owner, F lambda) : Delegate(std::move(lambda)) {
    SetOwner(owner);
  }
  template <class T, class F>
    requires(!std::is_member_function_pointer_v<F> && std::is_invocable_r_v<R, F&, A...>)
  Delegate(const std::shared_ptr<T>& owner, F lambda) : Delegate(std::move(lambda)) {
    SetShared(shared_, owner);
  }
  template <class F>
    requires(!kIsDelegate<std::decay_t<F>> && !std::is_same_v<std::decay_t<F>, std::nullptr_t> &&
             std::is_invocable_r_v<R, F&, A...>)
  Delegate(F lambda) {
    if constexpr (std::is_convertible_v<F, R (*)(A...)> && std::is_pointer_v<F>) {
      BindFunction(lambda);
    } else {
      auto shared = std::make_shared<SharedLambda<F>>(std::move(lambda));
      target_ = &shared->function;
      shared_ = std::move(shared);
      SetCall(&Calls<A...>::template Lambda<F>);
    }
  }
  Delegate(R (*function)(A...)) { BindFunction(function); }

  R operator()(A... args) const {  // An empty delegate does nothing.
    if (!*this) return R();
    return Calls<A...>::Run(*this, static_cast<Passed<A>>(args)...);
  }
  bool operator==(const Delegate& other) const { return Same(other); }

 private:
  template <class... B>
  friend class Signal;

  // The target stays reachable while its last hooks run.
  template <class T>
  static T* Reached(const Ref<T>& target) {
    return target.GetHandle().Reachable() ? &*target : nullptr;
  }
  void Hold(const std::shared_ptr<const void>& target) {
    if (target) SetShared(std::make_shared<Shared>(), target);
  }
  template <class T, class M>
  void Bind(T* target, M method) {
    static_assert(std::is_invocable_v<M, T&, A...>, "the method cannot be called with these arguments");
    if (!target || !method) return;
    target_ = const_cast<std::remove_cv_t<T>*>(target);
    code_ = Code(method);
    SetOwner(target);
    SetCall(&Calls<A...>::template Method<T, M>);
  }
  void BindFunction(R (*function)(A...)) {
    if (!function) return;
    code_ = Code(function);
    SetCall(&Calls<A...>::Function);
  }
  template <class Call>
  void SetCall(Call call) {
    call_ = reinterpret_cast<void (*)()>(call);
  }

  template <class... B>  // B equals A; the template lets them be incomplete until the first call.
  struct Calls {
    static R Run(const Delegate& self, Passed<B>... args) {
      auto owner =
          self.life_ == Life::Shared ? self.shared_->owner.lock() : nullptr;  // the call may drop its last holder
      return reinterpret_cast<R (*)(const Delegate&, Passed<B>...)>(self.call_)(self, static_cast<Passed<B>>(args)...);
    }
    template <class T, class M>
    static R Method(const Delegate& self, Passed<B>... args) {
      return static_cast<R>(
          (static_cast<T*>(self.target_)->*self.code_.template As<M>())(static_cast<Passed<B>>(args)...));
    }
    template <class F>
    static R Lambda(const Delegate& self, Passed<B>... args) {
      auto keep = self.shared_;  // the lambda may drop the delegate that holds it
      return static_cast<R>((*static_cast<F*>(self.target_))(static_cast<Passed<B>>(args)...));
    }
    static R Function(const Delegate& self, Passed<B>... args) {
      return self.code_.template As<R (*)(B...)>()(static_cast<Passed<B>>(args)...);
    }
  };
};

}  // namespace engine
