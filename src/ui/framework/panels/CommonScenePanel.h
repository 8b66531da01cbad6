// The root base class of every panel: opens by activation, and closes by deactivation or destruction.
#pragma once

#include <string>
#include <vector>

#include "assets/AssetsManager.h"
#include "core/Function.h"
#include "model/UIDataBase.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class CommonScenePanel : public engine::Component {
 public:
  virtual void OpenPanel(UIDataPtr mData);
  virtual void ClosePanel(Function action);  // the base class does not run the action

  // What the back key does while the panel is open, such as `{this, &MailFilter::CloseNow}`. OpenPanel and ClosePanel
  // of the base classes push and withdraw it. By default a full screen goes back, and other panels ignore the key.
  virtual Function BackAction() { return {}; }

  virtual void AddConfigItem() {}   // fills btnList
  void InitConfigItemBeforeOpen();  // hides or disables those buttons as the tutorial asks

  // On a device that unloads on close, renames an instance of a temporary asset type, once, so that closing destroys it
  // and dispatches the listener event of its new name. Returns whether it did.
  static bool MarkForUnloading(SceneObject& instance, AssetsManager::AssetsType type);

  void Awake() override { AddConfigItem(); }
  static void Describe(engine::TypeInfo<CommonScenePanel>& type);

 protected:
  void TakeBackKey();   // pushes BackAction, unless it waits already
  void LeaveBackKey();  // for a panel that closes in a way of its own
  void HideOrDestroy();

  std::vector<Ref<ButtonEx>> btnList;
};

}  // namespace Tolvane::Mirel::View::Panel
