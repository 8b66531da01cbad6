// The lines of the chat window.
#pragma once

#include <deque>
#include <string>

#include "features/chat/ServerDataChatMngr.h"

namespace Tolvane {

// One line. Its height follows the text, so the next one has to be placed below it.
class UIChatItem {
 public:
  using Line = ServerDataChatMngr::Line;

  UIChatItem(Ref<SceneObject> view, Line data);
  void DrawViewTime(const UIChatItem* previous);  // after a pause the line tells its time, and moves down for that

  const Ref<SceneObject>& view() const { return view_; }
  float height() const { return height_; }
  const Line& data() const { return data_; }

 private:
  void DrawInfo();
  void DrawSender();

  Line data_;
  Ref<SceneObject> view_;
  float height_ = 0;
};

// A tab: a column of the newest 80 lines.
class UIChatItemList {
 public:
  UIChatItemList(Ref<SceneObject> viewCenter, Ref<SceneObject> button);

  void AddItem(Ref<SceneObject> source, const UIChatItem::Line& line);  // as a copy of `source`
  void Show(bool shown = true);
  void Hide() { Show(false); }

  size_t Count() const { return listItem_.size(); }
  const UIChatItem* GetItem(const std::string& sID) const;  // or null
  const Ref<SceneObject>& button() const { return button_; }

 private:
  std::deque<UIChatItem> listItem_;  // oldest first
  Ref<SceneObject> viewCenter_, button_;
};

}  // namespace Tolvane
