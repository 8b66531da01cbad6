// The logic behind view models.
#pragma once

#include "engine/viewmodel/ViewModel.h"

namespace engine {

class ControllerBase : public Object {
 public:
  ControllerBase();
  ~ControllerBase() override;  // ends the observations that its view models keep

 protected:
  std::shared_ptr<ViewModel> CreateModel();

 private:
  friend class ViewModelContainer;
  virtual const char* ModelType() const = 0;
  virtual std::shared_ptr<ViewModel> MakeModel() const = 0;
  virtual void WireModel(ViewModel& vm) = 0;
  virtual void InitializeModel(ViewModel& vm) = 0;

  std::shared_ptr<ViewModel> MakeWired(std::string identifier);
  void InitializeOnce(ViewModel& vm);

  std::vector<Ref<ViewModel>> models_;  // all that it made
};

// Serves any number of view models of one class.
template <class VM>
class Controller : public ControllerBase {
 public:
  // Returns a new view model: wired, initialised and with a new GUID.
  std::shared_ptr<VM> Create() { return std::static_pointer_cast<VM>(CreateModel()); }

 protected:
  virtual void Wire(VM& vm) {}        // Assigns a handler to each command.
  virtual void Initialize(VM& vm) {}  // once for each view model

  // On(vm.ReadMail, &MailManagerController::ReadMail): the handler gets the view model and the command's arguments.
  template <class... A, class C, class... B>
  void On(Command<A...>& command, void (C::*handler)(VM&, B...)) {
    VM& vm = dynamic_cast<VM&>(*command.owner_);
    C* self = static_cast<C*>(this);
    command.handler_ = {this, [self, &vm, handler](A... argument) { (self->*handler)(vm, argument...); }};
  }

 private:
  const char* ModelType() const final { return TypeName<VM>(); }
  std::shared_ptr<ViewModel> MakeModel() const final { return std::make_shared<VM>(); }
  void WireModel(ViewModel& vm) final { Wire(static_cast<VM&>(vm)); }
  void InitializeModel(ViewModel& vm) final { Initialize(static_cast<VM&>(vm)); }
};

}  // namespace engine
