// The login queue of a crowded zone.
#pragma once

#include <memory>
#include <optional>

#include "features/login/RegAndLoginSubView.h"

namespace Tolvane::Mirel::Data::NetIO {
class NetMsgBase;
}

namespace Tolvane::Mirel::View::Panel {

// Shows how many players are ahead, and repeats the role login until the server lets the player in.
class LineUpView : public RegAndLoginSubView {
 public:
  // The server queues a player by refusing with "A7|<number being served>|<the player's number>".
  static bool IsQueueError(const std::string& error) { return error.size() >= 3 && error.starts_with("A7"); }
  static std::optional<int> PlayersAhead(const std::string& error);  // nullopt if the numbers are missing or malformed

  void ShowLineUp(int playersAhead);
  void AssignUIEvent() override;
  void StartCountDownToResend();
  void CancelCountDownToResend();
  void ResendRoleLogin();
  void OnRoleLoginSucc();
  void OnRoleLoginFail(const std::string& error);
  void OnClickLineUpCancelBtn();  // also drops an attempt in flight
  Function BackAction() override { return {this, &LineUpView::OnClickLineUpCancelBtn}; }

  Ref<ButtonEx> LineUpCancelBtn;
  Ref<engine::Label> LineUpTitle, LineUpContent;

  static void Describe(engine::TypeInfo<LineUpView>& type);

 private:
  void ShowNumber();

  int waitNum_ = 0;
  std::shared_ptr<Data::NetIO::NetMsgBase> attempt_;
};

}  // namespace Tolvane::Mirel::View::Panel
