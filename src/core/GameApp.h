// Counts game frames: what lasts so many seconds in a battle ends at a frame's number. One counts from the first scene
// on.
#pragma once

namespace Tolvane {

class GameApp : public engine::Component {
 public:
  static int curFrame();
  static int GetTargetFrame(float seconds);  // the frame in which something that lasts so long ends
  static void Reset();                       // back to 0
  static void Pause();                       // not counted: one Resume ends them all
  static void Resume();

  void Awake() override { Owner()->KeepAcrossScenes(); }
  void Start() override { Reset(); }
  void Update() override;

 private:
  float temp_ = 0;  // what is left of the time when all whole frames are counted
};

}  // namespace Tolvane
