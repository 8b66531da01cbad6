// The one-page pause window. Its opener pauses the battle. It switches music and sound without storing the volumes.
#pragma once

#include "battle/hud/pause/PauseWindow.h"

namespace Tolvane {

class UIPause : public PauseWindow {
 public:
  void btnContinue();
  void btnReset();
  void btnBack();  // asks whether to leave the battle
  void btnMusic();
  void btnSound();
  void btnSkillAnim();
  void btnSkill(const std::vector<std::string>& sArg);  // reopens the skill window in that layout
  void btnLog();

  void animShow() override;
  void animClose() override;

  void Start() override;
  static void Describe(engine::TypeInfo<UIPause>& type);

 private:
  static void noHD() { GUtilUISuper::show<UIPause>("UIPause"); }
  void drawText() const;

  bool isShowLog_ = false;
};

}  // namespace Tolvane
