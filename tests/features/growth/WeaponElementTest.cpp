#include <gmock/gmock.h>

#include "engine/base/Text.h"
#include "features/growth/elements/CurrentServantStarInfo.h"
#include "features/growth/elements/CurrentServantWeaponInfoController.h"
#include "features/growth/servant/SingleServantViewModel.h"
#include "features/lobby/MainSceneManager.h"
#include "features/servants/SentRequests.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/requests/BagRequests.h"
#include "net/requests/ServantRequests.h"
#include "support/SampleRole.h"
#include "support/TestLog.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;

ObservableServantWeapon& Weapon(int64_t servant, int64_t id) {
  return *CurrentUser().GetServantInfo().GetObservableServantWeaponByID(servant, id);
}

// One servant with three weapons. The first is locked.
class WeaponListTest : public testing::Test {
 protected:
  static constexpr int64_t kServant = 1001, kCrumb = 3001, kLoaf = 3002;

  WeaponListTest() {
    UseTables(
        {{"Servant", "ID,can_see,weapon_info\n1001,1,12"},
         {"ServantWeapon", "ID,servant_id,can_see\n2001,1001,1\n2002,1001,1\n2003,1001,1"},
         {"ServantWeaponAttr", "ID,min_level,levelup_gold,levelup_exp\n12001,1,125,1000\n12002,9,0,20\n12003,9,0,0"},
         {"Item", "ID,weapon_value,max_stack\n3001,1,999\n3002,103,999"},
         {"Constant", "ID,value3\nCHARACTER_MAX_WEAPON_LEVEL,3"}});
    SingleServant servant{.ServantCardID = kServant, .Level = 1, .Rank = 1, .WeaponLv = 1, .IsExist = true};
    servant.WeaponCardIDs = {2002, 2003};
    servant.WeaponSpellPromoteLvs = servant.WpSkins = servant.WpCurSkin = {1, 1};
    CurrentUser().GetServantInfo().AddObservableServant(servant);
    auto& set = engine::ViewModelContainer::Begin();
    set.Add<engine::Controller<SingleServantViewModel>>("SingleServant");
    set.Add<ServantWeaponExpItemController>();
    set.Add<CurrentServantWeaponInfoController>("CurrentServantWeaponInfo");
    set.Setup();
    set.Find<SingleServantViewModel>()->ServantCardID = kServant;
    weapons = set.Find<CurrentServantWeaponInfoViewModel>();
  }
  ~WeaponListTest() override { weapons = nullptr; }

  std::vector<int64_t> Listed() const {
    std::vector<int64_t> ids;
    for (const auto& weapon : weapons->WeaponList) ids.push_back(weapon->WeaponCardID());
    return ids;
  }

  TestSession session;
  std::shared_ptr<CurrentServantWeaponInfoViewModel> weapons;
};

TEST_F(WeaponListTest, BeginsWithTheUnlockedOnesAndSelectsTheFirst) {
  EXPECT_THAT(Listed(), testing::ElementsAre(2002, 2003, 2001));
  EXPECT_EQ(weapons->CurrentWeaponCardID, 2002);
  EXPECT_TRUE(weapons->IsUnlock);
}

TEST_F(WeaponListTest, ExperienceCostsWholeGoldRoundedHalfUp) {
  const std::pair<int, int> costs[] = {{100, 13}, {99, 12}};  // 12.5 and 12.375
  for (const auto& [food, cost] : costs) {
    Servant(kServant).SetWeaponExp(0);
    CurrentPlayer().SetGold(1000);
    Bag().ChangeItemCount(kCrumb, food);
    weapons->SubmitAddWeaponExp({{{kCrumb, food}}});
    EXPECT_EQ(weapons->WeaponExp, food);
    EXPECT_EQ(CurrentPlayer().Gold(), 1000 - cost);
  }
}

TEST_F(WeaponListTest, KeepsExperienceForLevelsThatThePlayerAllowsAndTheServantNotYet) {
  CurrentPlayer().SetLevel(10);
  CurrentPlayer().SetGold(1000);
  Bag().ChangeItemCount(kLoaf, 10);
  weapons->SubmitAddWeaponExp({{{kLoaf, 10}}});  // 1030
  EXPECT_EQ(weapons->WeaponLevel, 1);
  EXPECT_EQ(weapons->WeaponExp, 1000 + 20);
}

