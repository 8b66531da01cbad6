#include "features/chapters/retired/LevelSelectScene.h"

#include "core/StringUtil.h"
#include "engine/animation/Animator.h"
#include "features/chapters/retired/AfterBattleMain.h"
#include "features/chapters/retired/SampleLevels.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::View::Panel::UITool;

namespace {

constexpr const char *kChosenFrame = "list1_0", *kPlainFrame = "list1_2";

const char* StarSprite(bool isReached) { return isReached ? "star_big" : "star_big_bg"; }

bool HasStar(const std::string& levelID, int index) {
  const StarDetailData* goal = UIDataManager::GetInstance().GoalsOf(levelID)[index];
  const auto& reached = UserUIDataManager::GetInstance().GetUsetLevelData(levelID).getStars;
  return goal && std::ranges::count(reached, goal->id) > 0;
}

void SetPair(const Ref<engine::Label>& before, const Ref<engine::Label>& after, int& value, int gain) {
  SetText(before, std::to_string(value));
  SetText(after, std::to_string(value += gain));
}

}  // namespace

// Loots

void LootDetail::SetLootDetail(const std::string& iconName, const std::string& titleText, int lv, int value,
                               const std::string& detailText) {
  SetSpriteName(icon, iconName);
  SetText(title, titleText);
  SetText(lvAndValue, fmt::format("需求等级：{}   [00FF00]价值[FFFFFF]：{}", lv, value));
  SetText(detail, detailText);
  Show(Owner());
}

void LootDetail::Hide() { ScreenTools::Hide(Owner()); }

void LootDetail::Describe(engine::TypeInfo<LootDetail>& type) { OPTIONALS(icon, title, lvAndValue, detail); }

void LootIcon::InitContent(const std::string& loot) {
  lootid = loot;
  isActive = true;
}

void LootIcon::SetIcon(const std::string& name) { SetSpriteName(icon, name); }

void LootIcon::OnPress(bool down) {
  if (!lootDetail) return;
  const LootData* loot = down && isActive ? UIDataManager::GetInstance().GetLoot(lootid) : nullptr;
  if (loot)
    lootDetail->SetLootDetail(loot->iconAddress, loot->title, loot->lv, loot->value, loot->detail);
  else
    lootDetail->Hide();
}

void LootIcon::Describe(engine::TypeInfo<LootIcon>& type) {
  OPTIONALS(lootDetail, icon);
  FIELDS(lootid, isActive);
}

// Levels

void LevelSelect::SetContent(int chapterIndex, int position, const std::string& level) {
  chapter = chapterIndex;
  level_index = position;
  levelID = level;
  SetText(LvText, fmt::format("{}-{}", chapter + 1, position));
  if (const LevelData* data = UIDataManager::GetInstance().GetLevelData(level)) {
    SetText(lvName, data->name);
    SetSpriteName(lvImage, data->levelImage);
  }
  const Ref<engine::Sprite> stars[] = {star1, star2, star3};
  for (int i = 0; i < 3; ++i) SetSpriteName(stars[i], StarSprite(HasStar(level, i)));
}

void LevelSelect::SelectLevel() { SetSpriteName(frame, kChosenFrame); }
void LevelSelect::Reset() { SetSpriteName(frame, kPlainFrame); }

void LevelSelect::SetUnlock() {
  Reset();
  Show(mask);
  if (const auto button = Owner()->Get<ButtonEx>()) button->SetIsEnabled(false);
}

void LevelSelect::Describe(engine::TypeInfo<LevelSelect>& type) {
  OPTIONALS(LvText, lvName, star1, star2, star3, frame, lvImage, mask);
}

void LevelSelectScenePanel::Awake() {
  CommonScenePanel::Awake();
  star1 = Child<engine::Sprite>(Owner(), "star_1");
  star2 = Child<engine::Sprite>(Owner(), "star_2");
  star3 = Child<engine::Sprite>(Owner(), "star_3");
  InitPanelContent();
}

