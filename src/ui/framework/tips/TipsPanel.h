// The small tip that stands beside an icon while a finger holds it, and the line shown while a model loads.
#pragma once

#include <string>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

// The record of a tip chooses the template that shows it.
struct TipsBaseData : UIDataBase {
  virtual std::string GetPrefabPath() const = 0;
};
using TipsDataPtr = std::shared_ptr<TipsBaseData>;

// The root of a tip's template; the kit's part "tip" has the children that it needs. The content hangs down from the
// origin, and the background grows with it.
class TipsBase : public engine::Component {
 public:
  static constexpr const char* CONTAINER = "Container";
  static constexpr const char* BG = "Container/Bg";

  virtual void OpenPanel(TipsDataPtr data, Ref<SceneObject> target);
  virtual void RePosition();  // above the target, and inside the enclosing panel
  void ResizeBg();
  virtual void ClosePanel() { Owner()->SetActive(false); }

  Vec2 offset{};  // from the target

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<TipsBase>& type);

 protected:
  TipsDataPtr data;
  Ref<SceneObject> target;
  Ref<SceneObject> container;
  Ref<engine::Sprite> bg;
  Ref<engine::Panel> panelRegion;
};

// Shows one tip at a time and closes it when the finger lifts.
//   if (auto tips = TipsPanel::GetInstance()) tips->OpenPanel(std::make_shared<GeneralTipsData>("Locked"), Owner());
class TipsPanel : public UIPanelSingle {
 public:
  static constexpr const char* GENERAL = "UI/Prefab/Tips/GeneralTips";
  static constexpr const char* SKILL = "UI/Prefab/Tips/SkillTips";
  static constexpr const char* RANK = "UI/Prefab/Tips/RankTips";
  static constexpr const char* MOB = "UI/Prefab/Tips/MobTips";
  static constexpr const char* RES = "UI/Prefab/Tips/ResTips/ResTips";
  static constexpr const char* Fashion = "UI/Prefab/Tips/ResTips/FashionTips";
  static constexpr const char* EQUIP = "UI/Prefab/Tips/ResTips/EquipTips";
  static constexpr const char* SERVANT_FAVOR = "UI/Prefab/Tips/ResTips/ServantFavorTips";
  static constexpr const char* ROLE_EXP = "UI/Prefab/Tips/ResTips/RoleExpTips";
  static constexpr const char* SERVANT = "UI/Prefab/Tips/ResTips/ServantTips";
  static constexpr const char* VIP_EXP = "UI/Prefab/Tips/ResTips/VipExpTips";
  static constexpr const char* WEAPON = "UI/Prefab/Tips/ResTips/WeaponTips";
  static constexpr const char* MONTH_CARD = "UI/Prefab/Tips/ResTips/MonthCardTips";
  static constexpr const char* WEAPON_AND_SERVANT = "UI/Prefab/Tips/ResTips/WeaponAndSvTips";

  static Ref<TipsPanel> GetInstance();  // created on first use in each scene; null without its template

  using UIPanelSingle::OpenPanel;
  void OpenPanel(TipsDataPtr data, Ref<SceneObject> target);
  void ClosePanel(Function callback) override;  // at once; ignores the callback
  void Close() { ClosePanel({}); }
  Function BackAction() override { return {this, &TipsPanel::Close}; }

  Ref<SceneObject> tipsContainer;
  Ref<ButtonEx> closeButton;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<TipsPanel>& type);

 private:
  Ref<TipsBase> LoadTip(const std::string& path);
  engine::Routine SetPanelAlphaDelay();
  engine::Routine ClosePanelDelay();

  static Ref<TipsPanel> current_;
};

// A tip of plain text.
struct GeneralTipsData : TipsBaseData {
  explicit GeneralTipsData(std::string text) : text(std::move(text)) {}
  std::string GetPrefabPath() const override { return TipsPanel::GENERAL; }

  std::string text;

  static void Describe(engine::TypeInfo<GeneralTipsData>& type);
};

class GeneralTips : public TipsBase {
 public:
  void OpenPanel(TipsDataPtr data, Ref<SceneObject> target) override;

  Ref<engine::Label> desc;

  static void Describe(engine::TypeInfo<GeneralTips>& type);
};

// Visible from GetInstance until ClosePanel, which destroys it.
class LoadingTipsPanel : public UIPanelSingle {
 public:
  static Ref<LoadingTipsPanel> GetInstance();

  using UIPanelSingle::OpenPanel;
  void OpenPanel();
  void ClosePanel(Function callback) override;

  Ref<engine::Label> tipsLabel;

  void Awake() override;
  static void Describe(engine::TypeInfo<LoadingTipsPanel>& type);

 private:
  static Ref<LoadingTipsPanel> current_;
};

}  // namespace Tolvane::Mirel::View::Panel
