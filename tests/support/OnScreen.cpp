#include "support/OnScreen.h"

#include "engine/base/Text.h"
#include "engine/input/Screen.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/ui/DragScrollView.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiCamera.h"
#include "engine/ui/UiLayout.h"
#include "engine/ui/UiPointer.h"
#include "engine/ui/UiSound.h"
#include "support/Translation.h"

namespace Tolvane::OnScreen {
namespace {

using namespace engine;
namespace Text = engine::Text;

std::optional<Box2> Project(const SceneObject& object, std::span<const Vec3> points) {
  Ref<Camera> camera = UiCamera::Showing(object);
  if (!camera) return std::nullopt;
  const Vec2 first = camera->WorldToScreen(points[0]);
  Box2 area{first, first};
  for (Vec3 point : points) area.Add(Vec2(camera->WorldToScreen(point)));
  return area;
}

// The camera's depth and the panel's place in the drawing order: the higher pair lies in front.
using Level = std::pair<float, int>;
Level LevelOf(const SceneObject& object) {
  Ref<Camera> camera = UiCamera::Showing(object);
  Ref<Panel> panel = object.GetInParents<Panel>();
  const PanelContent* content = panel ? UiLayout::ContentOf(*panel) : nullptr;
  return {camera ? camera->Depth() : std::numeric_limits<float>::lowest(), content ? content->order : -1};
}

constexpr Level kBelowAll{std::numeric_limits<float>::lowest(), -1};

// The level at which the topmost screen begins.
Level Floor() {
  const Ref<SceneObject> backdrop = Backdrop();
  return backdrop ? LevelOf(*backdrop) : kBelowAll;
}

bool TakesTouches(const SceneObject& object) {
  Ref<Collider> collider = object.Get<Collider>();
  return collider && collider->Enabled();
}

bool IsControl(const SceneObject& object) {
  auto acts = [](const Ref<UiHandler>& handler) { return !handler.As<DragScrollView>() && !handler.As<UiSound>(); };
  return TakesTouches(object) && std::ranges::any_of(object.GetAll<UiHandler>(), acts);
}

std::string WithoutMarkup(const Label& label) {
  std::string_view text = label.Text();
  std::string plain;
  for (size_t at = 0; at < text.size();) {
    const size_t tag = label.Markup() ? TextLayout::TagAt(text, at) : 0;
    if (tag == 0) plain += text[at];
    at += std::max<size_t>(tag, 1);
  }
  return plain;
}

bool IsCaption(const std::string& text, std::string_view name) { return text == name || IsTranslated(name, text); }

bool HasName(const SceneObject& object, std::string_view name) {
  if (Ref<Label> label = object.Get<Label>(); label && label->Enabled() && IsCaption(WithoutMarkup(*label), name))
    return true;
  if (!name.ends_with(Text::Replace(object.Name(), "(Clone)", ""))) return false;
  return ("/" + PathOf(object)).ends_with("/" + std::string(name));
}

void Collect(const Ref<SceneObject>& object, std::string_view name, std::vector<Ref<SceneObject>>& found) {
  if (!object->ActiveInHierarchy()) return;
  if (HasName(*object, name) && IsShown(*object)) found.push_back(object);
  for (const Ref<SceneObject>& child : object->Children()) Collect(child, name, found);
}

// The top-level objects that hold any interface.
std::vector<Ref<SceneObject>> Tops() {
  std::vector<Ref<SceneObject>> tops;
  for (const Ref<UiRect>& rect : FindAll<UiRect>()) {
    Ref<SceneObject> top = rect->Owner();
    while (top->Parent()) top = top->Parent();
    if (std::ranges::find(tops, top) == tops.end()) tops.push_back(top);
  }
  return tops;
}

}  // namespace

std::string PathOf(const SceneObject& object) { return Text::Replace(object.Path(), "(Clone)", ""); }

std::optional<Box2> AreaOf(const UiRect& rect) { return Project(*rect.Owner(), rect.WorldCorners()); }

std::optional<Box2> TouchAreaOf(const SceneObject& object) {
  Ref<Collider> collider = object.Get<Collider>();
  if (!collider || !collider->ActiveAndEnabled()) return std::nullopt;
  const Bounds bounds = collider->WorldBounds();
  const float z = bounds.Center().z;
  return Project(object, std::array{Vec3(bounds.min.x, bounds.min.y, z), Vec3(bounds.max.x, bounds.max.y, z)});
}

Box2 Whole() { return {{0, 0}, Vec2(Screen::Width(), Screen::Height())}; }

bool CoversAll(const Box2& area) {
  const Vec2 near = Whole().At({0.1f, 0.1f});
  const Vec2 far = Whole().At({0.9f, 0.9f});
  return area.min.x <= near.x && area.min.y <= near.y && area.max.x >= far.x && area.max.y >= far.y;
}

bool IsShown(const SceneObject& object) {
  if (!object.ActiveInHierarchy()) return false;
  Ref<UiRect> rect = object.GetInParents<UiRect>();
  return !rect || rect->FinalAlpha() >= kInvisible;
}

bool IsScrolled(const SceneObject& object) {
  for (Ref<SceneObject> above = object.Parent(); above; above = above->Parent()) {
    if (Ref<Panel> panel = above->Get<Panel>(); panel && panel->ClipMode() != Clipping::None) return true;
  }
  return false;
}

Ref<SceneObject> Backdrop() {
  Ref<SceneObject> highest;
  for (const Ref<Collider>& collider : FindAll<Collider>()) {
    const Ref<SceneObject> object = collider->Owner();
    if (!collider->Enabled() || !object->GetInParents<Panel>() || !IsShown(*object) || IsScrolled(*object)) continue;
    const std::optional<Box2> area = TouchAreaOf(*object);
    if (area && CoversAll(*area) && (!highest || LevelOf(*object) > LevelOf(*highest))) highest = object;
  }
  return highest;
}

bool IsBehind(const SceneObject& object, const SceneObject& other) { return LevelOf(object) < LevelOf(other); }

Ref<SceneObject> HitAt(Vec2 pixel) {
  const Box2 screen = Whole();
  if (pixel != glm::clamp(pixel, screen.min, screen.max)) return nullptr;
  return UiPointer::Instance().ObjectAt(pixel, false);
}

Vec2 TapPointOf(Ref<SceneObject> control) {
  const Box2 area = TouchAreaOf(*control).value_or(Box2{{-1, -1}, {-1, -1}});
  if (!CoversAll(area)) return area.Center();
  for (Vec2 share : {Vec2(0.5f, 0.5f), Vec2(0.5f, 0.03f), Vec2(0.02f, 0.5f), Vec2(0.98f, 0.5f), Vec2(0.5f, 0.97f)}) {
    if (HitAt(Whole().At(share)) == control) return Whole().At(share);
  }
  return Whole().Center();
}

bool IsReachable(Ref<SceneObject> control) { return HitAt(TapPointOf(control)) == control; }

std::vector<Ref<Label>> Labels() {
  const Level floor = Floor();
  std::vector<Ref<Label>> labels = FindAll<Label>();
  std::erase_if(labels, [&](const Ref<Label>& label) {
    return !label->Enabled() || label->Text().empty() || !IsShown(*label->Owner()) || LevelOf(*label->Owner()) < floor;
  });
  return labels;
}

std::vector<Ref<BasicSprite>> Pictures() {
  const Level floor = Floor();
  std::vector<Ref<BasicSprite>> pictures = FindAll<BasicSprite>();
  std::erase_if(pictures, [&](const Ref<BasicSprite>& picture) {
    const bool isDrawn = picture->Enabled() && picture->FinalQueue() >= 0;
    return !isDrawn || !IsShown(*picture->Owner()) || LevelOf(*picture->Owner()) < floor;
  });
  return pictures;
}

std::vector<Ref<SceneObject>> Controls() {
  const Level floor = Floor();
  std::vector<Ref<SceneObject>> controls;
  for (const Ref<Collider>& collider : FindAll<Collider>()) {
    Ref<SceneObject> object = collider->Owner();
    if (IsControl(*object) && IsShown(*object) && LevelOf(*object) >= floor) controls.push_back(object);
  }
  return controls;
}

std::vector<Ref<SceneObject>> Find(std::string_view name) {
  const size_t mark = name.rfind('#');
  const int pick = mark == name.npos ? 0 : Text::ToInt(name.substr(mark + 1)).value_or(0);
  if (pick > 0) name = name.substr(0, mark);

  std::vector<Ref<SceneObject>> found;
  for (const Ref<SceneObject>& top : Tops()) Collect(top, name, found);
  if (found.size() > 1) {
    std::ranges::stable_partition(found, [floor = Floor()](const auto& each) { return LevelOf(*each) >= floor; });
  }
  if (pick <= 0) return found;
  return pick <= std::ssize(found) ? std::vector{found[pick - 1]} : std::vector<Ref<SceneObject>>();
}

Ref<SceneObject> FindControl(std::string_view name) {
  Ref<SceneObject> first;
  for (Ref<SceneObject> object : Find(name)) {
    while (object && !object->Get<Collider>()) object = object->Parent();
    if (!object || !TakesTouches(*object) || !object->Get<UiHandler>()) continue;
    if (IsReachable(object)) return object;
    if (!first) first = object;
  }
  return first;
}

std::string NameOf(const Ref<SceneObject>& shown) {
  std::string path = PathOf(*shown);
  if (path.starts_with('/')) path.erase(0, 1);
  const std::vector<Ref<SceneObject>> namesakes = Find(path);
  if (namesakes.size() < 2) return path;
  return fmt::format("{}#{}", path, std::ranges::find(namesakes, shown) - namesakes.begin() + 1);
}

}  // namespace Tolvane::OnScreen
