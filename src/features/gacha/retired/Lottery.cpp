#include "features/gacha/retired/Lottery.h"

#include "audio/AudioManager.h"
#include "config/ManagerCsv.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "features/gacha/DrawSystemManager.h"
#include "features/gacha/pools/LotteryNewPanel.h"
#include "features/gacha/stars/LotteryResultPanel.h"
#include "features/gacha/stars/LotteryUniverse.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Core::Manager::Audio::AudioManager;
using Data::Entity::UserInfoHelper;

void Lottery::Awake() {
  UIPanelSingle::Awake();
  current = this;
  drawView_ = Owner()->Get<DrawSystemManagerView>();
  SetText(needGoldMultiplyLabel, Grouped(UserInfoHelper::DRAW_COST_MULTI_GOLD_TEN()));
  SetText(needDiamondMultiplyLabel, Grouped(UserInfoHelper::DRAW_COST_MULTI_DIAMOND()));
  for (const Part& part : {Part(diamondFreeTimeLabel), Part(diamondFreeSprite), Part(resultPanel)}) Hide(part);
  for (const auto& button : {diamondDrawTenButton, diamondDrawButton, goldDrawTenButton, goldDrawButton, returnButton,
                             closeGoldButton, closeDiamondButton, openGoldButton, openDiamondButton})
    OnClick(button, {this, [this, button] { OnDrawButtonClick(*button->Owner()); }});
}

void Lottery::OpenPanel(UIDataPtr) {
  UIPanelSingle::OpenPanel(nullptr);
  CancelCalls("UpdateFreeTime");
  CallEvery("UpdateFreeTime", 1, 1);
  for (const Part& part :
       {Part(progressAnim), Part(goldCup), Part(diamondCup), Part(diamondFreeSprite), Part(goldFreeSprite)})
    Hide(part);
  Show(vessaCamera);
}

void Lottery::OnDrawButtonClick(const SceneObject& button) {
  const std::pair<const char*, std::function<void()>> actions[] = {
      {"Button_DiamondDrawTen", [this] { GetResultByDiamond(10); }},
      {"Button_DiamondDraw", [this] { GetResultByDiamond(1); }},
      {"Button_GoldDrawTen", [this] { GetResultByGold(10); }},
      {"Button_GoldDraw", [this] { GetResultByGold(1); }},
      {"Button_CloseGold", [this] { SetGoldButton(false); }},
      {"Button_OpenGold", [this] { SetGoldButton(true); }},
      {"Button_CloseDiamond", [this] { SetDiamondButton(false); }},
      {"Button_OpenDiamond", [this] { SetDiamondButton(true); }},
  };
  for (const auto& [name, action] : actions) {
    if (button.Name() == name) return action();
  }
}

void Lottery::SetGoldButton(bool isOpen) { Play(isOpen ? "SelectGold" : "UnselectGold", 0); }
void Lottery::SetDiamondButton(bool isOpen) { Play(isOpen ? "SelectDiamond" : "UnselectDiamond", 0); }

// The free draws

void Lottery::UpdateFreeTime() {
  ShowFreeGold();
  ShowFreeDiamond();
}

void Lottery::ShowFreeGold() {
  const int used = CurrentPlayer().FreeGoldDrawTime(), most = UserInfoHelper::FreeGoldDrawMaxTime();
  const int64_t left =
      CurrentPlayer().CDGoldDraw() + UserInfoHelper::DRAW_COOLDOWN_GOLD() - GUtilTime::toUtcTimestamp();
  isGoldFree_ = left <= 0 && used < most;
  SetText(goldFreeTimeLabel, TimeString(isGoldFree_ ? 0 : left));
  Show(goldFreeTimeLabel, !isGoldFree_ && used < most);
  Show(goldFreeSprite, isGoldFree_);
  SetText(needGoldLabel, isGoldFree_ ? fmt::format("{}{}/{}", StaticText("免费"), most - used, most)
                                     : Grouped(UserInfoHelper::DRAW_COST_SINGLE_GOLD()));
}

