// A servant's gift outfit, which fills the screen: its backdrop, and the animated figure on top.
#pragma once

#include <string>
#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class UIMixWidget;

// Its id is the servant's.
struct ServantGiftClothData : UIDataBase {
  ServantGiftClothData(int64_t servant, int serial) : UIDataBase(servant), serial(serial) {}

  int serial;  // of the outfit; the first one is the servant's own and shows nothing here
};

// A panel draws the outfit of its record:
//   giftCloth->SetData(std::make_shared<ServantGiftClothData>(servantID, serial));
class ServantGiftCloth : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::TextureWidget> image;  // always empty, since the figure is animated
  Ref<engine::TextureWidget> bg;
  Ref<UIMixWidget> dynamicImage;  // holds the figure

  Vec2 bgCenter{};          // of the backdrop, on a screen of 1334 x 750
  std::string svImagePath;  // of the outfit that is shown

  void OnDisable() override;
  static void Describe(engine::TypeInfo<ServantGiftCloth>& type);

 private:
  bool IsDrawn() const;
  void PlaceBackdrop();
  void ShowFigure(int serial);
};

// Where the middle of a servant's backdrops lies, if it is not the picture's own.
struct ServantGiftClothCFG {
  int64_t servantID = 0;
  Vec2 bgCenter{};
  Vec2 imageCenter{};

  static void Describe(engine::TypeInfo<ServantGiftClothCFG>& type);
};

// On a template of its own.
class ServantGiftClothCfgPack : public engine::Component {
 public:
  std::vector<ServantGiftClothCFG> cfgList;

  static void Describe(engine::TypeInfo<ServantGiftClothCfgPack>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
