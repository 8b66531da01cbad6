// Panels that open and close with the states "Open" and "Close" of an animator on their object.
#pragma once

#include <string>

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane::Mirel::View::Panel {

// The controller "ui/kit/panel" has both states. A panel without an animator appears and disappears at once.
class UIAnimationPanelBase : public UIPanelBase {
 public:
  void OpenPanel(UIDataPtr data) override;
  // Runs the callback at once, before the animation. Does nothing, not even that, if the panel is not open.
  void ClosePanel(Function callback) override;
  void ResetPanel() override;

  // Activates the object and plays a state after `delay` seconds, at the earliest in the next frame.
  void Play(const std::string& animName, float delay);
  virtual void Pause();
  virtual void Resume();
  void CancelAnimator();
  void UseAnimator();

  // The targets of the clips' events.
  virtual void EnterAnimation();
  virtual void QuitAnimation();
  virtual void ResetAnimation() {}
  virtual void Disappear();
  void PlaySound(const std::string& residStr);

  virtual void GC();  // releases the assets that nothing uses

  void Awake() override;
  static void Describe(engine::TypeInfo<UIAnimationPanelBase>& type);

 protected:
  Ref<engine::Animator> m_Animator;

 private:
  void PlayNow(const std::string& animName);
  void EndClosing();

  int transitions_ = 0;  // counts openings and closings, so that a delayed one that was overtaken is dropped
};

// The usual base of the features' panels.
class UIPanelSingle : public UIAnimationPanelBase {
 public:
  Function OnOpen;   // runs whenever its object is enabled
  Function OnClose;  // and disabled

  virtual void BindData() {}

  void OnEnable() override { OnOpen(); }
  void OnDisable() override { OnClose(); }
  static void Describe(engine::TypeInfo<UIPanelSingle>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
