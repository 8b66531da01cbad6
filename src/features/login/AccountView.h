// What the views with text fields share: those that sign in with the game's own accounts, register them and reset
// their passwords.
#pragma once

#include <memory>

#include "features/login/RegAndLoginSubView.h"

namespace Tolvane::Mirel::Data::NetIO {
class NetMsgBase;
}
namespace Tolvane::Mirel::View::Common {
class CustomInput;
}

namespace Tolvane::Mirel::View::Panel {

class AccountView : public RegAndLoginSubView {
 public:
  using Text = const std::string&;
  using Input = Ref<Common::CustomInput>;
  using Request = std::shared_ptr<Data::NetIO::NetMsgBase>;

  Function BackAction() override { return {this, &AccountView::ReturnBack2PrevView}; }

 protected:
  static void OnChange(std::initializer_list<Input> inputs, const Function& handler);
  static std::string Trimmed(const Input& input);
  // Buttons come alive by the length of the text as typed, blanks included.
  static int Length(const Input& input);
  static bool HasCode(const Input& input) { return Length(input) >= 4; }
  static bool HasPassword(const Input& input, int longest = 16);
  static bool IsPasswordLength(Text password, int longest = 16);

  // The login screen tells the player of an error or a time-out, and of a refusal unless that has a handler. Then he
  // may correct his entry and send it again.
  static void Send(const Request& request);
  static void SendSMS(Text number, Function onSuccess);

  // For sign-ins
  void FinishSignIn();                                        // remembers the account and goes on to the zone notices
  void FailCheckAccountStatus(Text errorcode, Text account);  // a safety problem calls for a new password
};

}  // namespace Tolvane::Mirel::View::Panel
