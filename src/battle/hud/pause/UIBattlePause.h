// The window of a paused battle: its enemies, the settings, and the ways to restart or leave it.
#pragma once

#include <map>

#include "battle/hud/pause/PauseWindow.h"
#include "battle/units/MngrData.h"

namespace Tolvane {

class UIBattlePausePage;

// Its opener pauses the battle. The roads out:
//
//   back button or key   resumes at once; the window fades out
//   restart              the window fades out; the play mode lifts the pause when the server has agreed
//   quit                 the window goes at once; the sound stays off until the battle is left
class UIBattlePause : public PauseWindow {
 public:
  static void QuitBattle();   // asks first; without the window it also pauses the battle meanwhile
  static bool HoldsBattle();  // the window or a question is open

  void menu(const std::vector<std::string>& sArg);  // "Monster", "System" or "Control"
  void btnBack();
  void btnReset();
  void btnQuit() { QuitBattle(); }

  void animShow() override;
  void animClose() override;
  void destroy() override;

  void Start() override;
  static void Describe(engine::TypeInfo<UIBattlePause>& type);

 private:
  static bool HasStaminaToRestart();
  static void quitYesHD();
  static void quitNoHD();
  void resetYesHD();

  void initView();
  void ShowEnvironment() const;
  template <class Page>
  void AddPage(const std::string& key);
  void drawMenuLabel() const;
  void ApplyLayout();

  std::map<std::string, Ref<UIBattlePausePage>> page_;
  std::string pageCurrent_;
  MngrData::UIBattleSkillTypeEnum preSkillType_ = MngrData::instance().UIBattleSkillType();
};

}  // namespace Tolvane
