#include "battle/results/SettlementParts.h"

#include "assets/AtlasPool.h"
#include "audio/AudioManager.h"
#include "audio/SettlementSounds.h"
#include "battle/hud/status/UIBattleMission.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/results/SettlementCells.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceMobList.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantLevelInfo.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/progress/BattleResult.h"
#include "model/progress/Progress.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using Core::Manager::Audio::AudioManager;
using Level::BattleQuestManager;
using Playmode::IPlayMode;
using Playmode::ModeType;
using Playmode::PlayModeMngr;

BattleQuestManager& Judge() { return BattleQuestManager::GetInstance(); }

// The units that share a display name.
struct Tally {
  std::string name;
  int total = 0;
  int killed = 0;

  bool AreAllDead() const { return killed >= total; }
  std::string Text(bool areFoes) const { return UIBattleMission::TallyOf(name, killed, total, areFoes); }
};

// In the order in which the names first occur.
std::vector<Tally> CountByName(const BattleQuestManager::MonsterList* units) {
  std::vector<Tally> tallies;
  if (!units) return tallies;
  for (const auto& unit : *units) {
    if (unit.ui_name.empty()) continue;
    auto tally = std::ranges::find(tallies, unit.ui_name, &Tally::name);
    if (tally == tallies.end()) tally = tallies.insert(tally, {unit.ui_name});
    ++tally->total;
    tally->killed += unit.killed;
  }
  return tallies;
}

std::vector<BarLevelInfoData> ServantLevels() {
  std::vector<BarLevelInfoData> levels;
  const int highest = Constants::Number("CHARACTER_MAX_LEVEL");
  for (int level = 1; level <= highest; ++level) {
    const TypeCsvServantLevelInfo* row = NeededRow(&ManagerCsv::GetServantLevelInfo, level);
    if (!row) break;
    levels.emplace_back(level, row->levelup_exp);
  }
  return levels;
}

}  // namespace

// SettlementTask

void SettlementTask::UpdatePanel() {
  mainTaskDataList.clear();
  if (const IPlayMode* mode = PlayModeMngr::CurrentMode(); mode && !isDebug) instanceId = mode->GetInstanceID();
  ShowSweepCondition();
  mainTaskTitleLabel->SetText(UIBattleMission::formatLabelType());
  ListObjectives();
  mainTasks->Create(mainTaskDataList);
}

void SettlementTask::ShowSweepCondition() {
  const TypeCsvInstanceMobList* row = GameTables().GetInstanceMobList(instanceId);
  const bool canBeSwept = row && row->instBonusType != 0;
  sweepConditionsGo->SetActive(canBeSwept);
  if (!canBeSwept) return;
  const auto bonus = static_cast<BattleQuestManager::LevelBonusType>(row->instBonusType);
  sweepConditionsLabel->SetText(BattleQuestManager::GetSweepUnlockMessage(bonus, row->intstBonusParam));
  // The judge also unlocks the sweep, so it must not take a defeat for a win.
  IPlayMode* mode = PlayModeMngr::CurrentMode();
  const bool isWin = !mode || mode->GetBattleResult().Pass;
  const bool hasRecord = CurrentUser().GetProgress().GetLevelByID(instanceId) != nullptr;
  sweepConditionsIcon->SetActive(hasRecord && isWin && Judge().JudgeIfSwipeUnlocked(true));
}

void SettlementTask::ListObjectives() {
  using enum BattleQuestManager::LevelObjectiveType;
  const auto damage = Judge().GetDamageStatusForUI();
  IPlayMode* mode = PlayModeMngr::CurrentMode();
  switch (Judge().levelObjectiveType()) {
    case KillAll:
    case Decapitation:
      return UpdateMonsterKillList();
    case ProtectVIP:
    case ProtectAll:
    case ProtectNPCAllTheWay:
      return UpdateProtectionList();
    case DamageCount:
      return AddLine(UIBattleMission::formatLabelInfo(),
                     damage && damage->DamageCurrent >= damage->DamageStatsThreshold);
    case Survive:  // also whoever has cleared the field before the time is up
    case ClearAllZones:
      return AddLine(UIBattleMission::formatLabelInfo(), mode && mode->GetBattleResult().Pass);
    default:
      return;
  }
}

