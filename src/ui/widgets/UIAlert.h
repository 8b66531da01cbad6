// A window that asks the player something.
// Incomplete: has no back-key entry.
#pragma once

#include <string>
#include <vector>

#include "core/Function.h"
#include "core/UIAlertInfo.h"
#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

//   auto alert = GUtilUISuper::show<UIAlert>("UIAlert");
//   alert->setData("Quit", "Leave the battle?");
//   alert->setListener({this, &Pause::Quit}, {});
//   alert->setButton(false, "Yes", "No");
class UIAlert : public GUtilUISuper {
 public:
  using UIAlertInfo = Tolvane::UIAlertInfo;

  void setData(std::string sTitle, std::string sInfo);
  void setDataFormat(std::string sTitle, std::vector<UIAlertInfo> sInfo);
  void setListener(Function sListenerYes, Function sListenerNo);
  // The captions of its buttons: an empty one hides the button. `sLockBackClick`: touches beside it do nothing.
  void setButton(bool sLockBackClick, const std::string& sYes, const std::string& sNo);

  void btnYes() { Answer(listenerYes_); }
  void btnNo() { Answer(listenerNo_); }
  void back();  // beside the box

  void Start() override;
  static void Describe(engine::TypeInfo<UIAlert>& type);

 private:
  void Answer(const Function& listener);

  std::string title_;
  std::vector<UIAlertInfo> infoFormat_;
  Function listenerYes_, listenerNo_;
  bool lockBackClick_ = false;
};

}  // namespace Tolvane
