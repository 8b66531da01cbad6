// Keeps the shown servant in step with the player's records, and develops it.
#pragma once

#include <deque>

#include "features/growth/servant/EquipSlotInfo.h"
#include "features/growth/servant/SingleServantViewModel.h"
#include "features/lobby/LobbyController.h"

namespace Tolvane::Mirel::Data::Entity {
class ObservableJob;
class ObservableMetaInfo;
class ObservableSingleItem;
class ObservableSingleServant;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane {

// Serves the lobby's one view model of this class.
class SingleServantController : public LobbyController<SingleServantViewModel> {
 public:
  using ViewModel = SingleServantViewModel;

 private:
  using Record = Mirel::Data::Entity::PropertyChangeedObservable;
  using Servant = Mirel::Data::Entity::ObservableSingleServant;
  using Stack = Mirel::Data::Entity::ObservableSingleItem;
  using Job = Mirel::Data::Entity::ObservableJob;
  using Meta = Mirel::Data::Entity::ObservableMetaInfo;
  using EquipSlotInfo = Mirel::Data::Entity::EquipSlotInfo;

  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;

  // `update` hears of a record now and after each of its changes.
  template <class R>
  void Watch(const std::shared_ptr<R>& record, void (SingleServantController::*update)(R&));
  // The same for all records that a list has and will have, and once more for each that leaves it.
  template <class R>
  void WatchAll(engine::Collection<std::shared_ptr<R>>& records, void (SingleServantController::*update)(R&));

  void ServantCardIDChange(int64_t cardid);
  bool UpdateServant(int64_t cardid, bool isChosen);  // false: it cannot be shown, and what is shown stays
  void UpdateSlots(const Servant& servant, bool isNewRank);
  void UpdateWeapons(Servant& servant);
  void UpdateFavQuest(const Servant& servant);

  void UpdateCurrentServant(Servant& servant);
  void UpdatePlayer(Record& player);
  void UpdateItem(Stack& item);
  void UpdateEquip(Stack& equip);
  void AddQuestJob(const std::shared_ptr<Job>& job);
  void UpdateJob(Job& job);
  void UpdateQuestMeta(Meta& meta);
  void RefreshSlots(Delegate<bool(const EquipSlotInfo&)> isConcerned);
  void UpdateEquipCanUseCanCom();
  void CheckShowStarHint(int64_t item);

  // The commands
  void GotoPreServant(ViewModel& vm);
  void GotoNextServant(ViewModel& vm);
  void AddRank(ViewModel& vm);
  void AddSpellActiveLevel(ViewModel& vm, int);
  void AddSpellPassiveLevel1(ViewModel& vm, int);
  void AddSpellPassiveLevel2(ViewModel& vm, int);
  void EquipAll(ViewModel& vm);
  void UseEuip(ViewModel& vm, int slot);
  void AddExp(ViewModel& vm, const UseItemArgus& uses);
  void ComposeEquip(ViewModel& vm, int64_t equip);
  void ChangeImage(ViewModel& vm, int serial);
  void ReceiveImageFav(ViewModel& vm, int serial);
  void FinishFavQuest(ViewModel& vm);

  int64_t shownID_ = 0;
  int64_t lastUserGold_ = 0;
  std::deque<EquipSlotInfo> equipSlotInfos_;  // of its rank; empty until a servant is shown
};

}  // namespace Tolvane
