#include "features/growth/development/VGUBackground.h"

#include "config/ManagerCsv.h"
#include "engine/base/Random.h"
#include "engine/ui/Widget.h"
#include "features/growth/development/DevelopmentViews.h"
#include "features/growth/development/VGUMain.h"
#include "features/growth/development/VGUPhoto.h"
#include "features/growth/reveals/ServantGiftCloth.h"
#include "model/GameState.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr Color kLit{1, 1, 1, 1};

engine::Random& Chance() { return engine::Random::Shared(); }

}  // namespace

// The lights

void VGUBgBox::Awake() {
  positionTemp = Owner()->LocalPosition();
  widget->SetAlpha(Chance().Float(0.1f, 0.3f));
  const int first = Chance().Int(1, 20), interval = Chance().Int(2, 30);
  CallEvery("LightFlash", static_cast<float>(first), static_cast<float>(interval));
}

void VGUBgBox::Update() {
  constexpr float kOut = -900;
  const Vec3 now = Owner()->LocalPosition();
  if (now.x < kOut) MoveTo({Chance().Int(900, 1100), now.y, now.z}, positionTemp);
}

void VGUBgBox::MoveTo(Vec3 start, Vec3 end) {
  tweenPosition->from = start;
  tweenPosition->to = end;
  tweenPosition->duration = Chance().Float(0.3f, 0.8f);
  tweenPosition->delay = Chance().Float(0, 0.3f);
  tweenPosition->ResetToBeginning();
  tweenPosition->PlayForward();
  CallLater("LightFlash", Chance().Float(0, 0.5f));
}

void VGUBgBox::Play() {
  const Vec3 away{2000, 0, 0};
  if (Owner()->LocalPosition() == positionTemp) MoveTo(positionTemp, positionTemp - away);
}

void VGUBgBox::LightFlash() {
  lightTweenAlpha->ResetToBeginning();
  lightTweenAlpha->PlayForward();
}

void VGUBgBox::SetColor(Color from, Color to) {
  lightTweenColor->from = from;
  lightTweenColor->to = to;
}

void VGUBgBox::Describe(engine::TypeInfo<VGUBgBox>& type) {
  FIELDS(lightTweenAlpha, tweenPosition, widget);
  OPTIONALS(lightTweenColor);
  METHODS(LightFlash);
}

void VGUBgBoxContainer::Play() {
  if (bgBoxArray_.empty()) bgBoxArray_ = Owner()->GetAllInChildren<VGUBgBox>(true);
  for (const Ref<VGUBgBox>& box : bgBoxArray_) {
    if (box) box->Play();
  }
}

void VGUBgBoxContainer::Describe(engine::TypeInfo<VGUBgBoxContainer>& type) { METHODS(Play); }

// The isle

void VGUBgContainer::Awake() {
  current = this;
  UIPanelSingle::Awake();
}

void VGUBgContainer::OpenChild(const std::string& childName) {
  this->childName = childName;
  if (childName == VGUMain::kMain)
    stand->PlayForward();
  else
    stand->PlayReverse();
  UpdatePanel();
}

void VGUBgContainer::UpdatePanel() {
  if (!VGUMain::current) return;
  const SingleServantViewModel& servant = VGUMain::current->servantDevelopMainInfoView->Model();
  servantCardID = servant.ServantCardID;
  servantTableData = GameTables().GetServant(servantCardID);
  if (!servantTableData) return;
  const auto photo =
      watchmenPhotoContainer->Switch(servantCardID, std::make_shared<UIDataBase>(servantCardID)).As<VGUPhoto>();
  if (photo) {
    photo->UpdatePanel();  // the outfit may have changed
    photo->SetColor(childName == VGUMain::kMain ? kLit : besideParts);
  }
  if (servantGiftCloth)
    servantGiftCloth->SetData(std::make_shared<ServantGiftClothData>(servantCardID, servant.CurrentImange));
}

void VGUBgContainer::Describe(engine::TypeInfo<VGUBgContainer>& type) {
  FIELDS(bgBoxContainer, watchmenPhotoContainer, stand, besideParts);
  OPTIONALS(servantGiftCloth);
}

}  // namespace Tolvane::Mirel::View::Panel
