#include "battle/hud/retired/BattleSkillPanelNew.h"

#include "assets/AssetsBundleConfig.h"
#include "audio/AudioManager.h"
#include "battle/fx/ObjectInstanceCreater.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "battle/skills/BattleEvents.h"
#include "battle/units/DebugBattleCacheData.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/app/App.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Sprite.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "ui/widgets/SceneDecor.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {
namespace {

using Mirel::Core::Manager::Audio::AudioManager;
using Mirel::View::Panel::UITool;
using Slot = SkillInBattleNew;
using SkillPanel = BattleSkillPanelNew;
using WeaponModes = SkillInBattleDataNew::WeaponModes;

constexpr int kSlots = 4;
constexpr int64_t kCastSound = 99120100257, kRefusalSound = 99120100363;

BuildPowerAndSharp* Gauges() { return HeroEntity::instance ? &HeroEntity::instance->GetBuildPowerAndSharp() : nullptr; }
bool CanChangeWeapon() { return Gauges() && Gauges()->IsCanChangeWeapon() == BuildPowerAndSharp::kCanChange; }
float GaugeEasing() { return 2 * engine::Time::Delta(); }
float RatioOf(int value, int maximum) { return Hud::Ratio(static_cast<float>(value), static_cast<float>(maximum)); }

bool IsHiredForExpedition(int64_t servantId) {
  using Guild = Mirel::Data::Entity::ObservablePlayerGuild;
  const auto* mode = Mirel::Playmode::PlayModeMngr::CurrentMode();
  if (!mode || mode->GetModeType() != Mirel::Playmode::ModeType::expediton) return false;
  const auto* hired = CurrentUser().GetGuild().GetHiredMercenaryListByMode(Guild::kExpedition);
  return hired && std::ranges::count(*hired, servantId, &Mirel::Data::Entity::MercenaryServant::ServantCardID) > 0;
}

}  // namespace

// A slot

void Slot::Awake() {
  UIPanelSingle::Awake();
  Hud::SetFill(powerBar, 0);
  SortParticles(powerFullFlash, 1);
  SortParticles(durationEmpty, 2);
  Hud::Show(durationEmpty, false);
  const auto portrait = engine::EventListener::Get(servantDragger->Owner());
  portrait->onClick += {this, [this](Ref<SceneObject>) { OnClick(); }};
  portrait->onDragStart += {this, [this](Ref<SceneObject>) { BeginDrag(); }};
  portrait->onDrag += {this, [this](Ref<SceneObject>, Vec2 pixels) { Drag(pixels.y); }};
  portrait->onDragEnd += {this, [this](Ref<SceneObject>) { EndDrag(); }};
}

void Slot::Init(int64_t servantId, int rank, int64_t weaponId, int skillIndex) {
  constexpr int kPhotoWidth = 126, kPhotoHeight = 162;
  skillData_ = {.servantId = servantId, .weaponId = weaponId, .skillIndex = skillIndex, .rank = rank};
  if (const auto* weapon = NeededRow(&ManagerCsv::GetServantWeapon, weaponId)) {
    Hud::SetIcon(weaponIcon, weapon->weapon_icon);
    weaponTypeIconStrBase_ = weapon->weapon_mini_icon;
  }
  const auto* servant = NeededRow(&ManagerCsv::GetServant, servantId);
  const auto* client = servant ? NeededRow(&ManagerCsv::GetServantClient, servant->client_id) : nullptr;
  if (client && photo) {
    Hud::SetIcon(photo, client->head);
    photo->SetWidth(kPhotoWidth);
    photo->SetHeight(kPhotoHeight);
  }
  DrawRank();
  Hud::Show(isHired, IsHiredForExpedition(servantId));
}

void Slot::DrawRank() {
  constexpr Color kTints[] = {Kit::kWhite, Kit::kMint, Kit::kSky, Kit::kViolet, Kit::kGold};
  const UITool::RankColors color = UITool::GetRankColor(skillData_.rank);
  const auto number = static_cast<int>(color);
  for (int pip = 0; const Ref<engine::Sprite>& sprite : ranks) {
    Hud::SetTint(sprite, number >= 1 && number <= std::ssize(kTints) ? kTints[number - 1] : Kit::kWhite);
    Hud::Show(sprite, pip++ < UITool::GetRankLevel(skillData_.rank));
  }
  Hud::SetSpriteName(rankColor, fmt::format("Common_Head_{}_1", number));

  isHidePowerBar_ = color == UITool::RankColors::White;
  if (!isHidePowerBar_) return;
  Hud::Show(powerBar, false);
  Hud::Show(powerFullFlash, false);
  Hud::Show(Owner()->FindChild("Servant/Bg"), false);
}

