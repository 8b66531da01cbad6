#include "battle/hud/bars/UIBattleHpPlayer.h"

#include "battle/hud/BattleUI.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/units/Entity.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvBattleEnvironment.h"
#include "config/TypeCsvInstanceMobList.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/GameState.h"
#include "model/progress/IPlayMode.h"

namespace Tolvane {

Ref<UIBattleHpPlayer> UIBattleHpPlayer::ApplyEnemyHpTo(Ref<Entity> target) {
  if (!target || !BattleUI::getInstance()) return nullptr;
  if (const Ref<UIBattleHpPlayer> open = getUI<UIBattleHpPlayer>()) return open;
  const Ref<UIBattleHpPlayer> bar = GUtilUISuper::show<UIBattleHpPlayer>("UIBattleHpPlayer");
  if (bar) bar->entity_ = target;
  return bar;
}

void UIBattleHpPlayer::initView() {
  constexpr float kLightOffset = 11;
  UIBattleHp::initView();
  scrollLightOffset_ = kLightOffset;
  labelMul_ = Part<engine::Label>("alpha/labelHPMul");
  labelNum_ = Part<engine::Label>("alpha/labelHPNum");
  DrawEnvironment();
  ReadMaximum();
  DrawNumbers();
}

void UIBattleHpPlayer::DrawEnvironment() {
  const Mirel::Playmode::IPlayMode* mode = Mirel::Playmode::PlayModeMngr::CurrentMode();
  if (!mode || !GameTables().GetInstance(mode->GetInstanceID())) return;
  const TypeCsvInstanceMobList* list = GameTables().GetInstanceMobList(mode->GetInstanceID());
  const TypeCsvBattleEnvironment* environment = list ? GameTables().GetBattleEnvironment(list->globalbuff) : nullptr;
  Hud::SetSpriteName(Part<engine::Sprite>("alpha/scrollBG2"), environment ? environment->icon : "Battle_Environment_0");
}

void UIBattleHpPlayer::LateUpdate() {
  constexpr int kFramesPerRefresh = 5;
  if (PausePool::DemiPaused()) return;
  const float oldMaximum = hpMax_;
  ReadMaximum();
  eventHP();
  if (hpMax_ != oldMaximum || engine::Time::Frame() % kFramesPerRefresh == 0) DrawNumbers();
}

void UIBattleHpPlayer::DrawNumbers() {
  Hud::FormatText(labelNum_, "[i]{:.0f} / {:.0f}", std::ceil(UnitHP()), std::ceil(hpMax_));
  Hud::FormatText(labelMul_, "[i][afafaf]{:.1f}%", 100 * Hud::Ratio(UnitHP(), hpMax_));
}

}  // namespace Tolvane
