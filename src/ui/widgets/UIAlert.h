// The modal yes-or-no window of the battle, the loading screens and the network.
#pragma once

#include <string>
#include <vector>

#include "core/Function.h"
#include "core/UIAlertInfo.h"
#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

//   if (Ref<UIAlert> alert = GUtilUISuper::show<UIAlert>("UIAlert")) {
//     alert->setData("Quit", "Leave the battle?");
//     alert->setListener({this, &Pause::Quit}, {});
//     alert->setButton(false, "Yes", "No");
//   }
//
// Set it up in the frame in which it is shown. Showing it while it is open replaces the whole question.
class UIAlert : public GUtilUISuper {
 public:
  using UIAlertInfo = Tolvane::UIAlertInfo;

  void setData(std::string sTitle, std::string sInfo);
  void setDataFormat(std::string sTitle, std::vector<UIAlertInfo> sInfo);
  void setListener(Function sListenerYes, Function sListenerNo);
  // An empty caption hides its button. With `sLockBackClick`, taps beside the box do nothing.
  void setButton(bool sLockBackClick, const std::string& sYes, const std::string& sNo);

  void btnYes() { Answer(listenerYes_); }
  void btnNo() { Answer(listenerNo_); }  // also the back key
  void back();                           // a tap beside the box
  Function BackAction() override;

  void animShow() override;
  void animClose() override;

  void Start() override;
  void LateUpdate() override;
  static void Describe(engine::TypeInfo<UIAlert>& type);

 private:
  void OnShownAgain() override;
  Ref<SceneObject> Part(const std::string& path) const;
  void SetCaption(const char* button, const std::string& caption, const char* otherButton);
  void Present();
  float LayOutText();  // returns its height
  void GrowBox(float textHeight);
  bool MustBeConfirmed() const;  // yes is the only answer
  void Answer(Function listener);

  std::string title_;
  std::string info_;
  std::vector<UIAlertInfo> infoFormat_;  // in place of `info_`
  Function listenerYes_, listenerNo_;
  bool lockBackClick_ = false;
  bool isPresented_ = false;
};

}  // namespace Tolvane