void Slot::SetMode(WeaponModes mode) {
  skillData_.isPitching = mode == WeaponModes::Weapon;
  UseAnimator();
  if (m_Animator) m_Animator->Play(skillData_.isPitching ? "WeaponMode" : "NormalMode");
  const std::string icon = weaponTypeIconStrBase_ + (skillData_.isPitching ? "_1" : "_2");
  Hud::SetSpriteName(weaponTypeIcon, icon);
  Hud::SetSpriteName(changeWeaponCDIcon, icon);
  if (skillData_.isPitching) Hud::NotifyLessonOfDrag(Owner());
}

void Slot::SetChangeWeaponCD(float seconds) const {
  Hud::SetFill(changeWeaponCDIcon, seconds / SkillPanel::CHANGE_WEAPON_CD);
  Hud::SetSpriteName(durabilityBar, seconds == 0 ? "Common_Weapon_Durability" : "Common_Weapon_Durability_Stop");
}

void Slot::ApplyButtonState() const {
  Owner()->SetActive(skillBtnState != BattleSkillBtnState::invisable);
  if (const auto collider = servantDragger->Owner()->Get<engine::Collider>())
    collider->SetEnabled(skillBtnState != BattleSkillBtnState::cantTouch);
}

void Slot::Update() {
  constexpr float kSpring = 0.8f;
  const Ref<SceneObject> portrait = servantDragger->Owner();
  portrait->SetLocalPosition(engine::Lerp(portrait->LocalPosition(), cacheServantDraggerPos_, kSpring));
  if (skillData_.servantId == 0 || !Gauges() || !Gauges()->isStarted) return;
  skillData_.isInCommonSkill = HeroEntity::instance->IsInCommonSkill();
  skillData_.isInBattle = Mirel::Level::BattleFieldManager::isInBattle();
  skillData_.canSwap = CanChangeWeapon();
  DrawDurability(*Gauges());
  if (!isHidePowerBar_) DrawPower(*Gauges());
  if (cacheServantDraggerPos_.y > 0) Hud::Show(weaponFailure, !skillData_.isPitching && !skillData_.canSwap);
}

void Slot::DrawDurability(const BuildPowerAndSharp& gauges) {
  const int before = std::exchange(skillData_.durability, engine::Truncate(gauges.GetWeaponSharp(skillData_.weaponId)));
  skillData_.durability_max = engine::Truncate(gauges.GetWeaponSharpMax(skillData_.weaponId));
  Hud::EaseFill(durabilityBar, RatioOf(skillData_.durability, skillData_.durability_max), GaugeEasing());
  if (durabilityBar) Hud::SetFill(durabilityText, durabilityBar->FillAmount());
  Hud::Show(durationEmptyFlash, skillData_.durability == 0);
  if (skillData_.durability != 0 || before == 0) return;
  if (SkillPanel::current) SkillPanel::current->PlayDurationEmptyAnim();
  Hud::Replay(durationEmpty);
}

void Slot::DrawPower(const BuildPowerAndSharp& gauges) {
  constexpr float POWER_SCALE = 0.607f;
  skillData_.power = engine::Truncate(gauges.GetServantPower(skillData_.servantId));
  skillData_.power_max = engine::Truncate(gauges.GetServantPowerMax(skillData_.servantId));
  Hud::EaseFill(powerBar, RatioOf(skillData_.power, skillData_.power_max) * POWER_SCALE, GaugeEasing());
  const bool isFull = skillData_.power >= skillData_.power_max;
  Hud::Show(powerFlash, isFull);
  Hud::Show(powerFullFlash, isFull);
  Hud::SetSpriteName(powerBar,
                     powerBar && powerBar->FillAmount() == 1 ? "Common_Head_Power_Full" : "Common_Head_Power");
}

void Slot::OnClick() {
  if (!Accepts(BattleSkillBtnState::onlyClick) || !Gauges()) return;
  if (Gauges()->IsCanReleaseSkill(skillData_.servantId) != BuildPowerAndSharp::kCanRelease) return;
  AudioManager::PlaySound(kCastSound);
  Gauges()->ReleaseSkill(skillData_.servantId);
  if (DebugBattleCacheData::Instance().isInitalFullER)
    Gauges()->ChangeServantPower(skillData_.servantId, BuildPowerAndSharp::POWER_MAX);
}

