// What a screen asks of its controller, or a controller tells its screens.
#pragma once

#include "engine/viewmodel/Member.h"

namespace engine {

template <class VM>
class Controller;

// `vm.ReadMail(id)` runs the controller's handler at once, if there is one, then tells all who watch for it.
template <class... A>
class Command : public Member {
 public:
  Command(ViewModel* owner, const char* name) : Member(owner, name), owner_(owner) {}

  void operator()(A... argument) {
    auto owner = Hold(owner_);  // a handler may close the screen that holds the view model
    CallGuarded(handler_, argument...);
    Publish(nullptr);
  }

 private:
  template <class VM>
  friend class Controller;

  ViewModel* owner_;
  Delegate<void(A...)> handler_;
};

}  // namespace engine
