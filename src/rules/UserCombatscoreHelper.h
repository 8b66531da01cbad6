// How strong the player is, in one number.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

struct UserCombatscoreHelper {
  static int64_t GetTotalCombatscore();  // of his best servants and his own level

  static void Describe(engine::TypeInfo<UserCombatscoreHelper>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
