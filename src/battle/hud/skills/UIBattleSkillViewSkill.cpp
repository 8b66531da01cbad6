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
      _info(info),
      servant_(NeededRow(&ManagerCsv::GetServant, info.svCardID)),
      weapon_(NeededRow(&ManagerCsv::GetServantWeapon, info.wpID)),
      _viewSkill(skillButton),
      _viewDurability(durabilityButton) {
  FindParts();
  DrawServant();
  DrawWeaponType(slot == 0);
  Hud::SetIcon(_iconWeapon, weapon_ ? weapon_->weapon_icon : "");
  Hud::Show(_scrollPower, skillTPL() != nullptr);  // a servant without an active skill has no power
  Hud::Show(_iconWeaponTypeCD, false);
  Hud::Show(_viewEffectPowerFull, false);
  Hud::Show(_viewDurabilityLock, false);
}

void View::FindParts() {
  _iconWeapon = Hud::Child<Sprite>(_viewSkill, "Weapon/Icon");
  _iconWeaponFailure = Hud::Child<Sprite>(_viewSkill, "Weapon/Failure");
  _iconServant = Hud::Child<Sprite>(_viewSkill, "Servant/Photo");
  _scrollPower = Hud::Child<Sprite>(_viewSkill, "Servant/Power");
  _viewEffectPowerFull = Hud::Child(_viewSkill, "Servant/PowerFull");
  _scrollDuration = Hud::Child<Sprite>(_viewDurability, "Bar");
  _viewEffectDurationEmpty = Hud::Child(_viewDurability, "BarEmpty");
  _iconWeaponType = Hud::Child<Sprite>(_viewDurability, "IconWeaponType");
  _iconWeaponTypeCD = Hud::Child<Sprite>(_viewDurability, "IconWeaponTypeCD");
  _labelWeaponTypeCD = Hud::Child<engine::Label>(_viewDurability, "LabelWeaponTypeCD");
  _viewDurabilityLock = Hud::Child(_viewDurability, "lock");
  _viewDurabilityLockScroll = Hud::Child<Sprite>(_viewDurability, "lock/scroll");
}

void View::DrawServant() const {
  const auto* client = servant_ ? NeededRow(&ManagerCsv::GetServantClient, servant_->client_id) : nullptr;
  if (client)
    Hud::SetIcon(_iconServant, client->head, UITool::GetServantImageSerial(idServant(), _info.rid));
  else
    Hud::SetSpriteName(_iconServant, "");
  const auto color = static_cast<int>(UITool::GetRankColor(_info.rank));
  Hud::SetSpriteName(Hud::Child<Sprite>(_viewSkill, "Servant/RankColor"), fmt::format("Common_Head_{}_1", color));
  Hud::Show(Hud::Child(_viewSkill, "Hired"), IsHired());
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
           return mercenary.ServantCardID == idServant() && (isExpedition || mercenary.RID == _info.rid);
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
  _state = flags;
  Hud::Show(_viewSkill, !isBattleSkillHideType());
  Hud::Show(_viewDurability, !isBattleSkillHideType());
}

bool View::IsPowerFull() const {
  const BuildPowerAndSharp* gauges = StartedGauges();
  return gauges && skillTPL() && gauges->GetServantPower(idServant()) >= gauges->GetServantPowerMax(idServant());
}

bool View::HasSharpWeapon() const {
  const BuildPowerAndSharp* gauges = StartedGauges();
  return gauges && gauges->GetWeaponSharp(_info.wpID) > 0;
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
  if (!weapon_) return UtilLog::LogError("There is no weapon {}", _info.wpID);
  if (sIsChangeWeapon) PlayWeaponVoice();
}

void View::DrawHeld(bool isHeld) const {
  const std::string suffix = isHeld ? "_Armed" : "";
  Hud::SetSpriteName(_scrollDuration, "Common_Weapon_Durability" + suffix);
  Hud::SetSpriteName(Hud::Child<Sprite>(_viewDurability, "BarBg"), "Common_Weapon_Durability_Bg" + suffix);
  DrawWeaponType(isHeld);
}

void View::DrawWeaponType(bool isHeld) const {
  const std::string icon = weapon_ ? weapon_->weapon_mini_icon + (isHeld ? "_1" : "_2") : "";
  Hud::SetSpriteName(_iconWeaponType, icon);
  Hud::SetSpriteName(_iconWeaponTypeCD, icon);
}

void View::PlaySound(UIBtnSoundType sound) const {
  if (const Ref<ButtonEx> button = _viewSkill ? _viewSkill->Get<ButtonEx>() : nullptr) button->PlaySoundEff(sound);
}

void View::PlayWeaponVoice() const {
  using Mirel::Core::Manager::Audio::CharacterVoice;
  using enum CharacterVoice::CVEventType;
  constexpr CharacterVoice::CVEventType kLines[] = {CV_TYPE_CHANGE_WEAPON1, CV_TYPE_CHANGE_WEAPON2,
                                                    CV_TYPE_CHANGE_WEAPON3, CV_TYPE_CHANGE_WEAPON4};
  const int index = UITool::GetWeaponIndex(_info.wpID);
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
  if (_scrollPower && _scrollPower->Owner()->ActiveSelf()) DrawPower(*gauges);
  if (_viewDurabilityLock && !PausePool::DemiPaused()) RunDownLock(*HeroEntity::instance);
}

void View::DrawSharpness(const BuildPowerAndSharp& gauges) const {
  constexpr float kEmptyBelow = 0.01f;
  if (!_scrollDuration) return;
  Hud::EaseFill(_scrollDuration, Hud::Ratio(gauges.GetWeaponSharp(_info.wpID), gauges.GetWeaponSharpMax(_info.wpID)),
                kEasing);
  Hud::Show(_viewEffectDurationEmpty, _scrollDuration->FillAmount() < kEmptyBelow && !PausePool::DemiPaused());
}

void View::DrawCooldown() const {
  const float seconds = UIBattleSkill::CDWeapon();
  Hud::SetText(_labelWeaponTypeCD, seconds > 0 ? fmt::format("[i]{:.1f}", seconds) : "");
  Hud::Show(_iconWeaponTypeCD, seconds > 0);
}

void View::DrawPower(const BuildPowerAndSharp& gauges) const {
  constexpr float kFullArc = 0.607f;  // of the ring; the durability button covers the rest
  const float power = Hud::Ratio(gauges.GetServantPower(idServant()), gauges.GetServantPowerMax(idServant()));
  Hud::EaseFill(_scrollPower, std::min(power, 1.0f) * kFullArc, kEasing);
  Hud::SetSpriteName(_scrollPower, power >= 1 ? "Common_Head_Power_Full" : "Common_Head_Power");
  Hud::Show(_viewEffectPowerFull, power >= 1 && !PausePool::DemiPaused());
}

// Nothing else counts the hero's sharpness locks down.
void View::RunDownLock(HeroEntity& hero) const {
  const float total = hero.getWeaponSharpLockTimeTotal(idServant());
  const bool isLocked = total > 0 && hero.getWeaponSharpLockTime(idServant(), 0) > 0;
  Hud::Show(_viewDurabilityLock, isLocked);
  if (isLocked)
    Hud::SetFill(_viewDurabilityLockScroll, hero.getWeaponSharpLockTime(idServant(), engine::Time::Delta()) / total);
}

}  // namespace Tolvane
