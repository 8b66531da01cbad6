#pragma once

#include <memory>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/ui/UiRect.h"

namespace engine {

class Material;
class Texture;
struct Bounds;
struct WidgetDrawing;

// Quads of four corners: bottom left, top left, top right, bottom right, in the widget's space.
struct Geometry {
  std::vector<Vec3> vertices;
  std::vector<Vec2> uv;
  std::vector<Color> colors;

  void AddQuad(Vec4 area, Vec4 uv, Color color);  // both x0, y0, x1, y1
};

// A rectangle in a panel. Subclasses draw something; a plain widget is a touch area or an anchor target.
class Widget : public UiRect {
 public:
  Widget();
  ~Widget() override;

  int Width() const;
  void SetWidth(int value);
  int Height() const;
  void SetHeight(int value);
  int Depth() const { return depth_; }
  void SetDepth(int value);
  Side Pivot() const { return pivot_; }
  void SetPivot(Side value);  // the object stays, the area moves
  Color Tint() const { return tint_; }
  void SetTint(Color value);
  float Alpha() const override { return tint_.a; }
  void SetAlpha(float value) override;
  // Overrides the material of its texture. It keeps a place in the drawing order even without geometry.
  const Asset<Material>& DrawMaterial() const { return material_; }
  void SetDrawMaterial(Asset<Material> value);
  bool ResizeCollider() const { return resizeCollider_; }  // its box collider follows its area
  void SetResizeCollider(bool value);

  bool IsVisible() const;  // in the latest layout: not transparent and not clipped away
  int FinalQueue() const;  // of its draw call, -1 without one
  Signal<bool> OnVisible;
  Signal<Material&> OnRender;   // in each layout for a widget with a draw call, when the queue is known
  Signal<Geometry&> AfterFill;  // may change what was filled

  virtual void Fill(Geometry& out) {}  // `out` comes empty; colours carry FinalAlpha
  virtual void FitPicture() {}         // Resizes the widget to its texture or text.

  static int NextDepth(Ref<SceneObject> below);  // above all widgets there; 0 if there is none
  static Bounds Around(Ref<SceneObject> content, Ref<SceneObject> relativeTo, bool inactive = false);

  Box2 LocalArea() const override;
  void MarkChanged() override;
  static void Describe(TypeInfo<Widget>& type);

 protected:
  void SetLocalArea(const Box2& area) override;

  // What the geometry is drawn with. Without a texture it is the material's own; without a material nothing is drawn.
  virtual const Asset<Material>& BaseMaterial() const;
  virtual const Asset<Texture>& BaseTexture() const;
  Color FinalTint() const;  // with the final alpha

  virtual void Resized() {}              // Called after the size has been set.
  virtual void Settle() {}               // brings the size up to date before it is read
  void TakeSize(int width, int height);  // as Settle found it

 private:
  friend class UiLayout;
  int width_ = 100, height_ = 100, depth_ = 0;
  Side pivot_ = Side::Center;
  bool resizeCollider_ = false;
  Color tint_{1, 1, 1, 1};
  Asset<Material> material_;
  std::unique_ptr<WidgetDrawing> drawing_;
};

// A new child or a copy of `source`, on its parent's layer and at its origin.
Ref<SceneObject> AddChild(Ref<SceneObject> parent, Ref<SceneObject> source = {});
Ref<Object> AddChildOwner(const Ref<Object>& component, Ref<SceneObject> parent);
template <class T>
Ref<T> AddChild(Ref<SceneObject> parent, Ref<T> source) {  // Returns the copy's T.
  return AddChildOwner(source, parent).template As<T>();
}

}  // namespace engine
