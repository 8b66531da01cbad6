#include "features/lobby/WheelMenu.h"

#include "assets/AssetsManager.h"
#include "engine/app/App.h"
#include "engine/physics/Collider.h"
#include "engine/ui/EventListener.h"
#include "features/lobby/MainBtn.h"
#include "ui/widgets/HalfColorUISprite.h"
#include "ui/widgets/touch/ScrollViewBaseOnOffset.h"

namespace Tolvane {
namespace {

constexpr float kWheelCrowding = 0.38216284f;  // for each radian from the offset
constexpr float kWheelShrinking = 0.825f;
constexpr Vec3 kTouchSize{100, 100, 0};

Ref<SceneObject> AddNamedChild(Ref<SceneObject> parent, const char* name) {
  const Ref<SceneObject> child = engine::AddChild(parent);
  child->SetName(name);
  return child;
}

}  // namespace

void Grid::createBtn(int index) {
  const Ref<SceneObject> object = AddNamedChild(AddNamedChild(Owner(), "buttonContainer"), btnNames.at(index));
  const Ref<HalfColorUISprite> sprite = AddNamedChild(object, "bg")->Add<HalfColorUISprite>();
  sprite->SetSheet(AssetsManager::mainAtlas());
  sprite->SetSpriteName(btnNames[index]);
  sprite->FitPicture();

  const Ref<MainBtn> button = object->Add<MainBtn>();
  button->tweenTarget = sprite->Owner();
  button->holdable = false;
  button->background = sprite;
  btnList_.push_back(button);
  engine::EventListener::Get(object)->onClick += {this, &Grid::btnClicked};
  object->Add<engine::BoxCollider>()->SetSize(kTouchSize);
  object->Add<UIDragScrollViewBaseOnOffset>()->scrollView = Owner()->Get<ScrollViewBaseOnOffset>();
}

void Grid::btnClicked(Ref<SceneObject> go) {
  const auto clicked = std::ranges::find(btnList_, go->Get<MainBtn>());
  if (clicked == btnList_.end()) return;
  const int index = static_cast<int>(clicked - btnList_.begin());
  if (index == chosenIndex()) {
    autoMoveComplete();
    return;
  }
  setTarget(index);
  onFinished = {this, &Grid::autoMoveComplete};
}

void Grid::autoMoveComplete() {
  if (chosenIndex() < std::ssize(btnList_) && btnList_[chosenIndex()]->Owner()->Name() == EXIT) engine::App::Quit();
}

float Grid::getCurrRad(float rad) { return rad * (1 - kWheelCrowding * std::abs(rad)); }

float Grid::getCurrScale(float rad) { return 1 - kWheelShrinking * std::abs(rad); }

void Grid::move(Vec3 vec) { SetOffset(offset() + std::atan2(vec.y, nPANEL_RADIUS)); }

void Grid::refreshChildAt(int index) {
  const float angle = getCurrRad(DistanceTo(index));
  children[index]->SetLocalPosition({nCENTER_X - nPANEL_RADIUS * std::cos(angle), nPANEL_RADIUS * std::sin(angle), 0});
  children[index]->SetLocalScale(Vec3(getCurrScale(DistanceTo(index))));
}

void Grid::Awake() {
  for (int i = 0; i < std::ssize(btnNames); ++i) createBtn(i);
  reset();
  moverate = 0.05f;
  moverate2 = 0.002f;
}

void Grid::Start() {
  GridBaseOnOffset::Start();
  SetOffset(nBUTTON_RADIUS);  // the second button is in front
}

}  // namespace Tolvane
