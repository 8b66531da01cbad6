#include "features/stories/StoryIcons.h"

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvStory.h"
#include "config/TypeCsvStoryGroup.h"
#include "core/GUtilTime.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "features/stories/PlotReviewPanel.h"
#include "features/stories/StoryChapters.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Progress.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/LotteryLoot.h"
#include "ui/widgets/UIStyle.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using ResType = GlobalEnum::ResType;

PRP_LevelIconData::PRP_LevelIconData() : UIDataBase(INT32_MAX), isLock(true), sortNum(INT32_MAX), isTips(true) {}

PRP_LevelIconData::PRP_LevelIconData(int64_t storyID) : UIDataBase(storyID) {
  const TypeCsvStory* story = GameTables().GetStory(storyID);
  if (!story) return;
  const Data::Entity::StoryNode* node = CurrentUser().getStory().GetNode(storyID);
  const bool isCleared = story->need_instance == 0 || CurrentUser().GetProgress().IsCleared(story->need_instance);
  serial = story->serial < 1 ? kExtra : story->serial;
  isLock = !node || !node->Unlock;
  canUnlock = isCleared && node && node->CanUnLock;
  isNew = isLock && canUnlock;
  sortNum = story->sort_num;
  storyType = story->type;
  needTime = story->need_time;
}

namespace {

constexpr float kCellScale = 0.3f;

// The ends of a list stay at those of its view, and a short one does not move.
void BringToMiddle(const SceneObject& cell) {
  const auto view = cell.GetInParents<engine::ScrollView>();
  const auto panel = view ? view->Owner()->Get<engine::Panel>() : nullptr;
  if (!panel) return;
  const Vec2 way = panel->LocalArea().Center() - Vec2(view->Owner()->ToLocal(cell.Position()));
  const Vec2 content = Vec2(view->ContentBounds().max - view->ContentBounds().min);
  const bool movesAcross = view->CanMoveHorizontally() && content.x > panel->Width();
  const bool movesUp = view->CanMoveVertically() && content.y > panel->Height();
  view->MoveRelative({movesAcross ? way.x : 0, movesUp ? way.y : 0, 0});
  view->RestrictWithinBounds(true);
}

void Mark(const SceneObject& cell, Ref<SceneObject> mark, bool isShown) {
  if (isShown) BringToMiddle(cell);
  Show(mark, isShown);
}

// Replaces what the place held. Only the icon: the count has a label of its own.
void ShowCell(Ref<SceneObject> place, const LotteryLootData& loot) {
  if (!place) return;
  UITool::DestroyChildren(place);
  const auto cell =
      UIPanelBase::Create(std::make_shared<LotteryLootData>(loot), kCellScale, place, AssetsType::UIPrefab);
  if (const auto icon = cell.As<LotteryLoot>()) icon->SetDisplayState(true);
}

}  // namespace

// A part

void PRP_LevelIcon::Awake() {
  UIPanelSingle::Awake();
  button = Owner()->Get<ButtonEx>();
  for (const auto& each : {button, unlockButton}) OnClick(each, {this, &PRP_LevelIcon::Press});
}

void PRP_LevelIcon::Press() {
  if (levelIconData && levelIconData->isTips) return Warn("连载中...");
  OnClickEvent(this);
}

void PRP_LevelIcon::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  levelIconData = DataAs<PRP_LevelIconData>();
  if (!levelIconData) return;
  SetKey(Owner()->Get<ButtonEx>(), id);
  const TypeCsvStory* story = levelIconData->isTips ? nullptr : GameTables().GetStory(id);
  SetSpriteName(bg, PlotReviewPanel::GetStoryStyle(levelIconData->storyType).storyBox);
  Show(tipsContainer, levelIconData->isTips);
  Show(container, story != nullptr);
  Show(newIcon, levelIconData->isNew);
  if (story) ShowStory(*story);
}

void PRP_LevelIcon::ShowStory(const TypeCsvStory& story) {
  const StoryStyle style = PlotReviewPanel::GetStoryStyle(levelIconData->storyType);
  const bool isExtra = story.serial == 0;
  Owner()->SetName(std::to_string(id));
  SetText(nameLabel, GameTables().GetName(story.name));
  SetTint(nameLabel, isExtra ? Kit::kWhite : style.levelColor);
  ShowGroupIndex(false);
  SetTint(indexLabel, isExtra ? Kit::kGold : style.levelIndexColor);
  Show(lockMask, levelIconData->isLock && !levelIconData->canUnlock);
  const std::string condition = ConditionOf(story);
  SetText(limitConditionLabel, condition);
  Show(seen, !levelIconData->isLock && condition.empty());
  ShowReward(story);
  ShowPrice(story);
}

void PRP_LevelIcon::ShowReward(const TypeCsvStory& story) {
  const bool hasReward = levelIconData->isNew && (story.bonus_type != 0 || story.bonus_id != 0);
  Show(award, hasReward);
  if (!hasReward) return;
  const LotteryLootData reward(story.bonus_id, static_cast<ResType>(story.bonus_type), story.bonus_value,
                               story.bonus_value, false);
  ShowCell(awardIcon, reward);
  SetText(awardCurrencyLabel, UIResSpriteEx::ShowNum(reward) ? Grouped(story.bonus_value) : "");
}

