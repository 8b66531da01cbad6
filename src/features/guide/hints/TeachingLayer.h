// Marks over a real screen: a word and a line at the awaited button, and darkness with a hole.
// Incomplete: shows nothing.
#pragma once

#include <string>

#include "engine/ui/Label.h"

namespace Tolvane::Mirel::Guide::Content {

class TeachingLayer : public engine::Component {
 public:
  void Begin() {}
  void End() {}
  void Clear() {}
  void ShowWord(const std::string& word, Vec3 triggerPos, Vec3 offset2triggerObj, engine::Alignment align) {}
  void ShowLine(Vec3 triggerPos, Vec2 startPointOffset, Vec2 endPointOffset) {}
  void HideLine() {}
  void ShowMask(Vec2 scaleFactor, Vec3 finalPos, bool isSqrMask) {}
  void ShowBg(const std::string& bgSpriteName) {}
  void Hide() {}  // all of it, with the stage's picture and hint
};

}  // namespace Tolvane::Mirel::Guide::Content
