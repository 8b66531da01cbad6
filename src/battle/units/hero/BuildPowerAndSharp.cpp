#include "battle/units/hero/BuildPowerAndSharp.h"

#include "audio/AudioManager.h"
#include "audio/CharacterVoice.h"
#include "battle/levels/MngrCollection.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/model/InstanceSettingData.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/StateVO.h"
#include "battle/units/DebugBattleCacheData.h"
#include "battle/units/MngrData.h"
#include "battle/units/hero/HeroActionMngr.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ServantVO.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "ui/widgets/LabelTips.h"

namespace Tolvane {
namespace {

using Mirel::Core::Manager::Audio::CharacterVoice;
using Mirel::Level::BattleFieldManager;
using Mirel::Playmode::IPlayMode;
using Mirel::Playmode::ModeType;
using Mirel::Playmode::PlayModeMngr;

constexpr float kStepsPerSecond = 30;
constexpr float kPercent = 100;
constexpr int64_t kSkillReleaseSound = 99120100257;

// The energy attributes are in ten-thousandths.
float Rate(const PropertyValue& attribute) { return attribute.GetValue() / 10000; }

void Gain(PowerData& power, float amount) {
  power.prevPower = power.currentPower;
  power.currentPower = std::min<float>(power.currentPower + amount, BuildPowerAndSharp::POWER_MAX);
}

void SetSharpness(SharpData& weapon, float value) { weapon.sharp = std::max(0.0f, std::min(value, weapon.sharpMax)); }

// The developers' play modes fill the gauges faster.
float BonusPerStep(ModeType mode) {
  if (mode == ModeType::debugLocal) return 1.5f;
  return mode == ModeType::debugNormal && DebugBattleCacheData::Instance().isFastER ? 10 : 0;
}

bool CarriesPowerOver() {
  const IPlayMode* mode = PlayModeMngr::CurrentMode();
  return mode && (mode->GetModeType() == ModeType::expediton || mode->GetModeType() == ModeType::debugExpedition);
}

bool HasBrokenOff(const std::shared_ptr<const Skill>& runUp) {
  return runUp && runUp->isDestroy() && !runUp->isStarted;
}

// The last digit of a weapon's id, 1 to 4, chooses the line.
void PlayChangeWeaponVoice(const ServantVO& servant) {
  using Line = CharacterVoice::CVEventType;
  if (servant.weaponID() <= 0) return;
  const auto line = static_cast<Line>(static_cast<int>(Line::CV_TYPE_CHANGE_WEAPON1) + servant.weaponID() % 10 - 1);
  CharacterVoice::GetInstance().PlayCV(servant.cardID, line, -1, -1, false, false);
}

}  // namespace

void BuildPowerAndSharp::ShowNoTargetTip() {
  if (const auto tips = engine::FindFirst<LabelTips>()) tips->Open(GameTables().GetNameStatic("没有目标"));
}

BuildPowerAndSharp::BuildPowerAndSharp(HeroEntity& owner) : hero_(owner) {
  for (const auto& [cardID, servant] : BattleDataStore::GetInstance().GetServatns()) AddGauges(*servant);
  hero_.hitDelegate += {this, &BuildPowerAndSharp::GainPowerByHit};
  hero_.damageDelegate += {this, &BuildPowerAndSharp::GainPowerByDamage};
  hero_.attackDelegate += {this, &BuildPowerAndSharp::WearByAttack};
  hero_.hitDelegate += {this, &BuildPowerAndSharp::WearByHit};
}

void BuildPowerAndSharp::AddGauges(const ServantVO& servant) {
  if (servant.activeSkillId != 0) {
    powerData_.Set(servant.cardID, {.servantID = servant.cardID,
                                    .ERT = servant.ERT,
                                    .ERKT = servant.ERKT,
                                    .ERA = servant.ERA,
                                    .ERI = servant.ERI});
  }
  if (servant.weaponID() == 0) return;
  const WeaponSharpInfoNew info = servant.sharpInfo.value_or(WeaponSharpInfoNew());
  sharpData_.Set(servant.weaponID(), {.weaponID = servant.weaponID(),
                                      .servantID = servant.cardID,
                                      .sharp = static_cast<float>(info.sharpMax),
                                      .sharpMax = static_cast<float>(info.sharpMax),
                                      .recovery = static_cast<float>(info.sharpRecovery),
                                      .reduce = static_cast<float>(info.sharpReduceSecond) / kStepsPerSecond,
                                      .attackReduce = static_cast<float>(info.sharpReduceAttack),
                                      .hitReduce = static_cast<float>(info.sharpReduceHit),
                                      .consumeInReduce = static_cast<float>(info.sharpConsumeIn)});
}

void BuildPowerAndSharp::OnUpdate() {
  if (!isStarted || isPaused_) return;
  CheckRunUp();
  CalulateERTAndERKTPower();
  UpdateSharp();
  if (changeWepaonCD > 0) changeWepaonCD -= engine::Time::Delta();
}

void BuildPowerAndSharp::ResetPowerAndSharp() {
  runUp_ = nullptr;
  if (!CarriesPowerOver()) ResetPower();
  ResetSharp();
}

// --- Power

void BuildPowerAndSharp::ResetPower() {
  if (isLockPower_) return;
  const auto* level = Mirel::Playmode::MngrCollection::GetInstance().CurrentMapInfo();
  const float initial = level ? static_cast<float>(level->servantInitialEnergyRate) / kPercent * POWER_MAX : 0;
  for (auto& [cardID, power] : powerData_) power.currentPower = power.prevPower = initial;
}

void BuildPowerAndSharp::CalulateERTAndERKTPower() {
  const IPlayMode* mode = PlayModeMngr::CurrentMode();
  if (isLockPower_ || !mode || !BattleFieldManager::isInBattle()) return;
  const PropertiesVO& property = *hero_.GetProperty();
  const float bonus = BonusPerStep(mode->GetModeType());
  const float seconds = engine::Time::Delta();
  for (auto& [cardID, power] : powerData_) {
    const bool hasOwnRate = guildPowerServantID != 0 && guildPowerServantID == cardID;
    const float rate = hasOwnRate ? guildServantPowerRate : guildAllPowerRate;
    Gain(power, rate * (bonus + power.ERT * Rate(property.ERTM) * seconds));
    if (hero_.isEnergyRegenActived()) Gain(power, rate * power.ERKT * Rate(property.ERKTM) * seconds);
  }
}

void BuildPowerAndSharp::GainPowerByHit(const HitEvent& event) {
  if (isLockPower_ || event.defencer.Get() != &hero_) return;
  for (auto& [cardID, power] : powerData_) Gain(power, power.ERA * Rate(hero_.GetProperty()->ERAM));
}

// Damage to the hero's summons arrives here too, and is also measured against the hero's health.
void BuildPowerAndSharp::GainPowerByDamage(const DamageEvent& event) {
  if (isLockPower_ || hero_.GetMaxHP() <= 0) return;
  const float percentLost = kPercent * event.bloodCut / hero_.GetMaxHP();
  for (auto& [cardID, power] : powerData_) Gain(power, power.ERI * Rate(hero_.GetProperty()->ERIM) * percentLost);
}

float BuildPowerAndSharp::GetServantPower(int64_t cardID) const {
  if (cardID == runUpServant_ && HasBrokenOff(runUp_)) return POWER_MAX;  // an expedition carries it over at once
  const PowerData* power = powerData_.Find(cardID);
  return power ? power->currentPower : 0;
}

const PowerData* BuildPowerAndSharp::FindServant(int64_t cardID) const {
  const PowerData* power = powerData_.Find(cardID);
  if (!power) UtilLog::LogError("Can not find servant : {}", cardID);
  return power;
}

BuildPowerAndSharp::ReleaseCheck BuildPowerAndSharp::IsCanReleaseSkill(int64_t cardID) const {
  const PowerData* power = FindServant(cardID);
  const auto servant = BattleDataStore::GetInstance().GetServant(cardID);
  if (!power || !servant) return kNoActiveSkill;
  if (hero_.stateMngr.IsInOOC() || hero_.stateMngr.IsSilenced()) return kHeroDisabled;
  const bool hasTarget = hero_.currentTarget && !hero_.currentTarget->isDead();
  if (servant->needReleaseTarget && !hasTarget) return kNoTarget;
  return power->currentPower < POWER_MAX ? kPowerNotFull : kCanRelease;
}

void BuildPowerAndSharp::ReleaseSkill(int64_t cardID) {
  const auto servant = BattleDataStore::GetInstance().GetServant(cardID);
  if (!FindServant(cardID) || !servant) return;
  const SkillTPL* skill = SkillTPLManager::GetInstance().GetSkillTPL(servant->activeSkillId);
  if (!skill || !skill->CheckSkillReleaseValid(Ref<Entity>(&hero_))) return;

  hero_.DropCastOfAnimation();
  hero_.DropWaitingCast();
  hero_.TurnToNextTarget();
  CheckRunUp();
  const std::shared_ptr<Skill> cast = hero_.ReleaseSkill(servant->activeSkillId);
  if (!cast || cast->isDestroy()) return ShowNoTargetTip();
  if (!MngrData::instance().IsSkillAnimShow()) Mirel::Level::Battle2DUIManager::GetInstance().showSkill(cardID);
  Mirel::Core::Manager::Audio::AudioManager::PlaySound(kSkillReleaseSound);
  powerData_[cardID].currentPower = 0;
  runUp_ = cast;
  runUpServant_ = cardID;
}

// A skill that was broken off on the way to its target has cost nothing.
void BuildPowerAndSharp::CheckRunUp() {
  if (!runUp_ || !(runUp_->isStarted || runUp_->isDestroy())) return;
  if (HasBrokenOff(runUp_)) powerData_[runUpServant_].currentPower = POWER_MAX;
  runUp_ = nullptr;
}

void BuildPowerAndSharp::ChangeServantPower(int64_t cardID, float value) {
  if (isLockPower_) return;
  const bool isInRange = value >= 0 && value <= POWER_MAX;
  if (!isInRange) return UtilLog::LogError("power value must be ranged at [0, POWER_MAX] >> val = {}", value);
  if (FindServant(cardID)) powerData_[cardID].currentPower = value;
}

// The next regeneration caps what exceeds the maximum; a negative power is a debt that it pays off.
void BuildPowerAndSharp::ModifyServantPower(int type, float value, int64_t cardID) {
  if (isLockPower_ || !std::isfinite(value)) return;
  if (type == SERVANT_SPECIFIL && !powerData_.Contains(cardID))
    return UtilLog::LogError("Can not find servant id.{}", cardID);
  const SharpData* inHand = sharpData_.Find(currWeaponID);
  for (auto& [id, power] : powerData_) {
    const bool isCurrent = inHand && inHand->servantID == id;
    const bool isMeant = type == SERVANT_ALL || (type == SERVANT_CURRNET && isCurrent) ||
                         (type == SERVANT_NOT_CURRNET && !isCurrent) || (type == SERVANT_SPECIFIL && id == cardID);
    if (isMeant) power.currentPower += value;
  }
}

// --- Sharpness

void BuildPowerAndSharp::ResetSharp() {
  if (isLockSharp_) return;
  for (auto& [weaponID, weapon] : sharpData_) weapon.sharp = weapon.sharpMax;
}

void BuildPowerAndSharp::ResetSharpToMax(int64_t cardID) {
  for (auto& [weaponID, weapon] : sharpData_) {
    if (weapon.servantID == cardID) weapon.sharp = weapon.sharpMax;
  }
}

bool BuildPowerAndSharp::IsSharpFrozen() const {
  return isLockSharp_ || hero_.GetState().isCannotChangeWeaponSharp > 0;
}

void BuildPowerAndSharp::UpdateSharp() {
  if (IsSharpFrozen()) return;
  for (auto& [weaponID, weapon] : sharpData_) {
    if (weapon.inUse) {
      if (BattleFieldManager::isInBattle()) WearInHand(weapon);
    } else if (hero_.isEnergyRegenActived()) {
      SetSharpness(weapon, weapon.sharp + weapon.recovery * engine::Time::Delta());
    }
  }
}

void BuildPowerAndSharp::WearInHand(SharpData& weapon) {
  SetSharpness(weapon, weapon.sharp - weapon.reduce * GetGuildSharpLimitRate(weapon.servantID));
  const float sharp = weapon.sharp;  // the events' handlers may change it
  if (std::exchange(lastshap_, sharp) == sharp) return;
  hero_.weaponSharChangepDelegate(WeaponSharpChangeEvent(weapon.weaponID));
  if (sharp == 0) hero_.weaponSharpDelegate(WeaponSharpEvent(weapon.weaponID));
}

void BuildPowerAndSharp::WearByAttack(const AttackEvent& event) {
  if (event.source.Get() == &hero_) WearCurrentWeapon(&SharpData::attackReduce);
}

void BuildPowerAndSharp::WearByHit(const HitEvent& event) {
  if (event.defencer.Get() == &hero_) WearCurrentWeapon(&SharpData::hitReduce);
}

void BuildPowerAndSharp::WearCurrentWeapon(float SharpData::* amount) {
  if (IsSharpFrozen()) return;
  SharpData* weapon = sharpData_.Find(currWeaponID);
  if (!weapon) return UtilLog::LogError("Can not find weapon id : {}", currWeaponID);
  SetSharpness(*weapon, weapon->sharp - weapon->*amount * GetGuildSharpLimitRate(weapon->servantID));
}

float BuildPowerAndSharp::ReadWeapon(int64_t weaponID, float SharpData::* field) const {
  if (const SharpData* weapon = sharpData_.Find(weaponID)) return weapon->*field;
  UtilLog::LogError("Can not find target weapon, id: {}", weaponID);
  return 0;
}

float BuildPowerAndSharp::GetWeaponSharp(int64_t weaponID) const { return ReadWeapon(weaponID, &SharpData::sharp); }

float BuildPowerAndSharp::GetWeaponSharpMax(int64_t weaponID) const {
  return ReadWeapon(weaponID, &SharpData::sharpMax);
}

int BuildPowerAndSharp::GetCurrentWeaponSharp() const { return engine::RoundEven(GetWeaponSharp(currWeaponID)); }

int BuildPowerAndSharp::GetCurrentWeaponSharpMax() const { return engine::RoundEven(GetWeaponSharpMax(currWeaponID)); }

int BuildPowerAndSharp::GetCurrentWeaponEnterSharp() const { return engine::RoundEven(currWeaponEnterSharp_); }

void BuildPowerAndSharp::ChangeWeaponSharp(int64_t weaponID, float value) {
  if (isLockSharp_) return;
  SharpData* weapon = sharpData_.Find(weaponID);
  if (!weapon) return UtilLog::LogError("Can not find weapon : {}", weaponID);
  weapon->sharp = value;
}

void BuildPowerAndSharp::ModifyWeaponSharp(int type, int value, int64_t weaponID, int amendType) {
  if (IsSharpFrozen()) return;
  for (auto& [id, weapon] : sharpData_) {
    const bool isMeant = (type == WEAPON_CURRNET && id == currWeaponID) ||
                         (type == WEAPON_NOT_CURRNET && !weapon.inUse) || (type == WEAPON_SPECIFIL && id == weaponID);
    const float base = amendType == kAmendSet ? 0 : weapon.sharp;
    if (isMeant) SetSharpness(weapon, base + static_cast<float>(value));
  }
}

void BuildPowerAndSharp::AddSharpDeltas(const SharpTable& deltas, float sign) {
  constexpr std::array kFields{&SharpData::sharpMax, &SharpData::recovery, &SharpData::reduce, &SharpData::attackReduce,
                               &SharpData::hitReduce};
  for (const auto& [weaponID, delta] : deltas) {
    SharpData* weapon = sharpData_.Find(weaponID);
    if (!weapon) continue;
    for (auto field : kFields) weapon->*field += sign * delta.*field;
  }
}

// --- Weapon change

BuildPowerAndSharp::ChangeCheck BuildPowerAndSharp::IsCanChangeWeapon(int64_t) const {
  if (!hero_.IsAllowSwapWeapon()) return kHeroBusy;
  return changeWepaonCD > 0 ? kCoolingDown : kCanChange;
}

void BuildPowerAndSharp::ChangeWeapon(int64_t cardID) {
  const auto servant = BattleDataStore::GetInstance().GetServant(cardID);
  if (!servant) return UtilLog::LogError("Can not find the servant vo by : {}", cardID);
  if (hero_.currWpServantCardID == HeroEntity::NO_WEAPON) return TakeFirstWeapon(servant);
  PlayChangeWeaponVoice(*servant);
  hero_.LoadBuild(servant, HeroEntity::kSwapWeapon);
}

float BuildPowerAndSharp::CDWeaponTotal() {
  const TypeCsvConstant* row = GameTables().GetConstant("SWITCH_WEAPON_TIME");
  if (!row) return 1;
  const double milliseconds = static_cast<double>(row->value2) + row->value3 + row->value4;
  return static_cast<float>(milliseconds / 1000);
}

// The first weapon of a battle costs no sharpness and starts no cool-down.
void BuildPowerAndSharp::TakeFirstWeapon(const std::shared_ptr<const ServantVO>& servant) {
  Wield(*servant);
  hero_.LoadBuild(servant, HeroEntity::kFirstWeapon);
  isStarted = true;
  changeWepaonCD = 0;
  hero_.SendChangeWeaponEvent(currWeaponID, WeaponEvent::TYPE_INIT);
}

void BuildPowerAndSharp::TakeOffWeapon(const ServantVO& servant) {
  hero_.SendChangeWeaponEvent(currWeaponID, WeaponEvent::TYPE_OFF);
  AddWeaponAttack(servant, -1);
}

void BuildPowerAndSharp::LasyWithWeapon(const ServantVO& servant) {
  if (SharpData* weapon = sharpData_.Find(servant.weaponID())) weapon->sharp -= weapon->consumeInReduce;
  Wield(servant);
  changeWepaonCD = CDWeaponTotal();
  hero_.SendChangeWeaponEvent(currWeaponID, WeaponEvent::TYPE_ON);
}

void BuildPowerAndSharp::Wield(const ServantVO& servant) {
  currWeaponID = servant.weaponID();
  hero_.currWpServantCardID = servant.cardID;
  hero_.ChangeNormalSpeed(servant.normalSpeedRate);
  AddWeaponAttack(servant, 1);
  FixWeaponDashDistance(servant.dashAttack);
  for (auto& [weaponID, weapon] : sharpData_) {
    weapon.inUse = weaponID == currWeaponID;
    if (weapon.inUse) currWeaponEnterSharp_ = weapon.sharp;
  }
}

void BuildPowerAndSharp::AddWeaponAttack(const ServantVO& servant, float sign) {
  PropertiesVO& property = *hero_.GetProperty();
  property.BPATK.SetBasicValue(property.BPATK.GetValue() + sign * servant.weaponPATK);
  property.BMATK.SetBasicValue(property.BMATK.GetValue() + sign * servant.weaponMATK);
}

void BuildPowerAndSharp::FixWeaponDashDistance(int64_t dashAttack) {
  const SkillTPL* dash = dashAttack == 0 ? nullptr : SkillTPLManager::GetInstance().GetSkillTPL(dashAttack);
  if (dash) hero_.actMngr->dashMaxDist = dash->property.distanceMaxCast;
}

}  // namespace Tolvane
