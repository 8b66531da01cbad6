#include "features/chapters/detail/SelectLevelDetail.h"

#include <algorithm>
#include <map>

#include "battle/levels/modes/ChallengeModes.h"
#include "battle/levels/modes/FloorRuleModes.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvActivityGameData.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvBattleEnvironment.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceMobList.h"
#include "config/TypeCsvInstanceSet.h"
#include "config/TypeCsvStory.h"
#include "config/TypeCsvVictoryFailureConditions.h"
#include "core/GMath.h"
#include "core/UtilLog.h"
#include "engine/render/Texture.h"
#include "engine/ui/Table.h"
#include "engine/ui/TextureWidget.h"
#include "features/chapters/detail/RoleIconItem.h"
#include "features/chapters/map/LevelIcons.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/teams/TeamTools.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/Expedition.h"
#include "model/bag/LotteryLootData.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/LevelRecords.h"
#include "model/progress/Progress.h"
#include "model/progress/Story.h"
#include "net/ProtocolManager.h"
#include "net/requests/StoryRequests.h"
#include "rules/ProgressInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/LotteryLoot.h"
#include "ui/widgets/UIStyle.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace Data::Entity;
using namespace Playmode;
using ResType = GlobalEnum::ResType;
using Rule = ActivityPlayModeRuleType;
using TeamTools::NameOf;

namespace {

constexpr int kUnitSlots = 5;
constexpr int kCoreLevels = 12;
constexpr int kDreamLevelType = 10;
constexpr int kLevelsPerChapter = 100;  // the last two digits of a level's id number it
constexpr float kLootScale = 0.8f, kStaminaIconScale = 0.35f;
constexpr Color kActivityTint{0.5019608f, 0.5019608f, 0.5019608f, 1};

template <class Row>
const Row* OrEmpty(const Row* row) {
  static const Row empty;
  return row ? row : &empty;
}

template <class Mode>
const Mode* As(const BasicPlayMode& mode) {
  return dynamic_cast<const Mode*>(&mode);
}

// Its position on the expedition's road, chests included; the road's length if it is not there.
int ExpeditionPointOf(int64_t level) {
  const auto& road = CurrentUser().GetExpedition().ExpeditionInfo();
  return static_cast<int>(std::ranges::find(road, static_cast<uint64_t>(level), &ExpeditionNode::InstanceID) -
                          road.begin());
}

// Without the chests, from 1.
int ExpeditionNumberOf(int64_t level) {
  int number = 0;
  for (const ExpeditionNode& node : CurrentUser().GetExpedition().ExpeditionInfo()) {
    if (node.InstanceID == 0) continue;
    ++number;
    if (node.InstanceID == static_cast<uint64_t>(level)) return number;
  }
  return 1;
}

int ActivityUnitLevel() {
  using enum ActivityPlayModeType;
  const auto& data = CurrentUser().getActivityPlay().ActivityData();
  const ActivityPlayModeType rule = data ? data->GetModeType() : ActivityPlayMode2;
  if (rule == ActivityPlayMode4 || rule == ActivityPlayMode5) return CurrentPlayer().Level();
  if (rule == ActivityPlayMode2) return 0;
  return OrEmpty(NeededRow(&ManagerCsv::GetActivityGameData, data->Floor()))->mob_level;
}

std::string ActivityFloorText(const BasicActivityPlayMode& mode) {
  if (mode.RuleType == Rule::rule5) return std::to_string(mode.GetFloor()) + StaticText("层");
  return std::to_string(mode.RuleType == Rule::rule4 ? mode.GetFloor() : mode.GetCurrentFloor(0)) + StaticText("tier");
}

LotteryLootData CurrencyOf(ModeType type) {
  if (type == ModeType::activityAccelerate) return {Constants::Id("ACCELERATE_TICKET"), ResType::Item, 0};
  return {type == ModeType::activity ? ResType::ActivityStamina : ResType::Stamina, 0};
}

std::string TimeLimitText(int seconds) {
  return seconds == 0 ? StaticText("NoLimit") : fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60);
}

}  // namespace

void SelectLevelDetail::Awake() {
  UIAnimationPanelBase::Awake();
  current = this;
  BindButtons();
}

void SelectLevelDetail::Update() { engine::Services::Get<LevelDetailDebugHooks>().OnUpdate(); }

void SelectLevelDetail::OpenPanel(UIDataPtr data) {
  TeamTools::ReturnToLevel(data);
  UIAnimationPanelBase::OpenPanel(std::move(data));
  if (!currmode_) return;
  TeamTools::RememberLevel();
  playerChanges_ = CurrentPlayer().Subscribe({this, [this](auto&) { SetActions(); }});
  SetBackground();
  EnterStoryOnce();
  ShowEnemy();
}

