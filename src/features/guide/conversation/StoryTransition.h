// The curtain between the game and a story.
// Incomplete: draws nothing, and opens and closes at once.
#pragma once

namespace Tolvane::Mirel::Guide::Content {

// "Open" covers the game, "Close" uncovers it.
class StoryTransition : public engine::Component {
 public:
  void Open(bool isInstantFinish) { isRunning_ = true; }
  void Close() { isRunning_ = false; }
  void Fade(Color srcCol, Color desCol, float fadeTime) {}
  bool GetIsRunning() const { return isRunning_; }  // from Open until Close is over
  bool GetIsRunningAnim() const { return false; }
  void LetInstantFinish() {}

 private:
  bool isRunning_ = false;
};

}  // namespace Tolvane::Mirel::Guide::Content
