#include "engine/ui/UiLayout.h"

#include <cfloat>

#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/Glyphs.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Places.h"
#include "engine/ui/UiRoot.h"
#include "engine/ui/Widget.h"

namespace engine {
namespace {

constexpr int kFirstQueue = 3000;
constexpr float kHardEdge = 1000;  // sharpness of a clip without softness

bool HasAnchors(const UiRect& rect) {
  return rect.leftAnchor.target.Id() || rect.rightAnchor.target.Id() || rect.bottomAnchor.target.Id() ||
         rect.topAnchor.target.Id();
}

}  // namespace

UiLayout& UiLayout::Instance() { return Services::Get<UiLayout>(); }

const std::vector<const UiDrawPanel*>& UiDrawList() { return UiLayout::Instance().DrawList(); }

UiLayout::UiLayout() : filling_(std::make_unique<Geometry>()) {
  SceneObject::onParentChanged = [](SceneObject& moved) {
    Instance().tree.SubtreeMoved(moved);
    Instance().PanelsChanged();  // their depth may come from above
  };
}

UiLayout::~UiLayout() { SceneObject::onParentChanged = nullptr; }

void UiLayout::Run() {
  FitRoots();
  if (tree.PlaceNew()) AlphaChanged();
  FollowAnchors();
  SortPanels();
  for (int round = 0; round < 3; ++round) {
    int generation = Glyphs::Instance().Generation();
    for (PanelContent* content : panels_) Update(*content);
    if (generation == Glyphs::Instance().Generation()) break;
    EverythingChanged();  // the letters have moved to another sheet meanwhile
  }
  Number();
  Tell();
}

void UiLayout::FitRoots() {
  if (Glyphs::Instance().SetDensity(1 / ScreenUnits().perPixel)) EverythingChanged();
  for (const Ref<UiRoot>& root : UiRoot::All()) root->FitScreen();
}

// Also what nobody has asked for since the latest layout: game code may have written the anchors only.
void UiLayout::FollowAnchors() {
  for (size_t i = 0; i < anchors_.size(); ++i) anchors_[i]->Place();
  ++anchorRun_;
  for (size_t i = 0; i < tree.Live().size(); ++i) FollowAnchors(tree.Live()[i]);
}

void UiLayout::FollowAnchors(UiRect* rect) {
  if (!rect || rect->anchorRun_ == anchorRun_ || !HasAnchors(*rect)) return;
  rect->anchorRun_ = anchorRun_;
  rect->UpdateAnchors();
}

void UiLayout::SortPanels() {
  if (!unsorted_) return;
  unsorted_ = false;
  for (PanelContent* content : panels_) content->depth = content->panel ? content->panel->FinalDepth() : 0;
  std::sort(panels_.begin(), panels_.end(), [](const PanelContent* left, const PanelContent* right) {
    const Panel &a = *left->panel, &b = *right->panel;
    if (a.SortingOrder() != b.SortingOrder()) return a.SortingOrder() < b.SortingOrder();
    return left->depth != right->depth ? left->depth < right->depth : a.Id() < b.Id();
  });
  for (size_t i = 0; i < panels_.size(); ++i) panels_[i]->order = static_cast<int>(i);
}

void UiLayout::Update(PanelContent& content) {
  if (!content.panel) return Clear(content);  // destroyed in this frame
  if (content.unsorted) SortWidgets(content);
  bool clipMoved = UpdateClips(content);
  bool alphaMoved = std::exchange(content.alphaState, alphaState_) != alphaState_;
  for (size_t i = 0; i < content.widgets.size(); ++i) {
    WidgetDrawing* drawing = content.widgets[i];
    if (!drawing) continue;
    Widget* widget = drawing->widget.Get();
    if (!widget) {
      content.regroup |= std::exchange(drawing->hasCall, false);
      continue;
    }
    bool moved = drawing->object->PoseVersion() != drawing->pose && Move(content, *drawing);
    if (alphaMoved && widget->FinalAlpha() != drawing->alpha) drawing->changed = true;
    if (drawing->changed) {
      Fill(content, *drawing, *widget);
      moved = true;
    }
    if (moved || clipMoved) Cull(content, *drawing);
    if (drawing->hasCall && widget->OnRender.Count() > 0) rendering_.push_back(widget);
  }
  if (content.regroup) GroupCalls(content);
  if (content.callsChanged) MergeCalls(content);
}

void UiLayout::Clear(PanelContent& content) {
  for (WidgetDrawing* drawing : content.widgets) {
    if (drawing) drawing->call = -1;
  }
  content.drawing.calls.clear();
  content.regroup = true;
}

void UiLayout::SortWidgets(PanelContent& content) {
  content.unsorted = false;
  content.regroup = true;
  std::erase(content.widgets, nullptr);
  std::sort(content.widgets.begin(), content.widgets.end(), [](const WidgetDrawing* left, const WidgetDrawing* right) {
    const Widget &a = *left->widget, &b = *right->widget;
    return a.Depth() != b.Depth() ? a.Depth() < b.Depth() : a.Id() < b.Id();
  });
  for (size_t i = 0; i < content.widgets.size(); ++i) content.widgets[i]->index = static_cast<int>(i);
}

// The soft clips of the panel and of those above it; returns their number.
int UiLayout::FindClips(const Panel& panel, UiClip* clips) {
  int count = 0;
  for (const UiRect* rect = &panel; rect && count < UiDrawPanel::kMaxClips; rect = rect->above_) {
    if (rect->panel_ != rect || static_cast<const Panel*>(rect)->ClipMode() != Clipping::Soft) continue;
    const auto& clipping = static_cast<const Panel&>(*rect);
    Box2 area = clipping.LocalArea();
    Vec2 half = glm::max(area.Size() * 0.5f, Vec2(0.001f)), middle = area.Center();
    Mat4 toUnit(1);  // the area's middle to 0, its edges to 1
    toUnit[0].x = 1 / half.x;
    toUnit[1].y = 1 / half.y;
    toUnit[3] = Vec4(-middle / half, 0, 1);
    auto sharpness = [](float length, float softness) { return softness > 0 ? length / softness : kHardEdge; };
    clips[count++] = {toUnit * PathMatrix(*panel.Owner(), *clipping.Owner()),
                      {sharpness(half.x, clipping.Softness().x), sharpness(half.y, clipping.Softness().y)}};
  }
  return count;
}

// Returns whether what can be seen through the clips has changed.
bool UiLayout::UpdateClips(PanelContent& content) {
  UiDrawPanel& drawing = content.drawing;
  drawing.clipCount = FindClips(*content.panel, drawing.clips);
  Box2 seen{Vec2(-FLT_MAX), Vec2(FLT_MAX)};
  for (int i = 0; i < drawing.clipCount; ++i) {
    const Mat4& clip = drawing.clips[i].toClip;
    if (clip[0].y != 0 || clip[1].x != 0) continue;  // turned: left to the drawing
    Vec2 scale(clip[0].x, clip[1].y), shift(clip[3]);
    Vec2 a = (Vec2(-1) - shift) / scale, b = (Vec2(1) - shift) / scale;
    seen = {glm::max(seen.min, glm::min(a, b)), glm::min(seen.max, glm::max(a, b))};
  }
  return std::exchange(content.seen, seen) != seen;
}

// The widget's object or one between it and the panel may have moved.
bool UiLayout::Move(PanelContent& content, WidgetDrawing& drawing) {
  drawing.pose = drawing.object->PoseVersion();
  Mat4 toPanel = PathMatrix(*drawing.object, *content.panel->Owner());
  if (toPanel == drawing.toPanel) return false;
  drawing.toPanel = toPanel;
  drawing.box = Transformed(toPanel, drawing.extent);
  MarkCall(content, drawing);
  return true;
}

void UiLayout::Fill(PanelContent& content, WidgetDrawing& drawing, Widget& widget) {
  widget.Settle();
  drawing.changed = false;
  if (widget.ResizeCollider()) FitCollider(drawing, widget);

  Geometry& out = *filling_;
  out.vertices.clear();
  out.uv.clear();
  out.colors.clear();
  drawing.alpha = widget.FinalAlpha();
  if (drawing.alpha >= kInvisible) {
    try {
      widget.Fill(out);
    } catch (...) {
      Log::Caught();
    }
    widget.AfterFill.CallGuarded(out);
  }
  drawing.extent = widget.LocalArea();
  size_t count = out.vertices.size() / 4 * 4;
  out.uv.resize(count);
  out.colors.resize(count, {1, 1, 1, drawing.alpha});
  drawing.vertices.resize(count);
  for (size_t i = 0; i < count; ++i) {
    drawing.vertices[i] = {out.vertices[i], out.uv[i], out.colors[i]};
    drawing.extent.Add(Vec2(out.vertices[i]));
  }
  drawing.box = Transformed(drawing.toPanel, drawing.extent);

  const Asset<Material>& own = widget.DrawMaterial();
  const Asset<Material>& material = own ? own : widget.BaseMaterial();
  const Asset<Texture>& texture = widget.BaseTexture();
  bool hasCall = material && drawing.alpha >= kInvisible && (count > 0 || own);
  if (hasCall != drawing.hasCall || material != drawing.material || texture != drawing.texture) content.regroup = true;
  drawing.hasCall = hasCall;
  drawing.material = material;
  drawing.texture = texture;
  MarkCall(content, drawing);
}

void UiLayout::FitCollider(WidgetDrawing& drawing, Widget& widget) {
  if (!drawing.collider) drawing.collider = drawing.object->Get<BoxCollider>();
  if (!drawing.collider) return;
  Box2 area = widget.LocalArea();
  Vec3 center(area.Center(), drawing.collider->Center().z), size(area.Size(), drawing.collider->Size().z);
  if (drawing.collider->Center() != center) drawing.collider->SetCenter(center);
  if (drawing.collider->Size() != size) drawing.collider->SetSize(size);
}

void UiLayout::Cull(PanelContent& content, WidgetDrawing& drawing) {
  bool inClip = drawing.box.Touches(content.seen);
  if (std::exchange(drawing.inClip, inClip) != inClip) MarkCall(content, drawing);
  bool visible = inClip && drawing.alpha >= kInvisible;
  if (std::exchange(drawing.visible, visible) != visible) (visible ? shown_ : hidden_).push_back(drawing.widget);
}

void UiLayout::MarkCall(PanelContent& content, const WidgetDrawing& drawing) {
  if (drawing.call < 0 || content.regroup) return;  // grouping marks all
  content.drawing.calls[drawing.call].version = 0;
  content.callsChanged = true;
}

// Neighbours of one material and texture share a call.
void UiLayout::GroupCalls(PanelContent& content) {
  content.regroup = false;
  content.callsChanged = true;
  auto& calls = content.drawing.calls;
  size_t used = 0;
  for (WidgetDrawing* each : content.widgets) {
    if (!each) continue;
    each->call = -1;
    if (!each->hasCall) continue;
    if (used == 0 || calls[used - 1].material != each->material || calls[used - 1].texture != each->texture) {
      if (used == calls.size()) calls.emplace_back().id = ++lastCall_;
      calls[used].material = each->material;
      calls[used].texture = each->texture;
      calls[used++].version = 0;
    }
    each->call = static_cast<int>(used) - 1;
  }
  calls.resize(used);
}

// Version 0 marks the calls whose widgets have changed.
void UiLayout::MergeCalls(PanelContent& content) {
  content.callsChanged = false;
  auto& calls = content.drawing.calls;
  for (UiDrawCall& call : calls) {
    if (call.version == 0) call.vertices.clear();
  }
  for (const WidgetDrawing* each : content.widgets) {
    if (!each || each->call < 0 || !each->inClip || calls[each->call].version != 0) continue;
    auto& vertices = calls[each->call].vertices;
    size_t first = vertices.size();
    vertices.resize(first + each->vertices.size());
    for (size_t i = 0; i < each->vertices.size(); ++i) {
      const UiVertex& vertex = each->vertices[i];
      vertices[first + i] = {Vec3(each->toPanel * Vec4(vertex.position, 1)), vertex.uv, vertex.color};
    }
  }
  for (UiDrawCall& call : calls) {
    if (call.version == 0) call.version = ++lastVersion_;
  }
}

void UiLayout::Number() {
  drawList_.clear();
  int queue = kFirstQueue;
  for (PanelContent* content : panels_) {
    content->startQueue = queue;
    for (UiDrawCall& call : content->drawing.calls) call.queue = queue++;
    if (content->drawing.calls.empty()) continue;
    const SceneObject& object = *content->panel->Owner();
    content->drawing.layer = object.Layer();
    content->drawing.sortingOrder = content->panel->SortingOrder();
    content->drawing.toWorld = object.WorldMatrix();
    drawList_.push_back(&content->drawing);
  }
}

// Handlers may change anything: what they do shows in the next layout.
void UiLayout::Tell() {
  auto tell = [](std::vector<Ref<Widget>>& list, auto call) {
    for (size_t i = 0; i < list.size(); ++i) {
      if (Widget* widget = list[i].Get()) call(*widget);
    }
    list.clear();
  };
  tell(hidden_, [](Widget& widget) { widget.OnVisible.CallGuarded(false); });
  tell(shown_, [](Widget& widget) { widget.OnVisible.CallGuarded(true); });
  tell(rendering_, [](Widget& widget) {
    if (Asset<Material> material = widget.drawing_->material) widget.OnRender.CallGuarded(*material);
  });
}

void UiLayout::EverythingChanged() {
  for (PanelContent* content : panels_) {
    for (WidgetDrawing* each : content->widgets) {
      if (each) each->changed = true;
    }
  }
}

void UiLayout::Add(PanelContent& content) {
  panels_.push_back(&content);
  unsorted_ = true;
}

void UiLayout::Remove(PanelContent& content) {
  std::erase(panels_, &content);
  std::erase(drawList_, &content.drawing);  // a picture may be asked for before the next layout
}

void UiLayout::Put(Widget& widget, Panel& panel) {
  WidgetDrawing& drawing = *widget.drawing_;
  PanelContent& content = *panel.content_;
  drawing.widget = &widget;
  drawing.object = widget.Owner().Get();
  drawing.content = &content;
  drawing.index = static_cast<int>(content.widgets.size());
  drawing.pose = 0;
  drawing.changed = true;
  content.widgets.push_back(&drawing);
  content.unsorted = true;
}

void UiLayout::Take(Widget& widget) {
  WidgetDrawing& drawing = *widget.drawing_;
  if (!drawing.content) return;
  drawing.content->widgets[drawing.index] = nullptr;
  drawing.content->unsorted = true;
  drawing.content = nullptr;
  drawing.call = -1;
  drawing.hasCall = drawing.visible = false;
}

const PanelContent* UiLayout::ContentOf(const UiRect& rect) {
  return rect.placed_ && rect.panel_ ? rect.panel_->content_.get() : nullptr;
}

bool UiLayout::IsClippedAway(const Panel& panel, Vec3 worldPoint) {
  UiClip clips[UiDrawPanel::kMaxClips];
  Vec2 point(panel.Owner()->ToLocal(worldPoint));
  for (int i = FindClips(panel, clips); i-- > 0;) {
    Vec2 unit = glm::abs(Flat(clips[i].toClip, point));
    if (unit.x > 1 || unit.y > 1) return true;
  }
  return false;
}

}  // namespace engine
