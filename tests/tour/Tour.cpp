#include "tour/Tour.h"

#include <gtest/gtest.h>

#include "config/Edition.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "support/OnScreen.h"
#include "ui/framework/GUtilUISuper.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/panels/CommonScenePanel.h"

namespace Tolvane::Touring {
namespace {

using Mirel::View::Panel::CommonScenePanel;
using Mirel::View::Panel::ResBarPanelController;

constexpr std::pair<int, int> kShapes[] = {{1334, 750}, {2340, 1080}, {1024, 768}};

bool IsActive(const std::string& className) {
  const engine::TypeRegistry& types = engine::TypeRegistry::Instance();
  const engine::Type* wanted = types.Find(className);
  return wanted && std::ranges::any_of(engine::FindAll<engine::Component>(), [&](const auto& component) {
           const engine::Type* type = types.Of(typeid(*component));
           return type && type->Is(*wanted);
         });
}

// A control of that name that covers the screen is the backdrop of a window.
bool IsWayOut(const Ref<SceneObject>& control) {
  if (control->Name() != "close" && control->Name() != "back") return false;
  const std::optional<engine::Box2> area = OnScreen::TouchAreaOf(*control);
  return area && !OnScreen::CoversAll(*area) && OnScreen::IsReachable(control);
}

Ref<SceneObject> WayOut() {
  const std::vector<Ref<SceneObject>> controls = OnScreen::Controls();
  const auto found = std::ranges::find_if(controls, &IsWayOut);
  return found == controls.end() ? nullptr : *found;
}

// The resource bar's back button presses the back key itself.
bool HasBackKey(const Ref<SceneObject>& wayOut) {
  if (wayOut->GetInParents<ResBarPanelController>()) return true;
  const Ref<engine::Component> window = UIWindowsManager::GetInstance().TopWindow();
  Ref<SceneObject> above = wayOut;
  while (window && above && above != window->Owner()) above = above->Parent();
  return window && above;
}

// The window or panel that a control belongs to.
Ref<engine::Component> WindowOf(const SceneObject& control) {
  const Ref<engine::Component> window = control.GetInParents<GUtilUISuper>();
  return window ? window : control.GetInParents<CommonScenePanel>();
}

// Battles have a stack of their own.
void ExpectBackKeyOnTop() {
  const UIWindowsManager& windows = UIWindowsManager::GetInstance();
  const Ref<SceneObject> backdrop = OnScreen::Backdrop();
  const Ref<engine::Component> window = windows.TopWindow();
  if (windows.currentState != UIWindowsManager::GameState::GameStateUI || !backdrop || !WindowOf(*backdrop)) return;
  EXPECT_TRUE(HasBackKey(backdrop) || (window && !OnScreen::IsBehind(*window->Owner(), *backdrop)))
      << "the back key acts on something below " << OnScreen::PathOf(*backdrop);
}

int CountCloseActions() { return UIWindowsManager::GetInstance().Count(); }

class RowTest : public testing::Test {
 public:
  explicit RowTest(Row row) : row_(std::move(row)) {}

  void TestBody() override {
    const char* shots = std::getenv("TOUR_SHOTS");  // a folder; set by scripts/shots
    row_.setup.draws = shots != nullptr;
    Player player(row_.setup);
    if (const char* language = std::getenv("TOUR_LANGUAGE"))
      Edition::SetLanguage(static_cast<Edition::Language>(std::atoi(language)));
    if (row_.from == From::Lobby) player.EnterLobby();
    const int before = Open(player);
    for (const std::string& name : row_.classes) EXPECT_TRUE(IsActive(name)) << name << " is not shown";
    ExpectBackKeyOnTop();

    for (auto [width, height] : kShapes) {
      player.Resize(width, height);
      if (shots) player.SavePicture(fmt::format("{}/{}x{}/{}.png", shots, width, height, row_.name));
    }

    if (!row_.leave.empty() && !row_.classes.empty())
      Leave(player, row_.classes.front(), row_.leave, row_.closeActions.value_or(before));
  }

 private:
  // Returns the number of close actions before the step that shows the first class.
  int Open(Player& player) {
    int closeActions = CountCloseActions();
    for (const Step& step : row_.steps) {
      if (row_.classes.empty() || !IsActive(row_.classes.front())) closeActions = CountCloseActions();
      step(player);
    }
    return closeActions;
  }

  Row row_;
};

}  // namespace

Step Tap(std::string control) {
  return [=](Player& player) { player.Tap(control); };
}

Step Type(std::string control, std::string text) {
  return [=](Player& player) { player.Type(control, text); };
}

Step Back() { return &Player::Back; }

Step Close() {
  return [](Player& player) {
    const Ref<SceneObject> control = WayOut();
    if (!control) return player.Back();
    EXPECT_TRUE(HasBackKey(control)) << "the back key closes something else than " << OnScreen::PathOf(*control);
    player.Tap(control);
  };
}

Step WaitFor(std::string name, float seconds) {
  return [=](Player& player) { player.WaitFor(name, seconds); };
}

Step Wait(float seconds) {
  return [=](Player& player) { player.Wait(seconds); };
}

Step Expect(std::string text) {
  return [=](Player& player) { player.Expect(text); };
}

void Leave(Player& player, const std::string& className, const std::vector<Step>& steps, int closeActions) {
  for (const Step& step : steps) step(player);
  if (!player.WaitUntil([&] { return !IsActive(className); }, className + " to close")) return;
  player.WaitUntil([&] { return CountCloseActions() == closeActions; },
                   fmt::format("{} to leave {} close actions behind", className, closeActions));
}

Tour::Tour(std::vector<Row> rows, std::vector<Unreached> unreached) {
  for (const Row& row : rows) {
    std::ranges::copy(row.classes, std::back_inserter(ListedClasses()));
    testing::RegisterTest("Tour", row.name.c_str(), nullptr, nullptr, __FILE__, __LINE__,
                          [row]() -> testing::Test* { return new RowTest(row); });
  }
  for (const Unreached& each : unreached) ListedClasses().push_back(each.name);
}

std::vector<std::string>& Tour::ListedClasses() {
  static std::vector<std::string> classes;
  return classes;
}

}  // namespace Tolvane::Touring
