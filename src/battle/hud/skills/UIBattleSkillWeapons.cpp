#include "assets/AssetsManager.h"
#include "battle/hud/skills/UIBattleSkill.h"
#include "battle/hud/skills/UIBattleSkillEffect.h"
#include "battle/hud/skills/UIBattleSkillViewDurabilityRound.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GUtilListener.h"
#include "core/PausePool.h"
#include "engine/core/Services.h"
#include "engine/ui/Sprite.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

struct SwitchState {
  float cooldown = 0;
  bool resetForPause = false;
};
SwitchState& Shared() { return engine::Services::Get<SwitchState>(); }

const char* BackgroundOf(int rarity) {
  constexpr int kSR = 3, kSSR = 4;
  if (rarity == kSSR) return "Common_Weapon_Bg_SSR";
  return rarity == kSR ? "Common_Weapon_Bg_SR" : "Common_Weapon_Bg_R";
}

}  // namespace

float UIBattleSkill::CDWeaponTotal() { return BuildPowerAndSharp::CDWeaponTotal(); }
float UIBattleSkill::CDWeapon() { return Cooldown(); }
float& UIBattleSkill::Cooldown() { return Shared().cooldown; }
bool& UIBattleSkill::RESET_FOR_PAUSE() { return Shared().resetForPause; }

// The switch

void UIBattleSkill::btnDurability(const std::vector<std::string>& sArg) {
  if (View* view = SlotOf(sArg)) SwitchWeapon(*view, sArg.size() < 2 || sArg[1] != "1");
}

void UIBattleSkill::btnDurabilityRoundMouseDown() {
  if (skillDurabilityRound_ && IsHeroAlive()) skillDurabilityRound_->show();
}

// A run begins with that weapon in hand. A lesson may choose another one in the middle of a fight.
void UIBattleSkill::resetWeapon(const std::string& sIndex) {
  if (skill_.empty()) return;
  const View* view = SlotOf({sIndex});
  const int64_t held = HeroEntity::instance ? HeroEntity::instance->currWpServantCardID : HeroEntity::NO_WEAPON;
  const bool holdsAnother = view && held != HeroEntity::NO_WEAPON && held != view->idServant();
  Cooldown() = 0;
  btnDurability({sIndex, std::exchange(RESET_FOR_PAUSE(), false) || holdsAnother ? "0" : "1"});
  Cooldown() = 0;
}

void UIBattleSkill::SwitchWeapon(View& view, bool isReal) {
  if (!IsHeroAlive()) return;
  if (Cooldown() > 0 || view.isBattleSkillUnableWeaponType()) return RefuseSwitch(view);
  view.changeWeapon(std::exchange(skillCurrent_, &view), isReal);
  Cooldown() = CDWeaponTotal();
  ShowHeldWeapon(view);
  GUtilListener::dispatch(fmt::format("CHANGE_WEAPON_INDEX_{}", view.slot()), view.slot());
}

void UIBattleSkill::RefuseSwitch(const View& view) const {
  UIBattleSkillEffect::showChangeWeapon({.viewVireen = view.iconServant(),
                                         .viewWeapon = view.iconWeapon(),
                                         .viewWeaponFailure = view.iconWeaponFailure()},
                                        view);
  if (skillDurabilityRound_) skillDurabilityRound_->MoveToWeaponAnim(skillCurrent_, true);
  view.PlaySound(UIBtnSoundType::error);
}

void UIBattleSkill::ShowHeldWeapon(const View& view) const {
  if (weaponViewSelect_ && view.viewSkill()) {
    weaponViewSelect_->SetLocalPosition(view.viewSkill()->LocalPosition());
    weaponViewSelect_->SetLocalRotation(view.viewSkill()->LocalRotation());
  }
  Hud::SetAlpha(view.iconWeapon(), 0);
  UIBattleSkillEffect::showChangeWeapon({.viewSelect = weaponViewSelect_,
                                         .viewDurability = view.viewDurability(),
                                         .viewVireen = view.iconServant(),
                                         .viewWeapon = view.iconWeapon()},
                                        view);
  if (skillDurabilityRound_) skillDurabilityRound_->MoveToWeaponAnim(&view, true);

  const TypeCsvServantWeapon* weapon = view.csvServantWeapon();
  Hud::SetIcon(Hud::Child<engine::Sprite>(attackButton_, "icon"), weapon ? weapon->weapon_icon : "");
  Hud::SetSpriteName(Hud::Child<engine::Sprite>(attackButton_, "iconBG"),
                     BackgroundOf(weapon ? weapon->weapon_rare : 0));
}

// The hints

void UIBattleSkill::eventWeaponChangeHelp() {
  constexpr float kSecondsUntilHints = 5, kSecondsBetweenSearches = 2;
  if (!skillCurrent_ || !HeroEntity::instance || !HeroEntity::instance->GetBuildPowerAndSharp().isStarted) return;
  if (skillCurrent_->HasSharpWeapon() || !eventWeaponChangeHelpIsShow_) {
    eventWeaponChangeHelpTime_ = 0;
    for (const Ref<SceneObject>& hint : eventWeaponChangeHelpView_) engine::Destroy(hint);
    eventWeaponChangeHelpView_.clear();
    return;
  }
  eventWeaponChangeHelpTime_ += engine::Time::Delta();
  if (eventWeaponChangeHelpView_.empty() && eventWeaponChangeHelpTime_ >= kSecondsUntilHints) {
    PlaceHints();
    eventWeaponChangeHelpTime_ -= kSecondsBetweenSearches;
  }
  for (const Ref<SceneObject>& hint : eventWeaponChangeHelpView_) Hud::Show(hint, !PausePool::DemiPaused());
}

void UIBattleSkill::PlaceHints() {
  constexpr const char* kHint = "UI/Prefab/UIPrefab/UIBattleSkillChangeWeaponHelp";
  for (const View& view : skill_) {
    if (!view.viewSkill() || !view.HasSharpWeapon() || view.isBattleSkillUnableWeaponType()) continue;
    const Ref<SceneObject> source = AssetsManager::LoadResources(kHint, AssetsManager::AssetsType::UIPrefab);
    if (!source) return;
    eventWeaponChangeHelpView_.push_back(engine::AddChild(view.viewSkill()->Parent(), source));
    eventWeaponChangeHelpView_.back()->SetLocalPosition(HintPosition(view));
  }
}

// On the dial, where there is one. In the line, halfway to the attack button would be another servant's slot.
Vec3 UIBattleSkill::HintPosition(const View& view) const {
  const Vec3 slot = Hud::PositionOf(view.viewSkill());
  return IsRound() && attackButton_ ? (slot + attackButton_->LocalPosition()) / 2.0f : slot;
}

Vec3 UIBattleSkill::OffsetVextor3SkillChangeWeapon(int sIndex) const {
  if (sIndex < 0 || sIndex >= std::ssize(skill_) || !skill_[sIndex].viewSkill()) return Vec3(0);
  return skill_[sIndex].viewSkill()->Parent()->ToWorld(HintPosition(skill_[sIndex]));
}

}  // namespace Tolvane
