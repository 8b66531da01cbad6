#include "ui/widgets/text/CustomPopList.h"

#include "config/ManagerCsv.h"
#include "core/GUtilListener.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Font.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UiCamera.h"
#include "engine/ui/UiSound.h"
#include "engine/ui/UiTween.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

using engine::RoundEven;
using engine::UiEvents;

constexpr const char* kCloseWatch = "CloseIfUnselected";
constexpr int kRightButton = -2;
constexpr int kPanelDepth = 1'000'000;
constexpr float kLeftEdge = -196;        // of the open list, in its panel's space
constexpr float kPlainCloseTime = 0.1f;  // seconds that a list without animation counts as fading

// A line's parts: their depths above the list's background, and their places in the line.
constexpr int kPlateDepth = 2;
constexpr int kCaptionDepth = 5;
constexpr int kDeleteDepth = 8;
constexpr Vec2 kCaptionPosition{61, -14};
constexpr Vec2 kCaptionSize{460, 55};
constexpr float kDeleteTouchSize = 24;

struct OpenList {
  Ref<CustomPopList> current;
  Ref<SceneObject> mChild;
  double mFadeOutComplete = 0;  // in unscaled time
};

OpenList& Shared() { return engine::Services::Get<OpenList>(); }

template <class T>
Ref<T> AddWidget(Ref<SceneObject> parent, const std::string& name, int depth, Vec2 topLeft) {
  const Ref<SceneObject> object = engine::AddChild(parent);
  object->SetName(name);
  object->SetLocalPosition(Vec3(topLeft, -1));
  const Ref<T> widget = object->Add<T>();
  widget->SetDepth(depth);
  widget->SetPivot(engine::Side::TopLeft);
  return widget;
}

void SetSize(engine::Widget& widget, Vec2 size) {
  widget.SetWidth(RoundEven(size.x));
  widget.SetHeight(RoundEven(size.y));
}

void AddCollider(SceneObject& object, Vec3 centre, Vec2 size) {
  const Ref<engine::BoxCollider> box = object.Add<engine::BoxCollider>();
  box->SetCenter(centre);
  box->SetSize(Vec3(size, 1));
}

void FadeOut(Ref<SceneObject> list, float seconds) {
  for (const auto& widget : list->GetAllInChildren<engine::Widget>())
    engine::TweenAlpha::Begin(widget->Owner(), seconds, 0)->method = engine::Ease::OutSine;
  for (const auto& collider : list->GetAllInChildren<engine::Collider>()) collider->SetEnabled(false);
  engine::Destroy(list, seconds);
}

Ref<engine::Camera> CameraOfLayer(int layer) {
  for (const Ref<engine::UiCamera>& events : engine::UiCamera::All()) {
    const Ref<engine::Camera> camera = events->Owner()->Get<engine::Camera>();
    if (camera && (camera->CullingMask() >> layer & 1)) return camera;
  }
  return nullptr;
}

void EraseAt(std::vector<std::string>& list, int index) {
  if (index < std::ssize(list)) list.erase(list.begin() + index);
}

}  // namespace

void CustomPopList::SetIconAndText(std::vector<std::string> text, std::vector<std::string> iconNames) {
  items = std::move(text);
  icons = std::move(iconNames);
}

void CustomPopList::SetValue(std::string value) {
  selectedItem_ = std::move(value);
  TriggerCallbacks();
}

Value CustomPopList::data() const {
  const size_t index = std::ranges::find(items, selectedItem_) - items.begin();
  return index < items.size() && index < itemData.size() ? itemData[index] : Value();
}

void CustomPopList::TriggerCallbacks() {
  if (std::exchange(executing_, true)) return;
  const Ref<CustomPopList> before = std::exchange(Shared().current, this);
  if (textLabel) textLabel->SetText(isLocalized ? GameTables().GetNameStatic(selectedItem_) : selectedItem_);
  onSelectionChange(selectedItem_);
  if (onChange.IsValid())
    onChange.Execute();
  else if (eventReceiver && !functionName.empty())
    eventReceiver->SendMessage(functionName, {selectedItem_});
  Shared().current = before;
  executing_ = false;
}

