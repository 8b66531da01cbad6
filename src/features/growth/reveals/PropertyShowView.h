// The combat attributes of the servant that is previewed, with its style.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {

class PropertyRadar;
class ServantPropertyInfo;
struct TypeCsvServantClient;

class PropertyShowView : public Mirel::View::Panel::UIPanelSingle {
 public:
  void UpdatePanel() override;
  void ShowProperty(int64_t servantID);  // with its style
  void ShowProperty(const ServantPropertyInfo& info);
  void ShowStyle(const TypeCsvServantClient& servant);

  Ref<engine::Label> foundation_1, foundation_2, foundation_3, foundation_4;  // score, health, hit, dodge
  Ref<engine::Label> energy_1, energy_2, energy_3, energy_4;                  // with time, a kill, a blow, a wound
  Ref<engine::Label> physics_1, physics_2, physics_3, physics_4, physics_5;   // attack, defence, critical, its
  Ref<engine::Label> magic_1, magic_2, magic_3, magic_4, magic_5;             // damage, piercing; and for magic
  Ref<engine::ProgressBar> slider;                                            // how far it leans to its style
  Ref<engine::Label> svStyle;
  Ref<PropertyRadar> radar;
  Ref<engine::ScrollView> scroll;

  static void Describe(engine::TypeInfo<PropertyShowView>& type);
};

}  // namespace Tolvane
