#include "features/growth/equipment/EquipSlots.h"

#include "assets/AtlasPool.h"
#include "engine/ui/Sprite.h"
#include "features/growth/equipment/VGUSummary.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/Article.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void EquipSlots::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto slots = DataAs<EquipSlotsData>();
  if (!slots) return;
  for (size_t i = 0; i < std::min(equipSlotsItems.size(), slots->itemDataList.size()); ++i)
    equipSlotsItems[i]->SetData(slots->itemDataList[i]);
}

void EquipSlots::Describe(engine::TypeInfo<EquipSlots>& type) { FIELDS(equipSlotsItems); }

void EquipSlotsItem::Awake() {
  UIPanelSingle::Awake();
  selectObj = Child(Owner(), "Select");
  const auto button = Owner()->Get<ButtonEx>();
  OnClick(button, {this, &EquipSlotsItem::OnClickSlot});
  SetKey(button, slotNO);
}

void EquipSlotsItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  equipSlotsItemData = DataAs<EquipSlotsItemData>();
  if (!equipSlotsItemData) return;
  const EquipSlotsItemData& slot = *equipSlotsItemData;
  article->SetData(std::make_shared<ArticleData>(slot.id));
  Hide(article->count);
  if (articleDark && article->icon) {
    const std::string& icon = article->icon->SpriteName();
    FitSprite(articleDark, AtlasPool::getInstance().getAtlas(icon, AtlasPool::UIAtlasTypes::Gray), icon);
  }
  Show(full, slot.isOwn);
  Show(empty, !slot.isOwn);

  using enum TipsStates;
  tipsState = slot.isOwn ? Own : slot.canUse ? CanUse : slot.canForge ? CanForge : NoOne;
  constexpr const char* kTips[] = {"", "EquipState3", "EquipState2", "EquipState1"};  // by state
  SetText(tipLabel, tipsState == Own ? "" : StaticText(kTips[static_cast<int>(tipsState)]));
  Show(useMark, tipsState == CanUse);
  Show(forgeMark, tipsState == CanForge);
}

void EquipSlotsItem::OnClickSlot() {
  const Ref<VGUSummary>& summary = VGUSummary::current;
  if (!summary || !equipSlotsItemData) return;
  summary->selcetIndex = slotNO;
  summary->OpenEquipDetailPanel(equipSlotsItemData->id, slotNO);
}

void EquipSlotsItem::Update() {
  const Ref<VGUSummary>& summary = VGUSummary::current;
  if (summary && summary->selcetIndex != 0) Show(selectObj, summary->selcetIndex == slotNO);
}

void EquipSlotsItem::Describe(engine::TypeInfo<EquipSlotsItem>& type) {
  FIELDS(slotNO, full, empty, article, tipLabel);
  OPTIONALS(articleDark, useMark, forgeMark);
}

}  // namespace Tolvane::Mirel::View::Panel
