// Fixes the frame rate and shows the measured one at the top of the screen.
#pragma once

#include <string>

namespace Tolvane {

class ShowFPS : public engine::Component {
 public:
  void RefreshFPS();  // measures, unless the last measurement is too recent
  std::string Text() const;

  float f_UpdateInterval = 0.5f;  // seconds
  int FPS = 30;                   // the target rate
  double f_LastInterval = 0;      // when it was measured, in real time
  int i_Frames = 0;               // since then
  double f_Fps = 0;               // the measured rate

  void OnEnable() override;
  void Start() override;
  void Update() override { ++i_Frames; }
  void OnDisable() override;
  static void Describe(engine::TypeInfo<ShowFPS>& type);

 private:
  void Draw() const;
};

}  // namespace Tolvane
