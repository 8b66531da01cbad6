#include "engine/ui/Widget.h"

#include "engine/math/Shapes.h"
#include "engine/render/Material.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Places.h"
#include "engine/ui/UiLayout.h"

namespace engine {
namespace {

// The areas of widgets on and below an object, in another space. What a panel below clips counts with its region.
class Surrounding {
 public:
  explicit Surrounding(bool inactive) : inactive_(inactive) {}

  void Add(const SceneObject& object, const Mat4& toSpace, bool isTop) {
    Ref<Panel> panel = isTop ? nullptr : object.Get<Panel>();
    if (panel && panel->ClipMode() == Clipping::Soft) return Add(panel->LocalArea(), toSpace);
    if (Ref<Widget> widget = object.Get<Widget>(); widget && (inactive_ || widget->Enabled()))
      Add(widget->LocalArea(), toSpace);
    for (int i = 0; i < object.ChildCount(); ++i) {
      Ref<SceneObject> child = object.Child(i);
      if (child && (inactive_ || child->ActiveSelf())) Add(*child, toSpace * LocalMatrix(*child), false);
    }
  }
  std::optional<Bounds> bounds;

 private:
  void Add(const Box2& area, const Mat4& toSpace) {
    for (Vec2 corner : {area.min, Vec2(area.min.x, area.max.y), area.max, Vec2(area.max.x, area.min.y)}) {
      Vec3 point(toSpace * Vec4(corner, 0, 1));
      if (!bounds) bounds = Bounds{point, point};
      bounds->Add(point);
    }
  }
  bool inactive_;
};

void StandBelow(const Ref<SceneObject>& parent, const Ref<SceneObject>& child) {
  if (!child) return;
  if (parent) MoveToLayer(*child, parent->Layer());
  child->SetLocalPosition({});
  child->SetLocalRotation({1, 0, 0, 0});
  child->SetLocalScale({1, 1, 1});
}

}  // namespace

void Geometry::AddQuad(Vec4 area, Vec4 region, Color color) {
  vertices.insert(vertices.end(), {{area.x, area.y, 0}, {area.x, area.w, 0}, {area.z, area.w, 0}, {area.z, area.y, 0}});
  uv.insert(uv.end(), {{region.x, region.y}, {region.x, region.w}, {region.z, region.w}, {region.z, region.y}});
  colors.insert(colors.end(), 4, color);
}

Widget::Widget() : drawing_(std::make_unique<WidgetDrawing>()) {}
Widget::~Widget() = default;

int Widget::Width() const {
  const_cast<Widget*>(this)->Settle();
  return width_;
}

int Widget::Height() const {
  const_cast<Widget*>(this)->Settle();
  return height_;
}

void Widget::SetWidth(int value) {
  if (value == width_) return;
  width_ = std::max(0, value);
  Resized();
  MarkChanged();
}

void Widget::SetHeight(int value) {
  if (value == height_) return;
  height_ = std::max(0, value);
  Resized();
  MarkChanged();
}

void Widget::TakeSize(int width, int height) {
  if (width == width_ && height == height_) return;
  width_ = width;
  height_ = height;
  MarkChanged();
}

void Widget::SetDepth(int value) {
  if (value == depth_) return;
  depth_ = value;
  if (drawing_->content) drawing_->content->unsorted = true;
}

void Widget::SetPivot(Side value) {
  if (value == pivot_) return;
  pivot_ = value;
  MarkChanged();
}

void Widget::SetTint(Color value) {
  if (value == tint_) return;
  bool alphaMoved = value.a != tint_.a;
  tint_ = value;
  MarkChanged();
  if (alphaMoved) Invalidate(true);
}

void Widget::SetAlpha(float value) {
  if (value != tint_.a) SetTint({tint_.r, tint_.g, tint_.b, value});
}

void Widget::SetDrawMaterial(Asset<Material> value) {
  if (value == material_) return;
  material_ = std::move(value);
  MarkChanged();
}

void Widget::SetResizeCollider(bool value) {
  resizeCollider_ = value;
  MarkChanged();
}

bool Widget::IsVisible() const { return drawing_->visible; }

int Widget::FinalQueue() const {
  return drawing_->call < 0 ? -1 : drawing_->content->drawing.calls[drawing_->call].queue;
}

int Widget::NextDepth(Ref<SceneObject> below) {
  int next = INT32_MIN;
  if (!below) return 0;
  for (const Ref<Widget>& widget : below->GetAllInChildren<Widget>(true)) next = std::max(next, widget->Depth() + 1);
  return next == INT32_MIN ? 0 : next;
}

Bounds Widget::Around(Ref<SceneObject> content, Ref<SceneObject> relativeTo, bool inactive) {
  if (!content) return {};
  Mat4 toSpace = relativeTo ? SpaceMatrix(*content, *relativeTo) : content->WorldMatrix();
  Surrounding surrounding(inactive);
  surrounding.Add(*content, toSpace, true);
  Vec3 origin(toSpace[3]);
  return surrounding.bounds.value_or(Bounds{origin, origin});
}

Box2 Widget::LocalArea() const {
  Vec2 size(Width(), Height());
  Vec2 corner = -ShareOf(pivot_) * size;
  return {corner, corner + size};
}

// The pivot keeps its share of the area, so the object goes where that is.
void Widget::SetLocalArea(const Box2& area) {
  SetWidth(static_cast<int>(std::lround(area.Size().x)));
  SetHeight(static_cast<int>(std::lround(area.Size().y)));
  Vec3 way = Vec3(area.At(ShareOf(pivot_)), 0);
  if (way == Vec3(0)) return;
  SceneObject& object = *Owner();
  object.SetLocalPosition(Vec3(LocalMatrix(object) * Vec4(way, 1)));
}

void Widget::MarkChanged() { drawing_->changed = true; }

const Asset<Material>& Widget::BaseMaterial() const {
  static const Asset<Material> none;
  return none;
}

const Asset<Texture>& Widget::BaseTexture() const {
  static const Asset<Texture> none;
  return none;
}

Color Widget::FinalTint() const { return {tint_.r, tint_.g, tint_.b, FinalAlpha()}; }

Ref<SceneObject> AddChild(Ref<SceneObject> parent, Ref<SceneObject> source) {
  Ref<SceneObject> child = source ? Instantiate(source, parent) : SceneObject::Create("Object", parent);
  StandBelow(parent, child);
  return child;
}

Ref<Object> AddChildOwner(const Ref<Object>& component, Ref<SceneObject> parent) {
  Ref<Object> copy = InstantiateOwner(component, parent);
  if (Ref<Component> made = copy.As<Component>()) StandBelow(parent, made->Owner());
  return copy;
}

void Widget::Describe(TypeInfo<Widget>& type) {
  type.Property("width", &Widget::Width, &Widget::SetWidth);
  type.Property("height", &Widget::Height, &Widget::SetHeight);
  type.Property("depth", &Widget::Depth, &Widget::SetDepth);
  type.Property("pivot", &Widget::Pivot, &Widget::SetPivot);
  type.Property("tint", &Widget::Tint, &Widget::SetTint);
  type.Property("drawMaterial", &Widget::DrawMaterial, &Widget::SetDrawMaterial);
  type.Property("resizeCollider", &Widget::ResizeCollider, &Widget::SetResizeCollider);
  type.Property("isVisible", &Widget::IsVisible, nullptr).Property("finalQueue", &Widget::FinalQueue, nullptr);
  METHODS(FitPicture);
  STATICS(NextDepth);
}

}  // namespace engine