void SettlementTask::UpdateMonsterKillList() {
  for (const Tally& foes : CountByName(Judge().GetMonsterKillListForUI())) AddLine(foes.Text(true), foes.AreAllDead());
}

void SettlementTask::UpdateProtectionList() {
  for (const Tally& wards : CountByName(Judge().GetProtectionListForUI()))
    AddLine(wards.Text(false), !wards.AreAllDead());
}

void SettlementTask::AddLine(std::string desc, bool isClear) {
  mainTaskDataList.push_back(std::make_shared<SUT_ItemData>(std::move(desc), isClear));
}

int SettlementTask::ConvertInt(const std::string& str) { return engine::Text::ToInt(str).value_or(0); }

void SettlementTask::Describe(engine::TypeInfo<SettlementTask>& type) {
  FIELDS(mainTaskTitleLabel, mainTasks, sweepConditionsGo, sweepConditionsLabel, sweepConditionsIcon, instanceId,
         isDebug);
}

// SeetlementWatchmenUI

SeetlementWatchmenUIData::SeetlementWatchmenUIData(int64_t id, int rankPrev, int rank, int levelPrev, int level,
                                                   int64_t expPrev, int64_t exp, int starPrev, int star, int64_t rid)
    : UIDataBase(id),
      rankPrev(rankPrev),
      rank(rank),
      levelPrev(levelPrev),
      level(level),
      expPrev(expPrev),
      exp(exp),
      starPrev(starPrev),
      star(star),
      rid(rid) {}

void SeetlementWatchmenUI::Start() {
  constexpr int kAboveWidgets = 3;
  expBar->OnLevelChangeEvent += {this, &SeetlementWatchmenUI::LevelUp};
  expBar->OnValueChangeEvent += {this, &SeetlementWatchmenUI::ValueChange};
  for (const auto& particles : levelUpAnim->GetAllInChildren<engine::ParticleSystem>(true)) {
    particles->SetLooping(false);
    particles->SetSortingOrder(kAboveWidgets);
  }
  levelUpAnim->SetActive(false);
}

void SeetlementWatchmenUI::Init(const SeetlementWatchmenUIData& data) {
  headData = data;
  ShowPortrait();
  expAddLabel->SetText("EXP+0");
  expAddLabel->SetAlpha(HasGained() ? 1 : 0);
  for (int i = 0; i < std::ssize(starArray); ++i) starArray[i]->SetActive(i < data.star);
  expBar->Init(data.levelPrev, data.expPrev, ServantLevels());

  const bool isHired = IsHired();
  hired->SetActive(isHired);
  normal->SetActive(!isHired);
  expBar->Owner()->SetActive(!isHired);
}

void SeetlementWatchmenUI::ShowPortrait() {
  rankIcon->SetSpriteName(UITool::GetRankIcon(headData.rank));
  rare->SetSpriteName(UITool::GetRankPrepareHead(headData.rank));
  const TypeCsvServant* servant = NeededRow(&ManagerCsv::GetServant, headData.id);
  const TypeCsvServantClient* look = servant ? NeededRow(&ManagerCsv::GetServantClient, servant->client_id) : nullptr;
  if (!look) return;
  photo->SetSheet(
      AtlasPool::getInstance().getAtlast(look->head, UITool::GetServantImageSerial(headData.id, headData.rid)));
  photo->SetSpriteName(look->head);
  nameLabel->SetText(GameTables().GetName(look->nickname));
}

bool SeetlementWatchmenUI::HasGained() const {
  return headData.level != headData.levelPrev || headData.exp != headData.expPrev;
}

