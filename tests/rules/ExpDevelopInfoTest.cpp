#include "rules/ExpDevelopInfo.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;
using testing::FieldsAre;

class ExpDevelopInfoTest : public testing::Test {
 protected:
  ExpDevelopInfoTest() {
    UseTables({{"Item", "ID,servant_exp\n3001,0\n3002,500"},
               {"Servant", "ID\n1001"},
               {"ServantLevelInfo", "ID,levelup_exp\n29,400\n30,500"}});
    Info().GetPlayer().SetLevel(30);
  }
  static UserInfo& Info() { return UserInfo::GetInstance(); }

  engine::World world_;
};

TEST_F(ExpDevelopInfoTest, OffersWhatIsInTheBag) {
  Info().GetServantInfo().AddObservableServant({.ServantCardID = 1001, .Level = 29, .Exp = 70});
  for (int64_t id : {3001, 3002, 3003}) Info().GetPackage().UpdateItem(id, 4, 99);
  ExpDevelopInfo preview(1001);
  EXPECT_EQ(preview.LevelFake, 29);
  EXPECT_EQ(preview.ExpFake, 70);
  EXPECT_EQ(preview.ExpLimitFake, 400);
  EXPECT_EQ(preview.LevelLimit, 30);
  EXPECT_THAT(preview.itemList, ElementsAre(testing::Pointee(FieldsAre(3002, 4, 500))));

  ExpDevelopInfo trial = preview.Clone();
  EXPECT_EQ(trial.ExpFake, 70);
  --trial.itemList[0]->Num;
  EXPECT_EQ(preview.itemList[0]->Num, 4) << "a trial takes nothing from the preview";
}

TEST_F(ExpDevelopInfoTest, NoServantPassesThePlayer) {
  struct Case {
    int level;
    int64_t exp;
    const char* answer;
  } cases[] = {{29, 9999, "0"}, {30, 499, "0"}, {30, 500, "CE40101"}, {31, 0, "CE40101"}};
  for (const Case& each : cases) {
    Info().GetServantInfo().AddObservableServant({.ServantCardID = 1001, .Level = each.level, .Exp = each.exp});
    EXPECT_EQ(ExpDevelopInfo(1001).CanAddExp(), each.answer) << each.level << " " << each.exp;
  }
  EXPECT_EQ(ExpDevelopInfo(1002).CanAddExp(), "CE40101") << "there is no such servant";
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
