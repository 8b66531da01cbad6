// Where effects attach to a unit's model, and which effects its animations play.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Tolvane {

class CharacterBase;
class EffectBase;
class Entity;

// The paths come from the model's template, from "effectsBander.xml" and from the weapon in hand.
class EffectsBander : public engine::Component {
 public:
  // Ids from 0 up, except ID_EFFECT_POINT, index `BindPoints`. An empty slot falls back to ID_UPPERBODYCENTER.
  enum BindPointId {
    ID_HEADTOP = -5,
    ID_UPPER_FEET = -4,    // in the effect layer
    ID_UPPER_CENTER = -3,  // in the effect layer
    ID_FEET = -2,
    ID_UPPERBODYCENTER = -1,
    ID_HEAD = 0,
    ID_LEFT_HAND = 1,
    ID_RIGHT_HAND = 2,
    ID_WEAPON = 3,
    ID_SUB_WEAPON = 4,
    ID_CHEST = 5,
    ID_EFFECT_POINT = 6,  // the node named "effect_point", if the model has one
  };
  struct BindPoint {
    Ref<SceneObject> node;
    Vec3 offset{};
  };

  static constexpr int COUNT = 10;  // numbered extra effects, unless the template lists others
  static constexpr std::string_view EXTRA_EFF_PREV = "eff_", EFF_DRAW = "eff_draw", EFF_DASH = "eff_dash",
                                    EFF_ATTACK = "eff_attack", EFF_SPAWN = "eff_spawn", EFF_SKILL = "eff_skill",
                                    EFF_DEAD = "eff_dead", EFF_HIT = "eff_hit", EFF_ATTACKED = "eff_attacked";

  void Awake() override;
  virtual void InitEvents();  // finds the unit on the same object

  virtual BindPoint GetBindPoint(int id) const;
  virtual void OnEffEvent(std::string_view name);  // plays the effect of an animation key frame
  virtual void NTR(EffectsBander& other) const;    // hands a weapon's bind points and effects to the unit's binder

  // Lets the effect also end with the cast that the unit is performing.
  static void BindMaster(const Ref<EffectBase>& effect, const Entity& unit);
  static Ref<SceneObject> findChild(const Ref<SceneObject>& node, std::string_view name);  // at any depth
  static void Describe(engine::TypeInfo<EffectsBander>& type);

  std::vector<Asset<engine::AudioClip>> sound_attack, sound_hit;
  std::string effect_spawn, effect_attack, effect_draw, effect_skill, effect_dash, effect_dead;  // by key frame
  std::string projectile, effect_hit, effect_heal_hit, effect_attacked;                          // by kind of hit
  std::vector<std::string> effect_always;
  // Played by the key frames "eff_0", "eff_1" ...
  std::vector<std::string> extra_effets = std::vector<std::string>(COUNT);
  std::vector<Ref<EffectBase>> extra_effets_content;  // the latest effect of each
  std::vector<Ref<SceneObject>> BindPoints = std::vector<Ref<SceneObject>>(ID_CHEST + 1);
  Ref<CharacterBase> characterBase;

 private:
  void PlayExtraEffect(std::string_view keyFrame, Entity& unit);
};

}  // namespace Tolvane
