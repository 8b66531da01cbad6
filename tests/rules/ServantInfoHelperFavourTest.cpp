#include <gmock/gmock.h>

#include "config/TypeCsvAchievement.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "engine/types/TypeRegistry.h"
#include "model/UserInfo.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantInfoHelper.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Servant 1001 has three outfits, the second new and with its reward waiting, and a weapon with three, of which it owns
// the first and the third. Its quests are 81, 82 and 83; those of 1002 lead back, and one of 1003's is missing.
class ServantInfoHelperFavourTest : public testing::Test {
 protected:
  using Rules = ServantInfoHelper;

  ServantInfoHelperFavourTest() {
    UseTables({{"Constant", "ID,value3\nFAVORABILITY_VALUE,100"},
               {"Servant",
                "ID,image_info,image_num,favorability_quest,favorability_level\n1001,1001,3,81,4\n1002,1002,1,84,4\n"
                "1003,1003,1,86,4\n1004,1004,1,0,4"},
               {"Achievement", "ID,quest_type,next_achievement\n81,8,82\n82,8,83\n83,8,0\n84,8,85\n85,8,84\n86,8,99"},
               {"ServantWeapon", "ID,servant_id,can_see,weapon_skin_num\n2001,1001,1,3"}});
    roster().AddObservableServant({.ServantCardID = 1001,
                                   .WeaponCardIDs = {2001},
                                   .WpSkins = {0b101},
                                   .IsExist = true,
                                   .ImageState = 0b011,
                                   .ImagesForFavor = 0b001});
  }
  static ServantCore& roster() { return UserInfo::GetInstance().GetServantInfo(); }
  static ObservableSingleServant& servant() { return *roster().GetObservableServantsByID(1001); }

  engine::World world_;
};

TEST_F(ServantInfoHelperFavourTest, FavourStopsAtTheTopLevelButItsExperienceDoesNot) {
  struct Case {
    int level, exp, add, levelAfter, expAfter;
  } cases[] = {{2, 50, 49, 2, 99}, {2, 50, 50, 3, 0}, {2, 50, 260, 4, 110}, {4, 50, 260, 4, 310}};
  for (const Case& each : cases) {
    servant().SetFavorabilityLevel(each.level);
    servant().SetFavorabilityExp(each.exp);
    Rules::AddFavor(1001, each.add);
    EXPECT_EQ(servant().FavorabilityLevel(), each.levelAfter);
    EXPECT_EQ(servant().FavorabilityExp(), each.expAfter);
  }
  Rules::AddFavor(1009, 1);  // of nobody
}

TEST_F(ServantInfoHelperFavourTest, FollowsTheQuestsOfAServant) {
  UtilLog::clear();
  auto chain = [](int64_t id) {
    std::vector<int64_t> ids;
    for (const TypeCsvAchievement* row : Rules::GetServantFavorQuest(id)) ids.push_back(row->ID);
    return ids;
  };
  EXPECT_THAT(chain(1001), ElementsAre(81, 82, 83));
  EXPECT_THAT(chain(1004), IsEmpty());
  EXPECT_THAT(chain(1009), IsEmpty());
  EXPECT_THAT(UtilLog::Logs(), IsEmpty());
  EXPECT_THAT(chain(1002), ElementsAre(84, 85));
  EXPECT_THAT(chain(1003), ElementsAre(86));
  EXPECT_EQ(UtilLog::Logs().size(), 2);
  EXPECT_THAT(Rules::GetAllSvQuestID(), ElementsAre(81, 84, 86));

  const engine::Type& type = *engine::TypeRegistry::Instance().Find("Tolvane.Mirel.Data.Entity.ServantInfoHelper");
  const Value rows = *type.Call(static_cast<void*>(nullptr), "GetServantFavorQuest", {int64_t{1001}});
  EXPECT_EQ(rows.As<Value::List>().size(), 3);
}

TEST_F(ServantInfoHelperFavourTest, TellsOfTheServantsOwnQuest) {
  Quest& quest = UserInfo::GetInstance().GetQuest();
  EXPECT_FALSE(Rules::CanReceiveFavQuest(1001));
  quest.QuestJob.Add(std::make_shared<ObservableJob>(81, 0, 1, 8, false));
  quest.QuestJob.Add(std::make_shared<ObservableJob>(84, 1, 1, 8, false));
  quest.QuestMeta.Add(std::make_shared<ObservableMetaInfo>(84, 0, 5, 7));
  quest.QuestMeta.Add(std::make_shared<ObservableMetaInfo>(86, 0, 5, 9));
  EXPECT_TRUE(Rules::CanReceiveFavQuest(1001));
  EXPECT_FALSE(Rules::CanReceiveFavQuest(1002));
  EXPECT_FALSE(Rules::CanReceiveFavQuest(1009));

  const FavQuest favourite = Rules::getFavQuest(1002);
  EXPECT_EQ(favourite.ID, 84);
  EXPECT_EQ(favourite.Status, 1);
  EXPECT_EQ(favourite.Meta, 7);
}

TEST_F(ServantInfoHelperFavourTest, OutfitsOfServants) {
  struct Case {
    int64_t servant;
    int serial;
    const char *change, *reward;
  } cases[] = {{1001, 0, "CE40570", "CE40570"}, {1001, 1, "0", "CE40572"},       {1001, 2, "0", "0"},
               {1001, 3, "CE40571", "0"},       {1001, 4, "CE40570", "CE40570"}, {1009, 1, "CE40570", "CE40570"}};
  for (const Case& each : cases) {
    EXPECT_EQ(Rules::CanChangeServantImage(each.servant, each.serial), each.change) << each.serial;
    EXPECT_EQ(Rules::CanReceiveServantImageFav(each.servant, each.serial), each.reward) << each.serial;
  }
  EXPECT_TRUE(Rules::HaveServantImage(1001));
  EXPECT_TRUE(Rules::HaveServantImageFavReward(1001));
  servant().SetServantImageNotNew(2);
  servant().UnlockServantImageFavState(2);
  EXPECT_FALSE(Rules::HaveServantImage(1001));  // the third one is locked
  EXPECT_FALSE(Rules::HaveServantImageFavReward(1001));
}

TEST_F(ServantInfoHelperFavourTest, OutfitsOfWeapons) {
  struct Case {
    int64_t weapon;
    int serial;
    const char* reason;
  } cases[] = {{2001, 0, "CE40551"}, {2001, 1, "0"},       {2001, 2, "CE40553"},
               {2001, 3, "CE40552"}, {2001, 4, "CE40551"}, {2009, 1, "CE40103"}};
  for (const Case& each : cases)
    EXPECT_EQ(Rules::CanSwitchWeaponSkin(1001, each.weapon, each.serial), each.reason) << each.serial;

  EXPECT_FALSE(Rules::CheckWeaponFashion(2001, 2));
  for (int i = 0; i < 2; ++i) {
    Rules::UnlockWeaponFashion(2001, 2);
    EXPECT_EQ(roster().GetObservableServantWeaponByID(1001, 2001)->WpSkins(), 0b111);
  }
  EXPECT_TRUE(Rules::CheckWeaponFashion(2001, 2));
  Rules::UnlockWeaponFashion(2001, 32);
  EXPECT_TRUE(Rules::CheckWeaponFashion(2001, 32));
  EXPECT_EQ(Rules::CanSwitchWeaponSkin(1001, 2001, 2), "0");
  Rules::UnlockWeaponFashion(2009, 1);  // of nobody
  EXPECT_FALSE(Rules::CheckWeaponFashion(2009, 1));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
