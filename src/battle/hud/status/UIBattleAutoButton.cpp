#include "battle/hud/status/UIBattleAutoButton.h"

#include "battle/levels/PlayModeMngr.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/IPlayMode.h"
#include "net/NetworkAlertUI.h"

namespace Tolvane {
namespace {

using engine::TweenPosition;
using AutoCombat = MngrData::AutoCombat;

constexpr float kWindowY = -20;
constexpr float kSlideSeconds = 0.7f;

// The first chapter and the tutorial are played by hand.
bool IsManualLevel() {
  constexpr int64_t kFirstChapterBegin = 3110001001, kFirstChapterEnd = 3110001010, kTutorial = 3150001001;
  const Mirel::Playmode::IPlayMode* mode = Mirel::Playmode::PlayModeMngr::CurrentMode();
  const int64_t level = mode ? mode->GetInstanceID() : 0;
  return (level >= kFirstChapterBegin && level <= kFirstChapterEnd) || level == kTutorial;
}

// Returns the key of the tip, or null if the player may use automatic combat.
const char* WhyLocked() {
  const TypeCsvConstant* level = GameTables().GetConstant("CHARACTER_AUTO_FIGHT_LEVEL");
  const TypeCsvConstant* vipRank = GameTables().GetConstant("CHARACTER_AUTO_FIGHT_VIP_RANK");
  if (!level || !vipRank) return nullptr;
  const bool lacksLevel = CurrentPlayer().Level() < level->value3;
  const bool lacksRank = CurrentPlayer().Vip() < vipRank->value3;
  if (lacksLevel) return lacksRank ? "AutoFightLEVEL&VIPRank" : "AutoFightLEVEL";
  return lacksRank ? "AutoFightVIPRank" : nullptr;
}

Vec2 ScreenSize() { return {GUtilUISuper::screenWidth(), GUtilUISuper::screenHeight()}; }

}  // namespace

void UIBattleAutoButton::Start() {
  HudWindow::Start();
  HangAtTopLeft({0, kWindowY, 0});
  btnAutoCancel_ = Part("btnAutoCancel");
  if (btnAutoCancel_) btnAutoCancel_->SetLocalPosition(CancelPlace(false));
  if (IsManualLevel()) {
    MngrData::instance().SetAutoCombatMode(AutoCombat::None);
    Owner()->SetActive(false);
  }
  drawView();
}

void UIBattleAutoButton::Update() {
  const MngrData& settings = MngrData::instance();
  const bool hasChanged =
      settings.AutoCombatMode() != currentCombatMode_ || settings.IsSkillAnimShow() != currentAnimMode_;
  if (hasChanged || ScreenSize() != drawnForScreen_) drawView();
}

void UIBattleAutoButton::show() {
  isHidden_ = false;
  if (!isStart_ || isDestroy_) return;
  TweenPosition::Begin(Part("alpha"), kSlideSeconds, Vec3(0));
  drawView();
}

void UIBattleAutoButton::hide() {
  constexpr float kHiddenY = 200;
  constexpr float kCancelSeconds = 0.4f;
  isHidden_ = true;
  TweenPosition::Begin(Part("alpha"), kSlideSeconds, {0, kHiddenY, 0});
  TweenPosition::Begin(btnAutoCancel_, kCancelSeconds, CancelPlace(false));
}

void UIBattleAutoButton::btnAuto() {
  if (const char* tip = WhyLocked()) return NetworkAlertUI::TryShowWarningTipByTag(tip);
  MngrData& settings = MngrData::instance();
  const bool isOff = settings.AutoCombatMode() == AutoCombat::None;
  settings.SetAutoCombatMode(isOff ? AutoCombat::SemiAutomatic : AutoCombat::None);
  drawView();
}

void UIBattleAutoButton::btnAutoCancel() {
  MngrData::instance().SetAutoCombatMode(AutoCombat::None);
  drawView();
}

void UIBattleAutoButton::btnAnim() {
  MngrData::instance().SetIsSkillAnimShow(!MngrData::instance().IsSkillAnimShow());
  drawView();
}

void UIBattleAutoButton::drawView() {
  constexpr float kCancelSeconds = 0.3f;
  currentCombatMode_ = MngrData::instance().AutoCombatMode();
  currentAnimMode_ = MngrData::instance().IsSkillAnimShow();
  drawnForScreen_ = ScreenSize();
  Hud::SetX(Owner(), screenWidth() / 2);

  const bool isAuto = currentCombatMode_ != AutoCombat::None;
  if (isAuto)
    DrawButton("alpha/btnAuto", "Button_Animation_Trusteeship_Retract", nullptr);
  else
    DrawButton("alpha/btnAuto", "Button_Trusteeship_Open", "[bababa]未托管");
  if (currentAnimMode_)
    DrawButton("alpha/btnAnim", "Button_Animation_Open", "[ffffff]动画开");
  else
    DrawButton("alpha/btnAnim", "Button_Animation_Close", "[bababa]动画关");
  TweenPosition::Begin(btnAutoCancel_, kCancelSeconds, CancelPlace(isAuto && !isHidden_));
}

void UIBattleAutoButton::DrawButton(const std::string& path, const char* spriteName, const char* captionKey) {
  if (const auto sprite = Part<engine::Sprite>(path + "/btnBG")) {
    sprite->SetSpriteName(spriteName);
    sprite->FitPicture();
  }
  Hud::SetText(Part<engine::Label>(path + "/btnLabel"), captionKey ? GameTables().GetNameStatic(captionKey) : "");
}

// At the left edge of the screen, or beyond it.
Vec3 UIBattleAutoButton::CancelPlace(bool isShown) const {
  constexpr float kShownX = -10, kHiddenX = -500, kAboveBottom = 300;
  return {(isShown ? kShownX : kHiddenX) - screenWidth() / 2, kAboveBottom - screenHeight(), 0};
}

void UIBattleAutoButton::Describe(engine::TypeInfo<UIBattleAutoButton>& type) {
  METHODS(btnAuto, btnAutoCancel, btnAnim);
}

}  // namespace Tolvane