void Slot::BeginDrag() const {
  if (CanChangeWeapon()) return;
  AudioManager::PlaySound(kRefusalSound);
  UtilLog::Log("不能拖拽");
}

void Slot::Drag(float up) {
  constexpr float LIMIT_MAX_HEIGHT = 99, LIMIT_OVER_HEIGHT = 50;
  if (!Accepts(BattleSkillBtnState::onlyDrag)) return;
  cacheServantDraggerPos_.y = std::clamp(cacheServantDraggerPos_.y + up, 0.0f, LIMIT_MAX_HEIGHT);
  if (cacheServantDraggerPos_.y <= LIMIT_OVER_HEIGHT || isTrigger_ || !CanChangeWeapon()) return;
  isTrigger_ = true;
  if (SkillPanel::current) SkillPanel::current->TryModeChange(*this);
  Hud::NotifyLessonOfDrag(servantDragger->Owner());
}

void Slot::EndDrag() {
  isTrigger_ = false;
  cacheServantDraggerPos_.y = 0;
}

void Slot::Describe(engine::TypeInfo<Slot>& type) {
  FIELDS(servantDragger, ranks);
  OPTIONALS(photo, rankColor, isHired, weaponIcon, weaponTypeIcon, changeWeaponCDIcon, weaponFailure, durabilityBar,
            durabilityText, durationEmpty, durationEmptyFlash, powerBar, powerFlash, powerFullFlash);
}

// The panel

void SkillPanel::Awake() {
  UIPanelSingle::Awake();
  current = this;
  skillList = Owner()->GetAllInChildren<Slot>();
  if (skillList.size() != kSlots) UtilLog::LogError("UI btb 不足4个");
}

void SkillPanel::OnLoadInBegin() {
  const auto& team = Mirel::Level::BattlePlayerSettingManager::GetInstance().GetCurrSvInfoList();
  firstSkillSlotIndex_ = std::max(static_cast<int>(std::ssize(skillList) - std::ssize(team)), 0);
  for (int place = -firstSkillSlotIndex_; const Ref<Slot>& slot : skillList) {
    slot->Owner()->SetActive(place >= 0);
    if (place < 0)
      slot->skillBtnState = BattleSkillBtnState::invisable;
    else
      slot->Init(team[place].svCardID, team[place].rank, team[place].wpID, place + 1);
    ++place;
  }
  isInited_ = true;
}

void SkillPanel::SetDefaultSkill(int64_t servantId) {
  const auto slot =
      std::ranges::find(skillList, servantId, [](const Ref<Slot>& each) { return each->SkillData().servantId; });
  if (slot == skillList.end() || !Gauges()) return;
  changeWeaponCD_ = CHANGE_WEAPON_CD;
  Gauges()->ChangeWeapon(servantId);
  ModeChange(*slot);
}

void SkillPanel::SetBtnState(std::span<const int> args) {
  using enum BattleSkillBtnState;
  for (size_t i = 0; i < std::min(args.size(), skillList.size()); ++i) {
    const auto state = static_cast<BattleSkillBtnState>(args[i]);
    skillList[i]->skillBtnState = state >= orig && state <= cantTouch ? state : orig;
  }
  RefreshBtnViewByState();
}

void SkillPanel::RefreshBtnViewByState() const {
  for (const Ref<Slot>& slot : skillList) slot->ApplyButtonState();
}

// The slots change their modes when the hero reports the new weapon.
void SkillPanel::TryModeChange(const Slot& slot) {
  constexpr float kCooledDown = 0.0001f;
  if (changeWeaponCD_ >= kCooledDown) {
    UtilLog::Log("公共cd时间不能切换武器");
    AudioManager::PlaySound(kRefusalSound);
    return;
  }
  changeWeaponCD_ = CHANGE_WEAPON_CD;
  if (Gauges()) Gauges()->ChangeWeapon(slot.SkillData().servantId);
}

void SkillPanel::OnWeaponChange(const WeaponEvent& event) {
  UtilLog::Log("WeaponEvent");
  if (event.type != WeaponEvent::TYPE_ON) return;
  for (const Ref<Slot>& slot : skillList) {
    if (slot->SkillData().weaponId == event.weaponId) ModeChange(slot);
  }
}

