// The controllers and view models of a scene, found by name and type.
#pragma once

#include <string_view>

#include "engine/viewmodel/Controller.h"

namespace engine {

// The scene's manager begins a set, adds the controllers in order and sets them up:
//   auto& set = ViewModelContainer::Begin();
//   set.Add<MailManagerController>("MailManager");
//   set.Add<MailContentInfoController>();
//   set.Setup();
class ViewModelContainer {
 public:
  static ViewModelContainer& Begin();    // Ends the previous set and all its subscriptions.
  static ViewModelContainer& Current();  // also between two scenes
  ~ViewModelContainer();

  template <class C>
  C& Add(const char* name = "") {  // with a name also its view model
    auto controller = std::make_unique<C>();
    C& added = *controller;
    AddController(std::move(controller), name);
    return added;
  }
  void Setup();  // initialises the named view models in the order of adding

  template <class VM>
  std::shared_ptr<VM> Find(std::string_view name = VM::kName) const {
    return std::dynamic_pointer_cast<VM>(FindModel(name));
  }
  template <class C>
  C& Get() const {  // throws MissingReference
    return *Resolve(TypeName<C>(), "").template As<C>();
  }

 private:
  friend class ViewBase;
  template <class T>
  friend class Inject;
  struct Entry {
    std::unique_ptr<ControllerBase> controller;
    std::shared_ptr<ViewModel> model;  // Null for a controller without a name.
  };

  void AddController(std::unique_ptr<ControllerBase> controller, const char* name);
  std::shared_ptr<ViewModel> FindModel(std::string_view name) const;
  std::shared_ptr<ViewModel> CreateModel(const char* modelType) const;  // by its controller; null without one
  Ref<Object> Resolve(const char* typeName, std::string_view name) const;

  std::vector<Entry> entries_;
};

// A controller's field: the view model of that name, or without a name the controller of that type. T may be only
// declared. Looked up at first use, when all are there.
template <class T>
class Inject {
 public:
  Inject(ControllerBase* owner, const char* name = "") : name_(name) {}
  T* operator->() const {  // throws MissingReference
    if (!found_) found_ = ViewModelContainer::Current().Resolve(TypeName<T>(), name_).template As<T>();
    return found_.Get();
  }
  T& operator*() const { return *operator->(); }

 private:
  const char* name_;
  mutable Ref<T> found_;
};

}  // namespace engine
