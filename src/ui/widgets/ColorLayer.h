// A colour over the whole screen, and the smallest helpers of templates.
#pragma once

namespace Tolvane {

// The depth of each band.
enum class ColorLayerType { Top = 3000, B = 600, C = 500, D = 400, T = 300, Bottom = 10 };

class ColorLayer : public engine::Component {
 public:
  static Ref<ColorLayer> GetInstance() { return instance_; }  // null unless a template has brought one

  void Show(ColorLayerType layerType, bool isChange, Color from, Color to, float time);  // without `isChange`: `from`
  void Hide();

  Ref<engine::Sprite> texture;
  Ref<engine::TweenColor> tweenColor;

  void Awake() override;
  static void Describe(engine::TypeInfo<ColorLayer>& type);

 private:
  static inline Ref<ColorLayer> instance_;
};

// Lives across scenes and manages nothing.
class UIManager : public engine::Component {
 public:
  static Ref<UIManager> GetInstance();
  template <class T>
  Ref<T> Get() const {
    return nullptr;
  }

 private:
  static inline Ref<UIManager> current_;
};

namespace Mirel::View::Panel {
struct disabledInputMask {};  // unused; UITool::DisabledInput has its own mask
}  // namespace Mirel::View::Panel

namespace framework::UI::utils {

// The target of the last event of a clip that plays once.
class AnimActionHelper : public engine::Component {
 public:
  void DestroySelf() { engine::Destroy(Owner()); }

  static void Describe(engine::TypeInfo<AnimActionHelper>& type);
};

}  // namespace framework::UI::utils
}  // namespace Tolvane
