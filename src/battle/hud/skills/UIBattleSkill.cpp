#include "battle/hud/skills/UIBattleSkill.h"

#include <ranges>

#include "battle/hud/BattleUI.h"
#include "battle/hud/skills/UIBattleSkillViewDurabilityRound.h"
#include "battle/hud/skills/UIBattleSkillViewSkillJoystick.h"
#include "battle/units/MngrData.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ServantVO.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {
namespace {

using engine::Sprite;
using Mirel::Level::Battle2DUIManager;

constexpr const char* kRoundWindow = "UIBattleSkill2";
constexpr float kSlotSpacing = 140;  // in the line
constexpr float kArcRadius = 260;
constexpr float kArcMiddle = 135;  // degrees, counter-clockwise from the right

float SectorAngle(int slots) {
  switch (slots) {
    case 2:
      return 60;
    case 3:
      return 42;
    case 4:
      return 36;
    default:
      return 32;
  }
}

float SlotAngle(int place, int slots) {
  return kArcMiddle + SectorAngle(slots) * (static_cast<float>(slots - 1) / 2 - static_cast<float>(place));
}

// A sector fills counter-clockwise from its top, so it is turned a quarter less than the angle at which it begins.
void PlaceSector(const Ref<SceneObject>& sector, float middle, float width) {
  Hud::SetAngle(sector, middle - width / 2 - 90);
  Hud::SetFill(Hud::Child<Sprite>(sector, "bg"), width / 360);
  Hud::SetAngle(Hud::Child(sector, "bgLine1"), width - 90);
}

void MoveTo(const Ref<SceneObject>& object, Vec3 position, float seconds) {
  if (seconds > 0)
    engine::TweenPosition::Begin(object, seconds, position);
  else
    Hud::SetPosition(object, position);
}

// Slot 0 is the template itself.
Ref<SceneObject> CopyForSlot(const Ref<SceneObject>& first, std::string_view name, int slot) {
  const std::string slotName = fmt::format("{}_{}", name, slot);
  if (slot > 0) return GUtilUISuper::cloneObject(first, slotName);
  if (first) first->SetName(slotName);
  return first;
}

}  // namespace

UIBattleSkill::UIBattleSkill() = default;
UIBattleSkill::~UIBattleSkill() = default;

Ref<UIBattleSkill> UIBattleSkill::Open() {
  const bool isRound = MngrData::instance().UIBattleSkillType() == MngrData::UIBattleSkillTypeEnum::Round;
  return GUtilUISuper::show<UIBattleSkill>(isRound ? kRoundWindow : "UIBattleSkill");
}

void UIBattleSkill::Awake() {
  instance_ = this;
  Battle2DUIManager::GetInstance().btnDurability = {this, &UIBattleSkill::btnDurability};
}

void UIBattleSkill::Start() {
  HudWindow::Start();
  initView();
  StayHiddenWithHud();  // another layout may have been chosen just before the battle was decided or left
}

void UIBattleSkill::Update() {
  if (!PausePool::DemiPaused()) Cooldown() -= engine::Time::Delta();
  if (skillJoystick_) skillJoystick_->eventUpdate();
  for (View& view : skill_) view.eventView();
  if (skillDurabilityRound_) skillDurabilityRound_->eventView(skill_);
  eventWeaponChangeHelp();
}

// A hidden window would miss the finger's release, and leave the aiming shapes on the ground.
void UIBattleSkill::OnDisable() {
  clearReleaseData();
  if (skillDurabilityRound_) skillDurabilityRound_->hide();
}

void UIBattleSkill::OnDestroy() { skillJoystick_.reset(); }

bool UIBattleSkill::IsHeroAlive() { return HeroEntity::instance && !HeroEntity::instance->isDead(); }

UIBattleSkill::View* UIBattleSkill::SlotOf(const std::vector<std::string>& sArg) {
  const int slot = sArg.empty() ? -1 : engine::Text::ToInt(sArg.front()).value_or(0);
  return slot >= 0 && slot < std::ssize(skill_) ? &skill_[slot] : nullptr;
}

// Building and layout