void SelectLevelDetail::ShowEnemy() { UIUtil::SetIsAcitonTran(enemy, allies, true); }
void SelectLevelDetail::ShowAllies() { UIUtil::SetIsAcitonTran(enemy, allies, false); }

void SelectLevelDetail::SetBackground() {
  const bool inActivity = modeType_ == ModeType::activity;
  const auto* activity = inActivity ? GameTables().GetActivityGames(CurrentUser().getActivityPlay().Serial()) : nullptr;
  const bool hasOwn = activity && !activity->bg_pic.empty();
  bgTex->SetTint(inActivity ? kActivityTint : Color{1, 1, 1, 1});
  bgTex->SetPicture(
      AssetsManager::LoadResources<engine::Texture>(hasOwn ? "UI/UIImage/Bg/ActivityBg/" + activity->bg_pic : generalBg,
                                                    hasOwn ? AssetsType::Atlas : AssetsType::UIPrefab));
}

void SelectLevelDetail::EnterStoryOnce() {
  const int64_t storyID = levelData_->enter_story;
  if (modeType_ != ModeType::storyline || storyID == 0) return;
  const TypeCsvStory* row = NeededRow(&ManagerCsv::GetStory, storyID);
  Story& stories = CurrentUser().getStory();
  if (!row || stories.IsUnlocked(storyID)) return;
  Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(
      std::make_shared<Data::NetIO::EnterStory>(std::to_string(instanceId)));
  stories.CheckAndUnlockStory(row->story_group, storyID, false, 0);
  Guide::GuideLessonExecutor::GetInstance().StartStoryLesson(storyID, {});
}

void SelectLevelDetail::UpdatePanel() {
  if (!isOpen || !ReadLevel()) return;
  if (!IsModeSettingCorrect())
    UtilLog::LogError("模式 或关卡id配置异常, instanceId={} mode:{}", instanceId, NameOf(modeType_));
  SetActions();
  SetEnemyAndAllies();
  SetStateInfo();
  SetLevelInfo();
  SetLootInfo();
}

void SelectLevelDetail::SetActions() {
  if (!isOpen) return;
  const bool canGoOn = currmode_->IsAble2SelectCard() == ActionResult::succ;
  nextStepButton->SetState(canGoOn ? ButtonEx::Normal : ButtonEx::Disabled, true);
  SetSweep();
}

bool SelectLevelDetail::ReadLevel() {
  currmode_ = TeamTools::CurrentMode();
  if (!currmode_) {
    UtilLog::LogError("the level detail was opened without a play mode");
    return false;
  }
  instanceId = currmode_->GetInstanceID();
  chapterId = currmode_->GetChapterID();
  modeType_ = currmode_->GetModeType();
  currmode_->OnShowDetailBegin();

  levelData_ = OrEmpty(NeededRow<TypeCsvInstance>(&ManagerCsv::GetInstance, instanceId));
  chapterTableData_ = OrEmpty(NeededRow(&ManagerCsv::GetInstanceSet, levelData_->instance_set_attached));
  const TypeCsvInstanceMobList* units = GameTables().GetInstanceMobList(instanceId);
  if (!units) UtilLog::LogError("InstanceMobList表中对应关卡数据为空！");
  mobData_ = OrEmpty(units);
  victoryFailureConditionsTableData_ =
      OrEmpty(units ? NeededRow(&ManagerCsv::GetVictoryFailureConditions, units->instObjectiveType) : nullptr);
  return true;
}

bool SelectLevelDetail::IsModeSettingCorrect() const {
  using enum ModeType;
  static const std::map<ModeType, std::vector<int>> kLevelTypes = {
      {storyline, {2, 3}},
      {storylineLocalGuide, {2, 3}},
      {daily, {5, 6}},
      {weaponDaily, {14}},
      {expediton, {1}},
      {challenge, {4, 9}},
      {activityChallenge, {9}},
      {activity, {10, 11, 12, 13, 15, 16, 17, 18}},
      {activityAccelerate, {15}},
      {activityProgressLine, {21}},
  };
  const auto accepted = kLevelTypes.find(modeType_);
  if (accepted != kLevelTypes.end()) return std::ranges::count(accepted->second, levelData_->instance_type) > 0;
  UtilLog::LogError("未分配的modeType:{}", NameOf(modeType_));
  return false;
}

// Units

