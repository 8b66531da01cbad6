#include "features/chapters/retired/AfterBattleMain.h"

#include "battle/levels/PlayModeMngr.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Grid.h"
#include "features/chapters/retired/LevelSelectScene.h"
#include "features/chapters/retired/QuestFinish.h"
#include "features/chapters/retired/SampleLevels.h"
#include "model/progress/IPlayMode.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace ScreenTools;

namespace {

constexpr size_t kMostShown = 4;  // loots, and heroes

std::array<std::string, 3> PicturesOf(const StarDetailData& goal) {
  std::array<std::string, 3> pictures;
  for (size_t i = 0; i < std::min(pictures.size(), goal.rewards.size()); ++i)
    pictures[i] = UIDataManager::GetInstance().GetLootImgAddress(goal.rewards[i]);
  return pictures;
}

}  // namespace

// Star goals

void AfterBattleQuestItem::InitAndadd(int state, const std::string& name, const std::string& detail,
                                      const std::string& failText, const std::array<std::string, 3>& pictures) {
  if (state < kFailed || state > kHeld) return;
  const auto fill = [&](const std::array<Ref<engine::Sprite>, 3>& rewards, const Ref<engine::Label>& title,
                        const Ref<engine::Label>& text) {
    for (size_t i = 0; i < rewards.size(); ++i) SetSpriteName(rewards[i], pictures[i]);
    SetText(title, name);
    SetText(text, detail);
  };
  if (state == kNew) fill({firstGetReward1, firstGetReward2, firstGetReward3}, firstGetTitie, firstGetName);
  if (state == kHeld) fill({alreadyGetReward1, alreadyGetReward2, alreadyGetReward3}, alreadyGetTitie, alreadyGetName);
  if (state == kFailed) {
    SetText(failName, name);
    SetText(failDetailText, failText);
    SetText(questConditionText, "条件不满足");
  }
  Show(failOb, state == kFailed);
  Show(firstTimeOb, state == kNew);
  Show(alreadyGetOb, state == kHeld);
}

void AfterBattleQuestItem::Describe(engine::TypeInfo<AfterBattleQuestItem>& type) {
  OPTIONALS(firstTimeOb, alreadyGetOb, failOb, firstGetReward1, firstGetReward2, firstGetReward3, alreadyGetReward1,
            alreadyGetReward2, alreadyGetReward3, firstGetTitie, firstGetName, alreadyGetTitie, alreadyGetName,
            failName, failDetailText, questConditionText);
}

void AfterBattleMainQuest::SetContent(const std::string& levelID, int state1, int state2, int state3) {
  const auto goals = UIDataManager::GetInstance().GoalsOf(levelID);
  const std::pair<Ref<AfterBattleQuestItem>, int> rows[] = {{item1, state1}, {item2, state2}, {item3, state3}};
  for (size_t i = 0; i < goals.size(); ++i) {
    if (!goals[i] || !rows[i].first) continue;
    const StarDetailData& goal = *goals[i];
    rows[i].first->InitAndadd(rows[i].second, goal.name, goal.detail, goal.faildetail, PicturesOf(goal));
  }
}

void AfterBattleMainQuest::Describe(engine::TypeInfo<AfterBattleMainQuest>& type) { OPTIONALS(item1, item2, item3); }

// The summary

void AfterBattleMain::Start() {
  constexpr float kFirstFill = 0.1f;
  for (const Ref<LootIcon>& loot : {loot1, loot2, loot3, loot4}) {
    if (loot) loots.push_back(loot);
  }
  if (animator) animator->SetEnabled(false);
  if (resultBtn) resultBtn->SetEnabled(false);
  SetFill(exp_mask, kFirstFill);
  SetFill(exp_bar, kFirstFill);
  SetContent();
}

void AfterBattleMain::SetContent() {
  InitAndShow("LV_101", 100, 100, {"SD_002", "SD_003"},
              {{1, 2, 1, 1, 3, 22, 0.7f, 11},
               {2, 1, 2, 2, 2, 12, 0.2f, 12},
               {3, 3, 3, 3, 1, 32, 0.5f, 13},
               {4, 3, 3, 3, 1, 32, 0.5f, 13}},
              true, 44);
}

void AfterBattleMain::InitAndShow(const std::string& level, int exp, int gold, const std::vector<std::string>& newStars,
                                  const std::vector<HeroData>& heroes, bool isLevelUp, int currentLevel) {
  using Row = AfterBattleQuestItem;
  const UIDataManager& data = UIDataManager::GetInstance();
  levelID = level;
  current_user_lv = currentLevel + (isLevelUp ? 1 : 0);
  SetText(goldLable, fmt::format("x{}", gold));
  SetText(expLable, fmt::format("exp+{}", exp));
  SetText(lvLable, fmt::format("LV.{}", current_user_lv));

  const std::vector<std::string> group = data.GetLvLootGroup(level);
  for (size_t i = 0; i < std::min({group.size(), loots.size(), kMostShown}); ++i) {
    loots[i]->SetIcon(data.GetLootImgAddress(group[i]));
    loots[i]->InitContent(group[i]);
  }
  std::vector<std::string>& held = UserUIDataManager::GetInstance().GetUsetLevelData(level).getStars;
  const auto goals = data.GoalsOf(level);
  for (size_t i = 0; i < goals.size(); ++i) {
    const auto isIn = [&](const std::vector<std::string>& stars) {
      return goals[i] && std::ranges::count(stars, goals[i]->id) > 0;
    };
    starsState[i] = isIn(held) ? Row::kHeld : isIn(newStars) ? Row::kNew : Row::kFailed;
  }
  AddHeads(heroes);
  LightStars(Row::kHeld);
  if (std::ranges::count(starsState, Row::kNew) > 0)
    StartRoutine(ShowNewStarsLater());
  else if (isAddlv)
    ShowLevelUP();
  else
    Hide(cover);
  held.insert(held.end(), newStars.begin(), newStars.end());
  UserUIDataManager::GetInstance().Save();
  if (afterBattleMainQuest) afterBattleMainQuest->SetContent(level, starsState[0], starsState[1], starsState[2]);
}