void CustomPopList::OnLocalize() {
  if (isLocalized) TriggerCallbacks();
}

bool CustomPopList::isOpen() {
  const OpenList& list = Shared();
  return list.current && (list.mChild || engine::Time::UnscaledNow() < list.mFadeOutComplete);
}

Ref<CustomPopList> CustomPopList::current() { return Shared().current; }

bool CustomPopList::isColliderEnabled() const {
  const Ref<engine::Collider> collider = Owner()->Get<engine::Collider>();
  return collider && collider->Enabled();
}

void CustomPopList::Show() {
  if (!CanOpen()) {
    CloseSelf();
    return;
  }
  UiEvents::Select(UiEvents::Hovered() ? UiEvents::Hovered() : Owner());
  source = selection_ = UiEvents::Selected();
  if (!selection_) {
    UtilLog::LogError("Popup list needs a source object...");
    return;
  }
  openFrame_ = engine::Time::Frame();
  if (!panel_) panel_ = Owner()->GetInParents<engine::Panel>();
  if (!panel_) return;

  if (std::ranges::find(items, selectedItem_) == items.end()) selectedItem_.clear();
  const engine::Box2 origin = OriginArea();
  CreateList(origin.min);
  Place(origin, AddLines(origin.Size().x));
  StartRoutine(CloseIfUnselected(), kCloseWatch);
}

bool CustomPopList::CanOpen() const {
  return ActiveAndEnabled() && !Shared().mChild && atlas && isValid() && !items.empty();
}

// What the list opens beside, in the panel's space: this widget, or the pointer when code opens it for another object.
engine::Box2 CustomPopList::OriginArea() const {
  if (openOn == OpenOn::Manual && selection_ != Owner()) {
    const Vec2 pointer = engine::TouchedPoint(*panel_->Owner(), engine::Input::Pointer()).value_or(Vec2());
    return {pointer, pointer};
  }
  const engine::Bounds bounds = engine::Widget::Around(Owner(), panel_->Owner());
  return {{kLeftEdge, bounds.min.y}, Vec2(bounds.max)};
}

void CustomPopList::CreateList(Vec2 origin) {
  const int depth = separatePanel ? 0 : engine::Widget::NextDepth(panel_->Owner());
  const Ref<SceneObject> list = engine::AddChild(panel_->Owner());
  list->SetName("Drop-down List");
  list->SetLayer(Owner()->Layer());
  list->SetLocalPosition(Vec3(origin, 0));
  if (separatePanel) list->Add<engine::Panel>()->SetDepth(kPanelDepth);
  Shared().current = this;
  Shared().mChild = list;

  const engine::AtlasSprite* picture = atlas->Find(backgroundSprite);
  bgBorder_ = picture ? Vec2(picture->border) : Vec2();
  background_ = AddSprite(list, backgroundSprite, depth, {0, bgBorder_.y});
  background_->SetTint(backgroundColor);
  background_->Owner()->SetActive(false);
}

// Returns the size of the whole list.
Vec2 CustomPopList::AddLines(float leastWidth) {
  const float margin = bgBorder_.x + padding.x;
  float width = leastWidth - 2 * margin;
  std::vector<Ref<engine::Label>> captions;
  for (int i = 0; i < std::ssize(items); ++i) {
    captions.push_back(AddLine(i, {margin, -padding.y - i * BackGroudHeight}));
    width = std::max(width, captions.back()->PrintedSize().x);
  }
  for (const Ref<engine::Label>& caption : captions) {
    caption->SetWidth(static_cast<int>(std::ceil(width)));
    AddCollider(*caption->Owner(), {width / 2, -fontSize / 2.0f, 0}, {BackGroudWidth, BackGroudHeight});
  }
  SetSize(*background_, {width + 2 * margin, bgBorder_.y + padding.y + items.size() * BackGroudHeight});
  return Vec2(background_->Width(), background_->Height());
}

