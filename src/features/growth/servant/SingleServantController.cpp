#include "features/growth/servant/SingleServantController.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvAchievement.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantLevelInfo.h"
#include "config/TypeCsvServantRankInfo.h"
#include "config/TypeCsvServantStarInfo.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/Allowed.h"
#include "rules/ServantInfoHelper.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using Mirel::GlobalConstant;

// What it follows

void SingleServantController::Initialize(ViewModel& vm) {
  using Self = SingleServantController;
  UserInfo& user = CurrentUser();
  WatchAll(user.GetServantInfo().ObservableServants(), &Self::UpdateCurrentServant);
  WatchAll(user.GetPackage().ObservableItems(), &Self::UpdateItem);
  WatchAll(user.GetPackage().ObservableEquips(), &Self::UpdateEquip);
  vm.AddBinding(vm.ServantCardID.Subscribe({this, &Self::ServantCardIDChange}));
  vm.AddBinding(user.GetPlayer().Subscribe({this, &Self::UpdatePlayer}));
  engine::BindCollection(user.GetQuest().QuestJob, vm, {this, &Self::AddQuestJob}, {});
  WatchAll(user.GetQuest().QuestMeta, &Self::UpdateQuestMeta);
  KeepWithPlayer(vm);
}

template <class R>
void SingleServantController::Watch(const std::shared_ptr<R>& record, void (SingleServantController::*update)(R&)) {
  (this->*update)(*record);
  const auto changed = [this, update](Record& each) { (this->*update)(static_cast<R&>(each)); };
  SingleServant->AddBinding(record->Subscribe({this, changed}));
}

template <class R>
void SingleServantController::WatchAll(engine::Collection<std::shared_ptr<R>>& records,
                                       void (SingleServantController::*update)(R&)) {
  using Item = std::shared_ptr<R>;
  const auto come = [this, update](const Item& record) { Watch(record, update); };
  const auto gone = [this, update](const Item& record) { (this->*update)(*record); };
  engine::BindCollection<Item>(records, *SingleServant, {this, come}, {this, gone});
}

// The servant

void SingleServantController::ServantCardIDChange(int64_t cardid) {
  if (cardid == 0 || UpdateServant(cardid, true)) {
    shownID_ = cardid;
  } else if (cardid != shownID_) {
    SingleServant->ServantCardID = shownID_;
  }
}

void SingleServantController::UpdateCurrentServant(Servant& servant) {
  if (servant.ServantCardID() == shownID_) UpdateServant(shownID_, false);
}

bool SingleServantController::UpdateServant(int64_t cardid, bool isChosen) {
  Servant* servant = CurrentUser().GetServantInfo().GetObservableServantsByID(cardid);
  if (!servant || !servant->GetSvTD() || !servant->GetRankTD() || !servant->GetStarTD()) {
    UtilLog::LogError("servant {} cannot be shown: its record or a row of its tables is missing", cardid);
    return false;
  }
  ViewModel& vm = *SingleServant;
  UpdateSlots(*servant, isChosen || vm.Rank != servant->Rank());
  const TypeCsvServantLevelInfo* level = GameTables().GetServantLevelInfo(servant->Level());
  SetIfChanged(vm.Lv, servant->Level());
  SetIfChanged(vm.ExpLimit, level ? level->levelup_exp : 0);
  SetIfChanged(vm.CurrentImange, servant->CurrentImage());
  SetIfChanged(vm.Exp, servant->Exp());
  SetIfChanged(vm.FavExp, servant->FavorabilityExp());
  SetIfChanged(vm.FavLv, servant->FavorabilityLevel());
  SetIfChanged(vm.Star, servant->Star());
  SetIfChanged(vm.Rank, servant->Rank());
  SetIfChanged(vm.SpellActiveLevel, servant->SpellActiveLevel());
  SetIfChanged(vm.SpellPassiveLevel1, servant->SpellPassiveLevel1());
  SetIfChanged(vm.SpellPassiveLevel2, servant->SpellPassiveLevel2());
  SetIfChanged(vm.SpellPassiveLevel3, servant->SpellPassiveLevel3());
  UpdateWeapons(*servant);
  UpdateFavQuest(*servant);
  SetIfChanged(vm.ShowCanRankup, IsAllowed(ServantInfoHelper::CanRankUp(cardid)));
  SetIfChanged(vm.ShowCanStarUp, IsAllowed(ServantInfoHelper::CanAddServantStar(cardid)));
  SetIfChanged(vm.ShowNewImage, ServantInfoHelper::HaveNewServantImage(cardid));
  SetIfChanged(vm.ShowFavRedStar, ServantInfoHelper::HaveServantImageFavReward(cardid));
  return true;
}