// With the sample content

constexpr int64_t kLance = 2001, kSecondLance = 2102, kLumisSecond = 2202, kFernsFirst = 2401;
constexpr int64_t kStone = 3021, kSilver = 3022, kVest = 7001;

class ElementsTest : public testing::Test {
 protected:
  ElementsTest() {
    session.Fetch({std::make_shared<GetServantListLogic>(), std::make_shared<BackpackGetAllItemsLogic>(),
                   std::make_shared<BackpackGetAllEquipsLogic>()});
    MainSceneManager::Setup();
    const auto& lobby = engine::ViewModelContainer::Current();
    shown = lobby.Find<SingleServantViewModel>();
    weapons = lobby.Find<CurrentServantWeaponInfoViewModel>();
    star = lobby.Find<CurrentServantStarInfoViewModel>();
    shown->ServantCardID = kEmber;
  }
  ~ElementsTest() override { shown = nullptr, weapons = nullptr, star = nullptr; }

  SampleSession session;
  std::shared_ptr<SingleServantViewModel> shown;
  std::shared_ptr<CurrentServantWeaponInfoViewModel> weapons;
  std::shared_ptr<CurrentServantStarInfoViewModel> star;
};

std::string Summary(CurrentServantWeaponInfoViewModel& vm) {
  const auto list = [](const auto& materials) {
    std::string text;
    for (const auto& material : materials)
      text += fmt::format(" {}:{}/{}", material.need->Item().lootID(), material.held.Get(), material.need->NeedNum());
    return text;
  };
  std::string places;
  for (const auto& place : vm.Places())
    places += fmt::format(" {}{}{}", place.id.Get(), place.canCompose ? "+" : "", place.canPromote ? "*" : "");
  return fmt::format("{}{} level {} {}; compose{}; promote{}; places{}", vm.CurrentWeaponCardID.Get(),
                     vm.IsUnlock ? "" : " locked", vm.WeaponLevel.Get(), vm.WeaponExp.Get(),
                     list(vm.ComposeMaterials()), list(vm.PromoteMaterials()), places);
}

TEST_F(ElementsTest, WeaponsFollowTheServantTheSelectionAndTheBag) {
  EXPECT_EQ(Summary(*weapons),
            "2001 level 2 120; compose :0/0 :0/0 :0/0; promote 3022:4/3 :0/0 :0/0; places 2001* 2102* 0 0");
  Bag().ChangeItemCount(kLumisShard, -20);
  shown->ServantCardID = kLumi;  // who has no rank for promotions
  EXPECT_EQ(Summary(*weapons),
            "2201 level 1 0; compose :0/0 :0/0 :0/0; promote 3022:4/3 :0/0 :0/0; places 2201 2202 0 0");
  weapons->SelectWeapon(kLumisSecond);
  Bag().ChangeItemCount(kLumisShard, 7);
  EXPECT_EQ(Summary(*weapons),
            "2202 locked level 1 0; compose 3011:15/15 :0/0 :0/0; promote 3022:4/3 :0/0 :0/0; places 2201 2202+ 0 0");
  Bag().ChangeItemCount(kLumisShard, -1);
  EXPECT_FALSE(weapons->CanComposeWeapon2);
  Bag().ChangeItemCount(kLumisShard, -14);
  EXPECT_EQ(weapons->composeItem1Num, 0);
}

TEST_F(ElementsTest, APromotedWeaponNeedsNothingMoreAndGoldDecidesAboutTheOthers) {
  Weapon(kEmber, kLance).SetWaponSpellPromoteLv(2);
  weapons->SelectWeapon(kLance);
  EXPECT_EQ(weapons->WeaponSpellPromoteItem1->Item().lootID(), "");
  EXPECT_FALSE(weapons->CanPromoteWp1);
  EXPECT_TRUE(weapons->CanPromoteWp2);
  CurrentPlayer().SetGold(1999);
  EXPECT_FALSE(weapons->CanPromoteWp2);
}