void Lottery::ShowFreeDiamond() {
  const int used = CurrentPlayer().FreeRMBDrawTime(), most = UserInfoHelper::FreeRmbDrawMaxTime();
  isDiamondFree_ = used < most;
  Show(diamondFreeSprite, isDiamondFree_);
  SetText(needDiamondLabel, isDiamondFree_ ? fmt::format("{}{}/{}", StaticText("免费"), most - used, most)
                                           : Grouped(UserInfoHelper::DRAW_COST_SINGLE_DIAMOND()));
}

std::string Lottery::TimeString(int64_t seconds) {
  constexpr size_t kLength = 8;
  constexpr int64_t kDay = 24 * 3600;
  const int64_t time = std::abs(seconds);
  const std::string days = time >= kDay ? fmt::format("{}.", time / kDay) : "";
  return fmt::format("{}{}{:02}:{:02}:{:02}", seconds < 0 ? "-" : "", days, time / 3600 % 24, time / 60 % 60, time % 60)
      .substr(0, kLength);
}

// A draw

void Lottery::GetResultByGold(int count) {
  const DrawInfoPtr& pool = LotteryNewPanel::currentDrawInfo();
  int type = isGoldFree_ ? GlobalConstant::DRAW_TYPE_GOLD_FREE : GlobalConstant::DRAW_TYPE_GOLD_SINGLE;
  if (count != 1)
    type = pool && pool->isFree10 ? GlobalConstant::DRAW_TYPE_GOLD_FREE_TEN : GlobalConstant::DRAW_TYPE_GOLD_TEN;
  Draw(type, "WaitingGoldResult", goldCup);
}

void Lottery::GetResultByDiamond(int count) {
  const int one = isDiamondFree_ ? GlobalConstant::DRAW_TYPE_RMB_FREE : GlobalConstant::DRAW_TYPE_RMB_SINGLE;
  Draw(count == 1 ? one : GlobalConstant::DRAW_TYPE_RMB_TEN, "WaitingDiamondResult", diamondCup);
}

void Lottery::Draw(int type, const char* animation, Ref<SceneObject> cup) {
  if (IsBusy()) return;
  state = type;
  if (WarnIfRefused(UserInfoHelper::CanDraw({state, 0}))) return;
  drawView_->ExecuteDraw({state, 0});
  Play(animation, 0);
  Show(progressAnim);
  if (progressAnim) {
    progressAnim->SetBool("isGetResult", false);
    progressAnim->Play("WaitingResult");
  }
  Show(cup);
  Hide(vessaCamera);
  Hide(resultPanel);
  UIFrame::UISceneManager::getInstance().Hide(UISceneID::MONEY_PANEL);
}

void Lottery::ReDraw() {
  OpenPanel(nullptr);
  switch (state) {
    case GlobalConstant::DRAW_TYPE_GOLD_SINGLE:
    case GlobalConstant::DRAW_TYPE_GOLD_FREE:
      return GetResultByGold(1);
    case GlobalConstant::DRAW_TYPE_GOLD_TEN:
    case GlobalConstant::DRAW_TYPE_GOLD_FREE_TEN:
      return GetResultByGold(10);
    case GlobalConstant::DRAW_TYPE_RMB_SINGLE:
    case GlobalConstant::DRAW_TYPE_RMB_FREE:
      return GetResultByDiamond(1);
    case GlobalConstant::DRAW_TYPE_RMB_TEN:
      return GetResultByDiamond(10);
  }
}

// What it has brought

namespace {

std::string RarityIn(const SceneObject& light) { return light.Name().substr(0, light.Name().find('_')); }

}  // namespace

