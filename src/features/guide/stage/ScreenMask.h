// The layer that blocks touches while a lesson presents something.
// Incomplete: blocks and darkens nothing; only its state is kept.
#pragma once

namespace Tolvane::Mirel::Guide::Content {

class ScreenMask : public engine::Component {
 public:
  void Init() { Hide(), EndScreenProtect(); }
  void Reset() { Hide(), BeginScreenProtect(); }

  void BeginScreenProtect() { isProtected_ = true; }  // swallows every touch
  void EndScreenProtect() { isProtected_ = false; }
  bool IsProtected() const { return isProtected_; }

  void Show(bool hasShadow) { isShown_ = true; }  // a tap anywhere is a click on the button kind "screenmask"
  void Hide() { isShown_ = false; }
  bool IsShown() const { return isShown_; }

 private:
  bool isProtected_ = false;
  bool isShown_ = false;
};

}  // namespace Tolvane::Mirel::Guide::Content
