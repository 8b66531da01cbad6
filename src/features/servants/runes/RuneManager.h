// The player's runes, as the rune screens list them. Of what they ask for, only locking and unlocking is carried out.
#pragma once

#include <vector>

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"
#include "model/NotifyingRecord.h"
#include "model/bag/DrawResultData.h"

namespace Tolvane::Mirel::Data::Entity {
class ObservableSingleRune;
}

namespace Tolvane {

// The suit and the attributes that a rune gets when it is identified; types and values stand in step.
class DentifyResult {
 public:
  Signal<const DentifyResult&, std::string_view> PropertyChanged;
  void OnPropertyChanged(std::string_view name) { PropertyChanged.CallGuarded(*this, name); }

  int64_t SuitId = 0;
  std::vector<int> RandomAttrTypes, RandomAttrValues;
};

class RuneArgument : public NotifyingRecord {
 public:
  NOTIFYING(int64_t, Target);
  std::vector<int64_t> IDs;  // of further runes that the operation takes
};

class RuneMountArgu : public NotifyingRecord {
 public:
  NOTIFYING(int64_t, SvID);
  NOTIFYING(int64_t, SlotIndex);
  NOTIFYING(int64_t, RuneID);
};

class RuneItemViewModel : public engine::ViewModel {
 public:
  RuneManagerViewModel* ParentRuneManager() const;

  engine::Property<int64_t> ID{this, "ID"};
  engine::Property<int64_t> RuneID{this, "RuneID"};                     // its row in the rune table
  std::shared_ptr<Mirel::Data::Entity::ObservableSingleRune> RuneData;  // tells of its changes itself
};

class RuneManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "RuneManager";
  using Argument = std::shared_ptr<RuneArgument>;
  using MountArgument = std::shared_ptr<RuneMountArgu>;

  engine::Child<RuneItemViewModel> RuneToRefresh{this, "RuneToRefresh"};
  engine::Property<std::shared_ptr<Tolvane::DentifyResult>> DentifyResult{this, "DentifyResult"};
  engine::Property<int64_t> OprateTarget{this, "OprateTarget"};
  engine::Children<RuneItemViewModel> AllRune{this, "AllRune"};  // never removed
  engine::Collection<DrawResultData> ResolveRerult{this, "ResolveRerult"};

  // All but Lock and Unlock only notify.
  engine::Command<int64_t> Dentify{this, "Dentify"};
  engine::Command<int64_t> DentifyConfirm{this, "DentifyConfirm"};
  engine::Command<int64_t> Lock{this, "Lock"};  // a rune, by its own id
  engine::Command<MountArgument> Mount{this, "Mount"};
  engine::Command<Argument> AddExp{this, "AddExp"};
  engine::Command<Argument> BreakThrough{this, "BreakThrough"};
  engine::Command<Argument> Promote{this, "Promote"};
  engine::Command<std::string> Resolve{this, "Resolve"};
  engine::Command<int64_t> Unlock{this, "Unlock"};
  engine::Command<MountArgument> UnMount{this, "UnMount"};
  engine::Command<int64_t> MountAll{this, "MountAll"};
  engine::Command<int64_t> UnMountAll{this, "UnMountAll"};
  engine::Command<> ResolveAll{this, "ResolveAll"};
  engine::Command<> FinishResolve{this, "FinishResolve"};
  engine::Command<> FinishResolveAll{this, "FinishResolveAll"};
  engine::Command<> FinishDentify{this, "FinishDentify"};
  engine::Command<> FinishDentifyConfrim{this, "FinishDentifyConfrim"};
  engine::Command<> FinishAddExp{this, "FinishAddExp"};
  engine::Command<> FinishBreak{this, "FinishBreak"};
};

class RuneItemController : public LobbyController<RuneItemViewModel> {
 public:
  std::shared_ptr<RuneItemViewModel> CreateRuneItem() { return Create(); }
};

class RuneManagerController : public LobbyController<RuneManagerViewModel> {
 public:
  using ViewModel = RuneManagerViewModel;

 private:
  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;
  void Lock(ViewModel& vm, int64_t rune);
  void Unlock(ViewModel& vm, int64_t rune);

  engine::Inject<RuneItemController> entries_{this};
};

class RunesManagerViewModel {};  // older scripts may name it

// Give the rune screens access to the list.

class RuneManagerViewBase : public engine::View<RuneManagerViewModel> {
 public:
  using Argument = RuneManagerViewModel::Argument;
  using MountArgument = RuneManagerViewModel::MountArgument;

  void ExecuteLock(int64_t rune) { Model().Lock(rune); }
  void ExecuteUnlock(int64_t rune) { Model().Unlock(rune); }
  void ExecuteDentify(int64_t rune) { Model().Dentify(rune); }
  void ExecuteDentifyConfirm(int64_t rune) { Model().DentifyConfirm(rune); }
  void ExecuteMount(const MountArgument& argument) { Model().Mount(argument); }
  void ExecuteAddExp(const Argument& argument) { Model().AddExp(argument); }
  void ExecuteBreakThrough(const Argument& argument) { Model().BreakThrough(argument); }
  void ExecutePromote(const Argument& argument) { Model().Promote(argument); }
  void ExecuteResolve(const std::string& runes) { Model().Resolve(runes); }
  void ExecuteUnMount(const MountArgument& argument) { Model().UnMount(argument); }
  void ExecuteMountAll(int64_t servant) { Model().MountAll(servant); }
  void ExecuteUnMountAll(int64_t servant) { Model().UnMountAll(servant); }
  void ExecuteResolveAll() { Model().ResolveAll(); }
  void ExecuteFinishResolve() { Model().FinishResolve(); }
  void ExecuteFinishResolveAll() { Model().FinishResolveAll(); }
  void ExecuteFinishDentify() { Model().FinishDentify(); }
  void ExecuteFinishDentifyConfrim() { Model().FinishDentifyConfrim(); }
  void ExecuteFinishAddExp() { Model().FinishAddExp(); }
  void ExecuteFinishBreak() { Model().FinishBreak(); }
};

class RuneManagerView : public RuneManagerViewBase {};
class RuneDevelpoView : public RuneManagerViewBase {};
class ServantRuneView : public RuneManagerViewBase {};

class RuneItemViewBase : public engine::View<RuneItemViewModel> {};

}  // namespace Tolvane