TEST_F(ElementsTest, AnUnknownWeaponOrServantChangesNoSelection) {
  engine::TestLog log;
  weapons->SelectWeapon(kSecondLance);
  weapons->SelectWeapon(kLumisSecond);
  EXPECT_EQ(log.Count("SelectWeapon id erorr:2202"), 1);
  EXPECT_EQ(weapons->CurrentWeaponCardID, kSecondLance);
  shown->ServantCardID = 0;
  EXPECT_EQ(weapons->WeaponList.Count(), 0);
  EXPECT_EQ(weapons->CurrentWeaponCardID, 0);
  EXPECT_FALSE(weapons->IsUnlock);
  EXPECT_EQ(star->Cost, 0);
}

TEST_F(ElementsTest, FoodForWeaponsComesAndGoesWithTheBag) {
  const auto listed = [this] {
    std::string text;
    for (const auto& food : weapons->WeaponExpItems) text += fmt::format("{}:{} ", food->ID.Get(), food->Num.Get());
    return text;
  };
  EXPECT_EQ(listed(), "3021:30 3022:4 7001:3 7002:1 7004:2 ");
  for (const auto& food : weapons->WeaponExpItems) EXPECT_GT(food->Info.Get().WeaponValue(), 0) << food->ID.Get();
  Bag().ChangeItemCount(kStone, -1);
  Bag().ChangeItemCount(kSilver, -4);
  Bag().ChangeEquipCount(kVest, -1);
  Bag().ChangeEquipCount(7002, -1);
  Bag().ChangeItemCount(kSilver, 2);
  EXPECT_EQ(listed(), "3021:29 7001:2 7004:2 3022:2 ");
}

TEST_F(ElementsTest, StarsFollowTheServantAndTheBag) {
  const auto summary = [this] {
    return fmt::format("{} star {}: {}/{} of {}, {} gold", star->StarInfoID.Get(), star->StarLevel.Get(),
                       star->ItemNum.Get(), star->NeedItem->NeedNum(), star->NeedItem->Item().lootID(),
                       star->Cost.Get());
  };
  EXPECT_EQ(summary(), "1001 star 1: 25/25 of 3001, 10000 gold");
  Bag().ChangeItemCount(kLumisShard, 1);
  Bag().ChangeItemCount(kEmbersShard, 1);
  star->AddStartLv();
  EXPECT_EQ(summary(), "1001 star 2: 1/40 of 3001, 20000 gold");
  Bag().ChangeItemCount(kEmbersShard, -1);
  EXPECT_EQ(star->ItemNum, 0);
  Servant(kEmber).SetStar(5);
  EXPECT_EQ(summary(), "1001 star 5: 0/0 of , 0 gold");
}

// The commands

// All that a command may change.
std::map<std::string, int64_t> ElementState() {
  const ObservableServantWeapon& lance = Weapon(kEmber, kLance);
  std::map<std::string, int64_t> state = {{"gold", CurrentPlayer().Gold()},
                                          {"star", Servant(kEmber).Star()},
                                          {"level", Servant(kEmber).WeaponLevel()},
                                          {"exp", Servant(kEmber).WeaponExp()},
                                          {"promotion", lance.WaponSpellPromoteLv()},
                                          {"skins", lance.WpSkins()},
                                          {"skin", lance.WpCurSkin()},
                                          {"Lumi's second", Weapon(kLumi, kLumisSecond).IsUnLock()},
                                          {"Fern", Servant(kFern).IsExist()},
                                          {"Fern's first", Weapon(kFern, kFernsFirst).IsUnLock()}};
  for (int64_t id : {kEmbersShard, kLumisShard, kFernsShard, kStone, kSilver, kVest})
    state[std::to_string(id)] = Bag().GetItemOrEquipNum(id);
  return state;
}

struct ElementCommand {
  std::function<void()> allow, forbid;
  std::function<void(CurrentServantWeaponInfoViewModel&, CurrentServantStarInfoViewModel&)> run;
  std::string changes, request;  // its code and arguments
};