void LevelSelectScenePanel::OpenPanel(Mirel::View::Panel::UIDataPtr data) {
  CommonScenePanel::OpenPanel(std::move(data));
  Play("Open");
}

void LevelSelectScenePanel::FinishOpenAnimation() {
  if (const auto animator = Owner()->Get<engine::Animator>()) animator->SetEnabled(false);
}

void LevelSelectScenePanel::Click_Back() { Play("Close"); }

void LevelSelectScenePanel::ClickFight() {
  UserUIDataManager& user = UserUIDataManager::GetInstance();
  user.currentChapter = currentChapter;
  user.currentLevel = currentLv;
  Play("Close");
}

void LevelSelectScenePanel::Play(const char* state) {
  const auto animator = Owner()->Get<engine::Animator>();
  if (!animator) return;
  animator->SetEnabled(true);
  animator->Play(state);
}

void LevelSelectScenePanel::Turn(int chapters) {
  const int next = currentChapter + chapters;
  if (next < 0 || next >= UIDataManager::GetInstance().GetChapterTotal()) return;
  currentChapter = next;
  InitPanelContent();
}

void LevelSelectScenePanel::InitPanelContent() {
  const std::vector<ChapterData>& chapters = UIDataManager::GetInstance().GetChapters();
  if (currentChapter >= std::ssize(chapters)) return;
  const ChapterData& chapter = chapters[currentChapter];
  SetText(chapterName, chapter.chapterName);
  if (chapter.levels.empty()) return;
  UITool::DestroyChildren(levels->Owner());
  for (const auto& [position, id] : chapter.levels) {
    const auto level = engine::AddChild(levels->Owner(), levelPre)->Get<LevelSelect>();
    level->SetContent(currentChapter, position, id);
    if (UserUIDataManager::GetInstance().IsUnlock(id))
      OnClick(level->Owner()->Get<ButtonEx>(), {this, [this, position] { SelectLevel(position); }});
    else
      level->SetUnlock();
  }
  levels->Reposition();
  currentLv = -1;
  SelectLevel(1);
  const auto enable = [this](const char* name, bool isThere) {
    if (const auto button = Child<ButtonEx>(Owner(), name)) button->SetIsEnabled(isThere);
  };
  enable("last_chapter", currentChapter > 0);
  enable("next_chapter", currentChapter + 1 < std::ssize(chapters));
}

void LevelSelectScenePanel::SelectLevel(int position) {
  if (position == currentLv) return;
  currentLv = position;
  const UIDataManager& data = UIDataManager::GetInstance();
  const auto& positions = data.GetChapters()[currentChapter].levels;
  const auto id = positions.find(position);
  const LevelData* level = id == positions.end() ? nullptr : data.GetLevelData(id->second);
  if (!level) return;
  currentLevelID = level->id;
  const int attempts = UserUIDataManager::GetInstance().GetUsetLevelData(level->id).todayChallengeTime;
  const auto write = [this](const char* label, const std::string& text) {
    SetText(Child<engine::Label>(Owner(), label), text);
  };
  write("consumption", fmt::format("消耗体力：{}", level->consumption));
  write("reward", fmt::format("获胜奖励：EXP:+{} 货币:+{}", level->exp, level->gold));
  write("challenge", fmt::format("今日挑战次数：{}/{}", attempts, level->challenge_total));
  SetText(lvIndex, fmt::format("{}-{}", currentChapter + 1, level->levelIndex));
  SetText(lvName, level->name);
  const std::pair<Ref<engine::Sprite>, bool*> stars[] = {
      {star1, &isStar1Active}, {star2, &isStar2Active}, {star3, &isStar3Active}};
  for (int i = 0; i < 3; ++i) {
    *stars[i].second = HasStar(level->id, i);
    SetSpriteName(stars[i].first, StarSprite(*stars[i].second));
  }
  UITool::DestroyChildren(loots->Owner());
  for (const std::string& picture : level->loots)
    SetSpriteName(engine::AddChild(loots->Owner(), lootPre)->Get<engine::Sprite>(), picture);
  loots->Reposition();
  for (const Ref<LevelSelect>& button : levels->Owner()->GetAllInChildren<LevelSelect>())
    button->level_index == currentLv ? button->SelectLevel() : button->Reset();
}