void SelectLevelDetail::SetEnemyAndAllies() {
  const std::optional<int> shared = SharedUnitLevel();
  std::vector<UIDataPtr> enemies, friends;
  for (int slot = 1; slot <= kUnitSlots; ++slot) {
    const auto add = [&](std::vector<UIDataPtr>& list, int64_t unit, int level, int type) {
      if (unit == 0) return;
      list.push_back(
          std::make_shared<RoleIconItemData>(unit, instanceId, shared.value_or(level), slot, type, &list == &enemies));
    };
    add(enemies, mobData_->mob(slot), mobData_->mob_lv(slot), mobData_->mob_type(slot));
    add(friends, mobData_->npc(slot), mobData_->npc_lv(slot), mobData_->npc_type(slot));
  }
  enemyContainer->Create(enemies);
  alliesContainer->Create(friends);
  Show(alliesButton, !friends.empty());
  const bool isPowerKnown = !shared && modeType_ != ModeType::activityAccelerate;
  SetText(powerLabel, isPowerKnown ? Grouped(levelData_->instance_power) : "????");
  Show(powerLabel->Owner()->Parent(), isPowerKnown);
}

// In these modes the units grow with the player.
std::optional<int> SelectLevelDetail::SharedUnitLevel() const {
  if (modeType_ == ModeType::activity) return ActivityUnitLevel();
  if (modeType_ != ModeType::expediton) return std::nullopt;
  const int point = ExpeditionPointOf(instanceId);
  const int levelsPerChest = std::max(Constants::Number("CORE_INSTANCE_SPECIAL_REWARD_ARGU"), 0);
  return GetMobLevel(CurrentPlayer().Level(), point - point / (levelsPerChest + 1));
}

int SelectLevelDetail::GetMobLevel(int, int coreLevelIndex) {
  const auto* row = OrEmpty(NeededRow(&ManagerCsv::GetCharacterLevelInfo, CurrentPlayer().Level()));
  return row->core_instance_level(std::clamp(coreLevelIndex + 1, 1, kCoreLevels));
}

// Costs and conditions

void SelectLevelDetail::SetStateInfo() {
  SetStamina();
  SetEntries();
  SetConditions();
  const bool isRanked = modeType_ == ModeType::daily || modeType_ == ModeType::storyline;
  Show(leaderboardButton, isRanked && levelData_->instance_restrict == 0);
  taskTable->Reposition();
}

void SelectLevelDetail::SetStamina() {
  const int64_t cost = StaminaCost();
  SetText(needVitLabel, cost == 0 ? " " : std::to_string(cost));
  Show(needVitLabel->Owner()->Parent(), cost != 0);
  UITool::DestroyChildren(vitIcon);
  const auto currency = std::make_shared<LotteryLootData>(CurrencyOf(modeType_));
  if (const auto icon = Create(currency, kStaminaIconScale, vitIcon, AssetsType::UIPrefab).As<LotteryLoot>())
    icon->SetDisplayState(true);
}

int64_t SelectLevelDetail::StaminaCost() const {
  const int64_t cost = int64_t{levelData_->instance_stamina_victory} + levelData_->instance_stamina_enter;
  if (modeType_ == ModeType::weaponDaily) {
    const int wins = CurrentUser().GetProgress().ObservableSetWeaoponTime().Get();
    return wins >= Constants::Number("WEAPON_PIECE_LOOT_NUM") ? 2 * cost : cost;
  }
  if (const auto* mode = As<BasicActivityPlayMode>(*currmode_); mode && mode->RuleType == Rule::rule1)
    return int64_t{Constants::Number("ACTIVITY_GAMES_RULE1_ACT_STAMINA")} * mode->APMultTimes();
  if (const auto* mode = As<Rule3ActivityPlayMode>(*currmode_); mode && mode->isBuffLevel(instanceId))
    return cost * mode->APMultTimes();
  return cost;
}

void SelectLevelDetail::SetEntries() {
  int limit = levelData_->instance_enter_limit;
  int left = GMath::Difference(limit, ProgressInfoHelper::BattlesToday(instanceId));
  if (modeType_ == ModeType::expediton) left = limit;
  if (modeType_ == ModeType::activityAccelerate) {  // its levels share the battles of a day
    const auto& festival = CurrentUser().getActivityPlay();
    limit = festival.BattleMax();
    left = GMath::Difference(limit, festival.BattleCount());
  }
  if (const auto* mode = As<ActivityChallengeMode>(*currmode_)) {
    left = mode->battleCount;
    limit = mode->battleMaxCount;
  }
  const std::string leftText = left > 0 ? std::to_string(left) : UITool::GetRichText("0", UIStyle::Text_Zero);
  SetText(residueDegreeLabel, limit == 0 ? StaticText("NoLimit") : fmt::format("{}/{}", leftText, limit));
  Show(resetButton, levelData_->instance_type == LevelTypes::kElite && limit > 0 && left <= 0);
}

