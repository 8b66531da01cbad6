// Follows one touch from the press of a skill control until it is lifted.
#pragma once

namespace Tolvane {

class Finger {
 public:
  // The skill controls hang on the screen's bottom right corner, inside the notch.
  static Vec3 ToCornerUnits(Vec2 pixel);
  static Vec2 ToPixel(Vec3 cornerUnits);

  void FollowPress();     // for the handler of a press: another finger may come down in the same frame
  Vec2 Position() const;  // pixels; zero once the touch has left the list
  bool IsLifted() const;

 private:
  int touchID_ = -1;
};

}  // namespace Tolvane