void LevelSelectScenePanel::Describe(engine::TypeInfo<LevelSelectScenePanel>& type) {
  FIELDS(levelPre, lootPre, levels, loots);
  OPTIONALS(lvIndex, lvName, chapterName);
  METHODS(FinishOpenAnimation, Click_Back, ClickFight, Click_Last_Chapter, Click_Next_Chapter, EnableRefresh,
          DisRefresh, ClickRefreshButton, ConfirmRefresh, CancelRefresh, InitChapter, ClickStarLevel, ShowStarDetail);
}

// Star goals

void StarDetailItem::SetContent(const std::string& name, const std::string&, const std::string& details,
                                const std::string& reward1add, const std::string& reward2add,
                                const std::string& reward3add, bool isActive) {
  SetText(starName, name);
  SetText(detail, details);
  SetSpriteName(reward1, reward1add);
  SetSpriteName(reward2, reward2add);
  SetSpriteName(reward3, reward3add);
  SetSpriteName(star, StarSprite(isActive));
}

void StarDetailItem::Describe(engine::TypeInfo<StarDetailItem>& type) {
  OPTIONALS(starName, detail, reward1, reward2, reward3, star);
}

void StarDetailPanel::SetContent(const std::string& currentLevelID, const std::string&, const std::string&,
                                 bool active1, bool active2, bool active3) {
  currentLvID = currentLevelID;
  Show(active1, active2, active3);
}

void StarDetailPanel::Show(bool active1, bool active2, bool active3) {
  OpenPanel(nullptr);
  const UIDataManager& data = UIDataManager::GetInstance();
  const auto goals = data.GoalsOf(currentLvID);
  const std::pair<Ref<StarDetailItem>, bool> rows[] = {{item1, active1}, {item2, active2}, {item3, active3}};
  for (int i = 0; i < 3; ++i) {
    if (!goals[i] || !rows[i].first) continue;
    std::vector<std::string> pictures;
    for (const std::string& reward : goals[i]->rewards) pictures.push_back(data.GetLootImgAddress(reward));
    pictures.resize(3);
    rows[i].first->SetContent(goals[i]->name, "", goals[i]->detail, pictures[0], pictures[1], pictures[2],
                              rows[i].second);
  }
}

void StarDetailPanel::Describe(engine::TypeInfo<StarDetailPanel>& type) {
  FIELDS(item1, item2, item3);
  METHODS(SetContent, Show);
}

// Others

void LevelUPText::SetText(int currentLevel, int addedLevels) {
  playerLevelNum = currentLevel;
  addLevelNum = addedLevels;
  SetPair(playerlevelA, playerlevelB, playerLevelNum, addLevelNum);
  SetPair(strengthA, strengthB, strengthNum, addStrengthNum);
  SetPair(actionA, actionB, actionNum, addActionNum);
  SetPair(heromaxA, heromaxB, heroMaxNum, addHeroLevelNum);
  ScreenTools::SetText(level_Text, fmt::format("Level:{}", playerLevelNum));
}

void LevelUPText::CloseClick() {
  if (main) main->HidenLvUP();
  Hide(Owner());
}

void LevelUPText::Describe(engine::TypeInfo<LevelUPText>& type) {
  FIELDS(addLevelNum, addStrengthNum, addActionNum, addHeroLevelNum, strengthNum, actionNum, heroMaxNum);
  OPTIONALS(playerlevelA, playerlevelB, strengthA, strengthB, actionA, actionB, heromaxA, heromaxB, level_Text);
  METHODS(CloseClick);
}

void TeamList::addIcon() {
  const Ref<SceneObject> source = AssetsManager::LoadResources("prefab/parts/head_icon", AssetsType::UIPrefab);
  if (source) engine::AddChild(Owner(), source)->SetName("headicon");
}

}  // namespace Tolvane
