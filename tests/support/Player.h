// Plays the shipped game as a person would, in stepped time.
#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/app/World.h"
#include "engine/http/Http.h"

namespace Tolvane {

struct PlayerSetup {
  int width = 1334;
  int height = 750;
  bool draws = false;                                                    // off-screen, for SavePicture
  std::string scene;                                                     // opened after the start, like --scene
  std::string persistent;                                                // the data folder; empty for a new one
  std::map<std::string, std::string> options;                            // on top of the shipped ones
  std::function<engine::HttpReply(const engine::HttpRequest&)> servers;  // in place of the canned replies
  std::map<std::string, std::string> replies;                            // in place of the canned ones, by request
  uint32_t seed = 1;
  bool hasLessons = false;  // the tutorial's begin by themselves
  bool developer = false;   // with the developers' tools
};

//   Player player;
//   player.EnterLobby();
//   player.Tap("Mail");
//   player.Tap("Take all");
//   EXPECT_TRUE(player.Sees("No mail"));
//
// A control is named by its caption or by the end of its path ("list/cell#2" is the second such cell). The test fails
// when a finger could not do the step, when the layout is broken after it, and on every unexpected warning or error.
class Player : public engine::Object {
 public:
  explicit Player(const PlayerSetup& setup = {});  // starts the game as main does, on the canned replies

  void SignIn();         // through the welcome, as a guest or with the stored account, up to the enter button
  void EnterLobby();     // signs in, enters and arrives
  void ArriveInLobby();  // waits for it

  // Each step waits a few seconds for its control and scrolls it into view. It returns false when it has failed.
  bool Tap(std::string_view control);
  bool Tap(Ref<SceneObject> control);
  bool Hold(std::string_view control, float seconds, const std::function<void()>& whileHeld = {});
  bool Drag(std::string_view control, Vec2 pixels);
  bool Type(std::string_view control, const std::string& text);
  void Back();  // the back key
  // A tap that waits for nothing, so that the next one comes before the reply. Returns false where it would miss.
  bool Touch(std::string_view control);

  bool Sees(std::string_view name) const;  // a text, or an object by the end of its path
  bool WaitFor(std::string_view name, float seconds = 10);
  bool WaitUntil(const std::function<bool()>& condition, std::string_view what, float seconds = 10);
  void Wait(float seconds);

  // Single touches for battles. Each takes one frame and checks nothing.
  void FingerDown(Vec2 pixel, int finger = 0);
  void FingerMove(Vec2 pixel, int finger = 0);
  void FingerUp(Vec2 pixel, int finger = 0);

  // Lets log lines and layout findings that contain this text pass from now on. "*" stands for any text.
  void Expect(std::string_view text) { expected_.emplace_back(text); }
  size_t CountExpected() const { return expected_.size(); }
  void Resize(int width, int height);
  void Settle();  // waits for animations to end and checks the layout, as every step does
  void SavePicture(const std::string& file);

 private:
  Ref<SceneObject> Reach(std::string_view control);
  Ref<SceneObject> Reach(const std::function<Ref<SceneObject>()>& find, std::string_view name);
  void ScrollTo(const SceneObject& control);  // by a drag of its list
  Vec2 MoveFinger(Vec2 from, Vec2 way);       // Returns where it is then.
  bool Passes(const std::function<bool()>& condition, float seconds);
  bool IsExpected(std::string_view text) const;
  void OnLog(const engine::LogLine& line);

  std::vector<std::string> expected_;
  std::set<std::string> reported_;  // layout findings

 public:
  engine::World world;  // last, so that it ends while its log lines can still be judged
};

}  // namespace Tolvane
