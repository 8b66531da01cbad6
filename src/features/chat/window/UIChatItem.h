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

  const Ref<SceneObject>& view() const { return _view; }
  float height() const { return _height; }
  const Line& data() const { return _data; }

 private:
  void DrawInfo();
  void DrawSender();

  Line _data;
  Ref<SceneObject> _view;
  float _height = 0;
};

// A tab: a column of the newest 80 lines.
class UIChatItemList {
 public:
  UIChatItemList(Ref<SceneObject> viewCenter, Ref<SceneObject> button);

  void AddItem(Ref<SceneObject> source, const UIChatItem::Line& line);  // as a copy of `source`
  void Show(bool shown = true);
  void Hide() { Show(false); }

  size_t Count() const { return _listItem.size(); }
  const UIChatItem* GetItem(const std::string& sID) const;  // or null
  const Ref<SceneObject>& button() const { return _button; }

 private:
  std::deque<UIChatItem> _listItem;  // oldest first
  Ref<SceneObject> _viewCenter, _button;
};

}  // namespace Tolvane
