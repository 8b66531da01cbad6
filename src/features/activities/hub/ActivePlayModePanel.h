// The festival's first screen: from here the player goes to its game, materials, story, quests, draws, shop and
// ranking.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;

// A button that leads nowhere at present gives the reason in a tip.
class ActivePlayModePanel : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr data) override;
  void UpdatePanel() override;

  Ref<ButtonEx> activityButton, materialButton, billboardButton, activityStoryButton, taskButton, storeButton,
      activityLotteryButton, helpButton;
  Ref<engine::Label> activityNameLabel, maxLayerLabel, scoreLabel;
  Ref<engine::Table> progressTable;  // of these two
  Ref<engine::Label> activityMainButtonLabel, materialTitleLabel, materialTitleLabel_2, rankingIconLabel,
      activityGuideIconLabel;
  Ref<engine::Label> battleCountLabel;  // "2/5": what is left of today's battles for materials
  Ref<engine::TextureWidget> bgTex, drawAD, storyImage;
  Ref<engine::Sprite> activityIcon;
  Ref<SceneObject> taskPoint, storyNewIcon;
  Ref<LoadUIPanelSingle> billboardLoader, activityDetailLoader;  // the latter holds the story

  void Awake() override;
  static void Describe(engine::TypeInfo<ActivePlayModePanel>& type);

 private:
  void ShowProgress();
  void ShowActivity();
  void ShowMarks();

  void OpenGame();
  void OpenMaterials();
  void OpenStory();
  void LeaveStory();
  void OpenQuests();
  void OpenDraws();
  void OpenShop();
  void OpenRanking();
  void OpenHelp();
};

}  // namespace Tolvane::Mirel::View::Panel
