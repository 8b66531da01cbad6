// The rune panels of the growth screens. Runes have no screen yet: most controls do nothing, and the lists hold
// samples.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
class RuneInfoDetail;
}  // namespace Tolvane

namespace Tolvane::Mirel::Data::Entity {
struct ServantRuneSlot;
}

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;
class UIPanelSingleContainer;
struct AttributeItemData;

// Cells

struct RuneIconData : UIDataBase {
  RuneIconData(int64_t id, int64_t type) : UIDataBase(id), type(type) {}

  std::string icon;
  int color = 0;  // one of RuneColors
  int64_t type;
};
using RuneIconDataPtr = std::shared_ptr<RuneIconData>;

class RuneIcon : public UIPanelSingle {
 public:
  // Their names are those of the frames.
  enum RuneColors {
    Rune_Red,
    Rune_Orange,
    Rune_Yellow,
    Rune_Green,
    Rune_Cyan,
    Rune_Blue,
    Rune_Warm,
    Rune_Cool,
    Rune_General
  };

  void UpdatePanel() override;
  void OnClick() { OnClickEvent(Ref<RuneIcon>(this)); }

  Ref<engine::Sprite> icon, color;
  RuneIconDataPtr m_RuneIconData;
  Delegate<void(Ref<RuneIcon>)> OnClickEvent;

  static void Describe(engine::TypeInfo<RuneIcon>& type);
};

struct RuneItemData : UIDataBase {
  RuneItemData(int64_t id, int64_t type, bool isLock);

  bool isLock;
  int64_t type;
  int value;  // a sample
  RuneIconDataPtr icon;
};

class RuneItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void OnClick() { OnClickEvent(Ref<RuneItem>(this)); }

  Ref<engine::Label> valueLabel;
  Ref<SceneObject> lockIcon;
  Ref<RuneIcon> icon;
  std::shared_ptr<RuneItemData> runeItemData;
  Delegate<void(Ref<RuneItem>)> OnClickEvent;

  static void Describe(engine::TypeInfo<RuneItem>& type);
};

struct SlotsItemData : UIDataBase {
  SlotsItemData(int64_t id, RuneIconDataPtr runeIconData) : UIDataBase(id), runeIconData(std::move(runeIconData)) {}

  bool canUse = false;
  RuneIconDataPtr runeIconData;
};

class SlotsItem : public UIPanelSingle {
 public:
  using Clicked = Delegate<void(Ref<SlotsItem>)>;
  static std::vector<std::shared_ptr<SlotsItemData>> Samples();  // nine
  static void FillWithSamples(UIPanelSingleContainer& list, const Clicked& onClick);

  void UpdatePanel() override;
  virtual void OnClick() { OnClickEvent(Ref<SlotsItem>(this)); }

  Ref<RuneIcon> runeIcon;
  Ref<SceneObject> lightIcon;
  std::shared_ptr<SlotsItemData> m_SlotsItemData;
  Clicked OnClickEvent;

  static void Describe(engine::TypeInfo<SlotsItem>& type);
};

class ARPSlotsItem : public SlotsItem {
 public:
  bool Select() const { return isSelect_; }
  void SetSelect(bool select);
  void OnClick() override {}

  Ref<SceneObject> selectLight;

  static void Describe(engine::TypeInfo<ARPSlotsItem>& type);

 private:
  bool isSelect_ = false;
};

struct ARPRuneIconData : UIDataBase {
  ARPRuneIconData(int64_t, bool isLock, int exp, RuneIconDataPtr rune)
      : rune(std::move(rune)), isLock(isLock), exp(exp) {}

  RuneIconDataPtr rune;
  bool isLock;
  int exp;
};

class ARPRuneIcon : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Label> expLabel;
  Ref<SceneObject> lockMask;
  Ref<RuneIcon> rune;
  std::shared_ptr<ARPRuneIconData> m_ARPRuneIconData;

  static void Describe(engine::TypeInfo<ARPRuneIcon>& type);
};

struct ARPRuneDetailData : UIDataBase {
  ARPRuneDetailData(int64_t id, int64_t runeType, int level) : UIDataBase(id), runeType(runeType), level(level) {}

  int64_t runeType;
  RuneIconDataPtr rune;
  std::string name;
  int level;
  std::vector<std::shared_ptr<AttributeItemData>> attributeItemDatas;
};

