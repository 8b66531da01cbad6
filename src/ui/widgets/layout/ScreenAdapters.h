// Components that fit widgets, clips and effects to screens of other shapes than the design's.
#pragma once

#include <vector>

#include "engine/ui/Widget.h"

namespace Tolvane {

// Grows a size by what the screen has more than the design. Each enabling adapts once, from the sizes at creation.
class UIScreenAutoSizeBase : public engine::Component {
 public:
  struct UIScreenAutoSizeWidget {
    Vec3 initPostion;
    Vec2 initSize;
  };

  virtual void initData() = 0;  // records the sizes of those that are not recorded yet

  Vec2 _screenSize{1334, 750};
  bool _autoWidth = true;
  bool _autoHeight = true;
  bool _autoSizeScale = false;  // grows the other side too, until the first proportions are reached

  void Awake() override { initData(); }
  void OnEnable() override;
  static void Describe(engine::TypeInfo<UIScreenAutoSizeBase>& type);

 protected:
  template <class T>
  using Records = std::vector<std::pair<Ref<T>, UIScreenAutoSizeWidget>>;

  virtual void ResizeAll() = 0;
  Vec2 AdaptedSize(Vec2 initSize) const;
};

// Adapts all active widgets on and below its object, to even sizes.
class UIScreenAutoSize : public UIScreenAutoSizeBase {
 public:
  void initData() override;
  void resize(Ref<engine::Widget> widget, const UIScreenAutoSizeWidget& data) const;

 private:
  void ResizeAll() override;

  Records<engine::Widget> initDataWidget_;
};

// Adapts the clip of the softly clipping panel on its object.
class UIScreenAutoSize4Panel : public UIScreenAutoSizeBase {
 public:
  void initData() override;
  void resize(Ref<engine::Panel> panel, const UIScreenAutoSizeWidget& data) const;

  engine::Side _autoPivot = engine::Side::Center;  // TopLeft and BottomLeft put that corner on the panel's origin

  static void Describe(engine::TypeInfo<UIScreenAutoSize4Panel>& type);

 private:
  void ResizeAll() override;

  Records<engine::Panel> initDataPanel_;
};

namespace Mirel::View::Panel {

// Scales its object from the template's scale on the design's screen to `fromScale` at 2:1 and `toScale` at 4:3.
class UIScaleAdaptive : public engine::Component {
 public:
  float fromScale = 1;
  float toScale = 1;

  void Start() override { editorScale_ = Owner()->LocalScale().x; }
  void Update() override;
  static void Describe(engine::TypeInfo<UIScaleAdaptive>& type);

 private:
  float editorScale_ = 1;
};

// Makes an effect larger on narrower screens.
class UIScaleParticles : public engine::Component {
 public:
  static constexpr float SIZE_FROM = 1;    // at 2:1
  static constexpr float SIZE_TO = 1.15f;  // at 4:3

  void Start() override;
  void LateUpdate() override;

 private:
  float cacheInitScale_ = 1;
};

// A widget that fills a camera's view at its own distance from that camera.
class UIClipPlaneWidget : public engine::Widget {
 public:
  void Resize();

  Ref<engine::Camera> cam;
  bool runOnlyOnce = false;  // it still follows the camera, but only Resize changes its size
  bool isSideCut = false;    // leaves out the strips of the notch
  float dist = 0;

  void Update() override;
  static void Describe(engine::TypeInfo<UIClipPlaneWidget>& type);

 private:
  void MoveToViewCentre();
};

// These two only keep the settings of older templates.
class UIScaleWhenOffsetZ : public engine::Component {
 public:
  void SetOffsetValue() {}

  static inline Ref<engine::Camera> uiCam;
  int offsetZ = 0;
  Vec3 cachePos{};

  void Start() override;
  static void Describe(engine::TypeInfo<UIScaleWhenOffsetZ>& type);
};

class UIScreenAdapting : public engine::Component {
 public:
  enum class Mode { Adaptive, Fixed };
  static constexpr Vec2 EditorModeScreen{1334, 750};

  Mode pivot = Mode::Adaptive;
  Mode size = Mode::Adaptive;
  Ref<engine::UiRect> rect;

  void Awake() override { rect = Owner()->Get<engine::UiRect>(); }
  static void Describe(engine::TypeInfo<UIScreenAdapting>& type);
};

}  // namespace Mirel::View::Panel
}  // namespace Tolvane
