#include "support/LayoutCheck.h"

#include "config/ManagerCsv.h"
#include "engine/base/Text.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Button.h"
#include "engine/ui/DragScrollView.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/UiSound.h"
#include "support/OnScreen.h"
#include "support/Translation.h"
#include "ui/framework/GUtilUISuper.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/buttons/SuperUIButton.h"

namespace Tolvane {
namespace {

using engine::BasicSprite;
using engine::Box2;
using engine::Label;
using engine::UiHandler;
using Faults = std::vector<std::string>;
namespace Text = engine::Text;

constexpr float kSmallestShare = 0.75f;  // of a label's font size
constexpr float kOverhang = 2;           // pixels that rounding may push beyond the screen

void Add(Faults& faults, const SceneObject& object, const std::string& what) {
  faults.push_back(OnScreen::PathOf(object) + ": " + what);
}

bool IsInside(const Box2& area) {
  const Vec2 limit = OnScreen::Whole().max + kOverhang;
  return area.min.x >= -kOverhang && area.min.y >= -kOverhang && area.max.x <= limit.x && area.max.y <= limit.y;
}

bool HasMessageKey(std::string_view text) {
  for (size_t at = text.find("CE"); at != text.npos; at = text.find("CE", at + 1)) {
    const bool isInColour = text.rfind('[', at) != text.npos && text.find(']', at) < text.find('[', at);
    const std::string_view digits = text.substr(at + 2, 3);
    if (!isInColour && digits.size() == 3 && digits.find_first_not_of("0123456789") == digits.npos) return true;
  }
  return false;
}

// Static texts are looked up by their Chinese wording, which is returned when the row is missing.
bool IsUntranslated(const std::string& text) {
  if (ManagerCsv::language() != ManagerCsv::Language::en) return HasTranslation(text);
  return std::ranges::any_of(Text::Points(text), [](char32_t point) { return point >= 0x4E00 && point <= 0x9FFF; });
}

// Keys such as "BattleNoticeTitle" or "shop_title" are shown as they are when no table has them.
bool IsIdentifier(std::string_view text) {
  const auto isIn = [](char letter, char first, char last) { return letter >= first && letter <= last; };
  const auto isLower = [&](char letter) { return isIn(letter, 'a', 'z'); };
  const auto isUpper = [&](char letter) { return isIn(letter, 'A', 'Z'); };
  const auto isPart = [&](char each) { return isLower(each) || isUpper(each) || isIn(each, '0', '9') || each == '_'; };
  if (!std::ranges::all_of(text, isPart)) return false;
  const auto joinsWords = [&](char left, char right) { return isLower(left) && (isUpper(right) || right == '_'); };
  return std::ranges::adjacent_find(text, joinsWords) != text.end();
}

// "{0}" or "{name}": nobody has filled it in.
bool HasPlaceholder(std::string_view text) {
  const size_t open = text.find('{');
  return open != text.npos && text.find('}', open) != text.npos;
}

bool IsKey(const std::string& text) {
  return HasMessageKey(text) || IsUntranslated(text) || IsIdentifier(text) || HasPlaceholder(text);
}

void CheckLabel(const Label& label, Faults& faults) {
  const SceneObject& object = *label.Owner();
  const std::string quoted = '"' + label.Text() + '"';
  if (!label.ShowsAll()) Add(faults, object, quoted + " is cut");
  if (label.FittedSize() < kSmallestShare * label.FontSize())
    Add(faults, object, fmt::format("{} fits only at size {} of {}", quoted, label.FittedSize(), label.FontSize()));
  if (IsKey(label.Text())) Add(faults, object, quoted + " is still a key");
  if (auto area = OnScreen::AreaOf(label); area && !IsInside(*area) && !OnScreen::IsScrolled(object))
    Add(faults, object, "is outside the screen");
}

// The engine puts the white picture in the place of a missing one. These sprites of the kit are of one colour as well.
bool IsFlat(const BasicSprite& picture) {
  constexpr std::string_view kFlat[] = {"white", "plate", "plate_white"};
  if (const auto* whole = dynamic_cast<const engine::TextureWidget*>(&picture))
    return !whole->DrawMaterial() && whole->Picture() == engine::Texture::White();
  const auto* sprite = dynamic_cast<const engine::Sprite*>(&picture);
  return sprite && (sprite->Sheet()->SpriteMaterial()->MainTexture() == engine::Texture::White() ||
                    std::ranges::find(kFlat, sprite->SpriteName()) != std::end(kFlat));
}

bool LiesOn(const engine::UiRect& part, const Box2& whole) {
  const std::optional<Box2> area = OnScreen::AreaOf(part);
  if (!area) return false;
  const Vec2 middle = area->Center();
  return middle == glm::clamp(middle, whole.min, whole.max) && area->Size().x < whole.Size().x;
}

// A flat box that bears nothing but its caption is what is left of a cell, a card or a screen without its pictures.
void CheckBoxes(const std::vector<Ref<Label>>& labels, Faults& faults) {
  const std::vector<Ref<BasicSprite>> pictures = OnScreen::Pictures();
  for (const Ref<BasicSprite>& box : pictures) {
    const std::optional<Box2> area = IsFlat(*box) ? OnScreen::AreaOf(*box) : std::nullopt;
    if (!area) continue;
    const auto isOnBox = [&](const auto& part) { return LiesOn(*part, *area); };
    const auto caption = std::ranges::find_if(labels, isOnBox);
    if (caption == labels.end() || std::ranges::any_of(pictures, isOnBox)) continue;
    Add(faults, *box->Owner(), fmt::format("is a bare box with the caption \"{}\"", (*caption)->Text()));
  }
}

// The panel that an object lies in, or its list.
Ref<engine::Panel> WindowOf(const SceneObject& object) {
  const auto list = object.GetInParents<engine::ScrollView>();
  const Ref<SceneObject> around = list ? list->Owner()->Parent() : nullptr;
  return around ? around->GetInParents<engine::Panel>() : object.GetInParents<engine::Panel>();
}

// A tip, a menu or a window that has opened in a panel of its own covers other panels on purpose.
bool IsOpenedAbove(const SceneObject& cover, const SceneObject& control) {
  return WindowOf(cover) != WindowOf(control);
}

bool IsPartOf(Ref<SceneObject> object, const Ref<SceneObject>& whole) {
  while (object && object != whole) object = object->Parent();
  return bool(object);
}

// What a list shows lies on the ground by which it is dragged.
bool IsInListOf(const Ref<SceneObject>& cover, const SceneObject& control) {
  const auto drag = control.Get<engine::DragScrollView>();
  const Ref<engine::ScrollView> list = drag ? drag->View() : nullptr;
  return list && IsPartOf(cover, list->Owner());
}

void CheckReach(const Ref<SceneObject>& control, Faults& faults) {
  const std::optional<Box2> area = OnScreen::TouchAreaOf(*control);
  if (!area) return Add(faults, *control, "is on a layer that no interface camera shows");
  if (OnScreen::CoversAll(*area)) return;
  const bool isScrolled = OnScreen::IsScrolled(*control);
  if (!isScrolled && !IsInside(*area)) return Add(faults, *control, "is outside the screen");

  for (Vec2 share : {Vec2(0.5f, 0.5f), Vec2(0.15f, 0.5f), Vec2(0.85f, 0.5f), Vec2(0.5f, 0.15f), Vec2(0.5f, 0.85f)}) {
    Ref<SceneObject> hit = OnScreen::HitAt(area->At(share));
    if (IsPartOf(hit, control) || (hit && IsOpenedAbove(*hit, *control)) || IsInListOf(hit, *control)) continue;
    if (isScrolled && (!hit || !OnScreen::IsScrolled(*hit))) continue;  // clipped away at the moment
    return Add(faults, *control, hit ? "is covered by " + OnScreen::PathOf(*hit) : "takes no touch");
  }
}

// A forwarder calls the window's methods btnItem, btnItemMouseDown and so on for a control named "btnItem_3".
bool WindowHasMethodFor(const SuperUIButton& forwarder) {
  Ref<GUtilUISuper> window = forwarder.superObject ? forwarder.superObject->Get<GUtilUISuper>() : nullptr;
  const engine::Type* type = window ? engine::TypeRegistry::Instance().Of(typeid(*window)) : nullptr;
  return type && std::ranges::any_of(std::array{"", "MouseDown", "MouseUp"}, [&](const char* event) {
           const std::string listener = SuperUIButton::ListenerName(*forwarder.Owner(), event);
           return type->Find(listener.substr(0, listener.find('_')));
         });
}

bool Acts(const Ref<UiHandler>& handler) {
  if (auto button = handler.As<ButtonEx>(); button && button->onlongPress.IsValid()) return true;
  if (auto button = handler.As<ButtonEx>(); button && button->btnType == UIBtnType::screenmask)
    return true;  // a lesson
  if (auto button = handler.As<engine::Button>()) return button->onClick.IsValid();
  if (auto forwarder = handler.As<SuperUIButton>()) return WindowHasMethodFor(*forwarder);
  if (auto listener = handler.As<engine::EventListener>())
    return listener->onClick.Count() + listener->onPress.Count() + listener->onDrag.Count() > 0;
  return !handler.As<engine::UiSound>() && !handler.As<engine::DragScrollView>();
}

// A closing window has unwired its controls.
bool IsClosing(const SceneObject& control) {
  Ref<GUtilUISuper> window = control.GetInParents<GUtilUISuper>();
  return window && window->IsClosing();
}

// A window gives every collider a forwarder, also a frame that only keeps touches from what lies behind it.
bool OnlyBlocks(const SceneObject& control) {
  const auto handlers = control.GetAll<UiHandler>();
  return handlers.size() == 1 && handlers[0].As<SuperUIButton>() && !Acts(handlers[0]);
}

void CheckWiring(const SceneObject& control, Faults& faults) {
  if (!control.Get<engine::Button>() || IsClosing(control)) return;
  if (std::ranges::none_of(control.GetAll<UiHandler>(), Acts)) Add(faults, control, "leads nowhere");
}

}  // namespace

std::vector<std::string> CheckLayout() {
  Faults faults;
  const std::vector<Ref<Label>> labels = OnScreen::Labels();
  for (const Ref<Label>& label : labels) CheckLabel(*label, faults);
  CheckBoxes(labels, faults);
  for (const Ref<SceneObject>& control : OnScreen::Controls()) {
    if (OnlyBlocks(*control)) continue;
    CheckReach(control, faults);
    CheckWiring(*control, faults);
  }
  return faults;
}

}  // namespace Tolvane
