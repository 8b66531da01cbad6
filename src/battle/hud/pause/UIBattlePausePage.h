// The base of the pause window's pages, and the two pages of settings.
#pragma once

#include <string>
#include <vector>

#include "battle/hud/HudWindow.h"

namespace Tolvane {

// Its object is inactive in the template, so a page starts when it is first shown. Closed, it stays active, out of
// sight.
class UIBattlePausePage : public HudWindow {
 public:
  void animPageShow();
  virtual void animPageClose();

  void animShow() override {}
  void animClose() override {}
  void destroy() override;  // leaves its object to the window
};

// The layout of the skill buttons. It is stored at once, and takes effect when the pause window has closed.
class UIBattlePausePageControl : public UIBattlePausePage {
 public:
  void btnSkill(const std::vector<std::string>& sArg);

  void Start() override;
  static void Describe(engine::TypeInfo<UIBattlePausePageControl>& type);

 private:
  void drawView() const;
};

// Volumes, skill cut-ins and the stick's lock. The volumes are heard at once, and stored when a slider is released.
class UIBattlePausePageSystem : public UIBattlePausePage {
 public:
  void btnSkillAnim(const std::vector<std::string>& sArg);
  void btnJoyStick(const std::vector<std::string>& sArg);
  void save() const;

  void animPageClose() override;
  void destroy() override;

  void Start() override;
  void Update() override { ApplyVolumes(); }
  static void Describe(engine::TypeInfo<UIBattlePausePageSystem>& type);

 private:
  void ApplyVolumes() const;
  void drawLabel() const;
  void DrawSwitch(std::string_view row, std::string_view button, bool isOn) const;

  Ref<engine::Slider> sound_, music_, voice_;
};

}  // namespace Tolvane
