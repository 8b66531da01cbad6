// What introduces a story: titles over a background, and a narrator.
// Incomplete: both show nothing.
#pragma once

#include <string>

#include "engine/ui/Label.h"

namespace Tolvane::Mirel::Guide::Content {

class BgIntroManager : public engine::Component {
 public:
  struct Title {
    std::string word;
    float offset_x = 0, offset_y = 0;
    Color col{1, 1, 1, 1};
    engine::Alignment align = engine::Alignment::Automatic;
    int fontSize = 0;
    engine::Side pivot = engine::Side::Center;
  };

  void Begin(float x, float y) { isRunning_ = true; }
  void End() { isRunning_ = false; }
  void Clear() {}
  void ShowTopTitle(const Title& title) {}
  void ShowBottomTitle(const Title& title) {}
  bool GetIsRunning() const { return isRunning_; }
  bool GetIsRunningAnim() const { return false; }
  void LetInstantFinish() {}

 private:
  bool isRunning_ = false;
};

class AsideIntroLayer : public engine::Component {
 public:
  void Begin() {}
  void End() {}
  void Speak(const std::string& icon, const std::string& word) {}
  bool GetIsRunningAnim() const { return false; }
  void LetInstantFinish() {}
};

}  // namespace Tolvane::Mirel::Guide::Content
