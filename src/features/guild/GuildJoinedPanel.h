// The player's guild, in tabs: its state, its members and the servants that they lend.
#pragma once

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {
class GuildInfoView;
}

namespace Tolvane::Mirel::View::Panel {

class GuildJoinedPanel : public UIPanelBase {
 public:
  static inline Ref<GuildJoinedPanel> current;

  void OpenPanel(UIDataPtr mData) override;
  void OpenGuildPanel(int index);  // the shown tab stays while an answer is still to come

  std::vector<Ref<ButtonEx>> tabBtns;
  std::vector<Ref<UIPanelBase>> panels;  // of the tabs; each is made when it is first opened
  Ref<GuildInfoView> view;
  Ref<SceneObject> isles;        // lie behind the state tab
  Ref<SceneObject> requestMark;  // on the members' tab, while somebody would like to join

  void Awake() override;
  static void Describe(engine::TypeInfo<GuildJoinedPanel>& type);

 private:
  void ShowTab(int index);
  void MarkTab(int index);

  int shown_ = 0;
};

}  // namespace Tolvane::Mirel::View::Panel
