#include "features/chat/window/UIChatItem.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvHead.h"
#include "config/TypeCsvHeadBox.h"
#include "engine/ui/TextLayout.h"
#include "engine/ui/Toggle.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace ScreenTools;
using enum ServerDataChatMngr::ServerDataChatType;

namespace {

constexpr size_t kMostLines = 80;

// Heights of a line with one row of text; further rows add theirs.
constexpr float kOneRow = 22;
constexpr float kOther = 100, kOwn = 80, kAnnouncement = 50;
constexpr float kBubbleHeight = 40, kBubbleMargins = 44, kLeastBubble = 150;

constexpr int64_t kPause = 61;  // seconds
constexpr float kTimeRow = 40, kOwnTimeRow = 20;

}  // namespace

// A line

UIChatItem::UIChatItem(Ref<SceneObject> view, Line data) : _data(std::move(data)), _view(view) {
  DrawInfo();
  DrawSender();
}

// What players type is plain text; the other lines bring their own colours.
void UIChatItem::DrawInfo() {
  const auto label = Child<engine::Label>(_view, "labelInfo");
  label->SetMarkup(_data->type == System || _data->type == GuildLink);
  label->SetText(_data->info());
  const Vec2 size = label->PrintedSize();
  const float more = std::max(size.y - kOneRow, 0.0f);
  if (_data->type == System) {
    _height = kAnnouncement + more;
    return;
  }
  _height = (_data->isSelf ? kOwn : kOther) + more;
  const auto bubble = Child<engine::Widget>(_view, "viewPop");
  const float width = std::max(kLeastBubble, size.x + kBubbleMargins), height = kBubbleHeight + more;
  SetSize(bubble, engine::Truncate(std::ceil(width)), engine::Truncate(std::ceil(height)));
  label->SetWidth(engine::Truncate(std::ceil(size.x)) + 1);
  Place(label, {PositionOf(label).x, PositionOf(bubble).y - (height - size.y) / 2});
}

void UIChatItem::DrawSender() {
  constexpr float kLevelGap = 12;
  if (_data->isSelf || _data->type == System) return;
  const auto name = Child<engine::Label>(_view, "labelName"), level = Child<engine::Label>(_view, "labelLv");
  SetText(name, _data->name.empty() ? "UnName" : engine::TextLayout::Escape(_data->name));
  SetText(level, _data->lv > 0 ? fmt::format("Lv. {}", _data->lv) : "");
  Place(level, PositionOf(name) + Vec2(name->PrintedSize().x + kLevelGap, 0));
  if (const TypeCsvHead* head = GameTables().GetHead(_data->icon))
    SetIcon(Child<engine::Sprite>(_view, "viewIcon"), head->head);
  if (const TypeCsvHeadBox* frame = GameTables().GetHeadBox(_data->iconBack))
    SetIcon(Child<engine::Sprite>(_view, "viewIconBack"), frame->head_box);
}

void UIChatItem::DrawViewTime(const UIChatItem* previous) {
  const bool isAfterPause = !previous || previous->_data->timeSecond() - _data->timeSecond() >= kPause;
  SetText(Child<engine::Label>(_view, "labelTime"), isAfterPause ? _data->formatTime() : "");
  if (isAfterPause) Place(_view, PositionOf(_view) - Vec2(0, _data->isSelf ? kOwnTimeRow : kTimeRow));
}

// A tab

UIChatItemList::UIChatItemList(Ref<SceneObject> viewCenter, Ref<SceneObject> button)
    : _viewCenter(viewCenter), _button(button) {
  Hide();
}

void UIChatItemList::AddItem(Ref<SceneObject> source, const UIChatItem::Line& line) {
  const Ref<SceneObject> view = engine::Instantiate(source, _viewCenter);
  view->SetName("btnHead_" + line->id);
  view->SetActive(true);
  const UIChatItem* last = _listItem.empty() ? nullptr : &_listItem.back();
  Place(view, last ? PositionOf(last->view()) - Vec2(0, last->height()) : Vec2(0));
  UIChatItem item(view, line);
  item.DrawViewTime(last);
  _listItem.push_back(std::move(item));
  if (_listItem.size() <= kMostLines) return;
  engine::DestroyNow(_listItem.front().view());
  _listItem.pop_front();
}

void UIChatItemList::Show(bool shown) {
  ScreenTools::Show(_viewCenter, shown);
  if (shown) _button->Get<engine::Toggle>()->SetValue(true);
}

const UIChatItem* UIChatItemList::GetItem(const std::string& sID) const {
  const auto found = std::ranges::find(_listItem, sID, [](const UIChatItem& item) { return item.data()->id; });
  return found == _listItem.end() ? nullptr : &*found;
}

}  // namespace Tolvane