void AfterBattleMain::AddHeads(const std::vector<HeroData>& heroes) {
  if (!heroHeads || !heroHeadPrefab) return;
  for (size_t i = 0; i < std::min(heroes.size(), kMostShown); ++i) {
    if (HeroHead::GetHeroHeadicon(heroes[i].id).empty()) continue;
    const auto head = engine::AddChild(heroHeads->Owner(), heroHeadPrefab)->Get<HeroHead>();
    head->SetHeroData(heroes[i]);
    heroIcons.push_back(head);
  }
  heroHeads->RepositionNextUpdate();
}

void AfterBattleMain::LightStars(int state) {
  const Ref<engine::Sprite> stars[] = {star1, star2, star3};
  for (size_t i = 0; i < std::size(stars); ++i) {
    if (starsState[i] == state) SetSpriteName(stars[i], "star_big");
  }
}

engine::Routine AfterBattleMain::ShowNewStarsLater() {
  co_await engine::Seconds(1);
  ShowNewGetStars();
}

void AfterBattleMain::ShowNewGetStars() {
  if (!quests || !questFinishPre) return;
  const auto goals = UIDataManager::GetInstance().GoalsOf(levelID);
  for (int i = 0; i < std::ssize(goals); ++i) {
    if (starsState[i] != AfterBattleQuestItem::kNew) continue;
    const auto pictures = PicturesOf(*goals[i]);
    const auto card = engine::AddChild(quests->Owner(), questFinishPre)->Get<QuestFinish>();
    card->SetContent(goals[i]->name, pictures[0], pictures[1], pictures[2], targetPosition, i);
    starDetails.push_back(card);
  }
  quests->Reposition();
  Show(cover);
  for (const Ref<QuestFinish>& card : starDetails) card->SetTargetPostion();
}

void AfterBattleMain::HideQuest() {
  for (const Ref<QuestFinish>& card : starDetails) Hide(card);
  SetStar();
}

void AfterBattleMain::SetStar() { LightStars(AfterBattleQuestItem::kNew); }

void AfterBattleMain::ShowLevelUP() {
  if (isAddlvShow || !levelup || !levelupPanel) return;
  isAddlvShow = true;
  lvlupText = engine::AddChild(levelupPanel, levelup)->Get<LevelUPText>();
  lvlupText->main = this;
  lvlupText->SetText(current_user_lv - 1, 1);
}

void AfterBattleMain::HidenLvUP() {
  Hide(levelupPanel);
  Hide(cover);
}

// The board

void AfterBattleMain::PlayFlipBorad() {
  if (!animator || animator->Enabled()) return;
  animator->SetEnabled(true);
  animator->Play(flip ? "ui_anim_down" : "ui_anim");
  if (resultBtn) resultBtn->SetEnabled(!flip);
  if (starDetailBtn) starDetailBtn->SetEnabled(flip);
}

void AfterBattleMain::FlipBoradFinish() {
  animator->SetEnabled(false);
  flip = true;
}

void AfterBattleMain::FlipBackBoradFinish() {
  animator->SetEnabled(false);
  flip = false;
}

void AfterBattleMain::ReplayQuest() {
  if (auto* mode = Mirel::Playmode::PlayModeMngr::CurrentMode()) mode->OnCombatRestart();
}

void AfterBattleMain::ReturnMainUI() {
  if (auto* mode = Mirel::Playmode::PlayModeMngr::CurrentMode()) mode->OnLoadOutBegin();
}

void AfterBattleMain::Describe(engine::TypeInfo<AfterBattleMain>& type) {
  OPTIONALS(animator, expLable, goldLable, lvLable, loot1, loot2, loot3, loot4, cover, star1, star2, star3,
            starDetailBtn, resultBtn, quests, heroHeads, questFinishPre, targetPosition, levelup, levelupPanel,
            heroHeadPrefab, exp_bar, exp_mask, afterBattleMainQuest);
  FIELDS(isAddlv);
  METHODS(PlayFlipBorad, FlipBoradFinish, FlipBackBoradFinish, ReplayQuest, ReturnMainUI, HidenLvUP, InitHeroIcon,
          SetStarNum, SetLoots, Refresh, Play, SetExpAndGold, ClickStarDetail);
}

// The cover

void CoverGround::OnPress(bool down) {
  if (!down) return;
  main->HideQuest();
  if (main->isAddlv)
    main->ShowLevelUP();
  else
    Owner()->SetActive(false);
}

void CoverGround::Describe(engine::TypeInfo<CoverGround>& type) { FIELDS(main); }

}  // namespace Tolvane
