// Puts the emblem of a new guild together: a border, a ground and a sign, each in one of eight colours.
#pragma once

#include <array>

#include "features/guild/GuildWindow.h"

namespace Tolvane {

class GuildImg;
class GuildImgColor;
class ImgIconPrefab;

// Every opening begins anew, with the first part of each kind in the first colour.
class SelectGuildImgControl : public GuildWindow {
 public:
  static inline Ref<SelectGuildImgControl> current;
  enum class Btns { frame, shading, img };
  struct Choice {
    std::string name;    // the part's picture
    int colorIndex = 0;  // 0 to 7
    int64_t ID() const;  // its row of the table Emblem; the first one with that picture
  };

  void OpenPanel(Mirel::View::Panel::UIDataPtr data) override;
  void ClosePanel(Function action) override;
  void TabBtnClick(Btns btn);
  void RandomBtnClick();
  const Choice& Chosen(Btns btn) const { return choices_[static_cast<size_t>(btn)]; }

  // By their cells and swatches, for the open tab
  void SelectPart(const std::string& name);
  void SelectColor(int index);

  Ref<ButtonEx> frameBtn, shadingBtn, imgBtn, randomBtn;
  Ref<SceneObject> grid;
  Ref<engine::ScrollView> scroll;
  std::vector<Ref<GuildImgColor>> colorItems;
  Ref<GuildImg> IconGo;     // the preview
  Ref<SceneObject> behind;  // hidden meanwhile

  void Awake() override;
  static void Describe(engine::TypeInfo<SelectGuildImgControl>& type);

 private:
  void SortParts();
  void ShowParts();
  void SetItemsUIColor();
  void DrawGuildIcon();
  engine::Routine Jump();
  Choice& Shown() { return choices_[static_cast<size_t>(currentBtn_)]; }

  Ref<SceneObject> item_;
  std::array<std::vector<std::string>, 3> names_;  // of the pictures, by tab
  std::array<Choice, 3> choices_;
  Btns currentBtn_ = Btns::frame;
  bool isRandom_ = true;  // the dice can be thrown
};

// A part in the list.
class ImgIconPrefab : public engine::Component {
 public:
  void SetItemInfo(SelectGuildImgControl::Btns _btn, const std::string& _name, Color tint, bool isSelected);

  Ref<engine::Sprite> img;             // a sign
  Ref<engine::TextureWidget> texture;  // a border or a ground
  Ref<ButtonEx> btn;
  Ref<SceneObject> selectIcon;
  std::string spriteName;

  void Awake() override;
  static void Describe(engine::TypeInfo<ImgIconPrefab>& type);
};

// A swatch.
class GuildImgColor : public engine::Component {
 public:
  void SetInfo(Color color, int _index, bool isSelected);

  Ref<engine::Sprite> swatch;
  Ref<ButtonEx> btn;
  Ref<SceneObject> selectBg;
  int index = 0;

  void Awake() override;
  static void Describe(engine::TypeInfo<GuildImgColor>& type);
};

}  // namespace Tolvane
