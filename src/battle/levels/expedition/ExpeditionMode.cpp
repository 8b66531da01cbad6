#include "battle/levels/expedition/ExpeditionMode.h"

#include "battle/levels/expedition/ExpeditionSave.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/levels/runtime/NextZoneArrow.h"
#include "battle/levels/runtime/TriggerText.h"
#include "battle/requests/ExpeditionRequests.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/input/InputReciver.h"
#include "battle/units/input/ManagerAutoCombat.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvFashion.h"
#include "config/TypeCsvSpell.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/player/ObservablePlayer.h"
#include "proto/Reading.h"
#include "proto/csc.pb.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using namespace Data::NetIO;
using Data::Entity::ExpeditionServant;
using ScreenTools::StaticText;
using enum PlayModeState;

constexpr float kQuickWinHp = 500, kQuickWinEnergy = 100;

const ExpeditionServant* FindInRun(int64_t cardId) {
  const auto& servants = CurrentUser().GetExpedition().ExpeditionServantInfo();
  const auto found = std::ranges::find(servants, cardId, &ExpeditionServant::ServantCardID);
  return found != servants.end() ? &*found : nullptr;
}

}  // namespace

int64_t ExpeditionMode::UnusedOutfitHp() {
  constexpr int kHpAttribute = 1;
  const int64_t id = CurrentUser().FashionID();
  if (id == 0 || std::ranges::count(CurrentUser().GetExpedition().FashionCardIDs, id) > 0) return 0;
  const TypeCsvFashion* outfit = GameTables().GetFashion(id);
  const TypeCsvSpell* spell = outfit && outfit->spell != 0 ? GameTables().GetSpell(outfit->spell) : nullptr;
  if (!spell || spell->is_attribute_type != 1) return 0;

  const auto hpOf = [](int attribute, int64_t base, int64_t growth) {
    return attribute == kHpAttribute ? base + growth * CurrentPlayer().Level() : 0;
  };
  return hpOf(spell->attribute_type1, spell->attribute_init_value1, spell->attribute_grow_value1) +
         hpOf(spell->attribute_type2, spell->attribute_init_value2, spell->attribute_grow_value2) +
         hpOf(spell->attribute_type3, spell->attribute_init_value3, spell->attribute_grow_value3);
}

namespace {

void PointTheWayTo(int zoneIdx) {
  if (const auto arrow = NextZoneArrow::current) arrow->zoneIdx = zoneIdx;
  if (const auto autoCombat = ManagerAutoCombat::instance()) autoCombat->zoneIdx = zoneIdx;
}

float HeroHp() {
  const PropertiesVO* property = HeroEntity::instance ? HeroEntity::instance->GetProperty() : nullptr;
  return property ? property->HP : 0;
}

float EnergyInBattle(int64_t cardId) {
  return HeroEntity::instance ? HeroEntity::instance->GetBuildPowerAndSharp().GetServantPower(cardId) : 0;
}

}  // namespace

// What carries over

void ExpeditionMode::ExpeditionInfoStruct::UpdateForBattle(const cscmod::CscCombatInfo& reply,
                                                           const Selection& servants) {
  InBattleHP = reply.rolehp();
  auto energy = Energy.begin();
  for (int64_t servant : servants) {
    const auto place = std::ranges::find(reply.svcardids(), servant) - reply.svcardids().begin();
    if (servant != 0 && place < reply.svcardids_size())
      *energy++ = proto::At(reply.svenegys(), static_cast<int>(place));
  }
}

const std::array<int, IPlayMode::kTeamSize>& ExpeditionMode::ExpeditionInfoStruct::GetEnergy(
    const Selection& servants) {
  for (int slot = 0; slot < kTeamSize; ++slot) Energy[slot] = servants[slot] != 0 ? GetEnergy(servants[slot]) : 0;
  return Energy;
}

int ExpeditionMode::ExpeditionInfoStruct::GetEnergy(int64_t cardId) {
  const ExpeditionServant* servant = FindInRun(cardId);
  return servant ? static_cast<int>(servant->Energy) : 0;
}

// Before the battle

void ExpeditionMode::Init() {
  InitAs(ModeType::expediton);
  ForgetLevelState();
}

ActionResult ExpeditionMode::IsAble2BeginGame() const {
  if (const ActionResult team = BasicPlayMode::IsAble2BeginGame(); team != ActionResult::succ) return team;
  const auto isNewToRun = [](int64_t cardId) { return cardId != 0 && !FindInRun(cardId); };  // it brings hit points
  const bool hasHp = CurrentUser().GetExpedition().Hp() != 0 || std::ranges::any_of(selectedSvCardIDArr, isNewToRun) ||
                     UnusedOutfitHp() > 0;
  return hasHp ? ActionResult::succ : ActionResult::heroHpEquals0;
}

std::vector<IPlayMode::Request> ExpeditionMode::BuildInitialNetMsgList() {
  ForgetLevelState();  // only this load-in's reply may bring one
  const auto [own, hired] = SplitTeam();
  return {std::make_shared<GetCSCInstanceJson>(),
          std::make_shared<GetCSCRoleInfo>(own.servants, own.weapons, hired.servants, hired.weapons, GetInstanceID()),
          std::make_shared<GetCSCMob>()};
}

void ExpeditionMode::ParseInstanceSettingData(const std::string& jsonStr) {
  BasicPlayMode::ParseInstanceSettingData(jsonStr);
  const Data::Entity::ExpeditionNode* node = CurrentUser().GetExpedition().GetExpeditionNode(GetInstanceID());
  if (mc.eData && node) mc.eData->SetMonsterLevel(node->Level);
}

