#include <gmock/gmock.h>
#include <imgui/imgui.h>
#include <imgui/imgui_internal.h>

#include "config/ManagerCsv.h"
#include "engine/app/World.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/shop/retired/ShopItem.h"
#include "features/shop/retired/ShopTypes.h"
#include "features/shop/retired/Test1.h"
#include "support/TestNative.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

TEST(ShopItem, ShowsStockPriceQualityAndBadge) {
  const engine::World world;
  UseTables(
      {{"Goods", "ID,type,goods_id,price_type1,price1,price_type2,price2\n1,3,31\n2,13,0,1,300,50,20\n45030136,13"},
       {"Item", "ID,item_type,item_quality\n31,2,4"},
       {"Shop", "ID,price_type\n11,99\n12,1"}});
  const auto add = []<class T>(Ref<T>& part) { part = engine::SceneObject::Create("part")->Add<T>(); };
  const Ref<ShopItem> cell = SceneObject::Create("cell")->Add<ShopItem>();
  add(cell->_num);
  add(cell->_itemGold);
  add(cell->_iconFrame);
  add(cell->img);
  add(cell->goldValue2);
  cell->selectIcon = SceneObject::Create("sold out");

  cell->SetIDS(101, 11, 1);
  cell->SetInfo({1, 3000, 0}, 11);
  EXPECT_EQ(cell->_itemGold->Text(), "30");
  EXPECT_EQ(cell->_num->Text(), "库存x0");
  EXPECT_TRUE(cell->selectIcon->ActiveSelf());
  EXPECT_EQ(cell->_iconFrame->SpriteName(), "Common_Qulity_Shard");
  EXPECT_FALSE(cell->img->Owner()->ActiveSelf());

  cell->SetInfo({2, 0, -1}, 12);
  EXPECT_EQ(cell->_num->Text(), "");
  EXPECT_EQ(cell->goldValue2->Text(), "20");
  cell->SetInfo({45030136, 5, 3}, 12);
  EXPECT_EQ(cell->img->SpriteName(), "Label_Daily");
}

TEST(SinglePackageInfo, NotifiesOfItsFields) {
  SinglePackageInfo info;
  std::string changed;
  info.PropertyChanged += [&](const NotifyingRecord&, std::string_view name) { changed += name; };
  info.SetID(3);
  info.Setnumber(4);
  EXPECT_EQ(changed, "IDnumber");
}

TEST(Test1, ItsButtonsStartPaymentsOfBothKinds) {
  engine::World world;
  const TestNative::Calls payments = TestNative::ListenToGame("doPay");
  SceneObject::Create("payments")->Add<Test1>();
  const auto picture = [&world] { world.Step(1 / 30.0, true); };
  picture();
  picture();  // the second one knows the window's size
  const auto press = [&](float height) {
    ImGuiIO& io = ImGui::GetIO();
    const ImVec2 corner = ImGui::FindWindowByName("Payments")->DC.CursorStartPos;
    io.MousePos = {corner.x + 10, corner.y + height};
    for (const bool down : {false, true, false}) {
      io.MouseDown[0] = down;
      picture();
    }
  };
  press(10);
  press(10 + ImGui::GetFrameHeightWithSpacing());
  EXPECT_THAT(*payments, testing::ElementsAre("101 ", "102 "));
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
