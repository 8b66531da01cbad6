// The player's hero in a battle.
#pragma once

namespace Tolvane {

class HeroEntity : public engine::Component {
 public:
  static Ref<HeroEntity> instance;  // none outside battles

  bool isGirlBattleModel = true;  // the hero looks, and so speaks, like the main role
  float HP = 0, MaxHP = 0;
  float BasicMaxHP = 0;  // without what buffs add
  float GetHPRate() const { return MaxHP > 0 ? HP / MaxHP : 0; }

  void Awake() override;
};

}  // namespace Tolvane
