#include "features/growth/weapons/WeaponButtonItem.h"

#include <gtest/gtest.h>

#include "engine/ui/Sprite.h"
#include "support/Stagehand.h"
#include "ui/items/ItemStage.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

class WeaponButtonItemTest : public testing::Test {
 protected:
  WeaponButtonItemTest()
      : button(AddPart(player.Show(""), "UI/Prefab/WatchmenGrowUp/Weapon/WeaponButtonItem")->Get<WeaponButtonItem>()) {}
  void Show(int64_t weapon, bool isUnlock, bool canCompound, bool canAwake) {
    button->SetData(std::make_shared<WeaponButtonItemData>(weapon, isUnlock, false, canCompound, 1, canAwake));
  }
  bool IsShown(const std::string& part) const { return button->Owner()->FindChild(part)->ActiveSelf(); }

  Stagehand player;
  Ref<WeaponButtonItem> button;
};

TEST_F(WeaponButtonItemTest, ATapNamesTheWeapon) {
  int64_t tapped = 0;
  button->OnClickEvent = [&tapped](int64_t weapon) { tapped = weapon; };
  Show(2202, true, false, false);
  player.Tap(button->Owner());
  EXPECT_EQ(tapped, 2202);
}

TEST_F(WeaponButtonItemTest, MarksWhatCanBeDoneAndForgetsItWithTheWeapon) {
  Show(2202, false, true, false);
  EXPECT_EQ(button->lockIcon->SpriteName(), "Icon_Synthesis");
  Show(2202, false, false, true);
  EXPECT_EQ(button->lockIcon->SpriteName(), "Icon_Lock_1");
  EXPECT_TRUE(IsShown("Base") && IsShown("badge") && IsShown("Base/lock") && !IsShown("empty"));
  button->SetData(nullptr);
  EXPECT_TRUE(!IsShown("Base") && !IsShown("badge") && IsShown("empty"));
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
