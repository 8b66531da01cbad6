// Stacks screens and windows by their kind and, within a kind, in the order in which they were shown.
#pragma once

#include <string>
#include <vector>

namespace Tolvane::Mirel::View::Panel {

// Each value is the first depth of its type.
enum class UIPanelLayerTypes {
  General = 100000,
  ResBar = 700000,
  Telphone = 700100,
  Overlay = 999999,
  Guide = 1100000,
  GuideOverlay = 1200000,
  System = 9000000
};

// Numbers the panels on and below its object, up to the next layer. The depths in a template only order its own panels.
// A type is renumbered late in a frame in which one of its layers was enabled or disabled.
class UIPanelLayer : public engine::Component {
 public:
  void SetLayer(UIPanelLayerTypes type);
  static void SetDirty(UIPanelLayerTypes layer);  // for instance after adding a panel to a shown layer
  static void SetDirty();                         // all types
  static void UpdateLayers();
  std::string ToString() const;

  UIPanelLayerTypes layerType = UIPanelLayerTypes::General;

  void OnEnable() override { Join(); }
  void OnDisable() override;
  void LateUpdate() override { UpdateLayers(); }
  static void Describe(engine::TypeInfo<UIPanelLayer>& type);

 private:
  void Join();
  void Leave();
  int SetDepth(int first);  // returns the next free depth

  std::vector<Ref<engine::Panel>> panelList_;  // in depth order
  int depth_ = 0;                              // its position among the layers of its type
};

}  // namespace Tolvane::Mirel::View::Panel
