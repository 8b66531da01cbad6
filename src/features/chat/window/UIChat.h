// The lobby's chat: the newest line at the edge of the main screen, and a window with a tab for each channel.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "features/chat/ServerDataChatMngr.h"
#include "features/chat/window/UIChatItem.h"
#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

struct GUtilListenerEvent;

// A channel has a tab if it has a name, "ServerDataChatMngr.ServerDataChatType.World". While the window is closed, a
// new line is shown as a notice for 10 seconds, and then the button tells that there is something new.
class UIChat : public GUtilUISuper {
 public:
  using Channel = ServerDataChatMngr::ServerDataChatType;

  void ShowMain();  // the entry on the main screen
  void HideMain();

  // The controls, by their names
  void btnMsgView();
  void btnMsg() { btnMsgView(); }
  void btnClose() { HideChat(false); }
  void btnClose2() { btnClose(); }
  void btnType(const std::vector<std::string>& sArg);   // a channel's number
  void btnHead(const std::vector<std::string>& sArgs);  // a line's id, parted at its "_"
  void btnSend();
  void btnGuild();
  Function BackAction() override;

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<UIChat>& type);

 private:
  using Line = ServerDataChatMngr::Line;

  void initView();
  void AddTab(Channel type, const std::string& key);
  bool HasTab(Channel type) const { return chatTypeDic_.contains(type); }
  Ref<SceneObject> TemplateOf(const Line& line) const;
  void ShowTab(Channel type);
  void NoMsgCheck();

  void ShowChat();
  void HideChat(bool sIsInit);
  void HideChatTweenHD();

  void chatHD(const GUtilListenerEvent& sEvent);
  void btnMsgShow(const Line& sData);
  void btnMsgHideHD();
  void DrawBtnMsgView();

  bool IsAtEnd() const;
  void ScrollToEnd();

  void DrawSendButton();
  void btnGuildHD(const GUtilListenerEvent& sEvent);
  void btnHeadHDGuildJoin(const GUtilListenerEvent& sEvent);
  void btnHeadHDUnOpen(const GUtilListenerEvent& sEvent);

  // The entry
  Ref<SceneObject> btnMsg_, btnMsgView_;  // the notice and the button: one of them is shown
  Ref<engine::Label> btnMsgLabel_;
  Ref<SceneObject> viewBtnCloseBack_;  // all around the window
  std::string btnMsgHideHD_;           // the call that hides the notice

  // The window
  Ref<SceneObject> viewLeftOffset_, btnClose_;
  bool isShowChat_ = false;
  Ref<SceneObject> item_, itemSelf_, itemSys_;  // what lines are copied from
  Ref<engine::ScrollView> scrollView_;
  Ref<engine::ScrollBar> scrollVertical_;
  float viewHeight_ = 0;  // of the list, which depends on the screen's shape
  std::map<Channel, UIChatItemList> chatTypeDic_;
  Channel chatType_ = Channel::World;

  // Writing
  Ref<engine::TextInput> input_;
  Ref<ButtonEx> btnSend_, btnGuild_;
  Ref<engine::Label> btnSendLabel_;
  double timeTeampWorld_ = 0;  // when the last line went to the world
  int shownWait_ = 0;          // seconds on the send button; -1 while it offers to send
};

}  // namespace Tolvane
