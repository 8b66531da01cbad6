// Give the servant screens access to the shown servant, and tell them when a command has run.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/growth/servant/SingleServantViewModel.h"
#include "features/lobby/LobbyController.h"

namespace Tolvane {

class SingleServantViewBase : public engine::View<SingleServantViewModel> {
 public:
  void ExecuteGotoPreServant() { Model().GotoPreServant(); }
  void ExecuteGotoNextServant() { Model().GotoNextServant(); }
  void ExecuteAddRank() { Model().AddRank(); }
  void ExecuteAddSpellActiveLevel(int argument) { Model().AddSpellActiveLevel(argument); }
  void ExecuteAddSpellPassiveLevel1(int argument) { Model().AddSpellPassiveLevel1(argument); }
  void ExecuteAddSpellPassiveLevel2(int argument) { Model().AddSpellPassiveLevel2(argument); }
  void ExecuteAddSpellPassiveLevel3(int argument) { Model().AddSpellPassiveLevel3(argument); }
  void ExecuteEquipAll() { Model().EquipAll(); }
  void ExecuteUseEuip(int slot) { Model().UseEuip(slot); }
  void ExecuteAddExp(const UseItemArgus& uses) { Model().AddExp(uses); }
  void ExecuteComposeEquip(int64_t equip) { Model().ComposeEquip(equip); }
  void ExecuteComposeEquipOneClick(int64_t equip) { Model().ComposeEquipOneClick(equip); }
  void ExecuteChangeImage(int serial) { Model().ChangeImage(serial); }
  void ExecuteReceiveImageFav(int serial) { Model().ReceiveImageFav(serial); }
  void ExecuteFinishFavQuest() { Model().FinishFavQuest(); }
};

class SingleServantAddExpView : public SingleServantViewBase {};    // level-up panel
class SingleServantPropertyView : public SingleServantViewBase {};  // combat properties
class SingleServantWeaponView : public SingleServantViewBase {};    // weapon panels

// On the object of VGUSummary, which shows what was put on.
class SingleServantEquipView : public SingleServantViewBase {
  void Bind(SingleServantViewModel& vm) override;
};

// On the panel that forges equipment.
class SingleServantEquipComposeView : public SingleServantViewBase {
  void Bind(SingleServantViewModel& vm) override;
};

// On the spell panel, whose prices depend on the level.
class SingleServantSPellsView : public SingleServantViewBase {
  void Bind(SingleServantViewModel& vm) override;
};

// Has no state: what a servant's favour needs is in SingleServantViewModel.
class SingleServantFavViewModel : public engine::ViewModel {};
class SingleServantFavController : public LobbyController<SingleServantFavViewModel> {};
class SingleServantFavViewBase : public engine::View<SingleServantFavViewModel> {};

}  // namespace Tolvane
