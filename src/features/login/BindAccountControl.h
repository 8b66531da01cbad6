// Binds the account to a Japanese platform: the panel that starts that platform's login, and the request that follows.
#pragma once

#include "features/profile/SettingWindow.h"
#include "model/player/UserAccCacheMngr.h"
#include "net/requests/AccountRequests.h"

namespace Tolvane {

class ButtonEx;

// The login's result arrives at the lobby, which sends JPBindAccount if this panel has asked for it.
class BindAccountControl : public Mirel::View::Panel::SettingWindow {
 public:
  using UserLoginType = Mirel::Data::Entity::UserLoginType;

  // Returns true, once, if the player has just chosen that platform here.
  static bool TakeAskedPlatform(UserLoginType platform);

  void ClickJPBindFBBtn();
  void ClickJPBindTWBtn();
  void ClickJPBindGoogleBtn();
  void ClickJPBindGameCenterBtn();
  void ClosePanel(Function action) override;  // does not run the action

  Ref<ButtonEx> closePanelBtn, JPBindFBBtn, JPBindTWBtn, JPBindGoogleBtn, JPBindGameCenterBtn;
  Ref<SceneObject> gameCenterChoice;

  void Awake() override;
  static void Describe(engine::TypeInfo<BindAccountControl>& type);

 private:
  void AddEvent();

  static inline Ref<BindAccountControl> current_;
  UserLoginType asked_ = UserLoginType::unassign;
};

}  // namespace Tolvane

namespace Tolvane::Mirel::Data::NetIO {

class JPBindAccount : public ConfirmedRequest {
 public:
  JPBindAccount(const std::string& uid, const std::string& useraccount, std::string usertype);
  void AddArgumentsBeforeSend() override;

 private:
  void OnConfirmed() override;

  const std::string usertype_;
};

}  // namespace Tolvane::Mirel::Data::NetIO
