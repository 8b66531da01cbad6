// Switches between the lobby's screens and keeps the way back.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Services.h"
#include "ui/framework/screens/UISceneState.h"

namespace Tolvane::Mirel::View::Panel {
class CommonScenePanel;
}

namespace Tolvane::Mirel::View::UIFrame {

class UIScene;

//   auto& screens = UISceneManager::getInstance();
//   screens.Goto(screens.GetCurrentUISceneState(), StateOf(UISceneID::SHOP_SCENE));
//
// An unknown id, or a screen whose template does not load, is logged and changes nothing. A screen that throws while it
// opens gives way to the one before it.
class UISceneManager : public engine::Object {
 public:
  enum class Daily { TRIAL, TASK, Game };

  static UISceneManager& getInstance() { return engine::Services::Get<UISceneManager>(); }
  UISceneManager();
  ~UISceneManager() override;

  // Remembers the screen that is left (`currentState` may be null) and switches. A pop-up only appears above it.
  void Goto(UISceneStatePtr currentState, UISceneStatePtr nextState);
  void GotoBackLua(UISceneStatePtr currentState, UISceneStatePtr nextState, std::string sLua);
  void TryGotoWithMask(UISceneStatePtr nextState);  // remembers nothing; a slow first opening is covered by the mask
  void GotoDirect(UISceneStatePtr myState);         // as soon as the other screens have closed
  void GoToInQuestPanel(int64_t id);                // where a quest's "go" button leads
  void PackageGoto(int _type);                      // where an item's "get more" button leads

  void BackPreScene();
  void GoBackMainScene();
  void BackFromBattle() { BackFromBattleToLevel(); }
  void BackFromBattleToLevel();

  void ShowPopUp(UISceneStatePtr myState);
  void Show(UISceneID ID, Panel::UIDataPtr uIDataBase);
  void Hide(UISceneID id);
  float HideALL(int current);  // all but that id (-1 for none); returns the longest closing time
  void OpenPhone() { Show(UISceneID::PHONE_SCENE, nullptr); }
  void ClosePhone() { Hide(UISceneID::PHONE_SCENE); }
  void ShowPhone(Ref<UIScene> uiscene) {}

  Ref<UIScene> GetUIScene(UISceneID ID) const;
  bool CheckSceneIsShow(UISceneID id) const;
  UISceneStatePtr GetCurrentUISceneState() const;                         // the main screen's before the first switch
  UISceneStatePtr NextUISceneState() const { return nextUISceneState_; }  // null unless a switch is under way

  int GetUiSceneStacksCount() const { return static_cast<int>(uiSceneStacks_.size()); }
  void PushUiSceneStacks(UISceneStatePtr currentState);
  void PopUiSceneStacks();

  // A registry for scripts. A living panel keeps its key.
  void AddCommonScenePanel(int name, Ref<Panel::CommonScenePanel> panel);
  Ref<Panel::CommonScenePanel> getCommonScene(int name) const;

  void DelayGoToMain();  // loads the templates of the large screens, one every 0.1 s
  void Dispose();        // the lobby goes away; the back stack stays
  void DisposeAll();     // the game restarts

  UISceneID SceneBeforeDetail = UISceneID::NOT_DEFINE;  // from which the level detail was last opened
  Daily DailyType = Daily::TRIAL;                       // the tab on which the daily screen opens
  std::string backLua;  // a script function that the main screen calls when it next opens
  std::vector<UISceneID> needTransitionSceneList;

  static void Describe(engine::TypeInfo<UISceneManager>& type);

 private:
  bool CanOpen(UISceneID id);
  bool IsOnTop(UISceneID id) const { return !uiSceneStacks_.empty() && uiSceneStacks_.back()->SceneID == id; }
  void Remember(const UISceneStatePtr& currentState, const UISceneState& nextState);
  UISceneStatePtr TakeTop();
  engine::Routine SwitchAfter(float delay, UISceneStatePtr state);
  void GoAction(const UISceneStatePtr& state);
  void GiveWay(const UISceneStatePtr& before);
  void OpenMainScreen();
  engine::Routine WarmUp();

  std::vector<std::unique_ptr<UIScene>> dic_;
  std::map<int, Ref<Panel::CommonScenePanel>> commonSceneDic_;
  UISceneStatePtr currentUISceneState_, nextUISceneState_;  // pop-ups never change them
  std::vector<UISceneID> failed_;                           // since a screen last opened
  std::vector<UISceneStatePtr> uiSceneStacks_;
};

}  // namespace Tolvane::Mirel::View::UIFrame
