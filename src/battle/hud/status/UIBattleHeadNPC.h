// The strip of head icons for the level's non-player characters, which folds away to the left.
#pragma once

#include <vector>

#include "battle/hud/HudWindow.h"

namespace Tolvane {

class Entity;

// Fallen characters stay, with a death mark; the hero's summons leave.
class UIBattleHeadNPC : public HudWindow {
 public:
  void addData(Ref<Entity> sEntity);
  void clearData();

  void btnShow();  // folds or unfolds it

  void animShow() override {}  // its icons decide whether it is seen
  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<UIBattleHeadNPC>& type);

 private:
  struct UIBattleHeadNPCData {
    UIBattleHeadNPCData(Ref<SceneObject> icon, Ref<Entity> unit);
    bool eventUpdate() const;  // returns whether the icon stays
    void Leave() const;

    Ref<Entity> _entity;
    Ref<SceneObject> view;
    Ref<engine::Sprite> _viewHPScroll;
    Ref<SceneObject> _viewDeath;
    bool _isSummon;
  };

  void SlideStrip();

  std::vector<UIBattleHeadNPCData> data_;
  Ref<engine::Panel> panel_;
  bool isShow_ = false;
};

}  // namespace Tolvane
