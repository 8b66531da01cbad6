// The player's hero in a battle.
#pragma once

namespace Tolvane {

class HeroEntity : public engine::Component {
 public:
  static Ref<HeroEntity> instance;  // none outside battles

  bool isGirlBattleModel = true;  // the hero looks, and so speaks, like the main role

  void Awake() override;
};

}  // namespace Tolvane
