#include <gmock/gmock.h>

#include "engine/base/Text.h"
#include "features/growth/servant/ServantSummaries.h"
#include "features/growth/servant/SingleServantViewModel.h"
#include "features/growth/servant/Spell.h"
#include "features/lobby/MainSceneManager.h"
#include "features/servants/SentRequests.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/GuideLessonLocalManager.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/BagRequests.h"
#include "net/requests/ServantRequests.h"
#include "rules/ServantInfoHelper.h"
#include "rules/ServantPropertyInfo.h"
#include "support/SampleRole.h"
#include "support/SampleSession.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;
using Guide = Mirel::Guide::GuideLessonLocalManager;
using Step = Mirel::Guide::LocalLessonProgressStep;

constexpr int64_t kCoat = 7001, kRing = 7002, kBoots = 7004, kCloak = 7005, kBreastplate = 7006;  // equipment
constexpr int64_t kOre = 3042, kBook = 3002;

ObservableJob& FavJob() { return *CurrentUser().GetQuest().GetJobByID(kFavQuest); }

class SingleServantTest : public testing::Test {
 protected:
  SingleServantTest() {
    session.Fetch({std::make_shared<GetServantListLogic>(), std::make_shared<BackpackGetAllItemsLogic>(),
                   std::make_shared<BackpackGetAllEquipsLogic>(), std::make_shared<GetAllQuest>()});
    MainSceneManager::Setup();
    shown = engine::ViewModelContainer::Current().Find<SingleServantViewModel>();
  }
  ~SingleServantTest() override { shown = nullptr; }

  // What the view model publishes while `change` runs, in alphabetical order.
  std::string Published(const std::function<void()>& change) {
    std::multiset<std::string> names;
    std::vector<engine::Subscription> watches;
    for (engine::Member* member : shown->Members())
      watches.push_back(member->OnPublish([&names, member] { names.insert(member->Name()); }));
    change();
    return engine::Text::Join({names.begin(), names.end()}, " ");
  }

  SampleSession session;
  std::shared_ptr<SingleServantViewModel> shown;
};

TEST_F(SingleServantTest, ShowsNothingUntilOneIsChosen) {
  Bag().ChangeItemCount(kEmbersShard, 1);
  CurrentPlayer().SetGold(7);
  EXPECT_FALSE(shown->SpellActiveComputedProperty || shown->ServantPropertyComputedProperty);
  EXPECT_EQ(shown->ServantMainInfoComputedProperty->Name(), "待定");
}

std::string Summary(SingleServantViewModel& vm) {
  std::string worn, weapons;
  for (const auto& slot : vm.EquipSlots())
    worn += fmt::format(" {}{}{}", slot.equip.Get(), slot.canUse ? "+" : "", slot.canCompose ? "*" : "");
  for (const auto& weapon : vm.Weapons())
    weapons += fmt::format(" {}{}", weapon.unlock.Get(), weapon.spellPromoteLv.Get());
  return fmt::format("level {} {}/{}, rank {}, star {}, favour {} {}, outfit {}, quest {} {} {}; worn{}; weapons {}{}",
                     vm.Lv.Get(), vm.Exp.Get(), vm.ExpLimit.Get(), vm.Rank.Get(), vm.Star.Get(), vm.FavLv.Get(),
                     vm.FavExp.Get(), vm.CurrentImange.Get(), vm.FavQuestID.Get(), vm.FavQuestStatus.Get(),
                     vm.FavQuestMeta.Get(), worn, vm.WeaponLv.Get(), weapons);
}

TEST_F(SingleServantTest, AChoiceFillsTheWholeState) {
  shown->ServantCardID = kEmber;
  EXPECT_EQ(Summary(*shown),
            "level 12 300/1200, rank 2, star 1, favour 2 40, outfit 1, quest 8031 0 0; worn 7001 0+ 7003 0+ 0* 0*; "
            "weapons 2 true1 true1 false0 false0");
  shown->ServantCardID = kLumi;
  EXPECT_EQ(Summary(*shown),
            "level 3 50/300, rank 1, star 0, favour 1 0, outfit 1, quest 8033 -1 0; worn 0+ 0+ 0 0+ 0* 0*; "
            "weapons 1 true1 false1 false0 false0");
}

TEST_F(SingleServantTest, SpellsAndStrengthFollowTheServantEvenAtEqualLevels) {
  Servant(kLumi).SetSpellActiveLevel(12);
  shown->ServantCardID = kEmber;
  EXPECT_EQ(shown->SpellActiveComputedProperty->SpellEffect(), "At level 12 the first blow deals 180% damage.");
  const int strength = shown->ServantPropertyComputedProperty->SVCS;
  ServantInfoHelper::SortedUnLockServants() = {kEmber, kLumi};
  shown->GotoNextServant();
  EXPECT_EQ(shown->SpellActiveComputedProperty->SpellName(), "Morning Song");
  EXPECT_FALSE(shown->SpellPassive3mputedProperty);
  EXPECT_LT(shown->ServantPropertyComputedProperty->SVCS, strength);
}

