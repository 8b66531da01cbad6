// The last view of the login screen: shows zone and account, and enters the game.
#pragma once

#include <map>
#include <memory>
#include <optional>

#include "features/login/RegAndLoginSubView.h"
#include "model/player/SvrZone.h"

namespace engine {
enum class HttpState;
}
namespace Tolvane {
class VersionComparator4Login;
}
namespace Tolvane::Mirel::Data::NetIO {
class NetMsgBase;
}

namespace Tolvane::Mirel::View::Panel {

// Entering checks the client's version and the zone's server, creates a role if the account has none there, and logs
// the role in. A crowded zone opens the queue. Whoever turns to something else meanwhile does not enter.
class RoleLoginView : public RegAndLoginSubView {
 public:
  using Text = const std::string&;

  void Show() override;
  void Hide() override;
  void AssignUIEvent() override;
  void ShowZone();  // the chosen one, else the last visited, else the newest
  void ShowAcc();
  void TryBindRID();

  void CheckBeforeEnterGame() { OnClickEnterGameBtn(); }
  void CheckNotifyNewUser() { OnClickEnterGameBtn(); }
  void OnClickEnterGameBtn();
  void CancelEnterGameCD();

  // A check that cannot be made never keeps the player out.
  void CheckVersion();
  void AfterLeBianCheck() { CheckVersion(); }
  void CheckVersionTimeOut();
  void FailCheckVersion() { FinishCheckVersion(0); }
  void FinishCheckVersion(int status);  // other than 0: the client is out of date
  void MsgGetVersionYesHD();

  void CheckServerBeforeNormalLogin();
  void CheckServerBeforeCreate();
  void AfrerCheckServerState() { StartRoleLogin(); }
  void ChechServerFail(Text error);
  void ChechServerTimeOut(engine::HttpState) { ChechServerFail(""); }

  void BeginRoleCreate();
  void OnRoleCreateSucc();
  void OnRoleCreateFail(Text text);
  void OnRoleCreateError(Text text) { OnRoleCreateFail(text); }

  void StartRoleLogin();
  void OnRoleLoginSucc();
  void OnRoleLoginFail(Text error);

  void OnClickSwitchZoneBtn();
  void OnClickSwitchAccBtn();
  void OnClickZoneNoticeBtn();
  void GetNoticeSuccessful();
  void GetNoticeFail(Text text);
  void GetNoticeTimeOutDelegate(engine::HttpState) { GetNoticeFail(""); }
  void OnClickJpBackBtn();

  Ref<ButtonEx> enterGameBtn, switchZoneBtn, zoneNoticeBtn, switchAccBtn, JpBackBtn;
  Ref<engine::Label> switchZoneLabel, switchAccLabel;
  Ref<SceneObject> SwitchText;  // a hint, shown when the newest zone is proposed
  Ref<SceneObject> waiting;     // shown while the version check is slow

  void StopEntering();

  static void Describe(engine::TypeInfo<RoleLoginView>& type);

 private:
  using Request = std::shared_ptr<Data::NetIO::NetMsgBase>;

  void StartVersionCheck();
  void EndVersionCheck();
  void ShowWaiting();
  void ShowOutdatedAlert();
  void CheckServer(Function onSuccess);
  void Send(const Request& request);
  void DropNotices();

  std::optional<Data::Entity::SvrZone> currUserZone_;
  bool isEnterGameCD_ = false;
  int retryCount_ = 0;                              // time-outs of the current version check
  std::shared_ptr<VersionComparator4Login> check_;  // under way
  Request request_;                                 // the last one on the way in
  Request notices_;                                 // the last one for the notices
  // For a role, by sign-in and zone. One without an answer may have made it: only the very same makes no second one.
  std::map<std::string, Request> creations_;
};

}  // namespace Tolvane::Mirel::View::Panel
