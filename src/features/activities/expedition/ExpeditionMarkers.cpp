#include "features/activities/expedition/ExpeditionMarkers.h"

#include "config/NeededRow.h"
#include "config/TypeCsvInstanceMobList.h"
#include "config/TypeCsvVictoryFailureConditions.h"
#include "engine/base/Random.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "features/activities/expedition/ExpeditionUI.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/SceneDecor.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

// In the city

void ExpPoint::Awake() {
  lightPillar = Child<engine::MeshRenderer>(Owner(), "LightPillar");
  if (!lightPillar) return;
  engine::Random& random = engine::Random::Shared();
  lightPillar->OwnMaterial()->SetOffset("_LightTex", {random.Unit(), random.Unit()});
}

void ExpPoint::Describe(engine::TypeInfo<ExpPoint>& type) { FIELDS(id); }

void ExpChestsPoint::Describe(engine::TypeInfo<ExpChestsPoint>& type) {
  FIELDS(index);
  OPTIONALS(chest);
}

void ExpRoad::Start() {
  const Ref<engine::MeshRenderer> renderer = Owner()->Get<engine::MeshRenderer>();
  mat_ = renderer ? renderer->OwnMaterial() : nullptr;
  tween_ = engine::Tween::Of<float>(0, maxSpeed, duration, {this, &ExpRoad::UpdateSpeed});
  tween_.By(animType).Loops(-1).Owner(this);
}

void ExpRoad::UpdateSpeed(float speed) {
  constexpr float kRepeats = 0.05f;  // in a frame, at a speed of 1
  static const engine::ShaderId kCar("_Car");
  offsetY_ = std::fmod(offsetY_ + speed * kRepeats, 1.f);  // the lights repeat
  if (mat_) mat_->SetOffset(kCar, {0, offsetY_});
}

void ExpRoad::Describe(engine::TypeInfo<ExpRoad>& type) { FIELDS(maxSpeed, duration, animType); }

// Level icons

void ExpGeneralLevelIcon::Awake() {
  indexLabel = Child<engine::Label>(general->Owner(), "Label_Index");
  typeIcon = Child<engine::Sprite>(general->Owner(), "Type");
  thumb = Child<engine::Sprite>(general->Owner(), "Thumb");
}

void ExpGeneralLevelIcon::SetID(int64_t level) {
  id = level;
  const auto* units = NeededRow(&ManagerCsv::GetInstanceMobList, id);
  const auto* goal = units ? NeededRow(&ManagerCsv::GetVictoryFailureConditions, units->instObjectiveType) : nullptr;
  SetSpriteName(thumb, "Empty");
  if (units) SetIcon(thumb, fmt::format("Map_Icon_{}", units->mapID));
  SetSpriteName(typeIcon, goal ? goal->condition_icon : "Empty");
}

void ExpGeneralLevelIcon::SetLevelState(LevelStates state) {
  levelState_ = state;
  Show(general, state == LevelStates::General);
  Show(lockWeight, state == LevelStates::Lock);
  Show(pass, state == LevelStates::Pass);
}

void ExpGeneralLevelIcon::SetLevelIndex(int number) { SetText(indexLabel, fmt::format("{:02}", number)); }

void ExpGeneralLevelIcon::OnChildClick() {
  if (ExpeditionUI::current) ExpeditionUI::current->OpenLevelDetail(id);
}

void ExpGeneralLevelIcon::Describe(engine::TypeInfo<ExpGeneralLevelIcon>& type) {
  FIELDS(general, lockWeight, pass, pointSync);
  METHODS(OnChildClick);
}

// Chests

void ExpChestsIcon::Awake() { pointSync = Owner()->Get<PositionSync>(); }

void ExpChestsIcon::OnClick() {
  if (ExpeditionUI::current) ExpeditionUI::current->OpenChestsPanel();
}

void ExpChestsIcon::Describe(engine::TypeInfo<ExpChestsIcon>& type) {
  type.Require<PositionSync>();
  OPTIONALS(spot);
  METHODS(OnClick);
}

void ExpeditionRewardsIcon::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<ExpeditionRewardsIconData>();
  if (!data) return;
  const int ahead = data->chestsIndex - data->currentChests;
  SetSpriteName(icon, ahead == 0  ? "Button_Gift_Receive"
                      : ahead < 0 ? "Button_Gift_Received"
                                  : "Button_Gift_Receiving");
}

void ExpeditionRewardsIcon::OpenChest() {
  const auto data = DataAs<ExpeditionRewardsIconData>();
  if (data && data->chestsIndex == data->currentChests) ExpeditionUI::current->OpenChestsPanel();
}

void ExpeditionRewardsIcon::Describe(engine::TypeInfo<ExpeditionRewardsIcon>& type) {
  FIELDS(icon);
  METHODS(OpenChest);
}

}  // namespace Tolvane::Mirel::View::Panel
