#include "battle/hud/status/UIBattleHeadNPC.h"

#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/units/Entity.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"

namespace Tolvane {
namespace {

using engine::Sprite;
using engine::TweenPosition;
using Mirel::Level::BattleQuestManager;

constexpr const char* kStrip = "TopLeft/offset";
constexpr const char* kIconTemplate = "TopLeft/offset/icon";
constexpr float kIconDistance = 70;
constexpr float kSlideSeconds = 0.3f;

}  // namespace

// One icon

UIBattleHeadNPC::UIBattleHeadNPCData::UIBattleHeadNPCData(Ref<SceneObject> icon, Ref<Entity> unit)
    : _entity(unit),
      view(icon),
      _viewHPScroll(Hud::Child<Sprite>(icon, "scroll")),
      _viewDeath(icon->FindChild("iconDeath")),
      _isSummon(unit->Master() && unit->Master()->IsHero()) {
  const bool isProtected = BattleQuestManager::GetInstance().GetEnityLogicType(unit) ==
                           BattleQuestManager::QuestEntityType::NPC_FOR_PROTECTION;
  Hud::Show(icon->FindChild("iconDef"), isProtected);
  Hud::SetSpriteName(Hud::Child<Sprite>(icon, "iconBg"), isProtected ? "Frame_Npc_Vip" : "Frame_Npc_Normal");
  Hud::SetMobPortrait(Hud::Child<Sprite>(icon, "icon"), unit->GetID());
  Hud::SetText(Hud::Child<engine::Label>(icon, "labelName"), BattleQuestManager::GetMonsterUIName(unit->GetID()));
}

bool UIBattleHeadNPC::UIBattleHeadNPCData::eventUpdate() const {
  const bool isAlive = _entity && !_entity->isDead();
  if (_viewHPScroll) _viewHPScroll->SetFillAmount(isAlive ? _entity->GetHPRate() : 0);
  Hud::Show(_viewDeath, !isAlive);
  return isAlive || !_isSummon;
}

void UIBattleHeadNPC::UIBattleHeadNPCData::Leave() const {
  constexpr Vec3 kDrop{0, -200, 0};
  engine::TweenAlpha::Begin(view, kSlideSeconds, 0);
  TweenPosition::Begin(view, kSlideSeconds, view->LocalPosition() + kDrop);
  engine::Destroy(view, kSlideSeconds);
}

// The strip

void UIBattleHeadNPC::Start() {
  HudWindow::Start();
  Hud::Show(Part(kIconTemplate), false);
  panel_ = Owner()->Get<engine::Panel>();
  Update();
}

void UIBattleHeadNPC::Update() {
  std::erase_if(data_, [](const UIBattleHeadNPCData& icon) {
    if (icon.eventUpdate()) return false;
    icon.Leave();
    return true;
  });
  if (panel_) panel_->SetAlpha(data_.empty() ? 0 : 1);
}

void UIBattleHeadNPC::addData(Ref<Entity> sEntity) {
  constexpr float kWaitingX = -500;
  if (!sEntity || std::ranges::count(data_, sEntity, &UIBattleHeadNPCData::_entity) > 0) return;  // it has revived
  const Ref<SceneObject> icon = cloneObject(Part(kIconTemplate), "icon_" + sEntity->Owner()->Name());
  if (!icon) return;
  icon->SetLocalPosition({isShow_ ? -kIconDistance * static_cast<float>(data_.size()) : kWaitingX, 0, 0});
  data_.emplace_back(icon, sEntity);
  if (isShow_) SlideStrip();
}

void UIBattleHeadNPC::clearData() {
  for (const UIBattleHeadNPCData& icon : std::exchange(data_, {})) icon.Leave();
}

void UIBattleHeadNPC::btnShow() {
  constexpr float kIconSeconds = 0.46f;
  constexpr float kFoldedX = -100;
  if (const auto slide = Part<TweenPosition>(kStrip); slide && slide->Enabled()) return;
  isShow_ = !isShow_;
  engine::TweenRotation::Begin(Part("TopLeft/btnShow"), kSlideSeconds, {0, isShow_ ? 180 : 0, 0});
  for (float x = isShow_ ? 0 : kFoldedX; const UIBattleHeadNPCData& icon : data_) {
    TweenPosition::Begin(icon.view, kIconSeconds, {x, 0, 0});
    x -= kIconDistance;
  }
  SlideStrip();
}

void UIBattleHeadNPC::SlideStrip() {
  constexpr float kMargin = 30, kStripY = -150;
  const float x = isShow_ ? kIconDistance * static_cast<float>(data_.size()) + kMargin : 0;
  TweenPosition::Begin(Part(kStrip), kSlideSeconds, {x, kStripY, 0});
}

void UIBattleHeadNPC::Describe(engine::TypeInfo<UIBattleHeadNPC>& type) { METHODS(btnShow); }

}  // namespace Tolvane
