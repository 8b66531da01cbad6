// The guild screen: the player's guild, or the way into one.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class GuildUserView;
enum class GuildStateEnum;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class GuildMainPanelContro : public UIAnimationPanelBase {
 public:
  static inline Ref<GuildMainPanelContro> current;

  void OpenPanel(UIDataPtr mData) override;  // also while it is open: shows nothing until the server has told the state
  static void Reopen();                      // does nothing for a player who has left the screen
  void Init();                               // shows the half that fits the state
  void Return();
  Function BackAction() override { return {this, &GuildMainPanelContro::Return}; }
  GuildStateEnum state() const;

  Ref<UIPanelBase> requestPanel, joinedPanel;
  Ref<GuildUserView> view;
  Ref<ButtonEx> helpBtn;
  Ref<engine::Label> gold, diamonds;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<GuildMainPanelContro>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