void SingleServantController::UpdateSlots(const Servant& servant, bool isNewRank) {
  if (isNewRank) equipSlotInfos_.clear();
  int number = 0;
  for (const ViewModel::EquipSlot& slot : SingleServant->EquipSlots()) {
    const bool isFilled = servant.GetEquip(number++) != 0;
    const int64_t equip = servant.GetRankTD()->equipment(number);
    if (isNewRank) {
      equipSlotInfos_.emplace_back(equip, isFilled);
    } else if (EquipSlotInfo& info = equipSlotInfos_[number - 1]; info.IsEquip() != isFilled) {
      info.UpdateEquipIndexInfo(equip, isFilled);
    }
    SetIfChanged(slot.equip, isFilled ? equip : 0);
  }
  UpdateEquipCanUseCanCom();
}

void SingleServantController::UpdateEquipCanUseCanCom() {
  auto info = equipSlotInfos_.begin();
  for (const ViewModel::EquipSlot& slot : SingleServant->EquipSlots()) {
    SetIfChanged(slot.canUse, info->IsHave());
    SetIfChanged(slot.canCompose, !info->IsHave() && info->IsCanCompose());
    ++info;
  }
}

void SingleServantController::UpdateWeapons(Servant& servant) {
  SetIfChanged(SingleServant->WeaponLv, servant.WeaponLevel());
  const auto& weapons = servant.ServantWeapons();
  int number = 0;
  for (const ViewModel::Weapon& shown : SingleServant->Weapons()) {
    const ObservableServantWeapon* weapon = number < weapons.Count() ? weapons[number].get() : nullptr;
    SetIfChanged(shown.unlock, weapon && weapon->IsUnLock());
    SetIfChanged(shown.spellPromoteLv, weapon ? weapon->WaponSpellPromoteLv() : 0);
    ++number;
  }
}

// The bag and the purse

void SingleServantController::UpdateItem(Stack& item) {
  const int64_t id = item.ID();
  RefreshSlots([id](const EquipSlotInfo& slot) { return !slot.IsHave() && slot.IsComposeNeedItem(id); });
  CheckShowStarHint(id);
}

void SingleServantController::UpdateEquip(Stack& equip) {
  const int64_t id = equip.ID();
  RefreshSlots([id](const EquipSlotInfo& slot) { return slot.EquipID() == id || slot.IsComposeNeedEquip(id); });
}

void SingleServantController::RefreshSlots(Delegate<bool(const EquipSlotInfo&)> isConcerned) {
  bool isChanged = false;
  for (EquipSlotInfo& slot : equipSlotInfos_) {
    if (slot.IsEquip() || !isConcerned(slot)) continue;
    slot.UpdateEquipIndexInfo(slot.EquipID(), false);
    isChanged = true;
  }
  if (isChanged) UpdateEquipCanUseCanCom();
}

void SingleServantController::CheckShowStarHint(int64_t item) {
  if (shownID_ == 0) return;
  const TypeCsvServantStarInfo* star = CurrentUser().GetServantInfo().GetObservableServantsByID(shownID_)->GetStarTD();
  if (star && star->levelup_item_id == item)
    SetIfChanged(SingleServant->ShowCanStarUp, IsAllowed(ServantInfoHelper::CanAddServantStar(shownID_)));
}

void SingleServantController::UpdatePlayer(Record&) {
  const int64_t gold = CurrentPlayer().Gold();
  if (shownID_ == 0 || gold == lastUserGold_) return;
  lastUserGold_ = gold;
  SetIfChanged(SingleServant->ShowCanStarUp, IsAllowed(ServantInfoHelper::CanAddServantStar(shownID_)));
}

// The favour quest

void SingleServantController::UpdateFavQuest(const Servant& servant) {
  ViewModel& vm = *SingleServant;
  const int64_t id = servant.GetSvTD()->favorability_quest;
  const Job* job = CurrentUser().GetQuest().GetJobByID(id);
  const Meta* meta = CurrentUser().GetQuest().GetMetaByID(id);
  const int status = job ? job->Status() : GlobalConstant::QUEST_STATUS_NOT_FINISH;
  SetIfChanged(vm.FavQuestID, id);
  SetIfChanged(vm.FavQuestStatus, status);
  SetIfChanged(vm.FavQuestMeta, meta && status != GlobalConstant::QUEST_STATUS_RECEIVE ? meta->Meta() : 0);
}

void SingleServantController::AddQuestJob(const std::shared_ptr<Job>& job) {
  const TypeCsvAchievement* row = GameTables().GetAchievement(job->ID());
  if (!row) return UtilLog::LogError("add QuestJob fail, id={}", job->ID());
  if (row->quest_type == GlobalConstant::QUEST_TYPE_FAVOR) Watch(job, &SingleServantController::UpdateJob);
}

void SingleServantController::UpdateJob(Job& job) {
  if (job.ID() == SingleServant->FavQuestID) SetIfChanged(SingleServant->FavQuestStatus, job.Status());
}

void SingleServantController::UpdateQuestMeta(Meta& meta) {
  if (meta.JobID() == SingleServant->FavQuestID) SetIfChanged(SingleServant->FavQuestMeta, meta.Meta());
}

}  // namespace Tolvane
