// Celebrates a level-up: the player's level and stamina before and after, and what has opened.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class ChapterLevelUpPanel : public UIPanelSingle {
 public:
  using Closed = Delegate<void(Ref<ChapterLevelUpPanel>)>;
  static inline Ref<ChapterLevelUpPanel> current;
  static Ref<ChapterLevelUpPanel> GetInstance();  // null if its template is missing

  void OpenPanel(int prevLevel, int level, int prevVit, int vit, Closed ClickEvent);
  void OpenPanel(UIDataPtr data) override;
  Function BackAction() override { return {this, &ChapterLevelUpPanel::Close}; }
  void OnButtonClick(Ref<SceneObject> object);  // closes it, and runs that callback once
  void PlayUnlokSound();

  Ref<SceneObject> currentContainer, prevContainer;  // the levels in digits
  Ref<engine::Label> vitLabel, vitPrevLabel, vitLimitLabel, vitLimitPrevLabel;
  Ref<SceneObject> unlockPlayMode;  // the block of this line:
  Ref<engine::Label> unlockPlayModeLabel;
  Ref<ButtonEx> closeButton;
  Ref<SceneObject> effSource;

  void Awake() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<ChapterLevelUpPanel>& type);

 private:
  void GetText();
  void Close();

  Ref<SceneObject> eff_;
  Closed clickEvent_;
  int level_ = 0, prevLevel_ = 0;
  int vit_ = 0, prevVit_ = 0;
};

}  // namespace Tolvane::Mirel::View::Panel
