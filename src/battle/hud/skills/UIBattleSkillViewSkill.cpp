#include "battle/hud/skills/UIBattleSkillViewSkill.h"

#include "audio/CharacterVoice.h"
#include "battle/hud/skills/UIBattleSkill.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/skills/SkillTPL.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ServantVO.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {
namespace {

using engine::Sprite;
using Mirel::View::Panel::UITool;
using View = UIBattleSkillViewSkill;

constexpr float kEasing = 0.5f;  // the share of the remaining way that a gauge moves in a frame

// Null until the hero has taken up its first weapon.
const BuildPowerAndSharp* StartedGauges() {
  if (!HeroEntity::instance) return nullptr;
  const BuildPowerAndSharp& gauges = HeroEntity::instance->GetBuildPowerAndSharp();
  return gauges.isStarted ? &gauges : nullptr;
}

}  // namespace

View::UIBattleSkillViewSkill(int slot, Ref<SceneObject> skillButton, Ref<SceneObject> durabilityButton,
                             const SvUIInfo& info)
    : slot_(slot),
      info_(info),
      servant_(NeededRow(&ManagerCsv::GetServant, info.svCardID)),
      weapon_(NeededRow(&ManagerCsv::GetServantWeapon, info.wpID)),
      viewSkill_(skillButton),
      viewDurability_(durabilityButton) {
  FindParts();
  DrawServant();
  DrawWeaponType(slot == 0);
  Hud::SetIcon(iconWeapon_, weapon_ ? weapon_->weapon_icon : "");
  Hud::Show(scrollPower_, skillTPL() != nullptr);  // a servant without an active skill has no power
  Hud::Show(iconWeaponTypeCD_, false);
  Hud::Show(viewEffectPowerFull_, false);
  Hud::Show(viewDurabilityLock_, false);
}

void View::FindParts() {
  iconWeapon_ = Hud::Child<Sprite>(viewSkill_, "Weapon/Icon");
  iconWeaponFailure_ = Hud::Child<Sprite>(viewSkill_, "Weapon/Failure");
  iconServant_ = Hud::Child<Sprite>(viewSkill_, "Servant/Photo");
  scrollPower_ = Hud::Child<Sprite>(viewSkill_, "Servant/Power");
  viewEffectPowerFull_ = Hud::Child(viewSkill_, "Servant/PowerFull");
  scrollDuration_ = Hud::Child<Sprite>(viewDurability_, "Bar");
  viewEffectDurationEmpty_ = Hud::Child(viewDurability_, "BarEmpty");
  iconWeaponType_ = Hud::Child<Sprite>(viewDurability_, "IconWeaponType");
  iconWeaponTypeCD_ = Hud::Child<Sprite>(viewDurability_, "IconWeaponTypeCD");
  labelWeaponTypeCD_ = Hud::Child<engine::Label>(viewDurability_, "LabelWeaponTypeCD");
  viewDurabilityLock_ = Hud::Child(viewDurability_, "lock");
  viewDurabilityLockScroll_ = Hud::Child<Sprite>(viewDurability_, "lock/scroll");
}

void View::DrawServant() const {
  const auto* client = servant_ ? NeededRow(&ManagerCsv::GetServantClient, servant_->client_id) : nullptr;
  if (client)
    Hud::SetIcon(iconServant_, client->head, UITool::GetServantImageSerial(idServant(), info_.rid));
  else
    Hud::SetSpriteName(iconServant_, "");
  const auto color = static_cast<int>(UITool::GetRankColor(info_.rank));
  Hud::SetSpriteName(Hud::Child<Sprite>(viewSkill_, "Servant/RankColor"), fmt::format("Common_Head_{}_1", color));
  Hud::Show(Hud::Child(viewSkill_, "Hired"), IsHired());
}

bool View::IsHired() const {
  using Guild = Mirel::Data::Entity::ObservablePlayerGuild;
  using Mirel::Playmode::ModeType;
  const auto* mode = Mirel::Playmode::PlayModeMngr::CurrentMode();
  const bool isExpedition = mode && mode->GetModeType() == ModeType::expediton;
  const bool isActivity = mode && mode->GetModeType() == ModeType::activity;
  if (!isExpedition && !isActivity) return false;
  const auto* hired =
      CurrentUser().GetGuild().GetHiredMercenaryListByMode(isExpedition ? Guild::kExpedition : Guild::kActivityPlay);
  return hired && std::ranges::any_of(*hired, [&](const auto& mercenary) {
           return mercenary.ServantCardID == idServant() && (isExpedition || mercenary.RID == info_.rid);
         });
}

const TypeCsvSpell* View::csvSpell() const {
  return servant_ ? GameTables().GetSpell(servant_->spell_active) : nullptr;
}

// The combat record names the skill that is really cast.
const SkillTPL* View::skillTPL() const {
  const auto servant = BattleDataStore::GetInstance().GetServant(idServant());
  return servant ? SkillTPLManager::GetInstance().GetSkillTPL(servant->activeSkillId) : nullptr;
}

void View::SetState(unsigned flags) {
  state_ = flags;
  Hud::Show(viewSkill_, !isBattleSkillHideType());
  Hud::Show(viewDurability_, !isBattleSkillHideType());
}

