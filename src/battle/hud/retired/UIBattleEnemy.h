// A button that slides in while there are enemies, and the window in which it lists them.
#pragma once

#include "battle/hud/HudWindow.h"
#include "battle/hud/pause/EnemyList.h"

namespace Tolvane {

class UIBattleEnemy : public HudWindow {
 public:
  void show() override { isShow_ = true; }
  void hide() override { isShow_ = false; }
  bool isHasEnemy() const;
  void pause();  // pauses the battle and opens the list; a second press closes it

  void Update() override;
  static void Describe(engine::TypeInfo<UIBattleEnemy>& type);

 private:
  bool isShow_ = true;
  bool isHasEnemyPre_ = false;
  int64_t updateTimes_ = 0;
};

class UIBattleEnemyInfo : public HudWindow {
 public:
  void icon(const std::vector<std::string>& sArg);
  void close();  // resumes the battle

  void Start() override;
  static void Describe(engine::TypeInfo<UIBattleEnemyInfo>& type);

 private:
  void StackIcons();
  void animMonsterView() const;

  EnemyList listEntity_;
};

}  // namespace Tolvane
