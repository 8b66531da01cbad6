// The switches for automatic combat and for skill animations, at the top of the battle screen.
#pragma once

#include "battle/hud/HudWindow.h"
#include "battle/units/MngrData.h"

namespace Tolvane {

// The settings live in MngrData; the window follows them, whoever changes them.
class UIBattleAutoButton : public HudWindow {
 public:
  void show() override;  // both slide
  void hide() override;

  void btnAuto();  // refuses with a tip until the player has the level and the VIP rank
  void btnAutoCancel();
  void btnAnim();

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<UIBattleAutoButton>& type);

 private:
  void drawView();
  void DrawButton(const std::string& path, const char* spriteName, const char* captionKey);
  Vec3 CancelPlace(bool isShown) const;

  Ref<SceneObject> btnAutoCancel_;
  MngrData::AutoCombat currentCombatMode_{};  // both as last drawn
  bool currentAnimMode_ = false;
  bool isHidden_ = false;
  Vec2 drawnForScreen_{0};
};

}  // namespace Tolvane