TEST_F(SingleServantTest, PublishesOnlyWhatAChangeHasMadeDifferent) {
  shown->ServantCardID = kEmber;
  const std::pair<std::function<void()>, std::string> cases[] = {
      {[] { Servant(kEmber).SelfChange(); }, ""},
      {[] { Servant(kLumi).SetLevel(4); }, ""},
      {[] { Bag().ChangeItemCount(kBook, 1); }, ""},
      {[] { Servant(kEmber).SetExp(301); }, "Exp"},
      {[] { Bag().ChangeItemCount(kOre, -15); }, "equipCanCompse6"},
      {[] { Bag().ChangeEquipCount(kBreastplate, 1); }, "equip6CanUse"},
      {[] { Bag().ChangeEquipCount(kRing, -1); }, "equip2CanUse"},
      {[] { Bag().ChangeItemCount(kEmbersShard, -1); }, "ShowCanStarUp"},
      {[] { Bag().ChangeItemCount(kEmbersShard, 1); }, "ShowCanStarUp"},
      {[] { CurrentPlayer().SetGold(9999); }, "ShowCanStarUp"},
      {[] { CurrentPlayer().SetGold(9998); }, ""},
      {[] { FavJob().SetStatus(1); }, "FavQuestStatus"},
  };
  for (size_t i = 0; i < std::size(cases); ++i) EXPECT_EQ(Published(cases[i].first), cases[i].second) << i;
}

TEST_F(SingleServantTest, AServantThatCannotBeShownLeavesTheOneThatIs) {
  shown->ServantCardID = kEmber;
  const std::string before = Summary(*shown);
  engine::TestLog log;
  shown->ServantCardID = 404;
  EXPECT_EQ(log.Count("404"), 1) << log.All();
  EXPECT_EQ(shown->ServantCardID, kEmber);
  EXPECT_EQ(Summary(*shown), before);
}

TEST_F(SingleServantTest, ARankUpAsksForTheEquipmentOfTheNextRank) {
  shown->ServantCardID = kEmber;
  EXPECT_FALSE(shown->ShowCanRankup);
  Servant(kEmber).SetEquipIDArr(1, 1, 1, 1, 1, 1);
  EXPECT_TRUE(shown->ShowCanRankup);
  shown->AddRank();
  EXPECT_EQ(shown->Rank, 3);
  EXPECT_FALSE(shown->ShowCanRankup);
  EXPECT_THAT(Summary(*shown), testing::HasSubstr("worn 0* 0+ 0 0+ 0* 0*"));  // a cloak has taken the coat's place
  shown->ComposeEquip(kCloak);
  EXPECT_THAT(Summary(*shown), testing::HasSubstr("worn 0+ 0+ 0 0+ 0+ 0*"));
}

// The commands

// All that a command may change.
std::map<std::string, int64_t> State() {
  const ObservableSingleServant& ember = Servant(kEmber);
  std::map<std::string, int64_t> state = {{"gold", CurrentPlayer().Gold()},
                                          {"exp", ember.Exp()},
                                          {"rank", ember.Rank()},
                                          {"active", ember.SpellActiveLevel()},
                                          {"passive1", ember.SpellPassiveLevel1()},
                                          {"passive2", ember.SpellPassiveLevel2()},
                                          {"passive3", ember.SpellPassiveLevel3()},
                                          {"outfit", ember.CurrentImage()},
                                          {"favour", ember.FavorabilityLevel()},
                                          {"reward", ember.getServantImageFavStateBySerial(1)},
                                          {"quest", FavJob().Status()}};
  for (int i = 0; i < 6; ++i) state[fmt::format("slot{}", i + 1)] = ember.GetEquip(i);
  for (int64_t id : {kEmbersShard, kBook, kOre, kCoat, kRing, kBoots, kCloak})
    state[std::to_string(id)] = Bag().GetItemOrEquipNum(id);
  return state;
}

struct CommandCase {
  std::function<void(SingleServantViewModel&)> run;
  std::function<void()> forbid, allow;
  std::string changes, request;  // its code and arguments
  bool isSentInTheGuide = false;
};

void Wear(int64_t second, int64_t fourth) { Servant(kEmber).SetEquipIDArr(1, second, 1, fourth, 1, 1); }