void UIBattleSkill::initView() {
  attackButton_ = Part("BottomRight/btnAtk");
  weaponViewSelect_ = Part("BottomRight/durabilitySelect");
  AddSlots();
  AddSectors();
  LayOut(0);

  const FunctionUIBattleSkillViewSkillJoystick onWeapon{this, &UIBattleSkill::skillJoystickWeaponHD};
  const UIBattleSkillViewSkillJoystick::ReleaseListener onRelease{this, &UIBattleSkill::skillJoystickReleaseHD};
  skillJoystick_ = std::make_unique<UIBattleSkillViewSkillJoystick>(
      Part("BottomRight/skillJoystick"), Part("BottomRight/cancelRelease"), onRelease, onWeapon);
  if (const Ref<SceneObject> dial = Part("BottomRight/btnDurabilityRound"))
    skillDurabilityRound_ =
        std::make_unique<UIBattleSkillViewDurabilityRound>(dial, durabilitySelectRoundList_, onWeapon);
  resetWeapon("0");
}

void UIBattleSkill::AddSlots() {
  const Ref<SceneObject> firstSkill = Part("BottomRight/btnSkill");
  const Ref<SceneObject> firstDurability = Part("BottomRight/btnDurability");
  initViewSkillPostion_ = Hud::PositionOf(firstSkill);
  initViewDurabilityPostion_ = Hud::PositionOf(firstDurability);

  const auto& team = Mirel::Level::BattlePlayerSettingManager::GetInstance().GetCurrSvInfoList();
  for (const Ref<SceneObject>& part : {firstSkill, firstDurability, weaponViewSelect_}) Hud::Show(part, !team.empty());
  for (int slot = 0; slot < std::ssize(team); ++slot) {
    const Ref<SceneObject> skill = CopyForSlot(firstSkill, "btnSkill", slot);
    if (const Ref<ButtonEx> button = addButtonEx(skill)) {
      button->btnType = UIBtnType::battleui_skillslots;
      button->btnTypeKey = std::to_string(slot);
      button->sndType = UIBtnSoundType::weapon_switch;
      button->IsClickSound = false;
    }
    // The hero's gauges go by the weapon that the server has armed, which need not be the chosen one.
    auto member = team[slot];
    if (const auto servant = BattleDataStore::GetInstance().GetServant(member.svCardID))
      member.wpID = servant->weaponID();
    skill_.emplace_back(slot, skill, CopyForSlot(firstDurability, "btnDurability", slot), member);
  }
}

void UIBattleSkill::AddSectors() {
  const Ref<SceneObject> first = Part("BottomRight/durabilitySelectRound");
  if (!first || !IsRound()) return;
  for (const View& view : skill_) {
    const Ref<SceneObject> sector = view.slot() == 0 ? first : CopyForSlot(first, first->Name(), view.slot());
    durabilitySelectRoundList_.push_back(sector->Get<engine::Widget>());
  }
}

bool UIBattleSkill::IsRound() const { return Owner()->Name() == kRoundWindow; }

void UIBattleSkill::SetSkillBtnType(int sIndex, unsigned sState) {
  if (sIndex < 0 || sIndex >= std::ssize(skill_)) return UtilLog::LogError("Error:传过来的参数索引不对！！！！");
  View& view = skill_[sIndex];
  const bool wasHidden = view.isBattleSkillHideType();
  view.SetState(sState);
  if (view.isBattleSkillHideType() != wasHidden) ReDrawButtonSkill();
}

void UIBattleSkill::FreeSkillBtns() {
  for (int i = 0; i < std::ssize(skill_); ++i) SetSkillBtnType(i, View::isNull);
}

void UIBattleSkill::ReDrawButtonSkill() {
  constexpr float kSeconds = 0.3f;
  LayOut(kSeconds);
}

void UIBattleSkill::LayOut(float seconds) {
  constexpr float kBandMargin = 30;  // degrees
  auto visible = skill_ | std::views::filter([](const View& view) { return !view.isBattleSkillHideType(); });
  const auto count = static_cast<int>(std::ranges::distance(visible));
  for (int place = 0; const View& view : visible) PlaceSlot(view, place++, count, seconds);

  const float band = SectorAngle(count) * static_cast<float>(count - 1) + kBandMargin;
  Hud::SetFill(Part<Sprite>("BottomRight/btnDurabilityRoundBg"), band / 360);
  Hud::SetAngle(Part("BottomRight/btnDurabilityRoundBg"), kArcMiddle - band / 2 - 90);
}

