#include "features/activities/towers/ActivityGameModeFourPanel.h"

#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/modes/TowerRuleModes.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvActivityGameData.h"
#include "config/TypeCsvInstance.h"
#include "engine/app/App.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "features/activities/ActivityPictures.h"
#include "features/activities/activityplay/ActivityPlayRuleViews.h"
#include "features/activities/settlement/ActivityAwards.h"
#include "features/activities/towers/AGMF_Dialogs.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/RuleData.h"
#include "net/NetworkAlertUI.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/HelpPanelControl.h"
#include "ui/widgets/layout/Followers.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace RuleScreens;
using Data::Entity::APInfoHelper;
using Playmode::ActionResult;
using Playmode::Rule4ActivityPlayMode;

namespace {

constexpr int kKinds = 3, kKindsWithBuffs = 5, kBuffs = 6;

const std::shared_ptr<Data::Entity::R4Data>& Record() {
  static const std::shared_ptr<Data::Entity::R4Data> kNone;
  const auto& data = CurrentUser().getActivityPlay().ActivityData();
  return data ? data->Rule4Data : kNone;
}

}  // namespace

void ActivityGameModeFourPanel::Awake() {
  UIPanelSingle::Awake();
  isDebug = isDebug && engine::App::IsDeveloper();
  using Self = ActivityGameModeFourPanel;
  OnClick(resetButton, {this, &Self::AskToReset});
  OnClick(buffButton, {this, &Self::OpenBuffPanel});
  OnClick(giftButton, {this, [this] { levels->Center(extraLootLayer); }});
  OnClick(helpButton, {this, &Self::OpenHelpPanel});
  levels->OnFight = {this, &Self::OnLevelFightingClick};
  levels->OnMiddle = {this, &Self::DescribeFloor};
}

void ActivityGameModeFourPanel::Update() {
  if (engine::App::IsDeveloper() && engine::Input::KeyUp(engine::KeyCode::Space)) UpdatePanelDelay();
}

ActivityPlaySystemManagerRule4View& ActivityGameModeFourPanel::View() const {
  return *Owner()->Get<ActivityPlaySystemManagerRule4View>();
}

void ActivityGameModeFourPanel::OpenPanel(UIDataPtr data) {
  constexpr float kCentringDelay = 0.2f;
  const bool isTower = isDebug || Ensure<Rule4ActivityPlayMode>();
  selectAward = nullptr;
  claimed_ = nullptr;
  levels->isReposition = false;
  UIPanelSingle::OpenPanel(std::move(data));
  if (!isTower) return UIFrame::UISceneManager::getInstance().BackPreScene();
  CallLater("CenterCurrentLayer", kCentringDelay);
}

void ActivityGameModeFourPanel::CenterCurrentLayer() { levels->Center(currentLayer); }

// What it shows

void ActivityGameModeFourPanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  serial = CurrentUser().getActivityPlay().Serial();
  levels->Show(isDebug ? MakeUpTower() : ReadTower());
  ShowBuffs();
  ShowKind();
  ShowBadges();
  SetText(resetLabel, StaticText("Activity4Reset"));
  SetText(resetValueLabel, Grouped(Constants::Number("ACTIVITY_GAMES_RULE4_RESET_ACT_STAMINA")));
  SetText(resetConsumeLabel, StaticText("Activity4ResetConsume"));
  const Ref<AGMF_LevelIcon> gift = levels->Find(extraLootLayer);
  if (const auto prompt = giftButton->Owner()->Get<TargetPrompt>()) prompt->target = gift ? gift->Owner() : nullptr;
  ActivityPictures::ShowBackground(bgTex);
  GetRewardFinish();
}

