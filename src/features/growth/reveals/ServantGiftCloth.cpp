#include "features/growth/reveals/ServantGiftCloth.h"

#include "engine/input/Screen.h"
#include "engine/ui/TextureWidget.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/layers/UIMixWidget.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

constexpr const char* kCentres = "UI/Data/ServantGiftCloth/ServantGiftCloth";
constexpr Vec2 kReference{1334, 750};
constexpr Vec2 kMiddle{667, 375};

Vec2 CentreOf(int64_t servantID) {
  const Ref<SceneObject> source = AssetsManager::LoadResources(kCentres, AssetsType::UIPrefab);
  const Ref<ServantGiftClothCfgPack> pack = source ? source->Get<ServantGiftClothCfgPack>() : nullptr;
  if (!pack) return kMiddle;
  const auto own = std::ranges::find(pack->cfgList, servantID, &ServantGiftClothCFG::servantID);
  return own == pack->cfgList.end() ? kMiddle : own->bgCenter;
}

}  // namespace

void ServantGiftCloth::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto cloth = DataAs<ServantGiftClothData>();
  if (!cloth) return;
  std::string path = UITool::GetServantImagePath(id, cloth->serial, "");
  if (!svImagePath.empty() && svImagePath == path && IsDrawn()) return;
  svImagePath = std::move(path);
  bg->SetPicture(UITool::GetServantImageBg(id, cloth->serial));
  bgCenter = CentreOf(id);
  PlaceBackdrop();
  if (image) image->SetPicture(nullptr);
  ShowFigure(cloth->serial);
}

bool ServantGiftCloth::IsDrawn() const {
  return (image && image->Picture()) || dynamicImage->Owner()->ChildCount() > 0;
}

// Covers the screen. What is left over, at the sides or above and below, lets the centre move.
void ServantGiftCloth::PlaceBackdrop() {
  const float shape = static_cast<float>(engine::Screen::Width()) / static_cast<float>(engine::Screen::Height());
  constexpr float kShape = kReference.x / kReference.y;
  const bool isWider = shape > kShape;
  const Vec2 shift = bgCenter - kMiddle;
  Place(bg, isWider ? Vec2(0, shift.y) : Vec2(shift.x, 0));
  const Vec2 size = kReference * (isWider ? shape / kShape : kShape / shape);
  SetSize(bg, static_cast<int>(size.x), static_cast<int>(size.y));
}

void ServantGiftCloth::ShowFigure(int serial) {
  const Ref<SceneObject> holder = dynamicImage->Owner();
  Hide(holder);
  Show(holder);
  UITool::DestroyChildren(holder);
  const Ref<SceneObject> figure = UITool::GetServantDynamicImage(id, false, serial);
  if (!figure) return;
  engine::AddChild(holder, figure);
  dynamicImage->UpdateChildrenDepth(false);
}

void ServantGiftCloth::OnDisable() {
  svImagePath.clear();
  UIPanelSingle::OnDisable();
}

void ServantGiftCloth::Describe(engine::TypeInfo<ServantGiftCloth>& type) {
  OPTIONALS(image);
  FIELDS(bg, dynamicImage);
}

void ServantGiftClothCFG::Describe(engine::TypeInfo<ServantGiftClothCFG>& type) {
  FIELDS(servantID, bgCenter, imageCenter);
}

void ServantGiftClothCfgPack::Describe(engine::TypeInfo<ServantGiftClothCfgPack>& type) { FIELDS(cfgList); }

}  // namespace Tolvane::Mirel::View::Panel
