#include "ui/framework/layers/UIPanelLayer.h"

#include <map>
#include <set>

#include "core/EnumName.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Panel.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

struct Registry {
  std::map<UIPanelLayerTypes, std::vector<Ref<UIPanelLayer>>> layerDict;
  std::set<UIPanelLayerTypes> dirtySet;
};
Registry& Shared() { return engine::Services::Get<Registry>(); }

}  // namespace

void UIPanelLayer::Join() {
  auto& layers = Shared().layerDict[layerType];
  if (std::ranges::find(layers, Ref(this)) != layers.end()) return;
  layers.push_back(this);
  SetDirty(layerType);
}

void UIPanelLayer::Leave() {
  std::erase_if(Shared().layerDict[layerType],
                [this](const Ref<UIPanelLayer>& each) { return !each || each.Get() == this; });
}

void UIPanelLayer::OnDisable() {
  Leave();
  SetDirty(layerType);
}

// The type that it leaves keeps its order, so it needs no new numbers.
void UIPanelLayer::SetLayer(UIPanelLayerTypes type) {
  Leave();
  layerType = type;
  Join();
}

void UIPanelLayer::SetDirty(UIPanelLayerTypes layer) { Shared().dirtySet.insert(layer); }

void UIPanelLayer::SetDirty() {
  for (const auto& [type, layers] : Shared().layerDict) SetDirty(type);
}

void UIPanelLayer::UpdateLayers() {
  Registry& registry = Shared();
  for (UIPanelLayerTypes type : registry.dirtySet) {
    int nextDepth = static_cast<int>(type);
    int position = 0;
    for (const Ref<UIPanelLayer>& layer : registry.layerDict[type]) {
      if (!layer) continue;
      layer->depth_ = position++;
      nextDepth = layer->SetDepth(nextDepth);
    }
  }
  registry.dirtySet.clear();
}

int UIPanelLayer::SetDepth(int first) {
  panelList_ = Owner()->GetAllInChildren<engine::Panel>(true);
  std::erase_if(panelList_, [this](const Ref<engine::Panel>& panel) {
    return panel->Owner()->GetInParents<UIPanelLayer>().Get() != this;
  });
  std::ranges::stable_sort(panelList_, {}, [](const Ref<engine::Panel>& panel) { return panel->FinalDepth(); });
  int next = first;
  for (const Ref<engine::Panel>& panel : panelList_) {
    panel->SetDepth(next++);
    if (panel->SortingOrder() != 0)
      UtilLog::LogWarning("Panel.sortOrder不为0，存在层级自动排序隐患:{}", panel->Owner()->Name());
  }
  return next;
}

std::string UIPanelLayer::ToString() const {
  std::string text =
      fmt::format("【UIPanelLayer】  depth:{}  layerType:{}  name:{}", depth_, EnumName(layerType), Owner()->Name());
  for (const Ref<engine::Panel>& panel : panelList_) {
    if (panel) text += fmt::format("{{childPanel:{}  childDepth:{}}}", panel->Owner()->Name(), panel->Depth());
  }
  return text;
}

void UIPanelLayer::Describe(engine::TypeInfo<UIPanelLayer>& type) {
  FIELDS(layerType);
  METHODS(SetLayer);
  type.Static("SetDirty", static_cast<void (*)()>(&SetDirty));
  METHODS(ToString);
}

}  // namespace Tolvane::Mirel::View::Panel
