// A request from a screen to its controller, or a notification from the controller to its screens.
#pragma once

#include "engine/viewmodel/Member.h"

namespace engine {

template <class VM>
class Controller;

// `vm.ReadMail(id)` runs the controller's handler, if there is one, and then notifies the subscribers.
template <class... A>
class Command : public Member {
 public:
  Command(ViewModel* owner, const char* name) : Member(owner, name), owner_(owner) {}

  void operator()(A... argument) {
    auto owner = Hold(owner_);  // a handler may close the screen that holds the view model
    CallGuarded(handler_, argument...);
    Publish(nullptr);
  }
  MemberKind Kind() const override {
    MemberKind kind{.isCommand = true};
    if constexpr (sizeof...(A) == 1) kind.type = TypeName<A...>();
    return kind;
  }

 private:
  template <class VM>
  friend class Controller;

  ViewModel* owner_;
  Delegate<void(A...)> handler_;
};

}  // namespace engine
