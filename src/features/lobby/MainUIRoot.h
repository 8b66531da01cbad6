// The root of the lobby: the parent of all its screens, and the holder of the scene's objects that they use.
#pragma once

#include <string>

#include "core/Function.h"

namespace Tolvane::Mirel::Data::Entity {
enum class UserLoginType;
}

namespace Tolvane {

class ButtonEx;
class HeroSwitchSkin;
class MainCameraController;

// Created with the lobby scene, so anew after every battle. GlobalObjects::MainUIRoot is the live one.
class MainUIRoot : public engine::Component {
 public:
  using Text = const std::string&;
  using UserLoginType = Mirel::Data::Entity::UserLoginType;

  static void showLevelUp(int BeforeLv, int AfterLv, int StaminaBefore, int StaminaAfter);  // queues the presentation

  void DoGoBackAction();
  void DoGoBackMain();

  void AddBlockInAnimation(float delay);  // blocks all input; with a delay above 0 for so many seconds
  void CloseBlockInAnimation();

  // Experience items that a held button uses are reported together, a second after the last one.
  void AddUseSvItemCountClock();
  void RefreshUseSvItemCountClock();  // one tick of that clock

  // These three do nothing during the first steps of a new role, which are played without the server.
  void RefreshLevelCountStatus();
  void CheckToRefreshLevelCountStatus();
  void CheckUploadDeviceInfo();

  engine::Routine CheckNewRole();  // ends when the tutorial's progress is known
  void CheckToReceiveMail() {}     // mails are fetched with the rest
  void ShowLogView();              // for developers

  // Each saves a screenshot at the end of the frame and shares it. Returns false while another share is under way.
  bool ShareImageForFaceBook();
  bool ShareImageForShareKakao();
  bool ShareImageForTwitter();

  // Binds the account to a Japanese platform's id. Afterwards the device forgets its cached accounts.
  void JpBindAccount(Text token, Text name, UserLoginType userLoginType);
  void finishJpBindAccount();

  // Any of the scene's objects may be missing.
  Ref<SceneObject> BlockInAnimation;
  Ref<SceneObject> _3Dobj;  // shown while the main screen is open
  Ref<SceneObject> ui;      // the lobby's own interface, below the main screen
  Ref<SceneObject> city;
  Ref<MainCameraController> control;
  Ref<SceneObject> fxq;  // the vehicle of the explore mode
  Ref<ButtonEx> bgBox;   // leaves the explore mode
  Ref<SceneObject> HeroContainer;
  Ref<HeroSwitchSkin> heroSkin;
  Ref<SceneObject> HeroPanelBg;
  Ref<SceneObject> uiTV;
  Ref<engine::TextureWidget> activityImgNext;  // the TV's back picture; its first child is the front picture
  Ref<SceneObject> shop1Obj, shop2Obj;         // the models of the secret shops

  // The labels of the level entrances, open and locked
  Ref<SceneObject> storyText, daily1Text, daily2Text, daily3Text, ExpeditionText;
  Ref<SceneObject> daily1TextLock, daily2TextLock, daily3TextLock, ExpeditionTextLock;

  // Reminder marks
  Ref<SceneObject> servantIcon, taskIcon, drawIcon, activityRemind, ActivityPlayModeRemind;

  // What the main screen's buttons follow
  Ref<SceneObject> leadTask, drone, hero, task, servant, guild, draw, shop1, shop2, bigAcitivty, shopObj;

  bool isFromLevelToHerolist = true;  // the last fight was started from the level selection

  void Awake() override;
  void Start() override;
  void OnFocus(bool focused) override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<MainUIRoot>& type);

 private:
  void CreateGuideStage();
  void InitEveryDayRefresh();
  void CheckUnShipOrder();

  // In LobbyPlatform.cpp
  void SetListeningToPlatform(bool listen);
  void OrvikQuit();
  void OnJpFacebookLoginComplete(bool isSucc, Text id, Text name, Text msg);
  void OnJpGoogleLoginComplete(bool isSucc, Text id, Text name, Text msg);
  void OnTwitterLoginComplete(bool isSucc, Text id, Text name, Text msg);
  void OnIOSGameCenterLoginComplete(bool isSucc, Text id, Text name, Text msg);
  void OnPlatformLogin(UserLoginType type, const char* label, bool isSucc, Text id, Text name, Text msg);
  bool Share(const char* name, Delegate<void(Text)> send);
  engine::Routine TryShareKrImage(std::string path, Delegate<void(Text)> action);

  bool sharelock_ = false;
  bool isInitEveryDayRefresh_ = false;
  int countClock_ = 0;  // in ticks
};

}  // namespace Tolvane