void SelectLevelDetail::SetConditions() {
  using Judge = Level::BattleQuestManager;
  SetText(taskDescLabel, GameTables().GetName(victoryFailureConditionsTableData_->description));
  SetText(timeLabel, TimeLimitText(mobData_->time));

  Show(sweepConditionsGo, mobData_->instBonusType != 0);
  if (mobData_->instBonusType != 0) {
    const auto bonus = static_cast<Judge::LevelBonusType>(mobData_->instBonusType);
    SetText(sweepConditionsLabel, Judge::GetSweepUnlockMessage(bonus, mobData_->intstBonusParam));
    Show(sweepConditionsIcon, CurrentUser().GetProgress().GetLevelByID(instanceId) && IsSweepable());
  }

  const TypeCsvBattleEnvironment* environment = GameTables().GetBattleEnvironment(mobData_->globalbuff);
  SetText(environmentDescLabel, environment ? GameTables().GetName(environment->description) : "");
  SetSpriteName(environmentIcon, environment ? environment->icon : "Battle_Environment_0");
}

// Titles and loot

void SelectLevelDetail::SetLevelInfo() {
  SetText(levelNameLabel, GameTables().GetName(levelData_->instance_name));
  SetText(chapterNameLabel, GameTables().GetName(chapterTableData_->instance_set_chinesename));
  SetText(chapterNameENLabel, GameTables().GetName(chapterTableData_->instance_set_englishname));
  SetText(taskName, StaticText(ModeTitle()));
  SetText(indexLabel, IndexText());
  Show(bossWideIcon, mobData_->mapID != 0);
  if (mobData_->mapID != 0) SetIcon(bossWideIcon, BossLevelIcon::GetBossIcon(instanceId));
  SetSpriteName(typeIcon, victoryFailureConditionsTableData_->condition_icon);
}

// Returns the key of the text.
std::string SelectLevelDetail::ModeTitle() const {
  if (const auto* mode = As<BasicActivityPlayMode>(*currmode_)) {
    if (mode->RuleType == Rule::rule3) return levelData_->instance_type == kDreamLevelType ? "Dream" : "Seal";
    if (mode->RuleType == Rule::rule4) return "FestivalTower";
    if (mode->RuleType == Rule::rule5) return "FestivalKeyTower";
    return mode->RuleType == Rule::rule1 ? "ActivityDream" : "";
  }
  switch (modeType_) {
    case ModeType::daily:
    case ModeType::weaponDaily:
      return "Daily";
    case ModeType::expediton:
      return "Expedition";
    case ModeType::challenge:
    case ModeType::activityChallenge:
      return "Restrict";
    case ModeType::activityAccelerate:
      return "Action";
    default:
      return levelData_->instance_enter_limit != 0 ? "Mutation" : "MainLine";
  }
}

std::string SelectLevelDetail::IndexText() const {
  if (const auto* mode = As<BasicActivityPlayMode>(*currmode_)) return ActivityFloorText(*mode);
  const std::string number = std::to_string(instanceId % kLevelsPerChapter);
  switch (modeType_) {
    case ModeType::daily:
      return UIUtil::GetLevelDiff(instanceId);
    case ModeType::weaponDaily:
      return number;
    case ModeType::expediton:
      return fmt::format("{:02}", ExpeditionNumberOf(instanceId));
    case ModeType::challenge:
    case ModeType::activityChallenge:
      return StaticText("Challenge") + number;
    case ModeType::activityAccelerate:
      return number + StaticText("tier");
    default:
      return fmt::format("{}-{}", GameDataHelper::GetInstance().GetInstanceSetIndexByInstanceID(instanceId) + 1,
                         levelData_->instance_number);
  }
}

void SelectLevelDetail::SetLootInfo() {
  std::vector<UIDataPtr> loots;
  for (LotteryLootData& loot : GameDataHelper::GetInstanceLoots(instanceId))
    loots.push_back(std::make_shared<LotteryLootData>(std::move(loot)));
  lootContainer->Create(loots, kLootScale);
}

void SelectLevelDetail::Describe(engine::TypeInfo<SelectLevelDetail>& type) {
  FIELDS(bgTex, indexLabel);
  OPTIONALS(levelNameLabel);
  FIELDS(chapterNameLabel);
  OPTIONALS(chapterNameENLabel);
  FIELDS(taskName, powerLabel, needVitLabel, residueDegreeLabel, timeLabel, taskDescLabel, sweepConditionsLabel,
         environmentDescLabel, typeIcon, bossWideIcon, environmentIcon, lootContainer, enemyContainer, alliesContainer,
         enemy, allies, vitIcon, sweepConditionsGo, sweepConditionsIcon, sweepButtons, activitySweepButtons, taskTable);
  OPTIONALS(leaderboardLoader);
  FIELDS(activitySweepButton_1, activitySweepButton_2, sweepButton_1, sweepButton_10, nextStepButton);
  OPTIONALS(resetButton, leaderboardButton);
  FIELDS(enemyButton, alliesButton);
  METHODS(ResetBattleCount);
}

}  // namespace Tolvane::Mirel::View::Panel