class ARPRuneDetail : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<RuneIcon> runeIcon;
  Ref<engine::Label> nameLabel;
  Ref<UIPanelSingleContainer> attributesContainer;
  std::shared_ptr<ARPRuneDetailData> m_ARPRuneDetailData;

  static void Describe(engine::TypeInfo<ARPRuneDetail>& type);
};

struct RuneSuitItemData : UIDataBase {
  RuneSuitItemData(int64_t id, int count, std::string icon) : UIDataBase(id), count(count), icon(std::move(icon)) {}

  int count;
  std::string icon;
};

class RuneSuitItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Sprite> icon;
  Ref<engine::Label> countLabel;
  std::shared_ptr<RuneSuitItemData> m_RuneSuitItemData;

  static void Describe(engine::TypeInfo<RuneSuitItem>& type);
};

// Panels

class AdornRunePanel : public UIPanelSingle {
 public:
  static inline Ref<AdornRunePanel> current;

  void OpenPanel(UIDataPtr) override { UIPanelSingle::OpenPanel(nullptr); }
  void UpdatePanel() override;
  void BindView();
  void OnRuneClick(Ref<RuneItem> cell) { SelectRune(cell->id); }
  void SelectRune(int64_t id);  // 0 for none
  void OnSlotsItemClick(Ref<SlotsItem> cell) { SelectSlot(static_cast<int>(cell->id)); }
  void SelectSlot(int index);  // from 1 to 9; any other for none

  Ref<ButtonEx> selectIntensifyButton, selectEquipButton, adornIntensifyButton, adornDischargeButton, backButton;
  Ref<ARPRuneDetail> selectRuneDetail, adornRuneDetail;
  Ref<engine::Sprite> selectRune, selectSlot;  // marks
  Ref<UIPanelSingleContainer> runesContainer, equipWithRunesContainer;
  int64_t selectSuitId = 0, selectRuneId = 0;
  std::vector<int64_t> suitsList;
  std::vector<std::shared_ptr<SlotsItemData>> equipWithRunesDataList;
  std::vector<std::shared_ptr<RuneItemData>> runesDataList;

  void Awake() override;
  static void Describe(engine::TypeInfo<AdornRunePanel>& type);
};

class RuneDevPanel : public UIPanelSingle {
 public:
  void OpenChildPart(const std::string& childName);  // "Intensify", "Enchantment" or "qualitativeChange"

  Ref<LoadUIPanelSingle> intensifyPanelLoader, enchantmentPanelLoader, qualitativeChangePanelLoader;
  Ref<ButtonEx> intensifyButton, enchantmentButton, qualitativeChangeButton;
  std::array<Ref<LoadUIPanelSingle>, 3> loaders;  // in this order

  void Awake() override;
  static void Describe(engine::TypeInfo<RuneDevPanel>& type);
};

class RuneIntensifyPanel : public UIPanelSingle {};
class RuneEnchantmentPanel : public UIPanelSingle {};
class RuneQualitativeChangePanel : public UIPanelSingle {};

struct RuneEnchantmentSuccessfulPanelData : UIDataBase {};

class RuneEnchantmentSuccessfulPanel : public UIPanelSingle {
 public:
  Ref<ARPRuneDetail> prev, current;
  Ref<ButtonEx> closeButton, saveButton, redoButton;

  static void Describe(engine::TypeInfo<RuneEnchantmentSuccessfulPanel>& type);
};

// A rune with its two buttons
class RuneInfo : public engine::Component {
 public:
  void ShowInfo(const Data::Entity::ServantRuneSlot& slot);

  Ref<ButtonEx> advanceBtn, changeBtn;
  Ref<engine::Label> title;
  int64_t runeID = 0;
  Ref<RuneInfoDetail> detail;  // made on first use

  void Awake() override;
  static void Describe(engine::TypeInfo<RuneInfo>& type);
};

// The runes of one servant
class RunePanelControl : public engine::Component {
 public:
  void InitUI(int64_t sid);
  void SelectRuneBtn(int index);
  void Mount() {}
  void Unload() {}

  Ref<engine::Label> titleName;
  std::vector<Ref<ButtonEx>> runeBtn;
  std::vector<Data::Entity::ServantRuneSlot> infos;
  Ref<RuneInfo> infoPanel;
  Ref<ButtonEx> mountBtn, unloadBtn;
  Ref<SceneObject> runeBtns;  // its children are the slots

  RunePanelControl();
  ~RunePanelControl() override;
  void Awake() override;
  static void Describe(engine::TypeInfo<RunePanelControl>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