TowerFloors::Floors ActivityGameModeFourPanel::ReadTower() {
  levelIdList.clear();
  const auto* tower = Current<Rule4ActivityPlayMode>();
  const auto& record = Record();
  if (!tower || !record) return {};
  layerProgress = tower->GetMaxFloor(0);
  passMaxLayer = layerProgress - 1;
  currentTowerType = record->RoundType;
  currentTowerAwardRate = static_cast<float>(record->RoundLootModulus * 100);
  extraLootLayer = record->ExtraLootLayer;
  ClaimReward(*tower);

  TowerFloors::Floors floors;
  for (const auto& level : record->CurrentFloorLevels) {
    levelIdList.push_back(level.LevelId);
    floors.push_back(std::make_shared<AGMF_LevelIconData>(*record, static_cast<int>(levelIdList.size())));
  }
  currentLayer = std::min(tower->GetCurrentFloor(0), static_cast<int>(floors.size()));
  return floors;
}

TowerFloors::Floors ActivityGameModeFourPanel::MakeUpTower() const {
  constexpr int64_t kFirstLevel = 50711, kBuff = 6101;
  constexpr int kFloors = 10;
  Data::Entity::ClimbData tower;
  tower.MaxFloor = layerProgress;
  tower.ExtraLootLayer = extraLootLayer;
  for (int i = 0; i < kFloors; ++i)
    tower.CurrentFloorLevels.push_back({.LevelId = kFirstLevel + i, .RelatedBuff = {{.BuffId = kBuff}}});
  TowerFloors::Floors floors;
  for (int layer = 1; layer <= kFloors; ++layer) {
    floors.push_back(std::make_shared<AGMF_LevelIconData>(tower, layer));
    floors.back()->isPass = layer <= layerProgress;
  }
  return floors;
}

// Once for each record, since a refresh during the claim still finds the old one.
void ActivityGameModeFourPanel::ClaimReward(const Rule4ActivityPlayMode& tower) {
  if (tower.CanGetReward(0) != ActionResult::succ || claimed_ == Record()) return;
  claimed_ = Record();
  View().ExecuteGetReward();
}

void ActivityGameModeFourPanel::ShowBuffs() {
  const auto* tower = Current<Rule4ActivityPlayMode>();
  std::vector<std::shared_ptr<AGMF_AwardData>> buffs;
  for (int row = 1; row <= kBuffs && currentTowerType >= 1 && currentTowerType <= kKindsWithBuffs; ++row) {
    const TypeCsvActivityGameData* values = NeededRow(&ManagerCsv::GetActivityGameData, row);
    buffs.push_back(std::make_shared<AGMF_AwardData>(values ? values->rule4_type_buff(currentTowerType) : 0));
    if (isDebug)
      buffs.back()->count = engine::Random::Shared().Int(0, 2);
    else if (tower)
      buffs.back()->count = LayersOf(tower->CurrentLevelBuff(0), buffs.back()->id);
  }
  SetText(awardDescLabel, "");
  for (const auto& each : clearLevelAward->Create(buffs)) {
    const auto award = each.As<AGMF_Award>();
    award->OnClickEvent = {this, &ActivityGameModeFourPanel::OnAwardClick};
    award->SetSelectState(award == selectAward);
    if (award == selectAward) SetText(awardDescLabel, BuffText(award->id));
  }
}

void ActivityGameModeFourPanel::ShowKind() {
  const TypeCsvActivityGameData* kind = NeededRow(&ManagerCsv::GetActivityGameData, currentTowerType);
  SetText(towerKindNameLabel, kind ? GameTables().GetName(kind->rule4_type_name) : "");
  if (kind)
    ActivityPictures::Show(towerTypeTex, "UI/UIImage/ActivityPlayMode4/", kind->rule4_type_pic, AssetsType::Atlas);
  std::vector<std::shared_ptr<AGMF_TowerPointData>> marks;
  for (int type = 1; type <= kKinds; ++type)
    marks.push_back(std::make_shared<AGMF_TowerPointData>(type, currentTowerType));
  towerKind->Create(marks);
  SetText(towerDescLabel, StaticText("Activity4ResetBonusPrompt3") + fmt::format("{:.0f}%", currentTowerAwardRate));
}

void ActivityGameModeFourPanel::ShowBadges() {
  const Badges badges = Badges::Read();
  buffDataList = badges.items;
  buffValue = static_cast<float>(badges.Bonus());
  SetText(intelligenceNameLabel, StaticText("Activity4Intelligence1"));
  SetText(intelligenceValueLabel, fmt::format("+{:.0f}%", buffValue) + StaticText("Activity4Intelligence2"));
}