const ElementCommand kElementCommands[] = {
    {[] { Servant(kEmber).SetWeaponLevel(2); }, [] { Servant(kEmber).SetWeaponLevel(3); },
     [](auto& weapons, auto&) { weapons.SubmitAddWeaponExp({{{kStone, 2}, {kVest, 1}, {kSilver, 1}}}); },
     "3021-2 3022-1 7001-1 exp-120 gold-280 level+1",
     "30033 servantcardids=1001 items=3021|3022 itemnums=2|1 equips=7001 equipnums=1"},
    {[] { Bag().ChangeItemCount(kLumisShard, 15 - Bag().GetItemNum(kLumisShard)); },
     [] { Bag().ChangeItemCount(kLumisShard, -1); }, [](auto& weapons, auto&) { weapons.ComposeWeapon(kLumisSecond); },
     "3011-5 Lumi's second+1", "30031 weapons=2202"},
    {[] {}, [] { Bag().ChangeItemCount(kFernsShard, -1); },
     [](auto& weapons, auto&) { weapons.ComposeWeapon(kFernsFirst); }, "3013-10 Fern+1 Fern's first+1",
     "30031 weapons=2401"},
    {[] {}, [] { Servant(kEmber).SetRank(1); }, [](auto& weapons, auto&) { weapons.PromoteWeaponSpell(); },
     "3022-3 gold-2000 promotion+1 skin+1 skins+2", "30034 weapons=2001"},
    {[] { Weapon(kEmber, kLance).SetWpCurSkin(2); }, [] { Weapon(kEmber, kLance).SetWpSkins(2); },
     [](auto& weapons, auto&) { weapons.SwitchSkin(1); }, "skin-1", "30018 weapons=2001 skin=1"},
    {[] { CurrentPlayer().SetGold(10000); }, [] { CurrentPlayer().SetGold(9999); },
     [](auto&, auto& star) { star.AddStartLv(); }, "3001-25 gold-10000 star+1", "30011 servantcardids=1001"},
    // These never have an effect.
    {[] {}, [] {},
     [](auto& weapons, auto& star) {
       weapons.AddWeapon(), weapons.ChangeWeapon(kSecondLance), weapons.AddWeaponExp("9"), weapons.TestFakeAddExp(9);
       star.AddStarPoint(1);
     }},
};

class ElementCommandsTest : public ElementsTest {
 protected:
  // What the command changes, and the requests that it sends.
  std::pair<std::string, std::string> Run(const ElementCommand& command) {
    const auto before = ElementState();
    command.run(*weapons, *star);
    std::vector<std::string> changes;
    for (const auto& [name, value] : ElementState()) {
      if (value != before.at(name)) changes.push_back(fmt::format("{}{:+}", name, value - before.at(name)));
    }
    return {engine::Text::Join(changes, " "), SentRequests(session)};
  }
};

TEST_F(ElementCommandsTest, ChangeTheRecordAndTellTheServer) {
  for (const ElementCommand& each : kElementCommands) {
    each.allow();
    EXPECT_EQ(Run(each), std::pair(each.changes, each.request));
  }
  EXPECT_EQ(weapons->CurrentWeaponCardID, kLance);
}

TEST_F(ElementCommandsTest, ChangeAndSendNothingWhenRefused) {
  for (const ElementCommand& each : kElementCommands) {
    each.allow();
    each.forbid();
    EXPECT_EQ(Run(each), std::pair(std::string(), std::string())) << each.request;
  }
}

TEST_F(ElementCommandsTest, TheNewPiecesFindTheRoomThatTheirPriceLeaves) {
  Bag().ChangeItemCount(kLumisShard, 999);
  weapons->ComposeWeapon(kLumisSecond);
  EXPECT_EQ(Bag().GetItemNum(kLumisShard), 999 - 15 + 10);
}

// Only the last piece may go beyond what the servant's level allows.
TEST_F(ElementCommandsTest, ASubmissionThatIsRefusedHalfwayTakesNothing) {
  const auto feed = [](UseItemArgus uses) {
    return ElementCommand{{}, {}, [uses](auto& weapons, auto&) { weapons.SubmitAddWeaponExp(uses); }};
  };
  Servant(kEmber).SetLevel(11);
  engine::TestLog log;
  EXPECT_EQ(Run(feed({{{kSilver, 1}, {kStone, 1}}})), std::pair(std::string(), std::string()));
  EXPECT_EQ(log.Count("####can not add weapon exp："), 1) << log.All();
  EXPECT_EQ(Run(feed({{{kStone, 1}, {kSilver, 1}}})).first, "3021-1 3022-1 exp+280 gold-280");
  EXPECT_EQ(Run(feed({})).second, "30033 servantcardids=1001 items= itemnums= equips= equipnums=");
}

}  // namespace
}  // namespace Tolvane
