// The state that a screen shows: properties, collections and commands that name themselves.
#pragma once

#include <string>

#include "engine/viewmodel/Collection.h"
#include "engine/viewmodel/Command.h"
#include "engine/viewmodel/Property.h"

namespace engine {

class ViewModel : public Object, public BindingOwner, public std::enable_shared_from_this<ViewModel> {
 public:
  ViewModel();
  ~ViewModel() override;

  std::string Identifier;   // its registered name, or a GUID
  bool BindMemory = false;  // has been initialised

  // The view model among whose children this one is; null when there is none of that class.
  template <class P>
  P* Parent() const {
    for (const auto& each : parents_) {
      if (auto parent = each.template As<P>()) return parent.Get();
    }
    return nullptr;
  }
  const std::vector<Member*>& Members() const { return members_; }  // in order of declaration

 private:
  friend class Member;
  template <class VM>
  friend class Children;

  void EnterChildren(ViewModel* parent);
  void LeaveChildren(ViewModel* parent);

  std::vector<Member*> members_;
  std::vector<Ref<ViewModel>> parents_;  // one for each place in a list of children
};

// A list of view models that know their parent.
template <class VM>
class Children : public Collection<std::shared_ptr<VM>> {
 public:
  Children(ViewModel* owner, const char* name) : Collection<std::shared_ptr<VM>>(owner, name), owner_(owner) {}

 private:
  void OnChange(const CollectionChange<std::shared_ptr<VM>>& change) override {
    for (const auto& item : change.added) {
      if (item) static_cast<ViewModel&>(*item).EnterChildren(owner_);
    }
    for (const auto& item : change.removed) {
      if (item) static_cast<ViewModel&>(*item).LeaveChildren(owner_);
    }
  }

  ViewModel* owner_;
};

}  // namespace engine
