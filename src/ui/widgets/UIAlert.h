// A window that asks the player something.
#pragma once

#include <string>
#include <vector>

#include "core/Function.h"
#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

class UIAlert : public GUtilUISuper {
 public:
  struct UIAlertInfo {  // one line
    int size = 0;       // of its letters
    std::string info;
    int spacing = 0;
  };
  void setDataFormat(std::string sTitle, std::vector<UIAlertInfo> sInfo) {
    title_ = std::move(sTitle);
    infoFormat_ = std::move(sInfo);
  }
  void setListener(Function sListenerYes, Function sListenerNo) {
    listenerYes_ = std::move(sListenerYes);
    listenerNo_ = std::move(sListenerNo);
  }
  // The captions of its buttons: an empty one hides the button. `sLockBackClick`: touches beside it do nothing.
  void setButton(bool sLockBackClick, std::string sYes, std::string sNo) {
    lockBackClick_ = sLockBackClick;
    yes_ = std::move(sYes);
    no_ = std::move(sNo);
  }

  void btnYes() { Answer(listenerYes_); }
  void btnNo() { Answer(listenerNo_); }

 private:
  void Answer(const Function& listener) {
    engine::Destroy(Owner());
    listener();
  }

  std::string title_, yes_, no_;
  std::vector<UIAlertInfo> infoFormat_;
  Function listenerYes_, listenerNo_;
  bool lockBackClick_ = false;
};

}  // namespace Tolvane
