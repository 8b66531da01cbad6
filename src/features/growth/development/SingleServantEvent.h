// The hubs of the servant screens. Each keeps one summary and tells the open panels when it has been filled anew.
#pragma once

#include "engine/core/Services.h"
#include "features/growth/development/SingleServantInfo.h"

namespace Tolvane::Mirel::View::Panel {

// Panels listen while they are enabled, and redraw once at the end of the frame, however often a hub tells them:
//   SingleServantEvent::GetInstance().OnDataChange += {this, &VGUMain::UpdatePanelDelay};
class ServantHub {
 public:
  const std::shared_ptr<SingleServantInfo> servantInfo = std::make_shared<SingleServantInfo>();  // always the same one
  Signal<> OnDataChange;

  void TryInvoke() { OnDataChange.CallGuarded(); }  // after a change of the summary itself
};

// An owned servant, in its growth and weapon screens.
class SingleServantEvent : public ServantHub {
 public:
  static SingleServantEvent& GetInstance() { return engine::Services::Get<SingleServantEvent>(); }

  void Bind(SingleServantViewModel& servants, CurrentServantWeaponInfoViewModel& weapons);
  void Rebind();  // after each change of servant, weapon, outfit or spells; without the lobby it does nothing

  Ref<SingleServantViewModel> servantViewModel;  // of the last Bind
  Ref<CurrentServantWeaponInfoViewModel> weaponViewModel;
};

// A servant that the player does not own yet.
class ServantPreviewEvent : public ServantHub {
 public:
  static ServantPreviewEvent& GetInstance() { return engine::Services::Get<ServantPreviewEvent>(); }
  void Bind(int64_t svID);
};

// A servant on a card that was chosen elsewhere.
class ServantArchiveEvent : public ServantHub {
 public:
  static ServantArchiveEvent& GetInstance() { return engine::Services::Get<ServantArchiveEvent>(); }
  void Bind(int64_t svID);
};

}  // namespace Tolvane::Mirel::View::Panel