Ref<engine::Label> CustomPopList::AddLine(int index, Vec2 topLeft) {
  const int depth = background_->Depth();
  const auto area = AddWidget<engine::Widget>(Shared().mChild, "line", depth + kPlateDepth, topLeft);
  const Vec2 size(BackGroudWidth, BackGroudHeight);
  SetSize(*area, size);
  const Ref<SceneObject> line = area->Owner();
  SetSize(*AddSprite(line, highlightSprite, depth + kPlateDepth, {BackGroudX, BackGroudY}), size);
  if (index < std::ssize(icons) && atlas->Find(icons[index])) {
    const Ref<engine::Sprite> icon = AddSprite(line, icons[index], depth + kPlateDepth, {IconX, IconY});
    icon->SetPivot(engine::Side::Center);
    icon->FitPicture();
  }
  AddDeleteButton(line, index, depth + kDeleteDepth);
  return AddCaption(line, index, depth + kCaptionDepth);
}

Ref<engine::Sprite> CustomPopList::AddSprite(Ref<SceneObject> parent, const std::string& name, int depth,
                                             Vec2 topLeft) const {
  const Ref<engine::Sprite> sprite = AddWidget<engine::Sprite>(parent, name, depth, topLeft);
  sprite->SetSheet(atlas);
  sprite->SetSpriteName(name);
  const engine::AtlasSprite* picture = atlas->Find(name);
  if (picture && picture->border != engine::Vec4(0)) sprite->SetKind(engine::FillKind::Sliced);
  return sprite;
}

Ref<engine::Label> CustomPopList::AddCaption(Ref<SceneObject> line, int index, int depth) {
  const auto caption = AddWidget<engine::Label>(line, std::to_string(index), depth, kCaptionPosition);
  caption->SetTextFont(trueTypeFont);
  caption->SetFontSize(fontSize);
  caption->SetStyle(fontStyle);
  caption->SetTint(textColor);
  caption->SetAlign(alignment);
  caption->SetMaxLines(1);
  caption->SetOverflowMethod(engine::Overflow::Clamp);
  SetSize(*caption, kCaptionSize);
  caption->SetText(isLocalized ? GameTables().GetNameStatic(items[index]) : items[index]);
  engine::EventListener::Get(caption->Owner())->onPress += {this, [this, index](Ref<SceneObject>, bool isPressed) {
                                                              if (isPressed) OnItemPress(index);
                                                            }};
  return caption;
}

void CustomPopList::AddDeleteButton(Ref<SceneObject> line, int index, int depth) {
  const Ref<engine::Sprite> button = AddSprite(line, "icon_close_1", depth, {CloseX, CloseY});
  SetSize(*button, {CloseWidth, CloseHeight});
  AddCollider(*button->Owner(), {kDeleteTouchSize / 2, -kDeleteTouchSize / 2, 1}, Vec2(kDeleteTouchSize));
  engine::EventListener::Get(button->Owner())->onPress += {this, [this, index](Ref<SceneObject>, bool isPressed) {
                                                             if (isPressed) OnDelete(index);
                                                           }};
}

bool CustomPopList::OpensAbove() const {
  if (position != Position::Auto) return position == Position::Above;
  const Ref<engine::Camera> camera = CameraOfLayer(selection_->Layer());
  return camera && camera->WorldToViewport(Shared().mChild->Position()).y < 0.5f;
}

void CustomPopList::Place(const engine::Box2& origin, Vec2 size) {
  const float border = bgBorder_.y;
  const float top = OpensAbove() ? origin.max.y - border + size.y : origin.min.y + border;
  Vec2 place(origin.min.x, top - border);
  if (panel_->ClipMode() != engine::Clipping::Soft)
    place += Vec2(panel_->ConstrainOffset({place.x, top - size.y}, {place.x + size.x, top}));
  Shared().mChild->SetLocalPosition(Vec3(RoundEven(place.x), RoundEven(place.y), 0));
}

