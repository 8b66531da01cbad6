// A loot of a draw as a card: its picture on the ground of its quality, its name, and how much or how rare.
#pragma once

#include "ui/items/LotteryLoot.h"

namespace Tolvane {
class LotteryLootData;
}

namespace Tolvane::Mirel::View::Panel {

class LotteryCard : public LotteryLoot {
 public:
  static constexpr const char* kTemplate = "UI/Prefab/Lottery/LootCard";

  static Ref<LotteryCard> Create(Ref<SceneObject> parent);  // null without its template
  static int QualityOf(const LotteryLootData& loot);        // 1 to 5; that of a weapon follows its rarity

  void UpdatePanel() override;

  Ref<engine::Sprite> ground, rim;
  Ref<engine::Sprite> portrait;  // of a servant, in place of the icon
  Ref<engine::Label> nameLabel, rarityLabel;
  Ref<SceneObject> newFlag;

  static void Describe(engine::TypeInfo<LotteryCard>& type);

 protected:
  void InitConfig() override;

 private:
  void ShowServant(int64_t servantID);
};

}  // namespace Tolvane::Mirel::View::Panel
