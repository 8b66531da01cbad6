#include "features/quests/RewardCell.h"

#include "assets/AtlasPool.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvHead.h"
#include "config/TypeCsvHeadBox.h"
#include "config/TypeCsvInteraction.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvKanban.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantEquipClient.h"
#include "config/TypeCsvSourceTips.h"
#include "core/GlobalEnum.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace ScreenTools;
using ResType = GlobalEnum::ResType;

namespace {

std::string SpriteOf(const DrawResultData& reward) {
  ManagerCsv& tables = GameTables();
  switch (static_cast<ResType>(reward.LootType)) {
    case ResType::Equip: {
      const auto* equip = tables.GetServantEquip(reward.LootID);
      const auto* client = equip ? tables.GetServantEquipClient(equip->client_id) : nullptr;
      return client ? client->icon : "";
    }
    case ResType::Item: {
      const auto* item = tables.GetItem(reward.LootID);
      const auto* client = item ? tables.GetItemClient(item->item_client_id) : nullptr;
      return client ? client->item_icon : "";
    }
    case ResType::Avatar: {
      const auto* head = tables.GetHead(reward.Value);
      return head ? head->head : "";
    }
    case ResType::AvatarFrame: {
      const auto* frame = tables.GetHeadBox(reward.Value);
      return frame ? frame->head_box : "";
    }
    case ResType::CharacterGesture: {
      const auto* gesture = tables.GetInteraction(reward.Value);
      return gesture ? gesture->icon : "";
    }
    case ResType::ServantDisplayGesture: {
      const auto* gesture = tables.GetKanban(reward.Value);
      return gesture ? gesture->icon : "";
    }
    case ResType::ServantStandPaint: {
      const auto* servant = ServantClientOf(reward.LootID);
      return servant ? servant->head : "";
    }
    default:
      return "";
  }
}

bool IsCurrency(ResType type) {
  constexpr ResType kCurrencies[] = {ResType::RoleExp,
                                     ResType::Gold,
                                     ResType::Csc,
                                     ResType::VC_Red,
                                     ResType::VC_Yellow,
                                     ResType::VC_Blue,
                                     ResType::VC_Green,
                                     ResType::Guild,
                                     ResType::VipExp,
                                     ResType::VipPoint,
                                     ResType::Title,
                                     ResType::StoryCurrency,
                                     ResType::Diamond,
                                     ResType::ActivityStamina,
                                     ResType::ActivityStoryCurrency,
                                     ResType::GuildVitality};
  return std::ranges::count(kCurrencies, type) > 0;
}

bool IsOwnedOnce(ResType type) {
  return type >= ResType::Avatar && type <= ResType::Title && type != ResType::MonthCard;
}

}  // namespace

RewardCell::Icon RewardCell::IconOf(const DrawResultData& reward) {
  AtlasPool& atlases = AtlasPool::getInstance();
  if (IsCurrency(static_cast<ResType>(reward.LootType))) {
    const TypeCsvSourceTips* row = GameTables().GetSourceTips(reward.LootType);
    return {atlases.GetAtlasCurrencyIcon(), row ? row->resource_icon_s : ""};
  }
  const std::string sprite = SpriteOf(reward);
  const bool isPainting = reward.LootType == static_cast<int>(ResType::ServantStandPaint);
  return {sprite.empty() ? nullptr : atlases.getAtlast(sprite, isPainting ? static_cast<int>(reward.Value) : 1),
          sprite};
}

std::string RewardCell::CountOf(const DrawResultData& reward) {
  const auto type = static_cast<ResType>(reward.LootType);
  if (IsOwnedOnce(type)) return "x1";
  return CountText(type == ResType::Equip || type == ResType::Item ? reward.Num : reward.Value);
}

void RewardCell::Fill(Ref<SceneObject> icon, const DrawResultData& reward) {
  const Icon shown = IconOf(reward);
  SetText(ChildAt<engine::Label>(icon, 0), CountOf(reward));
  const auto sprite = icon->Get<engine::Sprite>();
  sprite->SetSpriteName("");  // the new atlas need not have the old name
  sprite->SetSheet(shown.atlas);
  sprite->SetSpriteName(shown.sprite);
}

}  // namespace Tolvane
