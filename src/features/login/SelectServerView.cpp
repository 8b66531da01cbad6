#include "features/login/SelectServerView.h"

#include "config/ManagerCsv.h"
#include "core/GlobalErrorCode.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/login/LoginFormal.h"
#include "model/GameState.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/ZoneRoleInfo.h"
#include "ui/framework/KitColors.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using Data::Entity::SvrZone;
using Data::Entity::ZoneRoleInfo;
using Data::NetIO::ProtocolConstant;

namespace {

enum class Access { Open, OldRolesOnly, Closed };

struct ZoneLook {
  int state;
  const char* label;  // a text key, or null
  Access access;
};
constexpr ZoneLook kZoneLooks[] = {{ProtocolConstant::SERVER_STATE_OEPN_NEW, "ServerStateNew", Access::Open},
                                   {ProtocolConstant::SERVER_STATE_OEPN_NORMAL, nullptr, Access::Open},
                                   {ProtocolConstant::SERVER_STATE_FLOODED, "ServerStateFlooded", Access::Open},
                                   {ProtocolConstant::SERVER_STATE_FULL, "ServerStateFull", Access::OldRolesOnly},
                                   {ProtocolConstant::SERVER_STATE_MAINTAIN, "ServerStateMaintain", Access::Closed},
                                   {ProtocolConstant::SERVER_STATE_OFFLINE, "ServerStateOffline", Access::Closed}};

const ZoneLook* LookOf(const std::string& status) {
  for (const ZoneLook& look : kZoneLooks) {
    if (std::to_string(look.state) == status) return &look;
  }
  return nullptr;
}

}  // namespace

// SelectServerView

void SelectServerView::Show() {
  RegAndLoginSubView::Show();
  DestroyItem();
  const ZoneRoleInfo& zones = ZoneRoleInfo::GetInstance();
  const SvrZone* current = zones.GetCurrZone();
  for (const auto& [zid, zone] : zones.GetServerZoneDict()) {
    const Ref<SceneObject> entry = AddEntry("UI/Prefab/SelectServer/SelectZoneItem", Grid->Owner());
    const Ref<SelectServerZoneItem> item = entry ? entry->Get<SelectServerZoneItem>() : nullptr;
    if (!item) continue;
    item->ZoneName->SetText(zone.name);
    item->zid = zid;
    item->SetZoneStatus(zone);
    if (!zones.GetExistedRoleIDOfZone(zid).empty()) item->ShowRoleIcon();
    if (current && current->zid == zid) item->SetSelectState(ProtocolConstant::SERVER_STATE_SELECT);
  }
  Grid->Reposition();
  Grid->RepositionNextUpdate();
}

void SelectServerView::AssignUIEvent() { BgBtn->onClick.Add({this, &SelectServerView::OnClickBgBtn}); }

void SelectServerView::DestroyItem() { RemoveEntries(Grid->Owner()); }

void SelectServerView::OnClickBgBtn() {
  ctrl->SwitchSubView(LoginSubView::selectServerView, LoginSubView::roleLoginView);
}

void SelectServerView::Describe(engine::TypeInfo<SelectServerView>& type) {
  FIELDS(Grid, BgBtn);
  METHODS(OnClickBgBtn);
}

// SelectServerZoneItem

void SelectServerZoneItem::AssignUIEvent() { ZoneBtn->onClick.Add({this, &SelectServerZoneItem::ReturnBack2PrevView}); }

void SelectServerZoneItem::SetZoneStatus(const SvrZone& sz) {
  zoneState_ = sz.status;
  const ZoneLook* look = LookOf(zoneState_);
  if (!look) return;
  if (look->label) {
    ZoneState->SetActive(true);
    StateText->SetText(GameTables().GetNameStatic(look->label));
  }
  BG->SetSpriteName(look->access == Access::Open ? "List_Server_Normal" : "List_Server_Close");
  if (look->access == Access::Open) return;
  ZoneName->SetTint(Kit::kMist);
  if (const auto collider = ZoneBtn->Owner()->Get<engine::Collider>())
    collider->SetEnabled(look->access != Access::Closed);
}

void SelectServerZoneItem::ShowRoleIcon() {
  RoleIcon->SetActive(true);
  haveRole_ = true;
}

void SelectServerZoneItem::SetSelectState(int state) {
  if (state == ProtocolConstant::SERVER_STATE_SELECT) BG->SetSpriteName("List_Server_Open");
}

void SelectServerZoneItem::ReturnBack2PrevView() {
  const ZoneLook* look = LookOf(zoneState_);
  if (look && look->access == Access::OldRolesOnly && !haveRole_)
    return ShowTipOf(GlobalErrorCode::CANNOT_CREATE_ROLE_TOO_MANY_USER);
  ZoneRoleInfo::GetInstance().SetSvrZone(zid);
  ctrl->SwitchSubView(LoginSubView::selectServerView, LoginSubView::roleLoginView);
}

void SelectServerZoneItem::Describe(engine::TypeInfo<SelectServerZoneItem>& type) {
  FIELDS(ZoneName, ZoneState, StateText, ZoneBtn, BG, RoleIcon);
}

}  // namespace Tolvane::Mirel::View::Panel
