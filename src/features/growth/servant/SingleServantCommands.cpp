// What the buttons of the servant screens do. Each handler checks, changes the player's record and tells the server.
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvAchievement.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantLevelInfo.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/growth/servant/SingleServantController.h"
#include "features/servants/ServantListManager.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/GuideLessonLocalManager.h"
#include "net/ProtocolManager.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/ServantRequests.h"
#include "proto/servant_info.pb.h"
#include "rules/ExpDevelopInfo.h"
#include "rules/ServantInfoHelper.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using Mirel::GlobalConstant;
using namespace Mirel::Data::NetIO;

void SingleServantController::Wire(ViewModel& vm) {
  using Self = SingleServantController;
  On(vm.GotoPreServant, &Self::GotoPreServant);
  On(vm.GotoNextServant, &Self::GotoNextServant);
  On(vm.AddRank, &Self::AddRank);
  On(vm.AddSpellActiveLevel, &Self::AddSpellActiveLevel);
  On(vm.AddSpellPassiveLevel1, &Self::AddSpellPassiveLevel1);
  On(vm.AddSpellPassiveLevel2, &Self::AddSpellPassiveLevel2);
  On(vm.EquipAll, &Self::EquipAll);
  On(vm.UseEuip, &Self::UseEuip);
  On(vm.AddExp, &Self::AddExp);
  On(vm.ComposeEquip, &Self::ComposeEquip);
  On(vm.ChangeImage, &Self::ChangeImage);
  On(vm.ReceiveImageFav, &Self::ReceiveImageFav);
  On(vm.FinishFavQuest, &Self::FinishFavQuest);
}

namespace {

using Servant = ObservableSingleServant;
using LevelRow = TypeCsvServantLevelInfo;

Servant* ServantOf(int64_t id) { return CurrentUser().GetServantInfo().GetObservableServantsByID(id); }
Package& Bag() { return CurrentUser().GetPackage(); }

template <class Request, class... A>
void Send(A&&... arguments) {
  ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<Request>(std::forward<A>(arguments)...));
}

// The first lessons of a new role are played without the server.
bool IsPlayedLocally() { return Mirel::Guide::GuideLessonLocalManager::GetInstance().IsLocalGuideActive(); }

}  // namespace

void SingleServantController::GotoPreServant(ViewModel& vm) {
  vm.ServantCardID = ServantInfoHelper::GetPreUnLockServant(vm.ServantCardID);
}

void SingleServantController::GotoNextServant(ViewModel& vm) {
  vm.ServantCardID = ServantInfoHelper::GetNextUnLockServant(vm.ServantCardID);
}

// Rank and spells

void SingleServantController::AddRank(ViewModel& vm) {
  const std::string refusal = ServantInfoHelper::CanRankUp(vm.ServantCardID);
  if (refusal != GlobalErrorCode::kAllowed) return UtilLog::LogError("can not add rank : {}", refusal);
  Servant& servant = *ServantOf(vm.ServantCardID);
  servant.SetEquipIDArr(0, 0, 0, 0, 0, 0);
  servant.SetRank(servant.Rank() + 1);
  if (IsPlayedLocally()) return UtilLog::Log("Local Guide 中+Rank，不上报 rank事件,也不处理 位阶提升带来的成就变化");
  Send<ServantAddRank>(vm.ServantCardID);
}

namespace {

struct SpellGrowth {
  int index;  // as the rule counts the spells
  int (Servant::*level)() const;
  void (Servant::*setLevel)(int);
  int LevelRow::* cost;
  svmod::Spell type;
};
constexpr SpellGrowth kActive{0, &Servant::SpellActiveLevel, &Servant::SetSpellActiveLevel,
                              &LevelRow::spell_cost_active, svmod::SPELL_ACTIVE};
constexpr SpellGrowth kPassive1{1, &Servant::SpellPassiveLevel1, &Servant::SetSpellPassiveLevel1,
                                &LevelRow::spell_cost_passive, svmod::SPELL_PASSIVE1};
constexpr SpellGrowth kPassive2{2, &Servant::SpellPassiveLevel2, &Servant::SetSpellPassiveLevel2,
                                &LevelRow::spell_cost_passive, svmod::SPELL_PASSIVE2};

void Raise(const SpellGrowth& spell, int64_t id) {
  const std::string refusal = ServantInfoHelper::CanAddSpell(id, spell.index);
  if (refusal != GlobalErrorCode::kAllowed) return UtilLog::LogError("Can not add Spell 0:{}| error :{}", id, refusal);
  Servant& servant = *ServantOf(id);
  const int level = (servant.*spell.level)();
  const int cost = GameTables().GetServantLevelInfo(level)->*spell.cost;  // the rule has asked for that row
  CurrentPlayer().SetGold(CurrentPlayer().Gold() - cost);
  (servant.*spell.setLevel)(level + 1);
  if (!IsPlayedLocally()) Send<ServantAddSpell>(id, spell.type);
}

}  // namespace

void SingleServantController::AddSpellActiveLevel(ViewModel& vm, int) { Raise(kActive, vm.ServantCardID); }
void SingleServantController::AddSpellPassiveLevel1(ViewModel& vm, int) { Raise(kPassive1, vm.ServantCardID); }
void SingleServantController::AddSpellPassiveLevel2(ViewModel& vm, int) { Raise(kPassive2, vm.ServantCardID); }

// Equipment

