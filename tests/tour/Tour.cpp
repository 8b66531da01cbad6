#include "tour/Tour.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>
#include <set>

#include "core/Edition.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "support/OnScreen.h"
#include "support/Records.h"
#include "ui/framework/GUtilUISuper.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/panels/CommonScenePanel.h"

namespace Tolvane::Touring {
namespace {

using Mirel::View::Panel::CommonScenePanel;
using Mirel::View::Panel::ResBarPanelController;

constexpr std::pair<int, int> kShapes[] = {{1334, 750}, {2340, 1080}, {1024, 768}};

using ActiveTypes = std::set<const engine::Type*>;

ActiveTypes FindActiveTypes() {
  const engine::TypeRegistry& types = engine::TypeRegistry::Instance();
  ActiveTypes active;
  for (const auto& component : engine::FindAll<engine::Component>()) {
    if (const engine::Type* type = types.Of(typeid(*component))) active.insert(type);
  }
  return active;
}

// A base class counts as active when a class derived from it is.
bool IsAmong(const ActiveTypes& active, const std::string& className) {
  const engine::Type* wanted = engine::TypeRegistry::Instance().Find(className);
  return wanted && std::ranges::any_of(active, [&](const engine::Type* type) { return type->Is(*wanted); });
}
bool IsActive(const std::string& className) { return IsAmong(FindActiveTypes(), className); }

void ExpectClasses(const Row& row) {
  const ActiveTypes active = FindActiveTypes();
  for (const std::string& name : row.classes) EXPECT_TRUE(IsAmong(active, name)) << name << " is not shown";
  for (const Unreached& each : Tour::UnreachedClasses())
    EXPECT_FALSE(IsAmong(active, each.name)) << each.name << " is shown, so this is wrong: " << each.reason;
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

const char* ShotsFolder() { return std::getenv("TOUR_SHOTS"); }  // set by scripts/shots

// The kit's samples and the developers' windows are English in all languages.
void SetLanguage(Player& player, const PlayerSetup& setup = {}) {
  const char* language = std::getenv("TOUR_LANGUAGE");
  if (!language) return;
  Edition::SetLanguage(static_cast<Edition::Language>(std::atoi(language)));
  if (setup.developer || !setup.scene.empty()) player.Expect("is still a key");
}

// A player in the lobby, who goes back there when a row has been shown.
class Visitor {
 public:
  Visitor() {
    constexpr float kFirstNews = 1;  // seconds until the shops have told what has come
    SetLanguage(player);
    player.EnterLobby();
    player.Wait(kFirstNews);
    settings_ = ReadSettings();
    before_ = Traces();
  }

  bool ReturnsAsHeCame() {
    constexpr int kLongestWayHome = 6;  // back keys
    const PlayerSetup usual;
    ForgetWhatWasSeen();
    player.Resize(usual.width, usual.height);
    for (int i = 0; i < kLongestWayHome && !IsHome(); ++i) player.Back();
    return IsHome() && Traces() == before_;
  }

  Player player;

 private:
  static bool IsHome() {
    const Ref<SceneObject> control = OnScreen::FindControl("corner/adventure");
    return CountCloseActions() == 1 && control && OnScreen::IsReachable(control);
  }
  static nlohmann::json ReadSettings() {
    const auto text = engine::Files::Read(engine::Files::PersistentPath() + "/settings.json");
    return nlohmann::json::parse(text.value_or("{}"));
  }
  // The settings note which servants and events have been looked at.
  void ForgetWhatWasSeen() const {
    const nlohmann::json settings = ReadSettings();
    for (const auto& [key, value] : settings.items()) {
      if (!settings_.contains(key)) engine::Settings::Remove(key);
    }
  }
  // All that a row can leave behind beside windows.
  std::string Traces() const {
    return fmt::format("{}{}{}", ReadRecords(), ReadSettings().dump(), player.CountExpected());
  }

  nlohmann::json settings_;
  std::string before_;
};

class RowTest : public testing::Test {
 public:
  explicit RowTest(Row row) : row_(std::move(row)) {}
  static void TearDownTestSuite() { visitor_.reset(); }

  void TestBody() override {
    if (row_.from == From::Lobby && IsUsual(row_.setup)) return ShowToVisitor();
    visitor_.reset();  // there is one world at a time
    row_.setup.draws = ShotsFolder();
    Player player(row_.setup);
    SetLanguage(player, row_.setup);
    if (row_.from == From::Lobby) player.EnterLobby();
    Show(player);
  }

 private:
  // Pictures show the lobby as it is just after the start.
  static bool IsUsual(const PlayerSetup& setup) {
    return !ShotsFolder() && !setup.servers && !setup.hasLessons && !setup.developer && setup.options.empty() &&
           setup.replies.empty();
  }

  // The way to the lobby takes most of a row's time, so whoever leaves nothing behind sees the next row, too.
  void ShowToVisitor() {
    std::unique_ptr<Visitor> visitor = std::move(visitor_);
    if (!visitor) visitor = std::make_unique<Visitor>();
    Show(visitor->player);
    if (HasFailure() || row_.leave.empty()) return;
    if (visitor->ReturnsAsHeCame() && !HasFailure()) visitor_ = std::move(visitor);
  }

  void Show(Player& player) {
    const int before = Open(player);
    ExpectClasses(row_);
    ExpectBackKeyOnTop();

    for (auto [width, height] : kShapes) {
      player.Resize(width, height);
      if (ShotsFolder()) player.SavePicture(fmt::format("{}/{}x{}/{}.png", ShotsFolder(), width, height, row_.name));
    }

    if (!row_.leave.empty() && !row_.classes.empty())
      Leave(player, row_.classes.front(), row_.leave, row_.closeActions.value_or(before));
  }

  // Returns the number of close actions before the step that shows the first class.
  int Open(Player& player) {
    int closeActions = CountCloseActions();
    for (const Step& step : row_.steps) {
      if (row_.classes.empty() || !IsActive(row_.classes.front())) closeActions = CountCloseActions();
      step(player);
    }
    return closeActions;
  }

  static inline std::unique_ptr<Visitor> visitor_;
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
    std::ranges::copy(row.classes, std::back_inserter(ShownClasses()));
    testing::RegisterTest("Tour", row.name.c_str(), nullptr, nullptr, __FILE__, __LINE__,
                          [row] { return new RowTest(row); });
  }
  std::ranges::move(unreached, std::back_inserter(UnreachedClasses()));
}

std::vector<std::string>& Tour::ShownClasses() {
  static std::vector<std::string> classes;
  return classes;
}

std::vector<Unreached>& Tour::UnreachedClasses() {
  static std::vector<Unreached> classes;
  return classes;
}

}  // namespace Tolvane::Touring
