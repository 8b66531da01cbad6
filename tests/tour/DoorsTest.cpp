// Presses every control of the lobby and of the screens one tap away. Each has to do something that a player sees: it
// leads on, or says why not.
#include <gtest/gtest.h>

#include <set>

#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"
#include "features/guide/GuideLessonExecutor.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane {
namespace {

constexpr int kShares = 8;                 // of the doors, so that they are tried at the same time
constexpr int kLongestWayHome = 10;        // back keys
constexpr float kPause = 1, kHeld = 0.3f;  // seconds
constexpr Vec2 kDrag{48, 0};               // pixels
constexpr float kGrain = 16;               // pixels: what moves less stands still

// What a player sees, by its place in the tree.
using View = std::set<std::pair<std::string, std::string>>;

View Read() {
  View view;
  for (const auto& label : OnScreen::Labels()) view.emplace(OnScreen::PathOf(*label->Owner()), label->Text());
  return view;
}

// Hovers or drifts without end, sometimes too slowly to be noticed while nothing is touched.
bool IsAdrift(const engine::BasicSprite& picture) {
  const auto tween = picture.Owner()->GetInParents<engine::UiTween>();
  return tween && tween->Enabled() && tween->style != engine::UiTween::Once;
}

View Look() {
  View view = Read();
  for (const auto& picture : OnScreen::Pictures()) {
    const std::optional<engine::Box2> area = IsAdrift(*picture) ? std::nullopt : OnScreen::AreaOf(*picture);
    const Vec2 place = area ? glm::round(area->Center() / kGrain) : Vec2();
    const auto sprite = picture.As<engine::Sprite>();
    view.emplace(OnScreen::PathOf(*picture->Owner()),
                 fmt::format("{} at {},{}", sprite ? sprite->SpriteName() : "", place.x, place.y));
  }
  return view;
}

std::set<std::string> ChangesBetween(const View& before, const View& after) {
  std::vector<View::value_type> changes;
  std::ranges::set_symmetric_difference(before, after, std::back_inserter(changes));
  std::set<std::string> places;
  for (const auto& [place, content] : changes) places.insert(place);
  return places;
}

Ref<SceneObject> InReach(const std::string& control) {
  const Ref<SceneObject> found = OnScreen::FindControl(control);
  return found && OnScreen::IsReachable(found) ? found : nullptr;
}

// Without backdrops, which only keep touches from what lies behind them.
std::vector<std::string> ControlsInReach() {
  std::vector<std::string> names;
  for (const Ref<SceneObject>& control : OnScreen::Controls()) {
    const std::optional<engine::Box2> area = OnScreen::TouchAreaOf(*control);
    if (area && !OnScreen::CoversAll(*area) && OnScreen::IsReachable(control))
      names.push_back(OnScreen::NameOf(control));
  }
  return names;
}

class DoorsTest : public testing::TestWithParam<int> {
 protected:
  DoorsTest() { player.EnterLobby(); }

  // Whatever is open, and goes through this door; an empty one is the lobby itself.
  void Open(const std::string& door) {
    const auto isHome = [&] { return UIWindowsManager::GetInstance().Count() == 1 && InReach("corner/adventure"); };
    for (int i = 0; i < kLongestWayHome && !isHome(); ++i) StepBack();
    ASSERT_TRUE(isHome()) << "the back key does not lead home";
    if (!door.empty() && InReach(door)) player.Tap(door);
    player.Wait(kPause);
  }

  bool Does(const std::string& control) {
    const View before = Look();
    player.Wait(kPause);
    moving_.merge(ChangesBetween(before, Look()));
    return Answers(control) || AnswersAfterAnother(control);
  }

  Player player;

 private:
  void StepBack() {
    auto& stories = Mirel::Guide::GuideLessonExecutor::GetInstance();
    if (engine::Scenes::Active() == "LoginFromal") return player.EnterLobby();
    if (!stories.isRunning()) return player.Back();
    stories.TryEndLessonOnInterrupted();
    player.WaitUntil([&] { return !stories.isRunning(); }, "the end of the story");
  }

  bool HasChanged(const View& before, const View& now) const {
    return std::ranges::any_of(ChangesBetween(before, now),
                               [this](const std::string& place) { return !moving_.contains(place); });
  }

  // A tap comes first. Some cells tell of themselves while a finger rests on them, and sliders are dragged.
  bool Answers(const std::string& control) {
    const View before = Look(), texts = Read();
    player.Tap(control);
    if (HasChanged(before, Look())) return true;
    player.Wait(kPause);
    if (HasChanged(before, Look())) return true;
    bool tells = false;
    player.Hold(control, kHeld, [&] { tells = HasChanged(texts, Read()); });
    if (tells) return true;
    player.Drag(control, kDrag);
    return HasChanged(before, Look());
  }

  // What stands for the page that is shown answers once another one is. The others lie beside it, or beside the cell
  // that it belongs to.
  bool AnswersAfterAnother(const std::string& control) {
    const auto parentOf = [](const std::string& path) { return path.substr(0, path.rfind('/')); };
    const std::string around = parentOf(parentOf(parentOf(control)));
    const auto nearness = [&](const std::string& each) {
      return std::ranges::mismatch(each, control).in1 - each.begin();
    };
    const Ref<engine::Component> window = UIWindowsManager::GetInstance().TopWindow();
    std::vector<std::string> others = ControlsInReach();
    std::erase_if(others, [&](const auto& each) { return each == control || !each.starts_with(around); });
    std::ranges::stable_sort(others, std::greater(), nearness);
    for (const std::string& other : others) {
      if (UIWindowsManager::GetInstance().TopWindow() != window || !InReach(control)) return false;
      if (!InReach(other)) continue;
      player.Tap(other);
      player.Wait(2 * kPause);
      if (InReach(control) && Answers(control)) return true;
    }
    return false;
  }

  std::set<std::string> moving_;  // without a touch
};

TEST_P(DoorsTest, EveryControlDoesSomething) {
  Open("");
  std::vector<std::string> doors = ControlsInReach();
  doors.push_back("");
  const auto sellsMore = [](const std::string& control) { return control.ends_with("/plus"); };
  for (size_t i = GetParam(); i < doors.size(); i += kShares) {
    Open(doors[i]);
    for (const std::string& control : ControlsInReach()) {
      Open(doors[i]);
      if (!InReach(control)) continue;                          // an earlier one has used it up
      if (sellsMore(control) && sellsMore(doors[i])) continue;  // it leads to the shelf that is open
      EXPECT_TRUE(Does(control)) << control << " does nothing, behind \"" << doors[i] << '"';
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Shares, DoorsTest, testing::Range(0, kShares));

}  // namespace
}  // namespace Tolvane
