#include "features/growth/reveals/ServantTips.h"

#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "engine/ui/Grid.h"
#include "features/growth/servant/Spell.h"
#include "model/GameState.h"
#include "model/SqlStringUtil.h"
#include "ui/framework/ScreenTools.h"
#include "ui/items/UIResSpriteEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

// ServantTips

void ServantTips::OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) {
  ResTips::OpenPanel(std::move(data), target);
  const TypeCsvServantClient* look = resTipsData ? ServantClientOf(resTipsData->uiRawResData->id) : nullptr;
  if (!look) return;
  SetText(nameLabel, "| " + GameTables().GetName(look->name));
  UITool::DestroyChildren(piecesIcon);
  const int64_t shards = GameTables().GetServant(resTipsData->uiRawResData->id)->item_id;
  const TypeCsvItem* item = NeededRow(&ManagerCsv::GetItem, shards);
  const TypeCsvItemClient* client = item ? NeededRow(&ManagerCsv::GetItemClient, item->item_client_id) : nullptr;
  if (!client) return;
  constexpr float kCellScale = 0.5f;
  const auto cell =
      UIPanelBase::Create(std::make_shared<UIRawResData>(shards), kCellScale, piecesIcon, AssetsType::UIPrefab)
          .As<UIResSpriteEx>();
  if (cell) Hide(cell->numLabel);
  SetText(piecesLabel, StaticText("Relics") + GameTables().GetName(client->item_name));
}

void ServantTips::DrawDescMiddle() {
  const TypeCsvServantClient* look = ServantClientOf(resTipsData->uiRawResData->rawID);
  descMiddleStr = look ? GameTables().GetName(look->prologue) : "";
  ResTips::DrawDescMiddle();
}

void ServantTips::Describe(engine::TypeInfo<ServantTips>& type) { FIELDS(piecesLabel, piecesIcon); }

// SkillTips

void SkillTipsData::Describe(engine::TypeInfo<SkillTipsData>& type) {
  type.Constructor<int64_t, bool>();
  FIELDS(isLock);
}

void SkillTips::OpenPanel(TipsDataPtr data, Ref<SceneObject> target) {
  const auto tip = std::dynamic_pointer_cast<SkillTipsData>(data);
  if (!tip) return ClosePanel();
  constexpr int kLevel = 1;  // of numbers that the text does not look up by itself
  const Spell spell(tip->id, kLevel, 0);
  SetText(descLabel, spell.SpellDesc());
  SetText(effectLabel, tip->isLock ? "" : SqlStringUtil::GetResult(spell.SpellEffect()));
  TipsBase::OpenPanel(std::move(data), target);
}

void SkillTips::Describe(engine::TypeInfo<SkillTips>& type) { FIELDS(descLabel, effectLabel); }

// ServantLoot

void ServantLoot::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  sData = DataAs<ServantLootData>();
  const TypeCsvServantClient* look = sData ? ServantClientOf(sData->id) : nullptr;
  if (!look) return;
  SetIcon(icon, look->head);
  const Ref<SceneObject> stars = starGrid->Owner();
  for (int i = 0; i < stars->ChildCount(); ++i) Show(stars->Child(i), i < sData->star);
  starGrid->Reposition();
}

void ServantLoot::SetBurn(bool isShow) { Show(burn, isShow); }

void ServantLoot::Describe(engine::TypeInfo<ServantLoot>& type) {
  FIELDS(icon, burn, starGrid);
  METHODS(SetBurn);
}

}  // namespace Tolvane::Mirel::View::Panel
