#include "engine/viewmodel/View.h"

#include <nlohmann/json.hpp>

#include "engine/codec/Codec.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"

namespace engine {

ViewBase::ViewBase() = default;
ViewBase::~ViewBase() = default;

void ViewBase::Start() {
  started_ = true;
  BoundModel();
}

void ViewBase::OnDestroy() { DisposeBindings(); }

ViewModel& ViewBase::BoundModel() {
  if (!model_) model_ = FindOrMakeModel();
  if (!std::exchange(bound_, true)) BindModel(*model_);  // which may ask for the model in turn
  return *model_;
}

void ViewBase::ChangeModel(ViewModel& model) {
  auto held = model.weak_from_this().lock();
  if (!held) held = {std::shared_ptr<void>(), &model};  // its maker keeps it by value
  DisposeBindings();
  model_ = std::move(held);
  bound_ = false;
  if (started_) BoundModel();
}

std::shared_ptr<ViewModel> ViewBase::FindOrMakeModel() const {
  const auto& set = ViewModelContainer::Current();
  std::string_view name = identifier.empty() ? std::string_view(RegisteredName()) : identifier;
  if (auto registered = set.FindModel(name)) {
    if (CastObject(registered.get(), ModelType())) return registered;
    Log::Error("{}: the view model \"{}\" is of another class", Owner() ? Owner()->Path() : "a view", name);
  }
  auto made = set.CreateModel(ModelType());
  if (!made) {
    made = MakeModel();
    made->Identifier = NewGuid();
  }
  TakeInitialValues(*made);
  return made;
}

void ViewBase::TakeInitialValues(ViewModel& vm) const {
  if (!initial.members) return;
  for (const auto& [name, value] : initial.members->items()) {
    auto member = std::ranges::find_if(vm.Members(), [&](const Member* each) { return each->Name() == name; });
    if (member == vm.Members().end() || !(*member)->Read(value)) {
      Log::Warning("{}: the view model takes no \"{}\": {}", Owner() ? Owner()->Path() : "a view", name, value.dump());
    }
  }
}

bool ViewBase::LeavesAlone(const Member& member) const {
  return std::ranges::find(unbind, member.Name()) != unbind.end();
}

// Keeps the rows of one list in line with its items.
class ViewBase::RowBinding {
 public:
  RowBinding(ViewBase* view, Ref<SceneObject> container, std::unique_ptr<RowSource> source)
      : view_(view), container_(container), source_(std::move(source)) {}

  void TakeStandingRows() {
    for (const auto& object : container_->Children()) {
      for (const auto& component : object->Components()) {
        if (!CastObject(component.Get(), source_->RowType())) continue;
        auto row = component.As<ViewBase>();
        row->BoundModel();
        if (!source_->Take(static_cast<int>(rows_.size()), row->model_)) continue;
        rows_.push_back({row->model_.get(), row});
        source_->Added(row);
      }
    }
  }

  void Follow() {
    changed_ = true;
    if (std::exchange(busy_, true)) return;  // a hook has changed the list: the call under way goes on with that
    while (!ended_ && std::exchange(changed_, false)) {
      for (int at = 0; at < source_->Count() && !changed_; ++at) PutInPlace(at);
      while (static_cast<int>(rows_.size()) > source_->Count() && !changed_) Remove(source_->Count());
    }
    busy_ = false;
  }

  void End() {
    busy_ = ended_ = changed_ = true;
    while (!rows_.empty()) Remove(0);
  }

 private:
  struct Row {
    Ref<ViewModel> item;
    Ref<ViewBase> view;
  };

  void PutInPlace(int at) {
    Ref<ViewModel> item = source_->Item(at);
    auto place = rows_.begin() + at;
    auto present = std::find_if(place, rows_.end(), [&](const Row& each) { return each.item == item; });
    if (present != rows_.end()) {
      std::rotate(place, present, present + 1);
      return;
    }
    rows_.insert(place, {item, {}});
    if (!item) return;
    try {
      auto row = source_->Make(at);
      if (ended_) return Discard(row);  // `make` gave the view another model
      rows_[at].view = row;
      if (row) Complete(at);
    } catch (...) {
      Log::Caught();
    }
  }

  // Does what `make` has left open.
  void Complete(int at) {
    auto [item, row] = rows_[at];
    auto object = row->Owner();
    if (!object->Parent()) object->SetParent(container_, false);
    auto next = std::find_if(rows_.begin() + at + 1, rows_.end(), [](const Row& each) { return bool(each.view); });
    if (next != rows_.end() && next->view->Owner()->Parent() == object->Parent()) {
      object->SetSiblingIndex(next->view->Owner()->SiblingIndex());
    }
    if (row->model_.get() != item.Get()) row->ChangeModel(*item);
    source_->Added(row);
  }

  void Remove(int at) {
    auto row = rows_[at].view;
    rows_.erase(rows_.begin() + at);
    if (!row) return;
    if (view_) source_->Removed(row);
    Discard(row);
  }

  static void Discard(Ref<ViewBase> row) {
    if (row) Destroy(row->Owner());
  }

  Ref<ViewBase> view_;
  Ref<SceneObject> container_;
  std::unique_ptr<RowSource> source_;
  std::vector<Row> rows_;
  bool busy_ = false, changed_ = false, ended_ = false;
};

void ViewBase::BindRows(Member& items, const RowList& rows, std::unique_ptr<RowSource> source) {
  auto binding = std::make_shared<RowBinding>(this, rows.container ? rows.container : Owner(), std::move(source));
  if (rows.sceneFirst) binding->TakeStandingRows();
  AddBinding(items.OnPublish({this, [binding] { binding->Follow(); }}));
  AddBinding(Subscription([binding] { binding->End(); }));
  binding->Follow();
}

bool InitialValues::Read(const Json& object) {
  if (!object.is_object()) return false;
  members = std::make_shared<const Json>(object);
  return true;
}

void RowList::Describe(TypeInfo<RowList>& type) { FIELDS(container, sceneFirst); }

void ViewBase::Describe(TypeInfo<ViewBase>& type) { FIELDS(identifier, initial, unbind); }

}  // namespace engine
