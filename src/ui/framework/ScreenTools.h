// The toolbox of all screens: parts of their templates, texts, questions, ways to other screens, pop-ups and rewards.
#pragma once

#include <fmt/core.h>

#include <concepts>
#include <string>
#include <string_view>
#include <vector>

#include "assets/AssetsManager.h"
#include "core/Function.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/bag/LootList.h"
#include "model/bag/LotteryLootData.h"
#include "ui/framework/KitColors.h"
#include "ui/framework/screens/UISceneState.h"

namespace Tolvane {
class ButtonEx;
class UIAlert;
struct TypeCsvServantClient;
}  // namespace Tolvane

//   using namespace ScreenTools;
//
//   void SellPanel::AskToSell() {
//     if (chosen_ == 0) return Warn("SellNothing");
//     Ask(StaticText("SellTitle"), StaticText("SellQuestion", chosen_), {this, &SellPanel::Sell});
//   }
namespace Tolvane::ScreenTools {

using AssetsType = AssetsManager::AssetsType;
using Mirel::View::Panel::UIDataPtr;
using Mirel::View::UIFrame::StateOf;
using Mirel::View::UIFrame::UISceneID;
using Mirel::View::UIFrame::UISceneStatePtr;

// Parts of a template. All of these skip a part that is missing.

// An object, given as itself or by one of its components.
class Part {
 public:
  Part(Ref<SceneObject> object) : object_(object) {}
  template <std::derived_from<engine::Component> T>
  Part(const Ref<T>& component) : object_(component ? component->Owner() : nullptr) {}

  const Ref<SceneObject>& Object() const { return object_; }

 private:
  Ref<SceneObject> object_;
};

void Show(Part part, bool shown = true);
inline void Hide(Part part) { Show(part, false); }
bool IsShown(Part part);
Vec2 PositionOf(Part part);
void Place(Part part, Vec2 position);
void Scale(Part part, float scale);

void SetText(Ref<engine::Label> label, std::string_view text);
void SetTint(Ref<engine::Widget> widget, Color tint);
void SetAlpha(Ref<engine::Widget> widget, float alpha);
void FadeIn(Ref<engine::Widget> widget, float seconds, float delay = 0);
void SetSize(Ref<engine::Widget> widget, int width, int height);
void SetSpriteName(Ref<engine::Sprite> sprite, std::string_view name);
void SetFill(Ref<engine::Sprite> sprite, float amount);
void SetIcon(Ref<engine::Sprite> sprite, const std::string& name);  // from the atlas pool

// These also give the widget the size of the sprite.
void FitSprite(Ref<engine::Sprite> sprite, std::string_view name);  // from the atlas that it has
void FitSprite(Ref<engine::Sprite> sprite, Asset<engine::Atlas> atlas, std::string_view name);
void FitIcon(Ref<engine::Sprite> sprite, const std::string& name);  // from the atlas pool

void OnClick(Ref<ButtonEx> button, Function handler);
void SetKey(Ref<ButtonEx> button, int64_t id);  // by which lessons find a cell's button; empty for 0

Ref<SceneObject> Child(Ref<SceneObject> parent, std::string_view path);  // null if there is none
template <class T>
Ref<T> Child(Ref<SceneObject> parent, std::string_view path) {
  const Ref<SceneObject> child = Child(parent, path);
  return child ? child->Get<T>() : nullptr;
}
// For cells that find their parts by position. Both log an error and return null if the template lacks the part.
Ref<SceneObject> ChildAt(Ref<SceneObject> parent, int index);
template <class T>
Ref<T> ChildAt(Ref<SceneObject> parent, int index);

// Texts

std::string StaticText(std::string_view key);  // in the player's language; the key itself without a row
template <class... Values>
std::string Fill(std::string text, const Values&... values);  // they replace "{0}", "{1}" and so on
template <class Value, class... Values>
std::string StaticText(std::string_view key, const Value& value, const Values&... values) {
  return Fill(StaticText(key), value, values...);
}
std::string Grouped(int64_t number);                      // "12,000"
std::string CountText(int64_t count);                     // "x12,000"
std::string Tinted(const std::string& text, Color tint);  // with markup
Color QualityTint(int quality);  // for frames, which are drawn in silver; neutral outside 1 to 5

const TypeCsvServantClient* ServantClientOf(int64_t servantID);  // logs and returns null if a row is missing
std::string NicknameOf(int64_t servantID);

// Tips and questions. An answer closes the window before its action runs, which may ask the next question.

bool IsBusy();                      // a request is under way: shows the waiting box, and the tap should do nothing
void Warn(const std::string& key);  // a short tip with that key's text
bool WarnIfRefused(const std::string& answer);  // of a check: whether it is a reason, which the tip gives
void Ask(const std::string& title, const std::string& question, Function yes, Function no = {});
// The same in battle and outside the lobby. Returns null without its template; `setButton` changes the captions.
Ref<UIAlert> Alert(const std::string& title, const std::string& text, Function yes = {}, Function no = {});

// Other screens. The way back leads to the present one, with the record that it was opened with, or to `back`.

void GoTo(UISceneID screen, UIDataPtr data = nullptr, UISceneStatePtr back = nullptr);

// The one copy of a pop-up that all screens share, made on first use in each scene; null without its template.
//
//   Ref<HelpPanel> HelpPanel::GetInstance() { return SharedPopup(current, "UI/Prefab/Help/HelpPanel"); }
//
// Where memory is short, panels are unloaded when they close. A pop-up takes part in that with an asset type of its
// own.
template <class Panel>
Ref<Panel> SharedPopup(Ref<Panel>& current, const std::string& path, AssetsType type = AssetsType::UIPrefab);

// Rewards, as replies bring them

using Mirel::Data::Entity::LootObjects;
// Adds a reward to the player's records and shows it in the reward pop-up, unless it is empty.
void TakeReward(const LootObjects& reward, Function onClosed = {});

// What the templates above need

void LogMissingComponent(const SceneObject& object);
Ref<SceneObject> MakePopup(const std::string& path, AssetsType type);
std::string FillAll(std::string text, const std::vector<std::string>& values);

template <class T>
Ref<T> ChildAt(Ref<SceneObject> parent, int index) {
  Ref<SceneObject> child = ChildAt(parent, index);
  Ref<T> part = child ? child->Get<T>() : nullptr;
  if (child && !part) LogMissingComponent(*child);
  return part;
}

template <class... Values>
std::string Fill(std::string text, const Values&... values) {
  return FillAll(std::move(text), {fmt::format("{}", values)...});
}

template <class Panel>
Ref<Panel> SharedPopup(Ref<Panel>& current, const std::string& path, AssetsType type) {
  if (current) return current;
  const Ref<SceneObject> popup = MakePopup(path, type);
  current = popup ? popup->Get<Panel>() : nullptr;
  return current;
}

}  // namespace Tolvane::ScreenTools
