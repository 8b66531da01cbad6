// What is on the screen, as a player's eye and finger find it.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/Box2.h"

namespace engine {
class BasicSprite;
class Label;
class UiRect;
}  // namespace engine

namespace Tolvane::OnScreen {

std::string PathOf(const SceneObject& object);  // without "(Clone)"

// The pixels that a rect or a collider takes; nullopt if no interface camera shows its object.
std::optional<engine::Box2> AreaOf(const engine::UiRect& rect);
std::optional<engine::Box2> TouchAreaOf(const SceneObject& object);
engine::Box2 Whole();
bool CoversAll(const engine::Box2& area);

bool IsShown(const SceneObject& object);     // active, and not transparent
bool IsScrolled(const SceneObject& object);  // a scroll view or another clipping panel holds it
Ref<SceneObject> Backdrop();                 // the highest control that covers the screen; null if none does
bool IsBehind(const SceneObject& object, const SceneObject& other);  // in the drawing order
Ref<SceneObject> HitAt(Vec2 pixel);                                  // by the toolkit's own hit test
Vec2 TapPointOf(Ref<SceneObject> control);   // its middle; on a backdrop, a place that nothing covers
bool IsReachable(Ref<SceneObject> control);  // a touch at its tap point hits it

// Of the topmost screen or window: whatever lies behind a backdrop that covers the screen is left out.
std::vector<Ref<engine::Label>> Labels();          // shown, with a text
std::vector<Ref<engine::BasicSprite>> Pictures();  // shown, with something to draw
std::vector<Ref<SceneObject>> Controls();          // shown and enabled

// Returns the shown objects with this caption, or with a path that ends in `name`. Those of the topmost screen come
// first, each group in tree order. A suffix such as "#2" picks the second of them.
std::vector<Ref<SceneObject>> Find(std::string_view name);
Ref<SceneObject> FindControl(std::string_view name);  // of these or around them, preferring one that is reachable
std::string NameOf(const Ref<SceneObject>& shown);    // by which Find tells it from its namesakes

}  // namespace Tolvane::OnScreen