void ActivityGameModeFourPanel::DescribeFloor(const AGMF_LevelIconData& floor) {
  const TypeCsvInstance* level = GameTables().GetInstance(floor.id);
  SetText(levelNameLabel, level ? GameTables().GetName(level->instance_desc) : "");
  SetText(levelDescLabel, BuffText(floor.buffId));
}

// What was won

void ActivityGameModeFourPanel::GetRewardFinish() {
  auto* tower = Current<Rule4ActivityPlayMode>();
  if (!tower || tower->LootBuff.empty()) return;
  std::vector<std::shared_ptr<AGMF_AwardData>> won;
  for (size_t i = 0; i < tower->LootBuff.size(); ++i) {
    const int layers = i < tower->LootBuffLayer.size() ? tower->LootBuffLayer[i] : 0;
    won.push_back(std::make_shared<AGMF_AwardData>(tower->LootBuff[i], layers));
  }
  tower->LootBuff.clear();
  tower->LootBuffLayer.clear();
  if (const auto award = awardLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<AP4_AwardPanel>())
    award->OpenPanel(won, {});
}

void ActivityGameModeFourPanel::ClaimFinish() {
  GetRewardFinish();
  ShowFetchedRewards(View().Model(), {});
}

void ActivityGameModeFourPanel::ResetFinish() {
  UpdatePanel();  // the new tower tells on which floor the player stands
  CenterCurrentLayer();
}

void ActivityGameModeFourPanel::ShowExtraAwardTips() {
  if (extraLootLayer >= 1)
    NetworkAlertUI::TryShowWarningTipBox(Grouped(extraLootLayer) + StaticText("Activity4BonusPrompt"));
}

// The player's choice

void ActivityGameModeFourPanel::OnLevelFightingClick(Ref<AGMF_LevelIcon> item) {
  if (IsBusy()) return;  // a new tower may be on its way
  auto* tower = Current<Rule4ActivityPlayMode>();
  if (!tower || !item->data || WarnIfRefused(APInfoHelper::CanGotoFloorInRule4(item->data->layer))) return;
  tower->SetLevel(item->data->layer, 0);
  GoTo(UISceneID::LEVEL_DETAIL_SCENE);
}

void ActivityGameModeFourPanel::OnAwardClick(Ref<AGMF_Award> award) {
  if (award->id == 0) return;
  selectAward = award;
  UpdatePanelDelay();
}

void ActivityGameModeFourPanel::OpenBuffPanel() {
  if (const auto dialog = buffDetailLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<AGMF_BuffDetailPanel>())
    dialog->OpenPanel(buffDataList, buffValue);
}

void ActivityGameModeFourPanel::OpenHelpPanel() {
  if (const auto help = HelpPanelControl::GetInstance()) help->OpenPanel("APRule4");
}

void ActivityGameModeFourPanel::AskToReset() {
  if (!isDebug && WarnIfRefused(APInfoHelper::CanResetAP())) return;
  if (const auto dialog = confirmLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<AGMF_ConfirmPanel>())
    dialog->OpenPanel(StaticText("重置空间"), passMaxLayer, {this, &ActivityGameModeFourPanel::Reset});
}

void ActivityGameModeFourPanel::Reset() {
  if (WarnIfRefused(APInfoHelper::CanResetAP(0, 0))) return;
  View().ExecuteReset(0);
}

void ActivityGameModeFourPanel::Describe(engine::TypeInfo<ActivityGameModeFourPanel>& type) {
  FIELDS(bgTex, towerTypeTex, clearLevelAward, towerKind, levels, levelNameLabel, levelDescLabel, towerKindNameLabel,
         towerDescLabel, awardDescLabel, intelligenceNameLabel, intelligenceValueLabel, resetLabel, resetValueLabel,
         resetConsumeLabel);
  FIELDS(resetButton, buffButton, giftButton, helpButton, buffDetailLoader, awardLoader, confirmLoader, isDebug);
  METHODS(CenterCurrentLayer, ShowExtraAwardTips);
}

}  // namespace Tolvane::Mirel::View::Panel