// The saved state. It is read when it arrives, and checked once the level is there too.

void ExpeditionMode::ForgetLevelState() {
  UseLevelState = false;
  isLevelStateLoaded = false;
  levelState_ = nullptr;
  save_ = nullptr;
}

void ExpeditionMode::SetLevelState(const std::string& jsonText) {
  UtilLog::Log("{}", jsonText);
  try {
    levelState_ = std::make_shared<const engine::Json>(ExpeditionSave::Parse(jsonText));
    UtilLog::Log("[LEVEL SL]===============LEVEL STATE LOADED==================");
  } catch (const std::exception& error) {
    levelState_ = nullptr;
    UtilLog::LogError("[LEVEL SL]===============LEVEL STATE LOAD FAILED JSON Parsing Error!=================={}",
                      error.what());
  }
  isLevelStateLoaded = levelState_ != nullptr;
}

const Level::ISavedLevel* ExpeditionMode::GetSavedLevel() const { return save_.get(); }

std::string ExpeditionMode::GenSaveData() const {
  return mc.questMngr.IsLostForGood() ? "" : ExpeditionSave::Write(mc, HeroHp());
}

void ExpeditionMode::RestoreMonsterInfo() {
  save_ = UseLevelState && levelState_ ? ExpeditionSave::Fit(levelState_, *mc.eData) : nullptr;
  isLevelStateLoaded = save_ != nullptr;
}

void ExpeditionMode::RestoreQuest() {
  if (!save_) return;
  const engine::Json& triggers = Level::TriggerText::Member(save_->SavedQuestInfo(), "triggerstatus");
  mc.questMngr.RestoreTriggerStatusFromJSON(triggers, *mc.eData);
}

// A run. A retry starts from the same saved state again, not from the moment of the loss.

void ExpeditionMode::HandleLoadInCustomPart() {
  RestoreMonsterInfo();
  BasicPlayMode::HandleLoadInCustomPart();
  RestoreQuest();
  if (const auto input = InputReciverMkII::instance) input->ResetRect();
}

void ExpeditionMode::HandleRestartCustomPart() {
  BasicPlayMode::HandleRestartCustomPart();
  RestoreQuest();
}

void ExpeditionMode::OnPlayerEnterInitialArea(const Level::Event::PlayerEnterInitialAreaEvent&) {
  UtilLog::Log("OnPlayerEnterInitialArea(PlayerEnterInitialAreaEvent e)");
  if (const Ref<HeroEntity> hero = HeroEntity::instance) {
    hero->ShowAtBirthPoint(save_ ? save_->InterruptedAreaId() : 0, save_ ? save_->InterruptedZoneId() : 0);
    hero->Init_OnEnterInitalArea();
    hero->SetCurrHP(static_cast<float>(ExpeditionInfo.GetInBattleHP()));
    const auto& energies = ExpeditionInfo.GetEnergy(selectedSvCardIDArr);
    for (int slot = 0; slot < kTeamSize; ++slot) {
      const int64_t servant = selectedSvCardIDArr[slot];
      if (servant != 0) hero->GetBuildPowerAndSharp().ChangeServantPower(servant, static_cast<float>(energies[slot]));
    }
  }
  if (save_) PointTheWayTo(save_->InterruptedZoneId());
  StartRunTask(HandlePreCombatAnimation());
}

// The end

void ExpeditionMode::HandleFetchBattleResult(bool isWin, int) {
  isWin_ = isWin;
  if (isWin) DoCommitBattleResult();
}

void ExpeditionMode::AskRetryOrGiveUp() {
  const Ref<UIAlert> alert =
      ScreenTools::Alert(StaticText("CoreFailTitle"), StaticText("CoreFailContent"), {this, &ExpeditionMode::DoRestart},
                         {this, &ExpeditionMode::DoCommitBattleResult});
  if (!alert) return DoCommitBattleResult();
  alert->setButton(true, StaticText("CoreFailEnsure"), StaticText("CoreFailCancel"));
}

// The dialog is the only way out of a lost battle, so it has to come back.
void ExpeditionMode::RestartFailed(const std::string& failStr) {
  BasicPlayMode::RestartFailed(failStr);
  if (state == PostCombatLose) AskRetryOrGiveUp();
}

void ExpeditionMode::DoCommitBattleResult() {
  UtilLog::Log("[WaitAndWin]Expedition UploadLevelData");
  std::array<float, kTeamSize> energies{};
  for (int slot = 0; slot < kTeamSize; ++slot) {
    const int64_t servant = selectedSvCardIDArr[slot];
    if (servant != 0) energies[slot] = isQuickWin ? kQuickWinEnergy : EnergyInBattle(servant);
  }
  const float hp = isQuickWin ? kQuickWinHp : HeroHp();
  const std::string saved = isQuickWin || isWin_ ? "" : GenSaveData();

  CSCNormalCommit::DealGetCscBattleLootResult() = {this, &ExpeditionMode::DealGetCscBattleLootResult};
  SendSettlementSeq({std::make_shared<CSCNormalCommit>(std::to_string(GetInstanceID()), hp, saved, isWin_ ? 1 : 0,
                                                       selectedSvCardIDArr, energies)});
}

void ExpeditionMode::OnCombatExit() {
  ExpectState({PreCombat, CoreCombat}, "OnCombatExit state err");
  if (!BeginOutcome(PostCombatLose)) return;
  PausePool::Reset();
  TryEndLessonOnBattleInterrupted();
  OnLoadOutBegin();
}

}  // namespace Tolvane::Mirel::Playmode