namespace {

// Puts on what belongs into a slot, from 1. Returns false if there is nothing to do.
bool PutOn(int64_t id, int slot) {
  Servant* servant = ServantOf(id);
  if (!servant || slot < 1 || slot > std::ssize(servant->GetEquipIDArr())) return false;
  const int64_t equip = ServantInfoHelper::GetEquipID(id, slot);
  const auto held = Bag().GetObservableSingleEquipByID(equip);
  if (!held || held->Num() < 1 || servant->GetEquip(slot - 1) != 0) return false;
  servant->SetEquip(slot - 1, 1);
  Bag().ChangeEquipCount(equip, -1);
  return true;
}

}  // namespace

void SingleServantController::UseEuip(ViewModel& vm, int slot) {
  if (!PutOn(vm.ServantCardID, slot)) return;
  ServantCore->CheckRedStar();
  Send<ServantUseEquip>(vm.ServantCardID, std::vector{slot});
}

void SingleServantController::EquipAll(ViewModel& vm) {
  std::vector<int> filled;
  for (int slot = 1; slot <= 6; ++slot) {
    if (PutOn(vm.ServantCardID, slot)) filled.push_back(slot);
  }
  if (filled.empty()) return;
  ServantCore->CheckRedStar();
  if (IsPlayedLocally()) return UtilLog::Log("本地引导时 一键装备 不发送网络请求");
  Send<ServantUseEquip>(vm.ServantCardID, filled);
}

void SingleServantController::ComposeEquip(ViewModel& vm, int64_t equip) {
  if (equip == 0) return UtilLog::LogError("arg is null");
  const GameDataHelper::Cells recipe = GameDataHelper::GetEquipCompoundElements(equip);
  if (recipe.empty()) return;
  const bool isOfItems = recipe.size() == 2;  // an item and its number; else five pieces, 0 for none
  if (isOfItems) {
    Bag().ChangeItemCount(std::get<int64_t>(recipe[0]), -std::get<int>(recipe[1]));
  } else {
    for (const auto& piece : recipe) {
      if (const auto id = std::get<int64_t>(piece); id != 0) Bag().ChangeEquipCount(id, -1);
    }
  }
  Bag().ChangeEquipCount(equip, 1);
  if (!IsPlayedLocally()) Send<ServantComposeEquip>(vm.ServantCardID, equip);
}

// Experience

// All items leave the bag, also those that the servant has no use for.
void SingleServantController::AddExp(ViewModel& vm, const UseItemArgus& uses) {
  if (uses.Arugs.empty()) return UtilLog::Log("AddExp arg is empty");
  ExpDevelopInfo growth(vm.ServantCardID);
  if (growth.CanAddExp() != GlobalErrorCode::kAllowed) return UtilLog::LogError("####can not AddExp");
  std::vector<int64_t> items;
  std::vector<int> nums;
  for (const auto& [id, num] : uses.Arugs) {
    const TypeCsvItem* row = NeededRow(&ManagerCsv::GetItem, id);
    SvExpItemInfo item{id, num, row ? row->servant_exp : 0};
    Bag().ChangeItemCount(id, -num);
    ServantInfoHelper::ChageServantExpFake(growth, item, num);
    items.push_back(id);
    nums.push_back(num);
  }
  Servant& servant = *ServantOf(vm.ServantCardID);
  servant.SetLevel(growth.LevelFake);
  servant.SetExp(growth.ExpFake);
  if (!IsPlayedLocally()) Send<ServantAddExp>(vm.ServantCardID, items, nums);
}

// Outfits and favour

void SingleServantController::ChangeImage(ViewModel& vm, int serial) {
  const std::string refusal = ServantInfoHelper::CanChangeServantImage(vm.ServantCardID, serial);
  if (refusal != GlobalErrorCode::kAllowed) return UtilLog::LogError("英灵礼装切换异常:{}", refusal);
  ServantOf(vm.ServantCardID)->SetCurrentImage(serial);
  Send<ServantChangeImage>(vm.ServantCardID, serial);
}

void SingleServantController::ReceiveImageFav(ViewModel& vm, int serial) {
  const std::string refusal = ServantInfoHelper::CanReceiveServantImageFav(vm.ServantCardID, serial);
  if (refusal != GlobalErrorCode::kAllowed) return UtilLog::LogError("英灵礼装好感奖励异常:{}", refusal);
  ServantOf(vm.ServantCardID)->UnlockServantImageFavState(serial);
  ServantInfoHelper::AddFavor(vm.ServantCardID, Constants::Number("FAVORABILITY_VALUE"));
  Send<ReceiveSVImageReward>(vm.ServantCardID, serial);
}

void SingleServantController::FinishFavQuest(ViewModel& vm) {
  Job* job = CurrentUser().GetQuest().GetJobByID(vm.FavQuestID);
  const TypeCsvAchievement* row = GameTables().GetAchievement(vm.FavQuestID);
  if (!job || !row || job->Status() != GlobalConstant::QUEST_STATUS_FINISH_NOT_RECEIVE) return;
  job->SetStatus(GlobalConstant::QUEST_STATUS_RECEIVE);
  UserInfoHelper::AddAchieveReward(job->ID());
  const auto claim = std::make_shared<UpdateQuest>(std::to_string(job->ID()), std::to_string(row->achievement_type));
  ProtocolManager::GetInstance().SendNormalMessageSeq({claim, std::make_shared<GetAllQuest>()});
}

}  // namespace Tolvane
