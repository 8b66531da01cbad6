#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

namespace engine {

// Reveals the text of the label on its object glyph by glyph.
class Typewriter : public Component {
 public:
  int CharsPerSecond() const { return charsPerSecond_; }
  void SetCharsPerSecond(int value) { charsPerSecond_ = value; }
  bool StartOnEnable() const { return startOnEnable_; }
  void SetStartOnEnable(bool value) { startOnEnable_ = value; }
  bool IsActive() const { return active_; }  // still typing

  void Restart();                  // with the text that the label has by now
  void Finish();                   // shows the rest at once
  Signal<> OnPlaying, OnFinished;  // whenever more shows; once at the end

  void OnEnable() override;
  void Update() override;
  static void Describe(TypeInfo<Typewriter>& type);

 private:
  void Reveal(int letters);
  int charsPerSecond_ = 20;
  bool startOnEnable_ = true;
  bool active_ = false;
  float letters_ = 0;  // shown so far
};

}  // namespace engine
