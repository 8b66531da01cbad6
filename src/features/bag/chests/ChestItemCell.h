// The card of one thing that a chest may hold.
#pragma once

#include "ui/items/LotteryLoot.h"

namespace Tolvane::Mirel::View::Panel {

// Its parts are set by the template, which is made like the shop's cards.
class ChestItemCell : public LotteryLoot {
 public:
  void UpdatePanel() override;

  Ref<engine::Sprite> ground, rim;  // in the colour of the quality
  Ref<engine::Label> nameLabel;

  static void Describe(engine::TypeInfo<ChestItemCell>& type);

 protected:
  void BindChildrenNode() override;
  void InitConfig() override;
  void DrawIcon() override;

 private:
  Vec2 iconRoom_;
};

}  // namespace Tolvane::Mirel::View::Panel