// Once its activity is over, a story costs items.
void PRP_LevelIcon::ShowPrice(const TypeCsvStory& story) {
  const bool isForSale = levelIconData->isNew && story.type == kActivityStories;
  Show(unlockButton, isForSale);
  if (!isForSale) return;
  const int64_t item = Constants::Id("SPECIAL_STORY_CURRENCY");
  const bool costsItems = IsActivityOver(story);
  const int price = costsItems ? Constants::Number("SPECIAL_STORY_CURRENCY_NUM") : story.unlock_value;
  const int held =
      costsItems ? CurrentUser().GetPackage().GetItemOrEquipNum(item) : CurrentPlayer().ActivityStoryCurrency();
  ShowCell(currencyIcon, costsItems ? LotteryLootData(item, -1) : LotteryLootData(ResType::ActivityStoryCurrency, -1));
  const std::string text = costsItems ? fmt::format("{}/{}", held, price) : Grouped(price);  // the bar counts the rest
  SetText(needCurrencyLabel, UITool::GetRichText(text, held < price ? UIStyle::Text_Zero : UIStyle::Text_White_Unlock));
}

std::string PRP_LevelIcon::ConditionOf(const TypeCsvStory& story) {
  if (story.need_instance != 0) {
    if (CurrentUser().GetProgress().IsCleared(story.need_instance)) return "";
    const auto& levels = Data::Entity::GameDataHelper::GetInstance();
    const int chapter = levels.GetInstanceSetIndexByInstanceID(story.need_instance) + 1;
    return StaticText("通关 主线{0}解锁",
                      fmt::format("{}-{}", chapter, levels.GetInstanceNumberInInstanceSet(story.need_instance)));
  }
  if (story.need_time != 0) {
    const engine::DateTime opening = UITool::GetDateTime(story.need_time);
    if (GUtilTime::serverTimeFormatLocal() >= opening) return "";
    return StaticText("STORY_OPENS_AT", opening.Format("yyyy/MM/dd HH:mm"));
  }
  if (story.need_player_level == 0) return "";
  const auto& player = CurrentPlayer();
  if (player.Level() < story.need_player_level) {
    const char* condition = story.need_player_exp > 0 ? "STORY_NEEDS_LEVEL_AND_EXPERIENCE" : "STORY_NEEDS_LEVEL";
    return StaticText(condition, story.need_player_level, story.need_player_exp);
  }
  const int missing = UITool::GetCharacterTotalExp(story.need_player_level, story.need_player_exp) -
                      UITool::GetCharacterTotalExp(player.Level(), static_cast<int>(player.Exp()));
  return missing > 0 ? StaticText("STORY_NEEDS_EXPERIENCE", Grouped(missing)) : "";
}

void PRP_LevelIcon::ShowGroupIndex(bool isShown) {
  const TypeCsvStory* story = levelIconData && !levelIconData->isTips ? GameTables().GetStory(id) : nullptr;
  if (!story) return;
  const TypeCsvStoryGroup* chapter = GameTables().GetStoryGroup(story->story_group);
  const bool isExtra = levelIconData->serial == PRP_LevelIconData::kExtra;
  const std::string number =
      isExtra ? StaticText(isShown ? "番外" : "SideStory") : std::to_string(levelIconData->serial);
  const std::string prefix = isShown && chapter ? fmt::format("{}-", chapter->sort_num) : "";
  SetText(indexLabel, PlotReviewPanel::GetStoryStyle(levelIconData->storyType).levelIndex + prefix + number);
}

void PRP_LevelIcon::SetSelectState(bool isSelect) { Mark(*Owner(), select, isSelect); }
void PRP_LevelIcon::SetReminderState(bool isShowReminder) { Mark(*Owner(), reminder, isShowReminder); }

void PRP_LevelIcon::Describe(engine::TypeInfo<PRP_LevelIcon>& type) {
  FIELDS(container, tipsContainer, lockMask, newIcon, indexLabel, nameLabel, bg);
  OPTIONALS(award, awardIcon, awardCurrencyLabel, unlockButton, unlockButtonBg, currencyIcon, needCurrencyLabel,
            limitConditionLabel, select, reminder, seen);
}

// A chapter

void PRP_ChapterIcon::Awake() {
  UIPanelSingle::Awake();
  button = Owner()->Get<ButtonEx>();
  OnClick(button, {this, [this] { OnClickEvent(this); }});
}

void PRP_ChapterIcon::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  Hide(select);  // until the list is laid out, since the glow reaches beyond the cell
  ciData = DataAs<PRP_ChapterIconData>();
  const TypeCsvStoryGroup* chapter = ciData ? GameTables().GetStoryGroup(id) : nullptr;
  if (!chapter) return;
  const StoryStyle style = PlotReviewPanel::GetStoryStyle(ciData->storyType);
  Owner()->SetName(std::to_string(id));
  SetSpriteName(bg, style.storyGroupBox);
  Show(lockIcon, ciData->isLock);
  SetText(nameLabel, GameTables().GetName(chapter->name));
  SetText(indexLabel, fmt::format("{}{}", style.chapterIndex, ciData->index));
  SetTint(indexLabel, style.chapterIndexColor);
  SetIcon(thumb, chapter->story_pic);
}

void PRP_ChapterIcon::SetSelectState(bool isSelect) { Mark(*Owner(), select, isSelect); }

void PRP_ChapterIcon::Describe(engine::TypeInfo<PRP_ChapterIcon>& type) {
  FIELDS(nameLabel, indexLabel, select, lockIcon);
  OPTIONALS(thumb, bg);
}

}  // namespace Tolvane::Mirel::View::Panel
