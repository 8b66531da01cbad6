// The card of an own servant that the player can take along on an expedition.
#pragma once

#include <optional>

#include "features/teams/selection/MercenaryArguments.h"

namespace Tolvane {

class ButtonEx;
class LentServantFace;

class MyServantsInfoExpedition : public engine::Component {
 public:
  void SetInfo(const SelectedServant::Own& servant);
  void SetInfoBase(const SelectedServant::Own& servant);
  void ServantOnClick();  // takes him along

  Ref<LentServantFace> face;
  Ref<engine::Label> nameLabel, wpLevel, hpLabel;
  Ref<SceneObject> lockIcon;  // he is in the team already
  Ref<ButtonEx> Btn;

  void Awake() override;
  static void Describe(engine::TypeInfo<MyServantsInfoExpedition>& type);

 private:
  std::optional<SelectedServant> servant_;
};

}  // namespace Tolvane
