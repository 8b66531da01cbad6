#include "battle/hud/BattleUI.h"

#include "battle/hud/AndroidBattleActionBack.h"
#include "battle/hud/bars/UIBattleHpEnemy.h"
#include "battle/hud/bars/UIBattleHpPlayer.h"
#include "battle/hud/numbers/BattleNumberPanel.h"
#include "battle/hud/pause/UIBattlePause.h"
#include "battle/hud/presentations/Presentations.h"
#include "battle/hud/skills/UIBattleSkill.h"
#include "battle/hud/status/UIBattleAutoButton.h"
#include "battle/hud/status/UIBattleHeadNPC.h"
#include "battle/hud/status/UIBattleMission.h"
#include "battle/hud/status/UIBattleSkillUnAnim.h"
#include "battle/hud/status/UIBattleTime.h"
#include "battle/hud/status/UIMonsterOutScreen.h"
#include "battle/hud/stick/JoyStick.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/results/SettlementUI.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/input/HitBox.h"
#include "battle/units/input/InputReciver.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/input/Input.h"
#include "engine/ui/Widget.h"

namespace Tolvane {
namespace {

using AssetsType = AssetsManager::AssetsType;
using Mirel::Level::BattleQuestManager;
using Mirel::Playmode::PlayModeMngr;
using Mirel::View::Panel::SettlementUI;

template <class Window>
void SetWindowsShown(bool isShown) {
  for (const Ref<Window>& window : GUtilUISuper::getUIs<Window>()) {
    if (isShown)
      window->show();
    else
      window->hide();
  }
}

// Every live window of these classes, in this order.
template <class... Windows>
void SetShown(bool isShown) {
  (SetWindowsShown<Windows>(isShown), ...);
}

void SetPauseBarShown(bool isShown) {
  SetShown<UIBattleTime, UIBattleWave, UIBattleMission, UIBattleHeadNPC, UIBattleAutoButton>(isShown);
}

// Returns null if the template is missing, which the loader logs.
Ref<SceneObject> AddCopy(Ref<SceneObject> parent, const char* path, AssetsType type = AssetsType::UIPrefab) {
  const Ref<SceneObject> source = AssetsManager::LoadResources(path, type);
  return source && parent ? engine::AddChild(parent, source) : nullptr;
}

// Its health bar, and the head icon of one that the objective names.
void ShowWidgets(Ref<unit::MonsterEntity> monster) {
  UIBattleHpEnemy::ApplyEnemyHpTo(monster);
  const Ref<UIBattleHeadNPC> heads = GUtilUISuper::getUI<UIBattleHeadNPC>();
  if (heads &&
      BattleQuestManager::GetInstance().GetEnityLogicType(monster) != BattleQuestManager::QuestEntityType::NON_NPC)
    heads->addData(monster);
}

}  // namespace

// BattleScreenPanel

void BattleScreenPanel::OnLoadIn(bool isBanPauseBar) {
  Owner()->SetActive(true);
  UIBattleSkill::Open();
  GUtilUISuper::show<UIBattleSkillUnAnim>("UIBattleSkillUnAnim");
  UIBattleHpPlayer::ApplyEnemyHpTo(HeroEntity::instance);
  if (isBanPauseBar) return;
  GUtilUISuper::show<UIBattleTime>("UIBattleTime");
  GUtilUISuper::show<UIBattleMission>("UIBattleMission");
  GUtilUISuper::show<UIBattleHeadNPC>("UIBattleHeadNPC");
  GUtilUISuper::show<UIBattleAutoButton>("UIBattleAutoButton");
}

// After a defeat the battle counts as decided until the new run begins, so this does not ask.
void BattleScreenPanel::OnRestart() {
  Owner()->SetActive(true);
  UtilLog::Log("Reset panel isHide :{}", isHide_ ? "True" : "False");
  if (isHide_) SetHidden(false);
  if (!isShowPauseBar_) SetPauseBarShown(true);
}

// A boss shot, a jump or a lesson may end when the battle is decided. The HUD would then cover the result.
void BattleScreenPanel::ShowUI() {
  if (isHide_ && !PlayModeMngr::IsBattleDecided()) SetHidden(false);
}

void BattleScreenPanel::HideUI() { SetHidden(true); }
void BattleScreenPanel::ToggleUI() { SetHidden(!isHide_); }

void BattleScreenPanel::SetHidden(bool hidden) {
  isHide_ = hidden;
  SetShown<UIBattleHpPlayer, UIBattleSkill, UIBattleHpEnemy, UIBattleHpBoss>(!hidden);
  SetShown<UIBattleTime, UIBattleMission, UIBattleAutoButton>(!hidden);
  if (const Ref<HitBox> touchArea = HitBox::GetInstance()) touchArea->Lock = hidden;
}

void BattleScreenPanel::ShowPauseBar() {
  if (!isShowPauseBar_ && !PlayModeMngr::IsBattleDecided()) SetPauseBarShown(true);
}

void BattleScreenPanel::HidePauseBar() { SetPauseBarShown(false); }

// Its button can still be tapped while it slides away from a decided battle. Without the window nothing could lift the
// pause again.
void BattleScreenPanel::OpenPausePanel() {
  if (PlayModeMngr::IsBattleDecided()) return;
  if (GUtilUISuper::show<UIBattlePause>("UIBattlePause")) PausePool::PauseButton();
}

void BattleScreenPanel::Describe(engine::TypeInfo<BattleScreenPanel>& type) {
  METHODS(ShowUI, HideUI, ToggleUI, ShowPauseBar, HidePauseBar, OpenPausePanel);
}

// BattleUI

void BattleUI::Awake() {
  instance_ = this;
  screenPanel_ = Owner()->GetInChildren<BattleScreenPanel>();
  ConnectToBattle();
}

void BattleUI::ConnectToBattle() {
  auto& battle = Mirel::Level::Battle2DUIManager::GetInstance();
  battle.SetCanRecvPlayerTouch = {this, &BattleUI::SetCanRecvPlayerTouch};
  battle.OnLoadIn = {this, &BattleUI::OnLoadIn};
  battle.AddStartAnimation = {this, &BattleUI::AddStartAnimation};
  battle.OnCombatWin = {this, &BattleUI::OnCombatWin};
  battle.OnCombatLose = {this, &BattleUI::OnCombatLose};
  battle.Switch2WinUI = {this, &BattleUI::Switch2WinUI};
  battle.Switch2LoseUI = {this, &BattleUI::Switch2LoseUI};
  battle.AddSettlementUI = {this, &BattleUI::AddSettlementUI};
  battle.OnRestart = {this, &BattleUI::OnRestart};
  battle.ResetStatusWindows = {this, &BattleUI::ResetStatusWindows};
  battle.HoldsBattle = &UIBattlePause::HoldsBattle;

  battle.ShowUI = {screenPanel_, &BattleScreenPanel::ShowUI};
  battle.HideUI = {screenPanel_, &BattleScreenPanel::HideUI};
  battle.ToggleUI = {screenPanel_, &BattleScreenPanel::ToggleUI};
  battle.isHide = {screenPanel_, &BattleScreenPanel::isHide};
  battle.temps = temps;

  battle.BossEnter = {this, &BattleUI::BossEnter};
  battle.PointAt = &UIMonsterOutScreen::PointAt;
  battle.ShowWidgets = &ShowWidgets;
  battle.ShowHeroBar = &UIBattleHpPlayer::ApplyEnemyHpTo;
  battle.ShowNumber = &BattleNumberPanel::Show;
  battle.ApplyEnemySkillLoading = &UIBattleHpEnemy::ApplyEnemySkillLoading;
  battle.RemoveEnemySkillLoading = &UIBattleHpEnemy::RemoveEnemySkillLoading;
  battle.showSkill = [](int64_t servant) {
    if (const auto banners = GUtilUISuper::getUI<UIBattleSkillUnAnim>()) banners->showSkill(servant);
  };
  battle.CDWeapon = &UIBattleSkill::CDWeapon;
}

void BattleUI::Update() {
  const bool isBack = engine::Input::KeyDown(engine::KeyCode::Escape) && PlayModeMngr::IsPlayModeInCoreCombat();
  if (isBack && GUtilUISuper::getUI<UIBattleTime>()) AndroidBattleActionBack::CallAction();
}

void BattleUI::OnLoadIn(bool isBanPauseBar) {
  if (screenPanel_) screenPanel_->OnLoadIn(isBanPauseBar);
  if (InputReciverMkII::instance) InputReciverMkII::instance->ResetRect();
}

void BattleUI::OnRestart() {
  for (const Ref<SceneObject>& presentation : temps->Children()) engine::Destroy(presentation);
  if (BattleNumberPanel::current) BattleNumberPanel::current->Clear();
  if (screenPanel_) screenPanel_->OnRestart();
}

void BattleUI::ResetStatusWindows() {
  if (const auto time = GUtilUISuper::getUI<UIBattleTime>()) time->isInit = false;
  if (const auto wave = GUtilUISuper::getUI<UIBattleWave>()) wave->isInit = false;
  if (const auto skills = GUtilUISuper::getUI<UIBattleSkill>()) skills->resetWeapon("0");
  if (const auto bossBar = GUtilUISuper::getUI<UIBattleHpBoss>()) bossBar->destroy();
  if (const auto heads = GUtilUISuper::getUI<UIBattleHeadNPC>()) heads->clearData();
}

void BattleUI::SetCanRecvPlayerTouch(bool state) {
  const Ref<HitBox> touchArea = HitBox::GetInstance();
  if (!touchArea) return;
  touchArea->Owner()->SetActive(state);
  ToggleJoyStickLayer(state);
}

void BattleUI::ToggleJoyStickLayer(bool state) {
  if (!joyStick) return;
  joyStick->SetEnabled(state);
  joyStick->Owner()->SetActive(state);
}

float BattleUI::AddStartAnimation(int) {
  constexpr float kSeconds = 1.95f;
  AddCopy(temps, "UI/Prefab/Fighting/GameBeginAni", AssetsType::Mob);
  if (screenPanel_) screenPanel_->OpenPanel(nullptr);
  return kSeconds;
}

void BattleUI::BossEnter(int64_t bossID, Function onCloseEvent) {
  if (!bossEnter_) {
    const Ref<SceneObject> banner = AddCopy(Owner(), "UI/Prefab/BattleUI/BossEnter");
    if (banner) bossEnter_ = banner->Get<Tolvane::BossEnter>();
  }
  if (!bossEnter_) return onCloseEvent();
  bossEnter_->OpenPanel(bossID, std::move(onCloseEvent));
}

void BattleUI::OnCombatWin() {
  if (screenPanel_) {
    screenPanel_->HideUI();
    screenPanel_->HidePauseBar();
  }
  SetCanRecvPlayerTouch(false);
}

Ref<SceneObject> BattleUI::Switch2WinUI() {
  if (screenPanel_) screenPanel_->Owner()->SetActive(false);
  return AddClearAnimation();
}

Ref<SceneObject> BattleUI::Switch2LoseUI() {
  if (screenPanel_) screenPanel_->Owner()->SetActive(false);
  UtilLog::Log(" in lose flow3");
  return AddFailAnimation();
}

Ref<SceneObject> BattleUI::AddEndAnimation(bool isWin) {
  const Ref<SceneObject> presentation = AddCopy(temps, "UI/Prefab/GameOverAni");
  if (!presentation) return nullptr;
  const Ref<GameOver> gameOver = presentation->GetOrAdd<GameOver>();
  if (isWin)
    gameOver->ShowClear();
  else
    gameOver->ShowFail();
  return presentation;
}

void BattleUI::AddSettlementUI(SettlementUI::AnimTypes animType) {
  const Ref<SceneObject> screen = AddCopy(temps, "UI/Prefab/Settlement");
  if (!screen) return;
  const Ref<SettlementUI> settlement = screen->GetOrAdd<SettlementUI>();
  settlement->SetAnim(animType);
  settlement->OpenPanel(nullptr);
}

void BattleUI::Describe(engine::TypeInfo<BattleUI>& type) { FIELDS(temps, joyStick); }

}  // namespace Tolvane