bool SeetlementWatchmenUI::IsHired() const {
  using Guild = Data::Entity::ObservablePlayerGuild;
  const IPlayMode* mode = PlayModeMngr::CurrentMode();
  if (!mode) return false;
  if (mode->GetModeType() == ModeType::activity) return headData.rid != 0;
  if (mode->GetModeType() != ModeType::expediton) return false;
  const Guild::Mercenaries* mercenaries = CurrentUser().GetGuild().GetHiredMercenaryListByMode(Guild::kExpedition);
  return mercenaries &&
         std::ranges::count(*mercenaries, headData.id, &Data::Entity::MercenaryServant::ServantCardID) > 0;
}

void SeetlementWatchmenUI::PlayExpAnim() {
  constexpr float kSeconds = 1;
  expBar->SetValue(headData.level, headData.exp, kSeconds);
  if (HasGained()) AudioManager::PlaySound(SettlementSounds::kExperience);
}

void SeetlementWatchmenUI::ValueChange(Ref<BarBase> bar) {
  if (const BarLevelInfoData* before = bar->LevelInfo(headData.levelPrev))
    expAddLabel->SetText("EXP+" + ScreenTools::Grouped(bar->ShownTotal() - before->lowLimitTotal - headData.expPrev));
}

void SeetlementWatchmenUI::LevelUp(Ref<BarBase>) {
  levelUpAnim->SetActive(false);
  levelUpAnim->SetActive(true);
  AudioManager::PlaySound(SettlementSounds::kLevelUp);
  UtilLog::Log("英灵升级音效");
}

void SeetlementWatchmenUI::Describe(engine::TypeInfo<SeetlementWatchmenUI>& type) {
  FIELDS(expBar, nameLabel, photo, rankIcon, rare, starArray, levelUpAnim, expAddLabel, hired, normal);
}

// The advice

void FCP_Item::UpdatePanel() {
  static const std::map<int64_t, const char*> iconDict = {
      {13000, "Help_Remind_1"}, {13003, "Help_Remind_2"}, {13006, "Help_Remind_3"}, {13009, "Help_Remind_4"}};
  UIPanelSingle::UpdatePanel();
  const auto advice = DataAs<FCP_ItemData>();
  if (!advice) return;
  titleLabel->SetText(GameTables().GetName(advice->title));
  descLabel->SetText(GameTables().GetName(advice->desc1));
  descLabel2->SetText(GameTables().GetName(advice->desc2));
  icon->SetSpriteName(iconDict.contains(id) ? iconDict.at(id) : "Empty");
}

void FCP_Item::Describe(engine::TypeInfo<FCP_Item>& type) { FIELDS(titleLabel, descLabel, descLabel2, icon); }

void FailCausePanel::OpenPanel(UIDataPtr data) {
  constexpr float kPopInScale = 0.8f;
  UIPanelSingle::OpenPanel(std::move(data));
  if (const IPlayMode* mode = PlayModeMngr::CurrentMode(); mode && !isDebug) {
    instance = mode->GetInstanceID();
    currentCombat = CurrentUser().CurrentCombatScoreBeforeBattle;
  }
  const TypeCsvInstance* level = GameTables().GetInstance(instance);
  const int64_t first = level && currentCombat > level->lose_type_value ? group2 : group1;
  std::vector<UIDataPtr> rows;
  for (int k = 0; k < groupCount; ++k) {
    const int64_t text = first + k * interval;
    rows.push_back(std::make_shared<FCP_ItemData>(text, text, text + 1, text + 2));
  }

  engine::Sequence popIn;
  popIn.Owner(this);
  for (int index = 0; const auto& cell : causeItems->Create(rows))
    InsertPopIn(popIn, index++, cell->Owner(), kPopInScale);
}

void FailCausePanel::Describe(engine::TypeInfo<FailCausePanel>& type) {
  FIELDS(currentCombat, instance, causeItems, isDebug);
}

}  // namespace Tolvane::Mirel::View::Panel
