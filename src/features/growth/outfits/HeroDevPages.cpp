#include "features/growth/outfits/HeroDevPages.h"

#include "config/NeededRow.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvInteraction.h"
#include "features/growth/elements/PropItem.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void HAP_Item::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto gesture = DataAs<HAP_ItemData>();
  const TypeCsvInteraction* row = gesture ? NeededRow(&ManagerCsv::GetInteraction, gesture->id) : nullptr;
  if (!row) return;
  Show(lockIcon, gesture->isLock);
  Show(newIcon, gesture->isNew);
  SetText(nameLabel, GameTables().GetName(row->name));
  SetTint(nameLabel, gesture->isLock ? Kit::kMist : Kit::kCream);
  SetText(descLabel, GameTables().GetName(row->description));
  SetIcon(icon, row->icon);
}

void HAP_Item::Describe(engine::TypeInfo<HAP_Item>& type) { FIELDS(icon, lockIcon, newIcon, nameLabel, descLabel); }

void HeroActionPanel::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(std::move(data));
  std::vector<UIDataPtr> gestures;
  for (const auto& gesture : CurrentPlayer().ActionList())
    gestures.push_back(std::make_shared<HAP_ItemData>(gesture.ID, false, !gesture.Unlock));
  itemContainer->Create(gestures);
}

void HeroActionPanel::Describe(engine::TypeInfo<HeroActionPanel>& type) { FIELDS(itemContainer); }

void HeroPropPanel::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(std::move(data));
  for (const Ref<engine::Label>& heading : {physicsLabel, powerLabel, magicLabel}) Hide(heading);
  const TypeCsvCharacterLevelInfo* row = NeededRow(&ManagerCsv::GetCharacterLevelInfo, CurrentPlayer().Level());
  if (!row) return;
  std::vector<UIDataPtr> attributes;
  for (const int value :
       {row->hp, row->physical_attack, row->magical_attack, row->physical_defense, row->magical_defense})
    attributes.push_back(std::make_shared<PropItemData>(std::ssize(attributes) + 1, static_cast<float>(value)));
  baseProp->Create(attributes);
}

void HeroPropPanel::Describe(engine::TypeInfo<HeroPropPanel>& type) {
  FIELDS(baseProp);
  OPTIONALS(physicsProp, powerProp, magicProp, baseLabel, physicsLabel, powerLabel, magicLabel);
}

}  // namespace Tolvane::Mirel::View::Panel
