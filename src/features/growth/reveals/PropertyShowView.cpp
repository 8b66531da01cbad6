#include "features/growth/reveals/PropertyShowView.h"

#include "config/TypeCsvServantClient.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "features/growth/reveals/PropertyRadar.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantInfoHelper.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::Data::Entity::ServantInfoHelper;

namespace {

// Whoever has not joined yet is shown as he will come: with the first of his weapons, and his spells at his level.
ServantPropertyInfo PropertyOf(int64_t servantID) {
  auto* servant = CurrentUser().GetServantInfo().GetObservableServantsByID(servantID);
  if (!servant || servant->IsExist() || servant->ServantWeapons().Count() == 0) return {servantID, 0, false, false};
  const int level = servant->Level(), spells = level;
  const auto& weapon = *servant->ServantWeapons()[0];
  return ServantPropertyInfo(servantID, level, servant->Rank(), servant->Star(), servant->FavorabilityLevel(), spells,
                             spells, 0, 0, 0, 0, 0, 0, weapon.WeaponCardID(), servant->WeaponLevel(),
                             weapon.WaponSpellPromoteLv());
}

}  // namespace

void PropertyShowView::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  ShowProperty(ServantInfoHelper::CurrentPreviewSV());
}

void PropertyShowView::ShowProperty(int64_t servantID) {
  ShowProperty(PropertyOf(servantID));
  if (const TypeCsvServantClient* servant = ServantClientOf(servantID)) ShowStyle(*servant);
}

void PropertyShowView::ShowProperty(const ServantPropertyInfo& info) {
  const std::pair<Ref<engine::Label>, int> values[] = {
      {foundation_1, info.SVCS},
      {foundation_2, info.SSVHP},
      {foundation_3, info.SSVHV},
      {foundation_4, info.SSVDV},
      {energy_1, info.EnergyRestoreTime},
      {energy_2, info.EnergyRestoreKillingTime},
      {energy_3, info.EnergyRestoreAttacked},
      {energy_4, info.EnergyRestoreInjured},
      {physics_1, info.SSVPATK},
      {physics_2, info.SSVPDEF},
      {physics_3, info.SSVPCV},
      {physics_4, info.SSVPCMV},
      {physics_5, info.SSVIPDV},
      {magic_1, info.SSVMATK},
      {magic_2, info.SSVMDEF},
      {magic_3, info.SSVMCV},
      {magic_4, info.SSVMCMV},
      {magic_5, info.SSVIMDV},
  };
  for (const auto& [label, value] : values) SetText(label, Grouped(value));
}

void PropertyShowView::ShowStyle(const TypeCsvServantClient& servant) {
  if (radar) radar->Draw(servant);
  if (slider) slider->SetValue(StyleShareOf(servant));
  SetText(svStyle, UIUtil::GetSvStyle(servant.style));
  if (scroll) scroll->UpdateBars(true);
}

void PropertyShowView::Describe(engine::TypeInfo<PropertyShowView>& type) {
  FIELDS(foundation_1, foundation_2, foundation_3, foundation_4, energy_1, energy_2, energy_3, energy_4, physics_1,
         physics_2, physics_3, physics_4, physics_5, magic_1, magic_2, magic_3, magic_4, magic_5);
  FIELDS(slider, svStyle, radar);
  OPTIONALS(scroll);
}

}  // namespace Tolvane
