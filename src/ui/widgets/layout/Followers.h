// Components that keep their object in step with another one.
#pragma once

#include "engine/ui/Panel.h"
#include "ui/widgets/SceneDecor.h"

namespace Tolvane {

// Stays over a target as a camera sees it, at the distance from that camera that it started with.
class ViewPosCorr : public engine::Component {
 public:
  Ref<engine::Camera> cam;
  Ref<SceneObject> target;

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<ViewPosCorr>& type);

 private:
  float cacheZ_ = 0;
};

// Follows a widget that another camera shows, and is visible only while that widget's object is active.
class WidgetSync : public Mirel::View::Panel::PositionSync {
 public:
  void Follow(bool isTween) override;
  void Awake() override;

 private:
  Ref<engine::Widget> widget_;
  Ref<engine::Widget> targetWidget_;
};

// Brings one of two panels in front of the other.
class DepthChanger : public engine::Component {
 public:
  void ChangeDepth(int i);  // 1: the first, 0: the second

  Ref<engine::Panel> uw1, uw2;

  static void Describe(engine::TypeInfo<DepthChanger>& type);
};

// Passes an animated fill amount on to the sprite on its object.
class UIBasicSpriteAnim : public engine::Component {
 public:
  float fillAmount = 0;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<UIBasicSpriteAnim>& type);

 private:
  Ref<engine::BasicSprite> uiBasicSprite_;
};

// A retired kind of panel: it works as a plain one and logs that its template is out of date.
class UIParticlePanel : public engine::Panel {
 public:
  void Start() override;
};

namespace Mirel::View::Panel {

// Shows the widget on its object only while the target lies on the side that it points to.
class TargetPrompt : public engine::Component {
 public:
  void Check();

  Vec2 showDirection{1, 0};
  Ref<SceneObject> target;

  void Update() override { Check(); }
  static void Describe(engine::TypeInfo<TargetPrompt>& type);
};

// Scales the widths of the trail on its object with the target.
class TrailControl : public engine::Component {
 public:
  Ref<SceneObject> target;  // by default its own object

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<TrailControl>& type);

 private:
  Ref<engine::TrailRenderer> trail_;
  float firstScale_ = 1;
  float firstStartWidth_ = 0;
  float firstEndWidth_ = 0;
};

}  // namespace Mirel::View::Panel
}  // namespace Tolvane
