// Makes battle effects from their templates.
#pragma once

#include <string>
#include <vector>

#include "battle/fx/EffectBase.h"
#include "battle/fx/EffectMaster.h"

namespace Tolvane {

// Both creating calls return null for an empty path, and with an error line for a template that does not load.
//
//   EffectCreater::CreateAtTargetEntity(path, unit, {unitsMaster, cast});  // ends with the first of the two
struct EffectCreater {
  using Masters = std::vector<Ref<EffectMaster>>;  // the unit's first, a cast or buff last; null entries are skipped

  static Ref<EffectBase> CreateAtTargetEntity(const std::string& url, Ref<CharacterBase> unit, const Masters& masters);
  static Ref<EffectBase> CreateAtTargetPosition(const std::string& url, Vec3 position, const Masters& masters = {});

  // Gives an object without an effect component one, with the binding that "effects.xml" lists for its template.
  static Ref<EffectBase> BindScript(const Ref<SceneObject>& object, const std::string& url);
  // Makes a free-standing effect end with its particles and pause with the battle.
  static void AddScript(const Ref<SceneObject>& object);
  static void AddToPool(const Ref<EffectBase>& effect, const Masters& masters);
};

}  // namespace Tolvane
