#include "features/activities/hub/ActivePlayModePanel.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvStoryGroup.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/Table.h"
#include "features/activities/ActivityPictures.h"
#include "features/activities/RuleScreens.h"
#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "features/gacha/pools/LotteryNewPanel.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/quests/QuestSystemManager.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "features/stories/PRP_DetailListPanel.h"
#include "features/stories/StoryChapters.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/RankData.h"
#include "model/progress/Story.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/framework/screens/QuestUIData.h"
#include "ui/framework/screens/ShopData.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ActivityPlay;
using Data::Entity::APInfoHelper;
using Playmode::BasicActivityPlayMode;
using Rule = Playmode::ActivityPlayModeRuleType;

namespace {

constexpr int kRankedByScore = 2;

struct RuleWay {
  Rule rule;
  UISceneID screen;
  const char* lesson;  // null: none
};
constexpr RuleWay kWays[] = {{Rule::rule1, UISceneID::ACTIVITY_PLAY_RULE_1_LEVEL_SCENE, "00909"},
                             {Rule::rule3, UISceneID::ACTIVITY_PLAY_RULE_3_LEVEL_SCENE, "00907"},
                             {Rule::rule4, UISceneID::ACTIVITY_PLAY_RULE_4_LEVEL_SCENE, "00908"},
                             {Rule::rule5, UISceneID::ACTIVITY_PLAY_RULE_5_LEVEL_SCENE, nullptr}};

ActivityPlay& Record() { return CurrentUser().getActivityPlay(); }

BasicActivityPlayMode* RenewMode() { return Playmode::PlayModeMngr::GetInstance().GetNewActivityPlayMode(); }

const RuleWay* RunningWay() {
  const BasicActivityPlayMode* mode = RenewMode();
  const auto* way = mode ? std::ranges::find(kWays, mode->RuleType, &RuleWay::rule) : std::end(kWays);
  return way != std::end(kWays) ? way : nullptr;
}

const char* CaptionOf(Rule rule) {  // a key of the texts
  switch (rule) {
    case Rule::rule3:
      return "Activity3MainButton";
    case Rule::rule4:
      return "Activity4MainButton";
    case Rule::rule5:
      return "Activity5MainButton";
    default:
      return "ActivityMainButton";
  }
}

bool WarnIfClosed() {
  return WarnIfRefused(Record().ActOpen() ? GlobalErrorCode::kAllowed : GlobalErrorCode::AP_CLOSE);
}

// The stories of festivals that are over stay for sale, but they are no news.
bool HasNewStory() {
  const auto isNew = [](const StoryPart& part) {
    return part.state->CanUnLock && !part.state->Unlock && !IsActivityOver(*part.row);
  };
  return std::ranges::any_of(StoryChapter::Of(kActivityStories), [isNew](const StoryChapter& chapter) {
    return std::ranges::any_of(chapter.Parts(), isNew);
  });
}

}  // namespace

void ActivePlayModePanel::Awake() {
  UIPanelSingle::Awake();
  using Self = ActivePlayModePanel;
  OnClick(activityButton, {this, &Self::OpenGame});
  OnClick(materialButton, {this, &Self::OpenMaterials});
  OnClick(activityStoryButton, {this, &Self::OpenStory});
  OnClick(taskButton, {this, &Self::OpenQuests});
  OnClick(activityLotteryButton, {this, &Self::OpenDraws});
  OnClick(storeButton, {this, &Self::OpenShop});
  OnClick(billboardButton, {this, &Self::OpenRanking});
  OnClick(helpButton, {this, &Self::OpenHelp});
}

void ActivePlayModePanel::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(std::move(data));
  const auto element = engine::ViewModelContainer::Current().Find<ActivityPlaySystemManagerViewModel>();
  if (element && Record().ActOpen() && Record().IsFirstTimeEnter()) element->UnlockAPStory();
}

// What it shows

void ActivePlayModePanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  SetText(activityGuideIconLabel, StaticText("ActivityGuideIcon"));
  SetText(rankingIconLabel, StaticText("RankingIcon"));
  SetText(materialTitleLabel, StaticText("ActivityMaterialButton"));
  SetText(materialTitleLabel_2, StaticText("ActivityMaterialButtonNotes"));
  ShowProgress();
  ShowActivity();
  ShowMarks();
}

void ActivePlayModePanel::ShowProgress() {
  const BasicActivityPlayMode* mode = RenewMode();
  const Rule rule = mode ? mode->RuleType : Rule::rule2;
  int floor = mode ? std::max(mode->GetMaxFloor(0), 0) : 0;
  if (rule == Rule::rule4) floor = std::min(floor, Constants::Number("ACTIVITY_GAMES_RULE4_MAX_LAYER"));
  Show(maxLayerLabel->Owner()->Parent(), rule != Rule::rule5);  // with its caption
  progressTable->Reposition();
  SetText(maxLayerLabel, Grouped(floor) + StaticText("层"));
  SetText(activityMainButtonLabel, StaticText(CaptionOf(rule)));

  int64_t best = 0;
  for (const auto& ranking : BasicActivityPlayMode::GetRankData()) best = std::max(best, ranking->Data);
  SetText(scoreLabel, Grouped(best));
  SetText(battleCountLabel, fmt::format("{}/{}", Record().BattleMax() - Record().BattleCount(), Record().BattleMax()));
}

