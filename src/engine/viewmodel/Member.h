// What properties, collections and commands have in common: a name and subscribers.
#pragma once

#include <memory>
#include <nlohmann/json_fwd.hpp>

#include "engine/base/Signal.h"
#include "engine/viewmodel/Subscription.h"

namespace engine {

using Json = nlohmann::ordered_json;
class ViewModel;

// Calls a handler and logs its exception, so that the next handler still runs.
template <class... A, class... B>
void CallGuarded(const Delegate<void(A...)>& handler, B&&... arguments) {
  try {
    handler(std::forward<B>(arguments)...);
  } catch (...) {
    LogHandlerError(handler);
  }
}

// What a member is, for those who go through all members of a view model.
struct MemberKind {
  const char* type = TypeName<void>();  // of its value, of each item, or of what the command takes
  bool isCommand = false, isComputed = false, isCollection = false, isEnum = false;
  bool isElement = false;  // holds view models
};

class Member {
 public:
  Member() = default;
  Member(ViewModel* owner, const char* name);  // enters itself into the owner's list
  Member(const Member&) = delete;
  Member& operator=(const Member&) = delete;
  virtual ~Member();

  const char* Name() const { return name_; }
  virtual bool Read(const Json& value);   // Reads a template's or a stored value; returns false if it does not fit.
  virtual void Write(Json& value) const;  // as Read takes it
  virtual MemberKind Kind() const { return {}; }

  // Calls back whenever the member publishes, whatever its type is.
  Subscription OnPublish(Delegate<void()> call);

 protected:
  struct Subscriber {
    virtual ~Subscriber() = default;
    virtual const DelegateBase& Handler() const = 0;
    virtual void Call(const void* published) = 0;
  };
  template <class... T>  // one, or none
  struct SubscriberOf final : Subscriber {
    explicit SubscriberOf(Delegate<void(T...)> call) : call(std::move(call)) {}
    const DelegateBase& Handler() const override { return call; }
    void Call([[maybe_unused]] const void* published) override {
      call(*static_cast<const std::remove_cvref_t<T>*>(published)...);
    }
    Delegate<void(T...)> call;
  };
  Subscription AddSubscriber(std::unique_ptr<Subscriber> subscriber);

  // Calls the subscribers in order. A subscriber may end its subscription or destroy this member; its exception is
  // logged. The value at `published` is read again for each subscriber.
  void Publish(const void* published);
  bool HasSubscribers() const;
  static std::shared_ptr<ViewModel> Hold(ViewModel* owner);

 private:
  struct Subscribers;

  const char* name_ = "";
  std::shared_ptr<Subscribers> subscribers_;  // Null until the first subscription.
};

}  // namespace engine
