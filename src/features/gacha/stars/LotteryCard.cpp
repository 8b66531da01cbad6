#include "features/gacha/stars/LotteryCard.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantWeapon.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using ResType = GlobalEnum::ResType;

namespace {

const TypeCsvServantWeapon* WeaponOf(const LotteryLootData& loot) {
  const bool isWeapon = loot.rawType == ResType::WeaponAndServant || loot.IsWeapon();
  return isWeapon ? GameTables().GetServantWeapon(loot.rawID) : nullptr;
}

int64_t ServantOf(const LotteryLootData& loot) {
  if (loot.rawType == ResType::WeaponAndServant) return loot.svID;
  return loot.rawType == ResType::Servant ? loot.rawID : 0;
}

}  // namespace

Ref<LotteryCard> LotteryCard::Create(Ref<SceneObject> parent) {
  const Ref<SceneObject> source = AssetsManager::LoadResources(kTemplate, AssetsType::UIPrefab);
  return source ? engine::AddChild(parent, source)->Get<LotteryCard>() : nullptr;
}

int LotteryCard::QualityOf(const LotteryLootData& loot) {
  constexpr int kLowest = 1, kHighest = 5;
  if (const TypeCsvServantWeapon* weapon = WeaponOf(loot))
    return std::clamp(weapon->weapon_rare + 1, kLowest, kHighest);
  if (UITool::IsSoleItem(loot.rawType)) return kHighest;
  return std::clamp(static_cast<int>(loot.rawQuality), kLowest, kHighest);
}

void LotteryCard::InitConfig() {
  isShowTip = true;
  isAllowDragScrillView = true;
  isAutoAjustNumFontSize = false;
  SetNumLabelStyle(NumTextStyle::SimpleCount, NumPosStyle::None);
}

void LotteryCard::UpdatePanel() {
  LotteryLoot::UpdatePanel();
  const auto loot = DataAs<LotteryLootData>();
  if (!loot) return;
  const int quality = QualityOf(*loot);
  SetSpriteName(ground, "goods_" + std::to_string(quality));
  SetSpriteName(rim, "rim_" + std::to_string(quality));
  for (const Part& part : {Part(iconFrameSprite), Part(superScriptSprite), Part(weaponRare), Part(weaponAndSv)})
    Hide(part);  // the card has its own

  const int64_t servant = ServantOf(*loot);
  Show(portrait, servant != 0);
  Show(iconSprite, servant == 0);
  SetText(nameLabel, loot->rawName);
  if (servant != 0) ShowServant(servant);

  const TypeCsvServantWeapon* weapon = WeaponOf(*loot);
  SetText(rarityLabel, weapon                              ? UITool::GetRareStr(weapon->weapon_rare)
                       : UITool::IsSoleItem(loot->rawType) ? loot->typeName
                                                           : "");
  SetTint(rarityLabel, QualityTint(quality));
  if (weapon || servant != 0) Hide(numLabel);
  Show(newFlag, loot->isFirstGet || loot->isSvFirstGet);
}

void LotteryCard::ShowServant(int64_t servantID) {
  if (const TypeCsvServantClient* client = ServantClientOf(servantID)) SetIcon(portrait, client->long_head);
  SetText(nameLabel, NicknameOf(servantID));
}

void LotteryCard::Describe(engine::TypeInfo<LotteryCard>& type) {
  FIELDS(ground, rim, portrait, nameLabel, rarityLabel, newFlag);
}

}  // namespace Tolvane::Mirel::View::Panel
