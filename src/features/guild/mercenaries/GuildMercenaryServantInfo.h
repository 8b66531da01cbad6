// The card of a servant for hire, in the guild and in team selection.
#pragma once

#include "features/guild/mercenaries/GuildMercenaryManager.h"

namespace Tolvane {

class ButtonEx;
class LentServantFace;
struct TypeCsvServantCfg;

class GuildMercenaryServantInfo : public engine::Component {
 public:
  using Mercenary = Mirel::Data::Entity::MercenaryServant;

  void SetServantInfo(const GuildMercenarySv& sv);   // in the guild, where a tap does nothing
  void SetServantInfo(const Mercenary& sv);          // for the expedition
  void SetActivityServantInfo(const Mercenary& sv);  // for the activity play
  void Click();

  // One who is far above the player fights as he would at a lower level. Returns that level's row, or null for others.
  static const TypeCsvServantCfg* CapOf(int level);

  Delegate<void(const SelectedServant&)> onChoose;  // what a tap does in the list that holds the card

  Ref<ButtonEx> btn;
  Ref<LentServantFace> face;
  Ref<engine::Label> Name, HP;           // his owner; his life or combat score
  Ref<SceneObject> SelectIcon;           // chosen
  Ref<SceneObject> lockIcon, lockClose;  // not to be had; in the team already

  void Awake() override;
  static void Describe(engine::TypeInfo<GuildMercenaryServantInfo>& type);

 private:
  void SetForTeam(const Mercenary& sv, bool showsLife);

  std::optional<SelectedServant> servant_;  // none in the guild
};

}  // namespace Tolvane
