// The card of a chat line's sender, as he described himself when he sent it.
#pragma once

#include <string>
#include <vector>

#include "core/GUtilListener.h"
#include "features/chat/ServerDataChatMngr.h"
#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

// Its opener gives it the line, and what the player can do about the sender, in the frame in which it is shown.
class UIChatPlayerInfo : public GUtilUISuper {
 public:
  struct UIChatPlayerInfoButton {
    std::string name;
    FunctionListenerEvent eventHD;
    Value arg;  // the listener's eventArgs
  };

  ServerDataChatMngr::Line data;  // null: the card closes at once
  void AddButton(std::string sName, FunctionListenerEvent sEventHD, Value sArg);

  void btnMenu(const std::vector<std::string>& sArgs);  // the number of a button
  void close() { animClose(); }
  void animClose() override;
  Function BackAction() override { return {this, &UIChatPlayerInfo::close}; }

  void Start() override;
  static void Describe(engine::TypeInfo<UIChatPlayerInfo>& type);

 private:
  void initView();
  void DrawButtons();
  void DrawPlayer();
  void DrawGuild();
  void DrawCollection();
  Ref<SceneObject> Part(const std::string& path) const;  // of the body

  std::vector<UIChatPlayerInfoButton> listButton_;
  Ref<SceneObject> viewOffset_;  // the body
};

}  // namespace Tolvane