void Lottery::DrawFinish() {
  constexpr int64_t kSound = 99120100386;
  if (drawView_->Model().ExtraWeapon.Count() > PROGRESS_WEAPON_COUNT_MAX)
    return UtilLog::LogError("美术资源最多支持6把武器显示！");
  for (const Ref<SceneObject>& light : weaponEffs) Hide(light);
  const int rarity = LightWeapons();
  for (const auto* list : {&itemCenterEffsList, &weaponCenterEffsList}) {
    for (const Ref<SceneObject>& light : *list) Hide(light);
  }
  if (drawView_->Model().ExtraWeapon.Count() == 0) {
    if (!itemCenterEffsList.empty()) Show(itemCenterEffsList.front());
  } else {
    const auto fits = [&](const Ref<SceneObject>& light) { return RarityIn(*light) == UITool::GetRareStr(rarity); };
    const auto light = std::ranges::find_if(weaponCenterEffsList, fits);
    if (light != weaponCenterEffsList.end()) Show(*light);
  }
  if (progressAnim) progressAnim->SetBool("isGetResult", true);
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_DRAW);
  AudioManager::PlaySound(kSound);
}

int Lottery::LightWeapons() {
  int highest = 0;
  size_t place = 0;
  for (const DrawResultData& weapon : drawView_->Model().ExtraWeapon) {
    const auto* row = NeededRow(&ManagerCsv::GetServantWeapon, weapon.LootID);
    if (!row || place >= weaponEffs.size()) continue;
    const Ref<SceneObject>& lights = weaponEffs[place++];
    Show(lights);
    for (const Ref<SceneObject>& light : lights->Children())
      Show(light, UITool::GetRare(RarityIn(*light)) == row->weapon_rare);
    highest = std::max(highest, row->weapon_rare);
  }
  return highest;
}

void Lottery::OpenResultPanel() {
  if (resultPanel) resultPanel->OpenPanel(std::make_shared<LotteryUniverseData>(LotteryNewPanel::currentDrawInfo()));
}

void Lottery::PlayWaitingSound() {
  constexpr int64_t kSound = 99120100342;
  waitingSound_ = AudioManager::PlaySound(kSound);
}

void Lottery::StopWaitingSound() {
  if (waitingSound_) waitingSound_->Stop();
}

void Lottery::Describe(engine::TypeInfo<Lottery>& type) {
  OPTIONALS(goldFreeTimeLabel, diamondFreeTimeLabel, goldFreeSprite, diamondFreeSprite, needGoldLabel,
            needGoldMultiplyLabel, needDiamondLabel, needDiamondMultiplyLabel, returnButton, goldDrawButton,
            goldDrawTenButton, diamondDrawButton, diamondDrawTenButton, closeGoldButton, closeDiamondButton,
            openGoldButton, openDiamondButton, progressAnim, goldCup, diamondCup, vessaCamera, resultPanel);
  FIELDS(weaponEffs, weaponCenterEffsList, itemCenterEffsList);
  METHODS(UpdateFreeTime, DrawFinish, OpenResultPanel, ReDraw, PlayWaitingSound, StopWaitingSound);
}

void LotteryProgressControl::OpenResultPanel() {
  if (lottery_) lottery_->OpenResultPanel();
}

// The odds

void DrawProbPanel::Awake() {
  UIPanelSingle::Awake();
  OnClick(closeButton, BackAction());
}

void DrawProbPanel::OpenPanel(LuckDrawTypes kind) {
  struct Texts {
    LuckDrawTypes kind;
    int64_t odds, overview;
  };
  constexpr Texts kTexts[] = {
      {LuckDrawTypes::Diamond, 10401, 0}, {LuckDrawTypes::Gold, 10400, 0}, {LuckDrawTypes::BigActivity, 10403, 10402}};
  UIPanelSingle::OpenPanel(UIDataPtr());
  const auto* texts = std::ranges::find(kTexts, kind, &Texts::kind);
  const auto text = [&](int64_t Texts::* id) {
    return texts != std::end(kTexts) && texts->*id != 0 ? GameTables().GetName(texts->*id) : "";
  };
  SetText(probLabel, text(&Texts::odds));
  SetText(overviwe, text(&Texts::overview));
}

}  // namespace Tolvane::Mirel::View::Panel