void SkillPanel::ModeChange(Ref<Slot> slot) const {
  for (const Ref<Slot>& each : skillList) {
    if (each == slot || each->ActiveAndEnabled())
      each->SetMode(each == slot ? WeaponModes::Weapon : WeaponModes::Normal);
  }
  Pitching = slot;
}

void SkillPanel::PlayDurationEmptyAnim() {
  constexpr float kSeconds = 3;
  const Ref<SceneObject> effect = Owner()->FindChild("DurationEmpty");
  SortParticles(effect, 2);
  Hud::Replay(effect);
  CancelCalls("HideDurationEmptyAnim");
  CallLater("HideDurationEmptyAnim", kSeconds);
}

void SkillPanel::HideDurationEmptyAnim() const { Hud::Show(Owner()->FindChild("DurationEmpty"), false); }

void SkillPanel::Update() {
  if (!isInited_ || PausePool::AllPaused()) return;
  changeWeaponCD_ = std::max(changeWeaponCD_ - engine::Time::Delta(), 0.0f);
  for (const Ref<Slot>& slot : skillList) slot->SetChangeWeaponCD(changeWeaponCD_);
  if (AssetsBundleConfig::useGhost && engine::App::IsDeveloper()) ReadKeys();
  if (HeroEntity::instance && !std::exchange(isBindEvent_, true))
    HeroEntity::instance->weaponDelegate += {this, &SkillPanel::OnWeaponChange};
}

void SkillPanel::ReadKeys() {
  using enum engine::KeyCode;
  using engine::Input;
  constexpr const char* kEffectToCheck = "prefab/3d/characters/unit_111/effects/111_m_e_callskill";
  for (int index = 0; const auto& [cast, swap] : {std::pair{Key1, Q}, {Key2, W}, {Key3, E}, {Key4, R}}) {
    if (Input::KeyUp(cast)) SimulateClickSkillBtn(index);
    if (Input::KeyUp(swap)) SimulateSwapWeapon(index);
    ++index;
  }
  if (Input::KeyUp(F) && HeroEntity::instance) HeroEntity::instance->SearchAndStartAttack();
  if (Input::KeyUp(Escape) && DebugBattleCacheData::Instance().isAllowHideUI)
    Mirel::Level::Battle2DUIManager::GetInstance().ToggleUI();
  if (Input::KeyUp(T)) engine::Destroy(BattleDataStore::GetInstance().creater->CollectAndInstance(kEffectToCheck));
}

Ref<Slot> SkillPanel::SlotAt(int viewIndex) const {
  const int index = GetRealSkillSlotIndex(viewIndex);
  return index >= 0 && index < std::ssize(skillList) ? skillList[index] : nullptr;
}

void SkillPanel::SimulateClickSkillBtn(int viewIndex) const {
  if (const Ref<Slot> slot = SlotAt(viewIndex)) slot->OnClick();
}

void SkillPanel::SimulateSwapWeapon(int viewIndex) {
  const Ref<Slot> slot = SlotAt(viewIndex);
  if (slot && CanChangeWeapon()) TryModeChange(*slot);
}

void SkillPanel::Describe(engine::TypeInfo<SkillPanel>& type) {
  METHODS(OnLoadInBegin, SetDefaultSkill, SetBtnState, HideDurationEmptyAnim);
}

// The cue

void UICueSwitchWeapon::Start() {
  HudWindow::Start();
  Hud::Show(Part("DragAnim"), false);
  if (!SkillPanel::current) return destroy();
  const auto& slots = SkillPanel::current->skillList;
  const auto sharpness = [](const Ref<Slot>& slot) {
    return slot && slot != SkillPanel::Pitching
               ? RatioOf(slot->SkillData().durability, slot->SkillData().durability_max)
               : 0;
  };
  const auto best = std::ranges::max_element(slots, {}, sharpness);
  if (best == slots.end() || sharpness(*best) <= 0) return destroy();

  const Ref<SceneObject> slot = (*best)->Owner();
  Hud::SetPosition(cloneObject(Part("DragAnim"), fmt::format("arrow_{}", best - slots.begin())), slot->LocalPosition());
  if (Owner()->Parent() == slot->Parent()) return;
  Owner()->SetParent(slot->Parent(), false);
  Owner()->SetLayer(slot->Parent()->Layer(), true);
  Owner()->SetLocalPosition({0, 70, 0});
  Owner()->SetLocalScale(Vec3(1));
}

void UICueSwitchWeapon::Update() {
  if (!SkillPanel::Pitching || SkillPanel::Pitching->SkillData().durability > 0) destroy();
}

}  // namespace Tolvane
