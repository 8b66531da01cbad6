#include "engine/ui/PopupList.h"

#include "engine/physics/Collider.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Controls.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Places.h"
#include "engine/ui/TextureWidget.h"

namespace engine {
namespace {

constexpr int kDepth = 1000000;
constexpr int kRim = 6;          // of the frame around the lines
constexpr float kFromEdge = 24;  // of the screen

Ref<PopupList> currentList;

struct OpenList {
  Ref<PopupList> source;
  Ref<SceneObject> list;
};
OpenList open;

bool StandsBelow(Ref<SceneObject> object, const Ref<SceneObject>& top) {
  while (object && object != top) object = object->Parent();
  return static_cast<bool>(object);
}

}  // namespace

Ref<PopupList> PopupList::Current() { return currentList; }

void PopupList::Add(std::string_view text, engine::Value data) {
  data_.resize(items_.size());
  items_.emplace_back(text);
  data_.push_back(std::move(data));
}

void PopupList::Clear() {
  items_.clear();
  data_.clear();
  chosen_ = -1;
}

void PopupList::SetValue(std::string_view value) {
  if (value == value_) return;
  value_ = value;
  chosen_ = -1;
  Changed();
}

void PopupList::Changed() {
  if (label) label->SetText(value_);
  RunAs(currentList, this, onChange);
}

void PopupList::TakeValue(std::string_view value) {
  if (awake_)
    SetValue(value);
  else
    value_ = value;
}

engine::Value PopupList::Data() const {
  const int item = Chosen();
  return item >= 0 && item < std::ssize(data_) ? data_[item] : engine::Value();
}

int PopupList::Chosen() const {
  if (chosen_ >= 0) return chosen_;
  const auto item = std::ranges::find(items_, value_);
  return item == items_.end() ? -1 : static_cast<int>(item - items_.begin());
}

void PopupList::Choose(int item) {
  if (item < 0 || item >= std::ssize(items_)) return;
  value_ = items_[item];
  chosen_ = item;
  Changed();
}

void PopupList::Show() {
  Close();
  if (!ActiveAndEnabled() || items_.empty()) return;
  UiEvents::Select(Owner());
  Ref<SceneObject> top = Owner();
  while (Ref<SceneObject> parent = top->Parent()) top = parent;  // out of all clips
  Ref<SceneObject> list = AddChild(top);
  list->SetName("Popup list");
  open = {this, list};
  Ref<Panel> panel = list->Add<Panel>();
  panel->SetDepth(kDepth);

  Box2 area = AreaOf(*Owner(), *top);
  Ref<Label> pattern = Owner()->GetInChildren<Label>();
  int height = (pattern ? pattern->FontSize() : 20) + 2 * inset, width = static_cast<int>(area.Size().x);
  for (const std::string& item : items_) {
    TextStyle style;
    if (pattern) style = pattern->GetTextStyle();
    width = std::max(width, static_cast<int>(std::ceil(TextLayout::Size(item, style).x)) + 2 * inset);
  }

  // Below the object, or above it where the screen ends. What fits neither way stands in several columns.
  const Box2 screen = ScreenOf(*top);
  const int count = static_cast<int>(items_.size());
  const float below = area.min.y - screen.min.y - kFromEdge, above = screen.max.y - area.max.y - kFromEdge;
  const bool opensDown = below >= static_cast<float>(count * height) || below >= above;
  const int lines = std::clamp(static_cast<int>((opensDown ? below : above) / static_cast<float>(height)), 1, count);
  const int columns = (count + lines - 1) / lines;
  if (frame) AddFrame(list, columns * width, lines * height);
  for (int i = 0; i < count; ++i) AddLine(list, i, {i / lines * width, -(i % lines) * height}, width, height);
  const float left = std::max(std::min(area.min.x, screen.max.x - static_cast<float>(columns * width)), screen.min.x);
  const float gap = frame ? kRim : 0;
  const float edge = opensDown ? area.min.y - gap : area.max.y + gap + static_cast<float>(lines * height);
  list->SetLocalPosition({left, edge, 0});
}

void PopupList::AddFrame(Ref<SceneObject> list, int width, int height) {
  const Ref<Widget> around = AddChild(list, frame->Get<Widget>());
  around->Owner()->SetLocalPosition({-kRim, kRim, 0});
  around->SetPivot(Side::TopLeft);
  around->SetWidth(width + 2 * kRim);
  around->SetHeight(height + 2 * kRim);
}

void PopupList::AddLine(Ref<SceneObject> list, int item, Vec2 place, int width, int height) {
  Ref<SceneObject> line = AddChild(list);
  line->SetName(items_[item]);
  line->SetLocalPosition({place.x, place.y, 0});
  Ref<TextureWidget> back = line->Add<TextureWidget>();
  back->SetPicture(Texture::White());
  back->SetPivot(Side::TopLeft);
  back->SetWidth(width);
  back->SetHeight(height);
  back->SetTint(background);
  line->Add<BoxCollider>();
  back->SetResizeCollider(true);

  Ref<SceneObject> text = AddChild(line);
  text->SetLocalPosition({inset, -height / 2, 0});
  Ref<Label> caption = text->Add<Label>();
  if (Ref<Label> pattern = Owner()->GetInChildren<Label>()) {
    caption->SetTextFont(pattern->TextFont());
    caption->SetFontSize(pattern->FontSize());
  }
  caption->SetDepth(1);
  caption->SetPivot(Side::Left);
  caption->SetOverflowMethod(Overflow::ResizeFreely);
  caption->SetText(items_[item]);

  Ref<EventListener> listener = EventListener::Get(line);
  listener->onClick += {this, [this, item](Ref<SceneObject>) { ClickLine(item); }};
  listener->onHover += {back.Get(), [back, plain = background, lit = highlight](Ref<SceneObject>, bool over) {
                          back->SetTint(over ? lit : plain);
                        }};
}

void PopupList::ClickLine(int item) {
  Close();
  UiEvents::Select(Owner());
  Choose(item);
}

bool PopupList::Close() {
  const bool isOpen = static_cast<bool>(open.list);
  Destroy(open.list);
  open = {};
  return isOpen;
}

void PopupList::OnClick() {
  if (open.source == this && open.list)
    Close();
  else
    Show();
}

void PopupList::Update() {
  if (open.source != this || !open.list) return;
  Ref<SceneObject> selected = UiEvents::Selected();
  if (selected != Owner() && !StandsBelow(selected, open.list)) Close();
}

void PopupList::Awake() {
  awake_ = true;
  if (label) label->SetText(value_);
}

void PopupList::OnDisable() {
  if (open.source == this) Close();
}

void PopupList::Describe(TypeInfo<PopupList>& type) {
  type.Field("items", &PopupList::items_);
  FIELDS(onChange, label, inset, background, highlight, frame);
  type.Property("value", &PopupList::Value, &PopupList::TakeValue);
  METHODS(Add, Clear, Show);
  STATICS(Close);
  type.Property("Current", &PopupList::Current, nullptr);
}

}  // namespace engine