engine::Routine CustomPopList::CloseIfUnselected() {
  do {
    co_await engine::NextFrame();
  } while (UiEvents::Selected() == selection_);
  CloseSelf();
}

void CustomPopList::OnItemPress(int index) {
  for (const Ref<engine::UiSound>& sound : Owner()->GetAll<engine::UiSound>()) {
    if (sound->trigger == engine::UiSound::Click) sound->Play();
  }
  CloseSelf();
  OnSelectLineDelegate.CallGuarded(index);
}

void CustomPopList::OnDelete(int index) {
  CloseSelf();
  const size_t count = items.size();
  OnDeleteLineDelegate.CallGuarded(index);
  if (items.size() != count) return;  // a handler has refilled the list, and the index now means another line
  EraseAt(items, index);
  EraseAt(icons, index);
}

void CustomPopList::CloseSelf() {
  OpenList& list = Shared();
  if (!list.mChild || list.current != this) return;
  if (isAnimated)
    FadeOut(list.mChild, animSpeed);
  else
    engine::Destroy(list.mChild);
  list = {.mFadeOutComplete = engine::Time::UnscaledNow() + (isAnimated ? animSpeed : kPlainCloseTime)};
  selection_ = nullptr;
  background_ = nullptr;
  StopRoutine(kCloseWatch);
}

bool CustomPopList::Close() {
  const bool wasOpen = static_cast<bool>(Shared().mChild);
  if (const Ref<CustomPopList> list = current()) list->CloseSelf();
  Shared().current = nullptr;
  return wasOpen;
}

void CustomPopList::OnClick() {
  if (openFrame_ == engine::Time::Frame() || Shared().mChild) return;
  if (openOn == OpenOn::ClickOrTap || (openOn == OpenOn::RightClick && UiEvents::Touch().id == kRightButton)) Show();
}

void CustomPopList::OnDoubleClick() {
  if (openOn == OpenOn::DoubleClick) Show();
}

void CustomPopList::OnSelect(bool isSelected) {
  if (!isSelected) CloseSelf();
}

void CustomPopList::OnEnable() {
  if (!onChange.IsValid()) return;
  eventReceiver = nullptr;
  functionName.clear();
}

void CustomPopList::Start() {
  GUtilListener::addEventListener(ManagerCsv::LISTENER_CHANGE_LANGUAGE, {this, &CustomPopList::OnLanguageChanged});
  if (selectedItem_.empty() && !items.empty()) selectedItem_ = items.front();
  if (!selectedItem_.empty()) TriggerCallbacks();
}

void CustomPopList::OnDestroy() {
  GUtilListener::removeListener(ManagerCsv::LISTENER_CHANGE_LANGUAGE, {this, &CustomPopList::OnLanguageChanged});
}

void CustomPopList::Describe(engine::TypeInfo<CustomPopList>& type) {
  using Self = CustomPopList;
  FIELDS(IconWidth, IconHeight, IconX, IconY, CloseWidth, CloseHeight, CloseX, CloseY, BackGroudWidth, BackGroudHeight,
         BackGroudX, BackGroudY, atlas, backgroundSprite, highlightSprite, trueTypeFont, fontSize, fontStyle, alignment,
         padding, textColor, backgroundColor);
  type.Field("listPosition", &Self::position);
  FIELDS(openOn, isAnimated, separatePanel, isLocalized, items, icons);
  type.Field("value", &Self::selectedItem_);
  FIELDS(onChange);
  OPTIONALS(textLabel, eventReceiver);
  FIELDS(functionName);
  METHODS(Show, CloseSelf);
}

void Mirel::View::Common::PopupItem::Describe(engine::TypeInfo<PopupItem>& type) { FIELDS(Label, Icon); }

}  // namespace Tolvane