void ActivePlayModePanel::ShowActivity() {
  const TypeCsvActivityGames* row = ActivityPictures::RunningActivity();
  SetText(activityNameLabel, row ? GameTables().GetName(row->desc) : "");
  SetSpriteName(activityIcon, row ? row->button_pic : "");
  if (!row) return;
  ActivityPictures::Show(bgTex, ActivityPictures::kBackgrounds, row->bg_pic2, AssetsType::Atlas);
  ActivityPictures::Show(drawAD, ActivityPictures::kPictures, row->draw_pic);
  if (const TypeCsvStoryGroup* story = NeededRow(&ManagerCsv::GetStoryGroup, row->story_group))
    ActivityPictures::Show(storyImage, ActivityPictures::kBackgrounds, story->story_pic);
}

void ActivePlayModePanel::ShowMarks() {
  const auto quests = engine::ViewModelContainer::Current().Find<QuestSystemManagerViewModel>();
  Show(taskPoint, quests && (quests->NewAPQuest || quests->NewAPDailyQuest));
  Show(storyNewIcon, HasNewStory());
}

// Where it leads. After the festival's end the player can still spend what he has won.

void ActivePlayModePanel::OpenGame() {
  if (WarnIfClosed()) return;
  if (const RuleWay* way = RunningWay()) GoTo(way->screen);
}

void ActivePlayModePanel::OpenHelp() {
  if (WarnIfClosed()) return;
  const RuleWay* way = RunningWay();
  if (way && way->lesson) Guide::GuideLessonExecutor::GetInstance().StartGuideTaskLesson(way->lesson);
}

void ActivePlayModePanel::OpenDraws() {
  if (WarnIfClosed()) return;
  GoTo(UISceneID::LOTTERY_SCENE, std::make_shared<LotteryNewPanelData>(LuckDrawTypes::BigActivity, -1));
}

void ActivePlayModePanel::OpenMaterials() {
  if (WarnIfRefused(APInfoHelper::CanStartActivityAccelerateBattle(0))) return;
  GoTo(UISceneID::ACTIVITY_PLAY_MATERIAL_LEVEL_SCENE);
}

void ActivePlayModePanel::OpenShop() {
  if (WarnIfRefused(APInfoHelper::IsApOepnOrDelayClose())) return;
  GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(true, ShopData::ActivityID));
}

void ActivePlayModePanel::OpenQuests() {
  if (WarnIfRefused(APInfoHelper::IsApOepnOrDelayClose())) return;
  GoTo(UISceneID::TASK_SCENE, std::make_shared<QuestUIData>(QuestUIData::TaskMode::ActivityTask));
}

void ActivePlayModePanel::OpenRanking() {
  if (WarnIfRefused(APInfoHelper::IsApOepnOrDelayClose())) return;
  const TypeCsvActivityGames* row = ActivityPictures::RunningActivity();
  if (!row || row->rank_type != kRankedByScore) return;
  billboardLoader->path = "UI/Prefab/BigActivity/ActivityScoreBillboard";
  if (const auto board = billboardLoader->GetUIPanelSingle(AssetsType::UIPrefab)) board->OpenPanel(nullptr);
}

void ActivePlayModePanel::OpenStory() {
  if (WarnIfRefused(APInfoHelper::IsApOepnOrDelayClose())) return;
  const TypeCsvActivityGames* row = ActivityPictures::RunningActivity();
  const TypeCsvStoryGroup* group = row ? GameTables().GetStoryGroup(row->story_group) : nullptr;
  if (!group || group->type != kActivityStories || !CurrentUser().getStory().GetStoryGroupById(group->ID)) return;
  const Ref<UIPanelSingle> panel = activityDetailLoader->GetUIPanelSingle(AssetsType::UIPrefab);
  const auto list = panel.As<PRP_ActivityDetail>();
  if (!list) return;

  static const ResBarPanelController::Resources kOfStories = {ResBarPanelController::Resource::ActivityStory};
  if (const auto bar = ResBarPanelController::current) bar->SetResBar(false, false, false, &kOfStories);
  list->OnClose = {this, &ActivePlayModePanel::LeaveStory};
  list->OpenPanel(group->type, group->ID, group->ID, -1);
}

// Also when the player goes on from the stories to another screen.
void ActivePlayModePanel::LeaveStory() {
  ShowMarks();
  if (const auto bar = ResBarPanelController::current) bar->UpdatePanel();
}

void ActivePlayModePanel::Describe(engine::TypeInfo<ActivePlayModePanel>& type) {
  FIELDS(activityButton, materialButton, billboardButton, activityStoryButton, taskButton, storeButton,
         activityLotteryButton, helpButton, activityNameLabel, maxLayerLabel, scoreLabel, progressTable,
         activityMainButtonLabel, materialTitleLabel, materialTitleLabel_2, rankingIconLabel, activityGuideIconLabel,
         battleCountLabel, bgTex, drawAD, storyImage, activityIcon, taskPoint, storyNewIcon, billboardLoader,
         activityDetailLoader);
}

}  // namespace Tolvane::Mirel::View::Panel
