// Whatever the player raises is felt in battle, as the team screen tells it.
#include <gmock/gmock.h>

#include "battle/levels/PlayModeMngr.h"
#include "battle/requests/ActivityBattleRequests.h"
#include "battle/requests/CombatRequests.h"
#include "battle/requests/ExpeditionRequests.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ServantVO.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstanceMobList.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/Expedition.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/requests/ServantRequests.h"
#include "offline/OfflineBooks.h"
#include "proto/csc.pb.h"
#include "rules/ServantPropertyInfo.h"
#include "rules/TeamProperty.h"
#include "support/SampleSession.h"
#include "support/TestBattle.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Entity::ObservableSingleServant;
using Ids = std::array<int64_t, 2>;

constexpr int64_t kLevel = 3110002002, kEmber = 1001, kBlade = 2001;
constexpr Ids kTeam{kEmber, 1002}, kWeapons{kBlade, 2201}, kNobody{};

class OfflineStrengthTest : public testing::Test, public SampleSession {
 protected:
  OfflineStrengthTest() { Fetch({std::make_shared<GetServantListLogic>()}); }

  static ObservableSingleServant& Ember() { return *CurrentUser().GetServantInfo().GetObservableServantsByID(kEmber); }
  static const PropertiesVO& Hero() { return BattleDataStore::GetInstance().heroProperty; }
  static const ServantVO& Blade() { return *BattleDataStore::GetInstance().GetServant(kEmber); }

  void LoadIn() {
    BattleDataStore::GetInstance().ClearData();
    Fetch({std::make_shared<Combat::GetRoleInfoLogic>(kLevel, kTeam, kWeapons)});
  }
};

TEST_F(OfflineStrengthTest, EveryGrowthIsFelt) {
  const auto health = [] { return Hero().BHP.GetValue(); };
  const auto attack = [] { return Hero().BPATK.GetValue(); };
  const auto critical = [] { return Hero().BPCR.GetValue(); };
  const auto blade = [] { return Blade().weaponPATK; };
  const struct {
    const char* what;
    void (*raise)();
    float (*felt)();
  } growths[] = {
      {"the player's level", [] { CurrentPlayer().SetLevel(25); }, attack},
      {"a servant's level", [] { Ember().SetLevel(20); }, attack},
      {"his rank", [] { Ember().SetRank(Ember().Rank() + 1); }, critical},
      {"his stars", [] { Ember().SetStar(Ember().Star() + 1); }, health},
      {"his gear", [] { Ember().SetEquip(1, 1); }, attack},
      {"his favour", [] { Ember().SetFavorabilityLevel(5); }, health},
      {"his weapon's level", [] { Ember().SetWeaponLevel(3); }, blade},
      {"an awakened weapon", [] { Ember().ServantWeapons()[0]->SetWaponSpellPromoteLv(2); }, blade},
      {"the hero's outfit", [] { CurrentUser().SetFashionID(70000002); }, attack},
  };
  LoadIn();
  for (const auto& growth : growths) {
    const float before = growth.felt();
    growth.raise();
    LoadIn();
    EXPECT_GT(growth.felt(), before) << growth.what;
  }
}

TEST_F(OfflineStrengthTest, AnAwakenedWeaponIsSeen) {
  Ember().ServantWeapons()[0]->SetWpCurSkin(2);
  LoadIn();
  EXPECT_EQ(Blade().builderPrefabURL(), "characters/unit_1/wp_1_s/1_b_wr");
}

// In the order of their attributes; the rates are shares of 1.
TEST_F(OfflineStrengthTest, EveryKindOfBattleBeginsWithTheTeamsStrength) {
  const std::vector<ServantPropertyInfo> own{{kEmber, kBlade, false, false}, {1002, 2201, false, false}};
  const TeamProperty promised(CurrentPlayer().Level(), CurrentUser().FashionID(), own);
  const Requests roads{
      std::make_shared<Combat::GetRoleInfoLogic>(kLevel, kTeam, kWeapons),
      std::make_shared<GetActivityPlayRoleInfo>(kTeam, kWeapons, kNobody, kNobody, 3, 50711, "", "", ""),
      std::make_shared<GetCSCRoleInfo>(kTeam, kWeapons, kNobody, kNobody, 50501),
  };
  for (const auto& road : roads) {
    BattleDataStore::GetInstance().ClearData();
    Fetch({road});
    EXPECT_FLOAT_EQ(Hero().BHP.GetValue(), static_cast<float>(promised.whole[0])) << road->TypeName();
    EXPECT_FLOAT_EQ(Hero().BPATK.GetValue(), static_cast<float>(promised.whole[1])) << road->TypeName();
    EXPECT_FLOAT_EQ(Hero().BPCM.GetValue(), static_cast<float>(promised.whole[11] / 100)) << road->TypeName();
  }
}

TEST_F(OfflineStrengthTest, FoesHaveTheLevelsOfTheLevelsPage) {
  constexpr const char* kFirstTrial = "3120001001";
  auto& page = const_cast<TypeCsvInstanceMobList&>(*GameTables().GetInstanceMobList(3120001001));
  std::swap(page.mob1, page.mob5);
  std::swap(page.mob1_type, page.mob5_type);
  std::swap(page.mob1_lv, page.mob5_lv);
  const auto battle = std::make_shared<TestBattle>(3120001001);
  Playmode::PlayModeMngr::GetInstance().currPlayMode = battle;
  Fetch({std::make_shared<Combat::GetMobInfoLogic>(kFirstTrial), std::make_shared<GetMobJsonLogic>(kFirstTrial)});
  for (const char* foe : {"5003-3-11", "5002-1-9", "5001-1-9"}) {
    EXPECT_THAT(battle->layout, testing::HasSubstr(foe));
    EXPECT_TRUE(BattleDataStore::GetInstance().GetMonsterByID(foe, true)) << foe;
  }
}

TEST_F(OfflineStrengthTest, WhoeverJoinsTheExpeditionBringsLife) {
  constexpr int64_t kHelper = 1003, kHelpersWeapon = 2301;
  Fetch({std::make_shared<GetCSCInfo>(false)});
  Entity::Expedition& walk = CurrentUser().GetExpedition();
  const auto life = [](const Ids& own, const Ids& hired) {
    GetCSCRoleInfo request(own, kWeapons, hired, Ids{kHelpersWeapon}, 50501);
    request.AddArgumentsBeforeSend();
    std::string reply;
    OfflineBooks::Enter(request, reply);
    return proto::Parse<cscmod::CscCombatInfo>(reply).rolehp();
  };
  const int alone = life(kNobody, kNobody);
  EXPECT_EQ(life(kNobody, {kHelper}), alone) << "who is known brings none";
  walk.SetExpeditionServantInfo({});
  EXPECT_GT(life(kNobody, {kHelper}), alone);
  EXPECT_GT(life(kTeam, kNobody), alone);
}

TEST_F(OfflineStrengthTest, ATrialLendsItsOwnStrength) {
  const auto enter = [this] {
    BattleDataStore::GetInstance().ClearData();
    Fetch({std::make_shared<Combat::GetRestrictedRoleInfoLogic>(3100005001, 1, kNobody, kNobody)});
    return std::pair(Hero().BHP.GetValue(), Blade().weaponPATK);
  };
  const auto lent = enter();
  CurrentPlayer().SetLevel(30);
  Ember().SetWeaponLevel(3);
  EXPECT_EQ(enter(), lent);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
