#include "battle/hud/status/UIBattleTime.h"

#include "battle/hud/AndroidBattleActionBack.h"
#include "battle/hud/BattleUI.h"
#include "battle/hud/skills/UIBattleSkill.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "config/ManagerCsv.h"
#include "engine/input/Input.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"
#include "model/GameState.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {
namespace {

using engine::Sprite;
using Mirel::Level::BattleFieldManager;

constexpr float kShownY = -20, kHiddenY = 200;
constexpr float kSlideSeconds = 0.7f;

Vec3 TopCentre(float y) { return {GUtilUISuper::screenWidth() / 2, y, 0}; }

int ZoneNumber() {  // from 1; 0 outside all zones
  const auto zone = BattleFieldManager::GetInstance().GetZoneInBattle();
  return zone ? zone->GetZoneIdx() + 1 : 0;
}

size_t ZoneCount() {
  const auto& areas = BattleFieldManager::GetInstance().GetZonePool();
  return areas.empty() ? 0 : areas.front().size();
}

bool IsZoneLineDue(bool isFilled) {
  return !BattleFieldManager::GetInstance().GetZonePool().empty() && (ZoneNumber() > 0 || !isFilled);
}

// Of a longer number the first two digits show.
void DrawDigits(const std::array<Ref<Sprite>, 2>& sprites, int number, Color color) {
  const std::string digits = fmt::format("{:02}", number);
  for (size_t i = 0; i < sprites.size(); ++i) {
    if (!sprites[i]) continue;
    sprites[i]->SetSpriteName(fmt::format("Num_Time_{}", digits[i]));
    sprites[i]->SetTint(color);
  }
}

}  // namespace

// UIBattleTime

void UIBattleTime::Start() {
  HudWindow::Start();
  HangAtTopLeft(TopCentre(kShownY));
  initView();
  AndroidBattleActionBack::Clear();
}

void UIBattleTime::initView() {
  s_ = {Part<Sprite>("time/s0"), Part<Sprite>("time/s1")};
  m_ = {Part<Sprite>("time/m0"), Part<Sprite>("time/m1")};
  labelWave_ = Part<engine::Label>("labelWave");
  Hud::SetText(labelWave_, "");
  zoneCaption_ = GameTables().GetNameStatic("[bcbcbc]战区:[-][b]");
  if (const Ref<ButtonEx> button = addButtonEx(Part("pause"))) {
    button->btnType = UIBtnType::battleui_pausebutton;
    button->OnInit();
  }
}

void UIBattleTime::show() {
  if (isStart_ && !isDestroy_) engine::TweenPosition::Begin(Owner(), kSlideSeconds, TopCentre(kShownY));
}

void UIBattleTime::hide() { engine::TweenPosition::Begin(Owner(), kSlideSeconds, TopCentre(kHiddenY)); }

void UIBattleTime::Update() {
  constexpr int kFramesPerRefresh = 10;
  Hud::SetX(Owner(), screenWidth() / 2);  // the game's window can be resized
  if (engine::Time::Frame() % kFramesPerRefresh != 0) return;
  eventTime();
  eventWave();
}

void UIBattleTime::eventTime() {
  constexpr int kUrgentSeconds = 20;
  const auto& quest = Mirel::Level::BattleQuestManager::GetInstance();
  if (quest.GetQuestElapsedTime() < 0) return ShowInfinity();
  const int seconds = std::max(quest.GetQuestRemainningTime(), 0);  // a limit need not end the battle
  const Color color = seconds <= kUrgentSeconds ? Kit::kRose : Kit::kWhite;
  DrawDigits(m_, seconds / 60, color);
  DrawDigits(s_, seconds % 60, color);
}

void UIBattleTime::ShowInfinity() {
  if (std::exchange(isInfinite_, true)) return;
  const Ref<Sprite> sign = createSprite(Owner(), "UI/Atlas/Buff/Buff00", "Num_Infinite_");
  sign->Owner()->SetName("Infinite");
  if (m_[0]) sign->SetDepth(m_[0]->Depth());
  if (const Ref<SceneObject> digits = Part("time")) {
    sign->Owner()->SetLocalPosition(digits->LocalPosition());
    digits->SetActive(false);
  }
}

void UIBattleTime::eventWave() {
  if (!IsZoneLineDue(isInit)) return;
  isInit = true;
  Hud::FormatText(labelWave_, "{}{}/{}", zoneCaption_, ZoneNumber(), ZoneCount());
}

void UIBattleTime::pause() {
  const Ref<BattleScreenPanel> screen = BattleUI::Screen();
  if (!screen || engine::Input::Touches().size() > 1) return;
  screen->OpenPausePanel();
  if (const auto skills = UIBattleSkill::instance()) skills->clearReleaseData();
}

void UIBattleTime::Describe(engine::TypeInfo<UIBattleTime>& type) { METHODS(pause); }

// UIBattleWave

void UIBattleWave::Start() {
  HudWindow::Start();
  label_ = Part<engine::Label>("Label");
  Hud::SetText(label_, "-");
}

void UIBattleWave::Update() {
  if (!IsZoneLineDue(isInit)) return;
  isInit = true;
  Hud::SetText(label_, dataFormat());
}

std::string UIBattleWave::dataFormat() { return fmt::format("[i]{}/{}", ZoneNumber(), ZoneCount()); }

}  // namespace Tolvane
