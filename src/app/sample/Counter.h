// A number that several views show and change.
#pragma once

#include "engine/viewmodel/Command.h"
#include "engine/viewmodel/Controller.h"
#include "engine/viewmodel/Property.h"
#include "engine/viewmodel/View.h"

namespace Tolvane {

class CounterViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "Counter";
  engine::Property<int> Count{this, "Count"};
  engine::Command<int> Add{this, "Add"};
};

class CounterController : public engine::Controller<CounterViewModel> {
  void Wire(CounterViewModel& vm) override { On(vm.Add, &CounterController::Add); }
  void Add(CounterViewModel& vm, int more) { vm.Count = vm.Count + more; }
};

class CounterView : public engine::View<CounterViewModel> {
 public:
  Ref<engine::Label> number;

  void OnClickMore();
  void OnClickLess();
  static void Describe(engine::TypeInfo<CounterView>& type);

 private:
  void Bind(CounterViewModel& vm) override;
  void ShowCount(int count);
};

}  // namespace Tolvane
