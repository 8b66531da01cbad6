// The state that a screen shows: properties, collections and commands that name themselves.
#pragma once

#include <optional>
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

  // The stored form holds the flags, the 32-bit numbers and the enums, a deep one also the view models below this one.
  // Reading makes those anew, and leaves all that is not stored or does not fit as it is.
  void Write(Json& stored, bool deep = false) const;
  bool Read(const Json& stored);  // Returns false if that is no view model's.

 private:
  friend class Member;
  template <class VM>
  friend class Child;
  template <class VM>
  friend class Children;

  void EnterChildren(ViewModel* parent);
  void LeaveChildren(ViewModel* parent);

  static void WriteAll(const std::vector<std::shared_ptr<ViewModel>>& models, Json& stored);
  static std::optional<std::vector<const Json*>> ItemsOf(const Json& stored);  // nothing if it is no list
  static bool IsNull(const Json& stored);
  template <class VM>
  static std::shared_ptr<VM> ReadNew(const Json& stored) {  // null if it is no view model's
    auto vm = std::make_shared<VM>();
    return vm->Read(stored) ? vm : nullptr;
  }

  std::vector<Member*> members_;
  std::vector<Ref<ViewModel>> parents_;  // one for each place in a list of children
};

// A single view model that this one refers to. Its parent is the one that lists it, if there is one, else this one.
template <class VM>
class Child : public Observable<std::shared_ptr<VM>> {
 public:
  Child(ViewModel* owner, const char* name) : Observable<std::shared_ptr<VM>>(owner, name), viewModel_(owner) {}
  Child& operator=(std::shared_ptr<VM> child) {
    if (child && !child->template Parent<ViewModel>()) static_cast<ViewModel&>(*child).EnterChildren(viewModel_);
    this->Assign(std::move(child));
    this->PublishValue();
    return *this;
  }

  MemberKind Kind() const override { return {.type = TypeName<VM>(), .isElement = true}; }
  void Write(Json& stored) const override {
    if (this->Get()) this->Get()->Write(stored, true);
  }
  bool Read(const Json& stored) override {
    auto child = ViewModel::ReadNew<VM>(stored);
    if (!child && !ViewModel::IsNull(stored)) return false;
    *this = std::move(child);
    return true;
  }

 private:
  ViewModel* const viewModel_;
};

// A list of view models that know their parent.
template <class VM>
class Children : public Collection<std::shared_ptr<VM>> {
 public:
  Children(ViewModel* owner, const char* name) : Collection<std::shared_ptr<VM>>(owner, name), owner_(owner) {}

  MemberKind Kind() const override { return {.type = TypeName<VM>(), .isCollection = true, .isElement = true}; }
  void Write(Json& stored) const override { ViewModel::WriteAll({this->begin(), this->end()}, stored); }
  bool Read(const Json& stored) override {
    const auto items = ViewModel::ItemsOf(stored);
    if (!items) return false;
    this->Clear();
    for (const Json* each : *items) {
      if (auto item = ViewModel::ReadNew<VM>(*each)) this->Add(std::move(item));
    }
    return true;
  }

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
