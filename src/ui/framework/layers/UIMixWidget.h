// Puts particles and models between the widgets of the interface, and masks them.
#pragma once

#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"

namespace Tolvane::Mirel::View::Panel {

// Owns the renderers below it, up to the next control.
class UIMixDepthControl : public engine::Component {
 public:
  void UpdateChildrenDepth(int rq);
};

// A panel whose effects draw in its render queue.
class UIMixPanel : public engine::Panel {
 public:
  void UpdateChildrenDepth() { cacheFinalRQ_.reset(); }  // after adding effects; applies in the next frame

  void OnEnable() override;
  void Update() override;
  static void Describe(engine::TypeInfo<UIMixPanel>& type);

 private:
  std::optional<int> cacheFinalRQ_;
};

// A widget that shows nothing but takes a draw call of its own, with its copy of a material.
class UIEmptyWidget : public engine::BasicSprite {
 public:
  void Fill(engine::Geometry& out) override { out.AddQuad(DrawRegion(), {}, FinalTint()); }
  void Awake() override;

 protected:
  virtual const char* MaterialPath() const = 0;
  virtual void OnQueueKnown(int queue) = 0;  // in each layout

  Asset<engine::Material> m_EmptyMat;
};

// The effects below it draw at its depth.
class UIMixWidget : public UIEmptyWidget {
 public:
  void UpdateChildrenDepth(bool isRefreshNow);  // after adding effects

  void OnEnable() override;
  static void Describe(engine::TypeInfo<UIMixWidget>& type);

 private:
  const char* MaterialPath() const override { return "UI/Mat/UIEffectContainer"; }
  void OnQueueKnown(int queue) override;

  std::optional<int> cacheFinalRQ_;
};

// Writes its area into the stencil mask, or clears the mask, at its depth.
class UIStencilWidget : public UIEmptyWidget {
 public:
  enum class Kinds { AddMask, ClearMask };

  Kinds m_Kind = Kinds::AddMask;

  void OnEnable() override;
  static void Describe(engine::TypeInfo<UIStencilWidget>& type);

 private:
  const char* MaterialPath() const override;
  void OnQueueKnown(int queue) override;
};

// Clears the depth buffer at its depth, so that later models do not cut into earlier ones.
class UIClearDepth : public engine::TextureWidget {
 public:
  void SetState(bool fullScreen);  // or only over its own area

  bool isFullScreen = true;

  void Fill(engine::Geometry& out) override { out.AddQuad(DrawRegion(), {0, 0, 1, 1}, FinalTint()); }
  void Awake() override { SetState(isFullScreen); }
  static void Describe(engine::TypeInfo<UIClearDepth>& type);
};

// Draws the effects below it after its panel. Retired in favour of UIMixWidget.
class UIEffectSortOrder : public engine::Component {
 public:
  int depthOffset = 0;

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<UIEffectSortOrder>& type);

 private:
  int cacheDepthOffset_ = -1;
};

// Sets the render queue of its object's renderer once.
class UIRenderQueueModify : public engine::Component {
 public:
  bool isSharedMat = false;  // changes every user of the materials
  int renderQueue = 3000;

  void Awake() override;
  static void Describe(engine::TypeInfo<UIRenderQueueModify>& type);
};

// Has its widget rebuilt in every frame.
class UIDirty : public engine::Component {
 public:
  void Awake() override { rect_ = Owner()->Get<engine::UiRect>(); }
  void Update() override;

 private:
  Ref<engine::UiRect> rect_;
};

}  // namespace Tolvane::Mirel::View::Panel
