// The layer that blocks touches while a lesson presents something.
#pragma once

namespace Tolvane::Mirel::Guide::Content {

class ScreenMask : public engine::Component {
 public:
  void Init();   // free for the player
  void Reset();  // closed to him

  void BeginScreenProtect() { clickMaskCollider->SetActive(true); }  // swallows every touch
  void EndScreenProtect() { clickMaskCollider->SetActive(false); }
  bool IsProtected() const { return clickMaskCollider->ActiveSelf(); }

  void Show(bool hasShadow);  // a tap anywhere is a click on the button kind "screenmask"
  void Hide();
  bool IsShown() const { return screenMaskCollider->ActiveSelf(); }

  Ref<SceneObject> shadowMask, clickMaskCollider, screenMaskCollider;  // each covers the screen

  static void Describe(engine::TypeInfo<ScreenMask>& type);
};

}  // namespace Tolvane::Mirel::Guide::Content
