// The growth screen's part "Property": the combat attributes of the shown servant, and its voice.
#pragma once

#include "features/growth/reveals/PropertyShowView.h"

namespace Tolvane {

class SingleServantPropertyView;
namespace Mirel::View::Panel {
struct SingleServantInfo;
struct SingleWeaponInfo;
class UIPanelSingleContainer;
}  // namespace Mirel::View::Panel

class PropertyController : public PropertyShowView {
 public:
  static inline Ref<PropertyController> current;

  void OpenPanel(Mirel::View::Panel::UIDataPtr data) override;  // on the attributes
  void OpenPropPanel() { OpenPage(true); }
  void OpenCvPanel() { OpenPage(false); }
  void UpdatePanel() override;

  Ref<engine::Label> text;             // describes the servant
  Ref<ButtonEx> propButton, cvButton;  // the tabs
  Ref<SceneObject> prop, cv;           // and their pages
  Ref<Mirel::View::Panel::UIPanelSingleContainer> soundItems;
  Ref<engine::Label> cvNameLabel;  // who lends the voice
  Ref<SingleServantPropertyView> user;
  std::shared_ptr<Mirel::View::Panel::SingleServantInfo> servantInfo;
  std::shared_ptr<Mirel::View::Panel::SingleWeaponInfo> weaponInfo;  // the selected one

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<PropertyController>& type);

 private:
  void OpenPage(bool isProp);
  void ShowVoice(int64_t servantID);
};

}  // namespace Tolvane
