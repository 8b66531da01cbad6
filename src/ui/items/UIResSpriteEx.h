// The cell that draws any resource, its button, and its variant for loot lists.
#pragma once

#include "model/bag/UIRawResData.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane::Mirel::View::Panel {

class UIResSpriteEx;

// Shows the resource's tip while it is held. It has no pressed look and no long press.
class UIResButtonEx : public ButtonEx {
 public:
  Ref<UIResSpriteEx> parentSpriteEx;
  std::shared_ptr<UIRawResData> parentRawData;

  void OnPress(bool down) override;
};

// Finds its parts by their position in the template:
//   0 top:    the selection mark
//   1 middle: count, badge, icon, frame
//   2 bottom: the button
// A subclass sets its flags in InitConfig and writes its count in UpdatePanel.
class UIResSpriteEx : public UIPanelBase {
 public:
  enum class NumTextStyle {
    None,
    SimpleCount,  // "x5"
    GoodCount,    // "Stock x5"
    Consume,      // "3/5": chosen of held
    Compose,      // "3/5": held of needed, red while short
    Hide,
  };
  enum class NumPosStyle { None, InternalBottomRight, ExternalBottom };
  enum class ViewBlock { Top, Mid, Bot };
  enum class DepthPref { BeFront, BeBack };

  static constexpr Vec2 NumInternalBottomRight{64, -70};
  static constexpr Vec2 NumExternalBottom{0, -91};

  void SetData(UIDataPtr data) override;  // refuses a record that is no UIRawResData
  void Bind(UIDataPtr data) override;     // takes such a record as null
  void UpdatePanel() override;
  void LoadDefaultSetting();  // draws all but the count

  void SetNumLabelStyle(NumTextStyle txtStyle, NumPosStyle posStyle);
  void SetNumLabelTxt(int64_t baseNum);                   // for SimpleCount and GoodCount
  void SetNumLabelTxt(int64_t currNum, int64_t baseNum);  // for Consume and Compose
  static bool ShowNum(const UIRawResData& data);          // false for what the player owns only once

  void OnClickHandler();
  void OnSelected();
  void DeSelected();
  static void ClearSelected();  // hides the mark of currentSingleSelected, which stays the same cell

  static Ref<UIResSpriteEx> currentSingleSelected;  // the one chosen last in any list; each has a choice of its own

  std::shared_ptr<UIRawResData> resData;
  Ref<UIResButtonEx> mainItemBtnEx;
  Ref<SceneObject> topBlock;
  Ref<SceneObject> midBlock;
  Ref<SceneObject> botBlock;
  Ref<engine::Sprite> selectedSprite;
  Ref<engine::Sprite> superScriptSprite;
  Ref<engine::Sprite> iconSprite;
  Ref<engine::Sprite> iconFrameSprite;
  Ref<engine::Sprite> weaponRare;  // created for the first weapon
  Ref<engine::Label> numLabel;
  NumTextStyle currNumTextStyle = NumTextStyle::None;

  bool isShowTip = false;
  bool isAllowDragScrillView = false;  // dragging the cell scrolls the list around it
  bool isAllowSelected = false;
  bool hasClickAction = false;
  bool isAutoAjustNumFontSize = true;  // SetNumLabelStyle undoes the cell's scale for the count
  bool isMultiSelected = false;

  void Awake() override { SetUp(); }
  static void Describe(engine::TypeInfo<UIResSpriteEx>& type);

 protected:
  virtual void BindChildrenNode();
  virtual void InitConfig() {}
  virtual void ConfigBtnEx();
  virtual void DrawIcon();
  virtual void OnClickAction() {}

  // Runs once, at the latest with the first record: a cell below an inactive panel is drawn before it awakes.
  void SetUp();

  // For a subclass that needs its own kind of record. Logs an error and returns null if it was given another.
  template <class T>
  std::shared_ptr<T> RequiredData() const {
    auto data = DataAs<T>();
    if (mData && !data) LogWrongRecord();
    return data;
  }

 private:
  void LogWrongRecord() const;
  void DrawSuperScript();
  void DrawWeaponRare();
  void DrawFrame();
  void WireButton();

  bool isSetUp_ = false;
};

// The cell of loot lists: shows its count, and its tip while held.
class UILootItemSpriteEx : public UIResSpriteEx {
 public:
  using BtnClickDelegate = Delegate<void(int64_t id)>;

  void UpdatePanel() override;

  std::shared_ptr<UILootItemData> itemData;
  BtnClickDelegate action;  // runs only if hasClickAction is set as well

 protected:
  void InitConfig() override;
  void OnClickAction() override { action(id); }
};

}  // namespace Tolvane::Mirel::View::Panel
