// Marks over a real screen: a word and a line at the awaited button, and darkness with a hole.
#pragma once

#include <string>

#include "engine/ui/Label.h"

namespace engine {
class LineRenderer;
}

namespace Tolvane::Mirel::Guide::Content {

// A bent line with a rim.
class TeachingLine : public engine::Component {
 public:
  void Draw(Vec3 srcPos, Vec2 offset_startPoint2Src, Vec2 offset_endPoint2Src);

  Ref<engine::LineRenderer> frontLine, backLine;

  static void Describe(engine::TypeInfo<TeachingLine>& type);
};

// Positions are those of the object that the lesson waits for, and offsets from there.
class TeachingLayer : public engine::Component {
 public:
  void Begin();
  void End();
  void Clear();
  void ShowWord(const std::string& word, Vec3 triggerPos, Vec3 offset2triggerObj, engine::Alignment align);
  void ShowLine(Vec3 triggerPos, Vec2 startPointOffset, Vec2 endPointOffset);
  void HideLine();
  void ShowMask(Vec2 scaleFactor, Vec3 finalPos, bool isSqrMask);
  void ShowBg(const std::string& bgSpriteName) {}
  void Hide();  // all of it, with the stage's picture and hint

  Ref<engine::Label> teachingLabel;
  Ref<TeachingLine> teachingLine;
  Ref<engine::TextureWidget> maskTex;

  static void Describe(engine::TypeInfo<TeachingLayer>& type);

 private:
  enum class Mask { None, SquareHole, Plain };

  void HideMarks();

  Mask maskStatus_ = Mask::None;  // that is loaded
};

}  // namespace Tolvane::Mirel::Guide::Content