void UIBattleSkill::PlaceSlot(const View& view, int place, int count, float seconds) const {
  const float angle = SlotAngle(place, count);
  const Vec3 onArc = Hud::PositionOf(attackButton_) + engine::Euler({0, 0, angle}) * Vec3(kArcRadius, 0, 0);
  const Vec3 alongLine{kSlotSpacing * static_cast<float>(place + 1 - count), 0, 0};
  const Vec3 skillPosition = IsRound() ? onArc : initViewSkillPostion_ + alongLine;
  MoveTo(view.viewSkill(), skillPosition, seconds);
  MoveTo(view.viewDurability(), IsRound() ? onArc : initViewDurabilityPostion_ + alongLine, seconds);
  if (&view == skillCurrent_) MoveTo(weaponViewSelect_, skillPosition, seconds);

  if (view.slot() >= std::ssize(durabilitySelectRoundList_)) return;
  if (const auto sector = durabilitySelectRoundList_[view.slot()])
    PlaceSector(sector->Owner(), angle, SectorAngle(count));
}

// The attack

void UIBattleSkill::btnAtkMouseDown() {
  AddAttackEcho();
  const Ref<HeroEntity> hero = HeroEntity::instance;
  if (!hero) return;
  hero->AdvExecPressAtkBtn();
  if (!hero->currentTarget && !hero->isDead()) BuildPowerAndSharp::ShowNoTargetTip();
}

// The echo copies only the button's sprite: with a collider it would swallow presses beside the button.
void UIBattleSkill::AddAttackEcho() {
  constexpr size_t kMostEchoes = 4;
  constexpr float kSeconds = 0.46f, kFinalScale = 1.4f;
  const Ref<SceneObject> echo = cloneObject(attackButton_, "effect");
  if (!echo) return;
  for (const Ref<SceneObject>& child : echo->Children()) engine::Destroy(child);
  for (const Ref<engine::Component>& component : echo->Components()) {
    if (const Ref<Sprite> sprite = component.As<Sprite>())
      sprite->SetDepth(sprite->Depth() - 1);
    else
      engine::Destroy(component);
  }
  engine::TweenAlpha::Begin(echo, kSeconds, 0);
  engine::TweenScale::Begin(echo, kSeconds, Vec3(kFinalScale));
  engine::Destroy(echo, kSeconds);

  btnAtkMouseDownEffect_.push_back(echo);
  if (btnAtkMouseDownEffect_.size() <= kMostEchoes) return;
  engine::Destroy(btnAtkMouseDownEffect_.front());
  btnAtkMouseDownEffect_.erase(btnAtkMouseDownEffect_.begin());
}

// Skills

void UIBattleSkill::btnSkillMouseDown(const std::vector<std::string>& sArg) {
  View* view = SlotOf(sArg);
  if (view && IsHeroAlive() && HeroEntity::instance->GetBuildPowerAndSharp().isStarted) skillJoystick_->show(*view);
}

void UIBattleSkill::clearReleaseData() {
  if (skillJoystick_) skillJoystick_->hide();
}

// The aim is erased after the cast has read it, or every later cast of that servant would go to the same point.
void UIBattleSkill::skillJoystickReleaseHD(View& view, std::optional<Vec3> aimedPoint) {
  if (!IsHeroAlive()) return;
  Hud::NotifyLessonOfDrag(view.viewSkill());
  auto& aims = Battle2DUIManager::GetInstance().aims;
  if (aimedPoint) aims[view.idServant()] = {.position = *aimedPoint};
  HeroEntity::instance->GetBuildPowerAndSharp().ReleaseSkill(view.idServant());
  aims.Erase(view.idServant());
}

const UIBattleSkill::UIBattleSkillReleaseData* UIBattleSkill::getReleaseData(int64_t sID) {
  return Battle2DUIManager::GetInstance().aims.Find(sID);
}

void UIBattleSkill::Describe(engine::TypeInfo<UIBattleSkill>& type) {
  METHODS(btnAtkMouseDown, btnSkillMouseDown, btnDurability, btnDurabilityRoundMouseDown);
}

}  // namespace Tolvane
