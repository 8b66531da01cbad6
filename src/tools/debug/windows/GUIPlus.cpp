/*
 * Wraps ImGui in widgets that take their sizes in design units, and holds the table reader used by
 * the monster window. A shared Layout turns units into pixels by a scale taken from the screen
 * width, and the widgets convert through Pixels before they draw. Buttons, toggles and text fields
 * are enclosed in a Widget, which sets their id and height for as long as it lives. A drop-down is
 * drawn in two steps, the field first and the open list later, so that the list can lie over what
 * was drawn between them.
 */
#include "tools/debug/windows/GUIPlus.h"

#include <imgui/imgui.h>

#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/input/Screen.h"

namespace Tolvane {
namespace {

using GUIPlus = DebugTools::GUIPlus;

struct Layout {
  Layout() { Fit(0.4f, {10, 120}); }
  void Fit(float shareOfWidth, Vec2 corner) {
    // Makes the window take the given share of the screen: at a width of 1920 and a share of 0.4
    // it is 768 pixels wide, whatever the design width. Height uses the same factor, which keeps
    // the proportions.
    scale = static_cast<float>(engine::Screen::Width()) * shareOfWidth / GUIPlus::GUI_DEV_WinSize.x;
    window = {corner.x, corner.y, GUIPlus::GUI_DEV_WinSize.x * scale, GUIPlus::GUI_DEV_WinSize.y * scale};
  }
  float scale = 1;
  engine::Rect window;
};
Layout& CurrentLayout() { return engine::Services::Get<Layout>(); }

ImVec2 Pixels(int w, int h) {
  return {static_cast<float>(w) * CurrentLayout().scale, static_cast<float>(h) * CurrentLayout().scale};
}

// Tells widgets of equal captions apart by their places, and gives them their height.
class Widget {
 public:
  explicit Widget(float height) {
    const ImVec2 place = ImGui::GetCursorPos();
    // A widget at x 12 and y 30 gets the id 300012. The id holds as long as the widget stays at
    // its place in the window.
    ImGui::PushID(static_cast<int>(place.y) * 10000 + static_cast<int>(place.x));
    // ImGui derives a frame's height from font size and padding: for a height of 30 and a font of
    // 14 the padding is 8 above and below.
    const float padding = std::max(0.0f, (height - ImGui::GetFontSize()) / 2);
    ImGui::PushStyleVar(ImGuiStyleVar_FramePadding, ImVec2(ImGui::GetStyle().FramePadding.x, padding));
  }
  ~Widget() {
    ImGui::PopStyleVar();
    ImGui::PopID();
  }
  // A copy would pop the style and the id a second time and upset ImGui's stacks.
  Widget(const Widget&) = delete;
  Widget& operator=(const Widget&) = delete;
};

bool PixelButton(const std::string& text, ImVec2 size) {
  // Must outlive the call below, as its destructor takes the id and the padding back.
  const Widget widget(size.y);
  return ImGui::Button(text.c_str(), size);
}

}  // namespace

// --- Widgets

float GUIPlus::GUI_OVERALL_SCALE() { return CurrentLayout().scale; }
engine::Rect GUIPlus::GUI_WindowRect() { return CurrentLayout().window; }
void GUIPlus::refreshScale() { CurrentLayout().Fit(0.35f, {10, 10}); }

// The caller must call ImGui::End afterwards, whether or not the window is collapsed.
void GUIPlus::BeginWindow(const std::string& caption, int windowId) {
  const engine::Rect place = GUI_WindowRect();
  // Place and size are set just when the window appears, so it can be moved and resized while it
  // is open.
  ImGui::SetNextWindowPos(ImVec2(place.x, place.y), ImGuiCond_Appearing);
  ImGui::SetNextWindowSize(ImVec2(place.width, place.height), ImGuiCond_Appearing);
  // What follows ### alone makes the window's id, so the caption may change without making it a
  // new window.
  ImGui::Begin(fmt::format("{}###{}", caption, windowId).c_str());
}

bool GUIPlus::Button(const std::string& text, int w, int h) { return PixelButton(text, Pixels(w, h)); }

int GUIPlus::Toolbar(int selected, std::span<const char* const> texts, int w, int h) {
  const int count = static_cast<int>(texts.size());
  for (int i = 0; i < count; ++i) {
    const ImVec2 whole = Pixels(w, h);
    const ImU32 color = ImGui::GetColorU32(i == selected ? ImGuiCol_ButtonActive : ImGuiCol_Button);
    if (i > 0) ImGui::SameLine(0, 0);
    ImGui::PushStyleColor(ImGuiCol_Button, color);
    // The width is for the whole bar: 220 units with four texts give 55 to each button.
    const bool isClicked = PixelButton(texts[i], ImVec2(whole.x / static_cast<float>(count), whole.y));
    ImGui::PopStyleColor();
    if (isClicked) selected = i;
  }
  return selected;
}

bool GUIPlus::Toggle(bool value, const std::string& text, int w, int h) {
  const ImVec2 size = Pixels(w, h), corner = ImGui::GetCursorScreenPos();
  const Widget widget(size.y);
  // Cuts a long caption off at the given width, so that it does not run into its neighbours.
  ImGui::PushClipRect(corner, ImVec2(corner.x + size.x, corner.y + size.y), true);
  ImGui::Checkbox(text.c_str(), &value);
  ImGui::PopClipRect();
  return value;
}

void GUIPlus::Label(const std::string& text, int w, int h) {
  const ImVec2 size = Pixels(w, h), corner = ImGui::GetCursorScreenPos();
  const float y = corner.y + std::max(0.0f, (size.y - ImGui::GetFontSize()) / 2);
  // Dummy reserves the space and moves the cursor, which is why the corner is read before it. The
  // text is then drawn by hand, centred in height and clipped to that space.
  ImGui::Dummy(size);
  ImGui::PushClipRect(corner, ImVec2(corner.x + size.x, corner.y + size.y), true);
  ImGui::GetWindowDrawList()->AddText(ImVec2(corner.x, y), ImGui::GetColorU32(ImGuiCol_Text), text.data(),
                                      text.data() + text.size());
  ImGui::PopClipRect();
}

std::string GUIPlus::TextField(const std::string& text, int w, int h) {
  const ImVec2 size = Pixels(w, h);
  const Widget widget(size.y);
  char typed[256] = {};
  // copy adds no terminator; the zeroed array provides it. Text beyond 255 bytes is cut, and the
  // cut text is what gets returned.
  text.copy(typed, sizeof(typed) - 1);
  ImGui::SetNextItemWidth(size.x);
  ImGui::InputText("##field", typed, sizeof(typed));
  return typed;
}

void GUIPlus::Space(int p) { ImGui::Dummy(Pixels(p, p)); }

int64_t GUIPlus::LongField(const std::string& title, int64_t value) {
  Label(title, 120, 15);
  ImGui::SameLine();
  // Text that cannot be read as a number leaves the value as it was.
  return engine::Text::ToInt64(TextField(std::to_string(value), 120, 15)).value_or(value);
}

int GUIPlus::IntField(const std::string& title, int value) {
  Label(title, 120, 15);
  ImGui::SameLine();
  return engine::Text::ToInt(TextField(std::to_string(value), 120, 15)).value_or(value);
}

// --- The drop-down list

GUIPlus::DropDownList::DropDownList(std::string title, std::vector<std::string> texts, int w, int h, int index)
    : title_(std::move(title)),
      dataList_(std::move(texts)),
      width_(Pixels(w, h).x),
      height_(Pixels(w, h).y),
      index_(index) {}

int GUIPlus::DropDownList::DrawField() {
  constexpr float kGap = 8;
  const ImVec2 corner = ImGui::GetCursorScreenPos();
  Label(title_, 120, 15);
  ImGui::SameLine();
  const bool hasEntry = index_ >= 0 && index_ < std::ssize(dataList_);
  // Width and height were turned into pixels by the constructor, so the button must not scale them
  // again. An index outside the list shows an empty button.
  if (PixelButton(hasEntry ? dataList_[index_] : "", ImVec2(width_, height_))) showDropDown_ = !showDropDown_;
  // For a corner at (100, 200) and a field of 280 by 30 pixels the list starts at (380, 238) and
  // is 150 high, which is five entries' height; further ones are reached by scrolling.
  listRect_ = {corner.x + width_, corner.y + height_ + kGap, width_, height_ * 5};
  return index_;
}

void GUIPlus::DropDownList::DrawList() {
  if (!showDropDown_) return;
  ImGui::SetCursorScreenPos(ImVec2(listRect_.x, listRect_.y));
  ImGui::PushStyleColor(ImGuiCol_ChildBg, ImGui::GetColorU32(ImGuiCol_PopupBg));
  // The title serves as the child's id, so lists in one window need different titles.
  ImGui::BeginChild(title_.c_str(), ImVec2(listRect_.width, listRect_.height), true);
  for (int i = 0; i < std::ssize(dataList_); ++i) {
    if (!PixelButton(dataList_[i], ImVec2(width_, height_))) continue;
    index_ = i;
    showDropDown_ = false;
  }
  ImGui::EndChild();
  ImGui::PopStyleColor();
}

// --- The table

DebugTools::CSVModel& DebugTools::CSVModel::GetInstance() { return engine::Services::Get<CSVModel>(); }

void DebugTools::CSVModel::SetData(const std::vector<std::string>& lines) {
  std::vector<std::string>* const headers[] = {&colName, &dataType, &annotation};
  data_.clear();
  // The first three lines are names, types and notes, in this order. A header whose line is
  // missing becomes empty instead of keeping the former table's content.
  for (size_t i = 0; i < std::size(headers); ++i)
    *headers[i] = i < lines.size() ? engine::Text::Split(lines[i], ",") : std::vector<std::string>();

  if (lines.size() <= std::size(headers)) return;
  const auto first = lines.begin() + std::size(headers);
  // Rows run from the fourth line up to the first that begins with a comma, and this closing line
  // is required: with none, the table stays without rows.
  const auto end = std::find_if(first, lines.end(), [](const std::string& line) { return line.starts_with(','); });
  if (end == lines.end()) return;
  for (auto line = first; line != end; ++line) {
    data_.push_back(engine::Text::Split(*line, ","));
    // Brings each row to the number of named columns: short rows gain empty cells, longer ones
    // lose the surplus.
    data_.back().resize(colName.size());
  }
}

int DebugTools::CSVModel::GetCollIdxByName(const std::string& name) const {
  const auto found = std::ranges::find(colName, name);
  // An empty name is refused, as it would otherwise match the first column without a heading.
  return name.empty() || found == colName.end() ? -1 : static_cast<int>(found - colName.begin());
}

std::string DebugTools::CSVModel::GetData(int col, int row) const {
  // Answers a position outside the table with empty text, including the -1 that GetCollIdxByName
  // gives for an unknown column.
  if (row < 0 || row >= GetLineCount() || col < 0 || col >= std::ssize(data_[row])) return "";
  return data_[row][col];
}

}  // namespace Tolvane