const CommandCase kCommands[] = {
    {[](auto& vm) { vm.AddRank(); }, [] { Wear(0, 1); }, [] { Wear(1, 1); },
     "rank+1 slot1-1 slot2-1 slot3-1 slot4-1 slot5-1 slot6-1", "30010 servantcardids=1001"},
    {[](auto& vm) { vm.AddSpellActiveLevel(0); }, [] { Servant(kEmber).SetSpellActiveLevel(12); },
     [] { Servant(kEmber).SetSpellActiveLevel(11); }, "active+1 gold-550", "30012 servantcardids=1001 spelltype=0"},
    {[](auto& vm) { vm.AddSpellPassiveLevel1(0); }, [] { Servant(kEmber).SetSpellPassiveLevel1(12); },
     [] { Servant(kEmber).SetSpellPassiveLevel1(11); }, "gold-440 passive1+1", "30012 servantcardids=1001 spelltype=2"},
    {[](auto& vm) { vm.AddSpellPassiveLevel2(0); }, [] { Servant(kEmber).SetSpellPassiveLevel2(12); },
     [] { Servant(kEmber).SetSpellPassiveLevel2(11); }, "gold-440 passive2+1", "30012 servantcardids=1001 spelltype=3"},
    {[](auto& vm) { vm.UseEuip(2); }, [] { Wear(1, 0); }, [] { Wear(0, 0), Bag().ChangeEquipCount(kRing, 1); },
     "7002-1 slot2+1", "30016 servantcardids=1001 equipserials=2", true},
    {[](auto& vm) { vm.EquipAll(); }, [] { Wear(1, 1); },
     [] { Wear(0, 0), Bag().ChangeEquipCount(kRing, 1), Bag().ChangeEquipCount(kBoots, 1); },
     "7002-1 7004-1 slot2+1 slot4+1", "30016 servantcardids=1001 equipserials=2|4"},
    {[](auto& vm) { vm.AddExp({{{kBook, 2}}}); }, [] { Servant(kEmber).SetExp(1200); },
     [] { Servant(kEmber).SetExp(300); }, "3002-2 exp+900", "30017 servantcardids=1001 items=3002 itemnums=2"},
    {[](auto& vm) { vm.ComposeEquip(kBreastplate); }, {}, {}, "3042-3", "30121 servantcardids=1001 equips=7006"},
    {[](auto& vm) { vm.ComposeEquip(kCloak); },
     {},
     {},
     "7001-1 7004-1 7005+1",
     "30121 servantcardids=1001 equips=7005"},
    {[](auto& vm) { vm.ChangeImage(2); }, [] { Servant(kEmber).ServantImageList()[1].Unlock = false; },
     [] { Servant(kEmber).SetCurrentImage(1), Servant(kEmber).UnlockServantImage(2); }, "outfit+1",
     "30035 servantcardids=1001 serial=2", true},
    {[](auto& vm) { vm.ReceiveImageFav(1); }, [] { Servant(kEmber).ServantImageFavState()[0] = true; },
     [] { Servant(kEmber).ServantImageFavState()[0] = false; }, "favour+1 reward+1",
     "30036 servantcardids=1001 serial=1", true},
    {[](auto& vm) { vm.FinishFavQuest(); }, [] { FavJob().SetStatus(1); }, [] { FavJob().SetStatus(0); },
     "3001+5 favour+2 quest+1", "30070, 30071 jobid=8031 typeid=5", true},
    // These never have an effect.
    {[](auto& vm) { vm.UseEuip(0), vm.UseEuip(7), vm.AddExp({}), vm.ComposeEquip(0); }},
    {[](auto& vm) { vm.AddSpellPassiveLevel3(0), vm.ComposeEquipOneClick(kCloak); }},
};

class ServantCommandsTest : public SingleServantTest {
 protected:
  ServantCommandsTest() { shown->ServantCardID = kEmber; }

  // What the command changes, and the requests that it sends.
  std::pair<std::string, std::string> Run(const CommandCase& command) {
    const auto before = State();
    command.run(*shown);
    std::vector<std::string> changes;
    for (const auto& [name, value] : State()) {
      if (value != before.at(name)) changes.push_back(fmt::format("{}{:+}", name, value - before.at(name)));
    }
    return {engine::Text::Join(changes, " "), SentRequests(session)};
  }
};

TEST_F(ServantCommandsTest, ChangeTheRecordAndTellTheServer) {
  for (const CommandCase& each : kCommands) {
    if (each.allow) each.allow();
    EXPECT_EQ(Run(each), std::pair(each.changes, each.request));
  }
}

TEST_F(ServantCommandsTest, ChangeAndSendNothingWhenRefused) {
  for (const CommandCase& each : kCommands) {
    if (!each.forbid) continue;
    each.forbid();
    EXPECT_EQ(Run(each), std::pair(std::string(), std::string())) << each.request;
  }
}

TEST_F(ServantCommandsTest, MostlyStayLocalInTheFirstLessons) {
  Guide::GetInstance().SetLocalProgress(Step::NewRoleInit_B4_Battle1);
  for (const CommandCase& each : kCommands) {
    if (each.allow) each.allow();
    EXPECT_EQ(Run(each), std::pair(each.changes, each.isSentInTheGuide ? each.request : ""));
  }
}

}  // namespace
}  // namespace Tolvane
