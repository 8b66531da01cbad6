// The login screen's list of zones.
#pragma once

#include "features/login/RegAndLoginSubView.h"

namespace Tolvane::Mirel::Data::Entity {
struct SvrZone;
}

namespace Tolvane::Mirel::View::Panel {

class SelectServerView : public RegAndLoginSubView {
 public:
  void Show() override;  // lists the zones of the last sign-in, in its order
  void AssignUIEvent() override;
  void DestroyItem();
  void OnClickBgBtn();
  Function BackAction() override { return {this, &SelectServerView::OnClickBgBtn}; }

  Ref<engine::Grid> Grid;
  Ref<ButtonEx> BgBtn;

  static void Describe(engine::TypeInfo<SelectServerView>& type);
};

class SelectServerZoneItem : public RegAndLoginSubView {
 public:
  void AssignUIEvent() override;
  void SetZoneStatus(const Data::Entity::SvrZone& sz);
  void ShowRoleIcon();
  void SetSelectState(int state);
  void ReturnBack2PrevView() override;  // chooses the zone; a full one takes no new roles

  Ref<engine::Label> ZoneName, StateText;
  Ref<SceneObject> ZoneState, RoleIcon;
  Ref<ButtonEx> ZoneBtn;
  Ref<engine::Sprite> BG;
  std::string zid;

  static void Describe(engine::TypeInfo<SelectServerZoneItem>& type);

 private:
  std::string zoneState_;
  bool haveRole_ = false;
};

}  // namespace Tolvane::Mirel::View::Panel
