// Components that show a view model.
#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/viewmodel/ViewModelContainer.h"

namespace engine {

// A view's field, set by its template: the place of a list's rows.
struct RowList {
  Ref<SceneObject> container;  // null: the view's own object
  bool sceneFirst = false;     // If true, rows already in the scene add their view models to the list.

  static void Describe(TypeInfo<RowList>& type);
};

// {"Lv": 3}: values for the members of a new view model, by their names.
struct InitialValues {
  std::shared_ptr<const Json> members;
  bool Read(const Json& object);
};

class ViewBase : public Component, public BindingOwner {
 public:
  ViewBase();
  ~ViewBase() override;

  std::string identifier;           // of a registered view model; empty: the name under which its class is registered
  InitialValues initial;            // for a view model that is made for this view
  std::vector<std::string> unbind;  // members that this view leaves alone

  void Start() override;      // binds, unless Model() was asked for before
  void OnDestroy() override;  // ends what was bound
  static void Describe(TypeInfo<ViewBase>& type);

 protected:
  // A list of rows, free of their types.
  struct RowSource {
    virtual ~RowSource() = default;
    virtual int Count() const = 0;
    virtual ViewModel* Item(int at) const = 0;
    virtual Ref<ViewBase> Make(int at) const = 0;
    virtual void Added(Ref<ViewBase> row) const = 0;
    virtual void Removed(Ref<ViewBase> row) const = 0;
    virtual const char* RowType() const = 0;
    virtual bool Take(int at, const std::shared_ptr<ViewModel>& item) const = 0;  // into the list
  };
  template <class V, class I>
  struct RowsOf;

  ViewModel& BoundModel();
  void ChangeModel(ViewModel& model);
  bool LeavesAlone(const Member& member) const;
  void BindRows(Member& items, const RowList& rows, std::unique_ptr<RowSource> source);

 private:
  class RowBinding;

  virtual const char* ModelType() const = 0;
  virtual const char* RegisteredName() const = 0;
  virtual std::shared_ptr<ViewModel> MakeModel() const = 0;
  virtual void BindModel(ViewModel& vm) = 0;
  std::shared_ptr<ViewModel> FindOrMakeModel() const;
  void TakeInitialValues(ViewModel& vm) const;

  std::shared_ptr<ViewModel> model_;
  bool started_ = false;
  bool bound_ = false;
};

// Shows the view model of SetModel, else the registered one of its identifier, else one of its own.
template <class VM>
class View : public ViewBase {
 public:
  VM& Model() { return static_cast<VM&>(BoundModel()); }  // binds first, if that has not happened yet
  void SetModel(VM& model) { ChangeModel(model); }        // ends the old bindings

 protected:
  virtual void Bind(VM& vm) {}

  // Calls the hook now, then whenever the value has really changed.
  template <class T>
  void Watch(Observable<T>& value, Hook<T> hook);

  // Calls the hook after the controller's handler.
  template <class... A>
  void Executed(Command<A...>& command, Delegate<void()> hook) {
    if (LeavesAlone(command)) return;
    AddBinding(command.OnPublish({this, [hook = std::move(hook)] { hook(); }}));
  }

  // Shows a row for each item, in their order. `make` copies the row's template; what it leaves open, the place under
  // the container and the model, is done for it. `added` comes when the row is in place, `removed` before it goes.
  template <class V, class I>
  void Rows(Children<I>& items, RowList& rows, Delegate<Ref<V>(std::type_identity_t<I>&)> make, Hook<Ref<V>> added = {},
            Hook<Ref<V>> removed = {}) {
    if (LeavesAlone(items)) return;
    BindRows(items, rows, std::make_unique<RowsOf<V, I>>(items, std::move(make), std::move(added), std::move(removed)));
  }

 private:
  const char* ModelType() const final { return TypeName<VM>(); }
  const char* RegisteredName() const final {
    if constexpr (requires { VM::kName; })
      return VM::kName;
    else
      return "";
  }
  std::shared_ptr<ViewModel> MakeModel() const final { return std::make_shared<VM>(); }
  void BindModel(ViewModel& vm) final { Bind(static_cast<VM&>(vm)); }
};

template <class VM>
template <class T>
void View<VM>::Watch(Observable<T>& value, Hook<T> hook) {
  if (LeavesAlone(value)) return;
  Delegate<void(T)> look(this, [hook = std::move(hook), shown = std::optional<T>()](const T& now) mutable {
    if constexpr (kComparable<T>) {
      if (shown == now) return;
      shown = now;
    }
    hook(now);
  });
  AddBinding(value.Subscribe(look));
  CallGuarded(look, value.Get());
}

template <class V, class I>
struct ViewBase::RowsOf final : RowSource {
  RowsOf(Children<I>& items, Delegate<Ref<V>(I&)> make, Hook<Ref<V>> added, Hook<Ref<V>> removed)
      : items(items), make(std::move(make)), added(std::move(added)), removed(std::move(removed)) {}

  int Count() const override { return items.Count(); }
  ViewModel* Item(int at) const override { return items[at].get(); }
  Ref<ViewBase> Make(int at) const override {
    auto item = items[at];
    return make(*item).template As<ViewBase>();
  }
  void Added(Ref<ViewBase> row) const override { CallGuarded(added, row.template As<V>()); }
  void Removed(Ref<ViewBase> row) const override { CallGuarded(removed, row.template As<V>()); }
  const char* RowType() const override { return TypeName<V>(); }
  bool Take(int at, const std::shared_ptr<ViewModel>& item) const override {
    auto taken = std::dynamic_pointer_cast<I>(item);
    if (taken) items.Insert(at, taken);
    return taken != nullptr;
  }

  Children<I>& items;
  Delegate<Ref<V>(I&)> make;
  Hook<Ref<V>> added, removed;
};

}  // namespace engine
