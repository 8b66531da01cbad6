#include "features/guild/GuildJoinedPanel.h"

#include "engine/ui/Toggle.h"
#include "features/guild/GuildInfoView.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/layers/UIPanelLayer.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

constexpr const char* kPaths[] = {"UI/Prefab/Guild/GuildStatePanel", "UI/Prefab/Guild/GuildMemberPanel",
                                  "UI/Prefab/Guild/GuildMercenaryPanel"};

}  // namespace

void GuildJoinedPanel::Awake() {
  UIPanelBase::Awake();
  current = this;
  panels.resize(tabBtns.size());
  for (int i = 0; i < std::ssize(tabBtns); ++i) OnClick(tabBtns[i], {this, [this, i] { OpenGuildPanel(i); }});
}

void GuildJoinedPanel::OpenPanel(UIDataPtr mData) {
  UIPanelBase::OpenPanel(std::move(mData));
  ShowTab(0);
}

void GuildJoinedPanel::OpenGuildPanel(int index) {
  if (IsBusy()) return MarkTab(shown_);
  ShowTab(index);
}

void GuildJoinedPanel::ShowTab(int index) {
  shown_ = index;
  MarkTab(index);
  Show(isles, index == 0);
  for (int i = 0; i < std::ssize(panels); ++i) {
    if (i != index && IsShown(panels[i])) panels[i]->ClosePanel({});
  }
  Ref<UIPanelBase>& panel = panels.at(index);
  if (!panel) {
    panel = UIUtil::InitPrefab(kPaths[index], Owner(), 1)->Get<UIPanelBase>();
    UIPanelLayer::SetDirty(UIPanelLayerTypes::General);
  }
  panel->OpenPanel(nullptr);
}

void GuildJoinedPanel::MarkTab(int index) { tabBtns.at(index)->Owner()->Get<engine::Toggle>()->SetValue(true); }

void GuildJoinedPanel::Describe(engine::TypeInfo<GuildJoinedPanel>& type) { FIELDS(tabBtns, view, isles, requestMark); }

}  // namespace Tolvane::Mirel::View::Panel