bool View::IsPowerFull() const {
  const BuildPowerAndSharp* gauges = StartedGauges();
  return gauges && skillTPL() && gauges->GetServantPower(idServant()) >= gauges->GetServantPowerMax(idServant());
}

bool View::HasSharpWeapon() const {
  const BuildPowerAndSharp* gauges = StartedGauges();
  return gauges && gauges->GetWeaponSharp(info_.wpID) > 0;
}

// The held weapon

void View::changeWeapon(View* sPre, bool sIsChangeWeapon) {
  const Ref<HeroEntity> hero = HeroEntity::instance;
  if (!hero) return;
  if (sIsChangeWeapon)
    hero->GetBuildPowerAndSharp().ChangeWeapon(idServant());
  else
    hero->svCardID = idServant();

  if (sPre) sPre->DrawHeld(false);
  DrawHeld(true);
  PlaySound(UIBtnSoundType::weapon_switch);
  if (!weapon_) return UtilLog::LogError("There is no weapon {}", info_.wpID);
  if (sIsChangeWeapon) PlayWeaponVoice();
}

void View::DrawHeld(bool isHeld) const {
  const std::string suffix = isHeld ? "_Armed" : "";
  Hud::SetSpriteName(scrollDuration_, "Common_Weapon_Durability" + suffix);
  Hud::SetSpriteName(Hud::Child<Sprite>(viewDurability_, "BarBg"), "Common_Weapon_Durability_Bg" + suffix);
  DrawWeaponType(isHeld);
}

void View::DrawWeaponType(bool isHeld) const {
  const std::string icon = weapon_ ? weapon_->weapon_mini_icon + (isHeld ? "_1" : "_2") : "";
  Hud::SetSpriteName(iconWeaponType_, icon);
  Hud::SetSpriteName(iconWeaponTypeCD_, icon);
}

void View::PlaySound(UIBtnSoundType sound) const {
  if (const Ref<ButtonEx> button = viewSkill_ ? viewSkill_->Get<ButtonEx>() : nullptr) button->PlaySoundEff(sound);
}

void View::PlayWeaponVoice() const {
  using Mirel::Core::Manager::Audio::CharacterVoice;
  using enum CharacterVoice::CVEventType;
  constexpr CharacterVoice::CVEventType kLines[] = {CV_TYPE_CHANGE_WEAPON1, CV_TYPE_CHANGE_WEAPON2,
                                                    CV_TYPE_CHANGE_WEAPON3, CV_TYPE_CHANGE_WEAPON4};
  const int index = UITool::GetWeaponIndex(info_.wpID);
  if (index < 1 || index > std::ssize(kLines))
    return UtilLog::LogError("There is no voice for a weapon of index {}", index);
  CharacterVoice::GetInstance().PlayCV(weapon_->servant_id, kLines[index - 1], -1, -1, false, false);
}

// Each frame

void View::eventView() {
  const BuildPowerAndSharp* gauges = StartedGauges();
  if (!gauges) return;
  DrawSharpness(*gauges);
  DrawCooldown();
  if (scrollPower_ && scrollPower_->Owner()->ActiveSelf()) DrawPower(*gauges);
  if (viewDurabilityLock_ && !PausePool::DemiPaused()) RunDownLock(*HeroEntity::instance);
}

void View::DrawSharpness(const BuildPowerAndSharp& gauges) const {
  constexpr float kEmptyBelow = 0.01f;
  if (!scrollDuration_) return;
  Hud::EaseFill(scrollDuration_, Hud::Ratio(gauges.GetWeaponSharp(info_.wpID), gauges.GetWeaponSharpMax(info_.wpID)),
                kEasing);
  Hud::Show(viewEffectDurationEmpty_, scrollDuration_->FillAmount() < kEmptyBelow && !PausePool::DemiPaused());
}

void View::DrawCooldown() const {
  const float seconds = UIBattleSkill::CDWeapon();
  Hud::SetText(labelWeaponTypeCD_, seconds > 0 ? fmt::format("[i]{:.1f}", seconds) : "");
  Hud::Show(iconWeaponTypeCD_, seconds > 0);
}

void View::DrawPower(const BuildPowerAndSharp& gauges) const {
  constexpr float kFullArc = 0.607f;  // of the ring; the durability button covers the rest
  const float power = Hud::Ratio(gauges.GetServantPower(idServant()), gauges.GetServantPowerMax(idServant()));
  Hud::EaseFill(scrollPower_, std::min(power, 1.0f) * kFullArc, kEasing);
  Hud::SetSpriteName(scrollPower_, power >= 1 ? "Common_Head_Power_Full" : "Common_Head_Power");
  Hud::Show(viewEffectPowerFull_, power >= 1 && !PausePool::DemiPaused());
}

// Nothing else counts the hero's sharpness locks down.
void View::RunDownLock(HeroEntity& hero) const {
  const float total = hero.getWeaponSharpLockTimeTotal(idServant());
  const bool isLocked = total > 0 && hero.getWeaponSharpLockTime(idServant(), 0) > 0;
  Hud::Show(viewDurabilityLock_, isLocked);
  if (isLocked)
    Hud::SetFill(viewDurabilityLockScroll_, hero.getWeaponSharpLockTime(idServant(), engine::Time::Delta()) / total);
}

}  // namespace Tolvane
