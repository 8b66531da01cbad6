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

UIChatItem::UIChatItem(Ref<SceneObject> view, Line data) : data_(std::move(data)), view_(view) {
  DrawInfo();
  DrawSender();
}

// What players type is plain text; the other lines bring their own colours.
void UIChatItem::DrawInfo() {
  const auto label = Child<engine::Label>(view_, "labelInfo");
  label->SetMarkup(data_->type == System || data_->type == GuildLink);
  label->SetText(data_->info());
  const Vec2 size = label->PrintedSize();
  const float more = std::max(size.y - kOneRow, 0.0f);
  if (data_->type == System) {
    // The frame takes the text's height now, not with the next layout: the list scrolls to its end first.
    for (const auto& part : view_->GetAllInChildren<engine::Widget>()) part->UpdateAnchors();
    height_ = kAnnouncement + more;
    return;
  }
  height_ = (data_->isSelf ? kOwn : kOther) + more;
  const auto bubble = Child<engine::Widget>(view_, "viewPop");
  const float width = std::max(kLeastBubble, size.x + kBubbleMargins), height = kBubbleHeight + more;
  SetSize(bubble, engine::Truncate(std::ceil(width)), engine::Truncate(std::ceil(height)));
  label->SetWidth(engine::Truncate(std::ceil(size.x)) + 1);
  Place(label, {PositionOf(label).x, PositionOf(bubble).y - (height - size.y) / 2});
}

void UIChatItem::DrawSender() {
  constexpr float kLevelGap = 12;
  if (data_->isSelf || data_->type == System) return;
  const auto name = Child<engine::Label>(view_, "labelName"), level = Child<engine::Label>(view_, "labelLv");
  SetText(name, data_->name.empty() ? "UnName" : engine::TextLayout::Escape(data_->name));
  SetText(level, data_->lv > 0 ? fmt::format("Lv. {}", data_->lv) : "");
  Place(level, PositionOf(name) + Vec2(name->PrintedSize().x + kLevelGap, 0));
  if (const TypeCsvHead* head = GameTables().GetHead(data_->icon))
    SetIcon(Child<engine::Sprite>(view_, "viewIcon"), head->head);
  if (const TypeCsvHeadBox* frame = GameTables().GetHeadBox(data_->iconBack))
    SetIcon(Child<engine::Sprite>(view_, "viewIconBack"), frame->head_box);
}

void UIChatItem::DrawViewTime(const UIChatItem* previous) {
  const bool isAfterPause = !previous || previous->data_->timeSecond() - data_->timeSecond() >= kPause;
  SetText(Child<engine::Label>(view_, "labelTime"), isAfterPause ? data_->formatTime() : "");
  if (isAfterPause) Place(view_, PositionOf(view_) - Vec2(0, data_->isSelf ? kOwnTimeRow : kTimeRow));
}

// A tab

UIChatItemList::UIChatItemList(Ref<SceneObject> viewCenter, Ref<SceneObject> button)
    : viewCenter_(viewCenter), button_(button) {
  Hide();
}

void UIChatItemList::AddItem(Ref<SceneObject> source, const UIChatItem::Line& line) {
  const Ref<SceneObject> view = engine::Instantiate(source, viewCenter_);
  view->SetName("btnHead_" + line->id);
  view->SetActive(true);
  const UIChatItem* last = listItem_.empty() ? nullptr : &listItem_.back();
  Place(view, last ? PositionOf(last->view()) - Vec2(0, last->height()) : Vec2(0));
  UIChatItem item(view, line);
  item.DrawViewTime(last);
  listItem_.push_back(std::move(item));
  if (listItem_.size() <= kMostLines) return;
  engine::DestroyNow(listItem_.front().view());
  listItem_.pop_front();
}

void UIChatItemList::Show(bool shown) {
  ScreenTools::Show(viewCenter_, shown);
  if (shown) button_->Get<engine::Toggle>()->SetValue(true);
}

const UIChatItem* UIChatItemList::GetItem(const std::string& sID) const {
  const auto found = std::ranges::find(listItem_, sID, [](const UIChatItem& item) { return item.data()->id; });
  return found == listItem_.end() ? nullptr : &*found;
}

}  // namespace Tolvane
