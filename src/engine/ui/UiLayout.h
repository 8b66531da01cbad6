// Turns the live widgets into draw calls, once in each Layout phase. A still interface costs one look at each widget.
// Internal to the toolkit.
#pragma once

#include <memory>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Box2.h"
#include "engine/ui/UiDrawList.h"
#include "engine/ui/UiTree.h"

namespace engine {

class Anchor;
class BoxCollider;
class World;
struct Geometry;

constexpr float kInvisible = 0.001f;  // Anything fainter is not drawn and receives no events.

struct PanelContent;

// What the layout made of a widget.
struct WidgetDrawing {
  Ref<Widget> widget;
  SceneObject* object = nullptr;
  PanelContent* content = nullptr;  // of its panel
  int index = 0;                    // there
  uint32_t pose = 0;                // the object's when `toPanel` was found
  Mat4 toPanel{1};
  std::vector<UiVertex> vertices;  // in the widget's space
  Box2 extent, box;                // area and vertices together: there, and in the panel's space
  std::shared_ptr<Material> material;
  std::shared_ptr<Texture> texture;
  float alpha = 0;
  int call = -1;        // among the panel's; -1: none
  bool changed = true;  // to be filled anew
  bool hasCall = false, inClip = true, visible = false;
  Ref<BoxCollider> collider;  // that follows its size
};

struct PanelContent {
  Ref<Panel> panel;
  std::vector<WidgetDrawing*> widgets;  // in drawing order; with gaps while `unsorted`
  UiDrawPanel drawing;
  Box2 seen;      // through all clips, in the panel's space
  int order = 0;  // among the panels
  int depth = 0;  // the final one, when they were sorted
  int startQueue = 3000;
  int alphaState = 0;
  bool unsorted = false;
  bool regroup = false;       // widgets came, went, or changed what they are drawn with
  bool callsChanged = false;  // those of version 0
};

class UiLayout {
 public:
  static UiLayout& Instance();
  void Run();

  UiTree tree;
  void Add(PanelContent& panel);
  void Remove(PanelContent& panel);
  void Put(Widget& widget, Panel& panel);
  void Take(Widget& widget);
  void Add(Anchor& anchor) { anchors_.push_back(&anchor); }
  void Remove(Anchor& anchor) { std::erase(anchors_, &anchor); }

  void PanelsChanged() { unsorted_ = true; }  // their order
  void AlphaChanged() { ++alphaState_; }
  int AlphaState() const { return alphaState_; }
  void FollowAnchors(UiRect* rect);  // once in each layout
  void EverythingChanged();          // fills all widgets anew

  static const PanelContent* ContentOf(const UiRect& rect);  // of its panel; null while that is unknown or switched off
  static bool IsClippedAway(const Panel& panel, Vec3 worldPoint);  // by the panel or one above it
  const std::vector<const UiDrawPanel*>& DrawList() const { return drawList_; }

  UiLayout();
  ~UiLayout();

 private:
  void FitRoots();
  void FollowAnchors();
  void SortPanels();

  void Update(PanelContent& content);
  static void Clear(PanelContent& content);
  static void SortWidgets(PanelContent& content);
  static int FindClips(const Panel& panel, UiClip* clips);
  static bool UpdateClips(PanelContent& content);
  static bool Move(PanelContent& content, WidgetDrawing& drawing);
  void Fill(PanelContent& content, WidgetDrawing& drawing, Widget& widget);
  static void FitCollider(WidgetDrawing& drawing, Widget& widget);
  void Cull(PanelContent& content, WidgetDrawing& drawing);
  static void MarkCall(PanelContent& content, const WidgetDrawing& drawing);
  void GroupCalls(PanelContent& content);
  void MergeCalls(PanelContent& content);

  void Number();
  void Tell();

  std::vector<Anchor*> anchors_;
  std::vector<PanelContent*> panels_;  // in drawing order
  std::vector<const UiDrawPanel*> drawList_;
  std::vector<Ref<Widget>> rendering_, shown_, hidden_;  // Widgets to notify after this layout.
  std::unique_ptr<Geometry> filling_;
  bool unsorted_ = false;
  int alphaState_ = 1, anchorRun_ = 0;
  int lastCall_ = 0;
  uint32_t lastVersion_ = 0;
};

}  // namespace engine
