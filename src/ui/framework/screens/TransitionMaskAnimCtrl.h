// Two leaves that close over the screen and open again.
#pragma once

namespace engine {
class BoxCollider;
class Panel;
class TextureWidget;
}  // namespace engine

namespace Tolvane {

// A leaf covers its half of the screen at a fill amount of 0.5. Both animations advance by a fixed step in each frame,
// so that slow frames never shorten them. They share their clock: run one after the other, as routines of the caller's.
class TransitionMaskAnimCtrl : public engine::Component {
 public:
  static inline Ref<SceneObject> _current;  // the object of the latest one

  engine::Routine ShowAnim();  // closes; from here on touches are blocked and presentations wait
  engine::Routine HideAnim();  // opens, and gives both free when it has ended

  void Awake() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<TransitionMaskAnimCtrl>& type);

  Ref<engine::Panel> leftPanel;          // holds both leaves
  Ref<engine::BoxCollider> boxCollider;  // takes the touches
  float currAnimTime = 0;
  float showAnimTime = 0.25f;
  float hideAnimTime = 0.25f;
  Ref<engine::TextureWidget> Mask1, Mask2;

 private:
  void Cover(float amount);
  void Block(bool blocks);

  bool isBlocking_ = false;
};

}  // namespace Tolvane
