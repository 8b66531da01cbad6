// The phone: the time, and a button for each feature where something may wait for the player.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"
#include "ui/framework/screens/UISceneState.h"

namespace Tolvane::Mirel::View::Panel {

// Any button outside closes it. Its parts appear in the animator's state "Open".
class TelphoneUI : public UIPanelSingle {
 public:
  struct TelphoneState {
    explicit TelphoneState(bool showBlackBg = true) : showBlackBg(showBlackBg) {}
    bool showBlackBg;  // darkens the screen behind the phone; a tap there closes it
  };
  static inline const TelphoneState defaultState{true};
  static TelphoneState currentState();  // for the screen below it

  void Init();  // the closed look
  void OpenPanel(UIDataPtr data) override;
  Function BackAction() override { return {this, &TelphoneUI::Close}; }
  void SwitchState();
  void SetRedPoint();
  void AddConfigItem() override;

  void GoServantList();
  void GoAchievement();
  void GoTask();
  void GoMail();
  void GoShop();
  void GotoGuild();
  void GoClothing();
  void GoLibrary();

  Ref<ButtonEx> toggleButton, closeButton;
  Ref<ButtonEx> servantListButton, achievementButton, quastButton, mailButton;
  Ref<ButtonEx> shopButton, guildButton, clothingButton;
  Ref<ButtonEx> libraryButton;    // only where the scripts bring a library
  Ref<SceneObject> mainRedPoint;  // lit with any of these:
  Ref<SceneObject> servantRedPoint, achivementRedPoint, newMailRedPoint, receiveQuestPoint, guildPoint;
  Ref<engine::Label> dateLabel, timeLabel, amPmLabel;
  Ref<SceneObject> timeContainer;
  Ref<SceneObject> closeButtonContainer;
  Ref<SceneObject> screen;

  void Awake() override;
  void OnEnable() override;
  void Update() override;
  void OnDisable() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<TelphoneUI>& type);

 private:
  void Close() { ClosePanel({}); }
  void OnAnyClick(Ref<SceneObject> go);
  void Go(UIFrame::UISceneID target, UIDataPtr data = nullptr);
  void GoUnlessThere(UIFrame::UISceneID target, UIDataPtr data = nullptr);
};

}  // namespace Tolvane::Mirel::View::Panel
