#include "tools/debug/expedition/DebugCore.h"

#include <gmock/gmock.h>

#include <set>

#include "battle/levels/PlayModeMngr.h"
#include "engine/codec/Codec.h"
#include "engine/files/Files.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "net/NetMsgBase.h"
#include "net/ProtocolManager.h"
#include "proto/csc.pb.h"
#include "support/Player.h"
#include "support/Road.h"
#include "support/TestLog.h"
#include "support/TestTables.h"
#include "tools/debug/expedition/CoreLevelArranger.h"
#include "tools/debug/expedition/CoreLevelSvCtrl.h"
#include "tools/debug/expedition/DebugExpeditionMode.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {
namespace {

using Mirel::Data::NetIO::NetMsgBase;
using Mirel::Data::NetIO::ProtocolManager;
using Mirel::Playmode::PlayModeMngr;
using Mirel::Playmode::PlayModeState;
using testing::ElementsAre;
using testing::ElementsAreArray;

const PlayerSetup kScene{.scene = "DebugForCore", .developer = true};

// Keeps what it is told, where the canned replies would always tell the same. Those that it does not know get theirs.
class ExpeditionServer {
 public:
  explicit ExpeditionServer(Player& player) {
    state.set_isopen(true);
    state.set_curinstanceserial(3);
    state.set_entercount(1);
    state.set_rolehp(860);
    for (int point = 1, level = 50501; point <= 16; ++point) {
      state.add_instanceids(point % 4 == 0 ? 0 : level++);
      state.add_instancelevels(10);
    }
    for (const int servant : {1001, 1002}) state.add_servantcardidgroup(servant);
    state.GetReflection()->MutableUnknownFields(&state)->AddVarint(99, 1);  // of a newer server
    player.world.AddSystem(engine::Phase::End, 0, [this] { Serve(); });
  }

  cscmod::CscInstance state;

 private:
  void Serve() {
    std::vector<std::shared_ptr<NetMsgBase>> fresh;
    for (const auto& [id, request] : ProtocolManager::GetInstance().MsgPool) {
      if (served_.insert(id).second) fresh.push_back(request);
    }
    for (const auto& request : fresh) Answer(*request);
  }

  void Answer(NetMsgBase& request) {
    constexpr int kGet = 30704, kChest = 30706, kReset = 30707, kRewrite = 30710;
    if (request.code == kRewrite) {
      state.ParseFromString(*engine::FromBase64(request.argumentDic.Find("info")->value()));
      EXPECT_TRUE(state.GetReflection()->GetUnknownFields(state).empty()) << "the window sends only what it knows";
      return;
    }
    if (request.code == kReset) {
      state.set_curinstanceserial(1);
      state.set_entercount(state.entercount() - 1);
    }
    if (request.code == kChest) state.set_curinstanceserial(state.curinstanceserial() + 1);
    if (request.code == kGet || request.code == kReset || request.code == kChest)
      request.OnData(state.SerializeAsString(), "", "", "gameSvr");
  }

  std::set<int64_t> served_;
};

class DebugCoreTest : public testing::Test {
 protected:
  DebugCoreTest() {
    player.WaitUntil([this] { return road().GetIsSync(); }, "the road");
  }

  static CoreLevelArranger& road() { return *DebugCore::GetInstance()->clArranger; }
  std::string PointShown() const { return road().currLevelLabel->Text(); }
  void ExpectWhatTheServerHolds() {
    player.WaitUntil([this] { return road().GetIsSync(); }, "the server's answer");
    std::vector<int64_t> shown;
    for (int level : road().currCoreLevel) shown.push_back(road().availableLevelIDList[level]);
    std::vector<int64_t> held(server.state.instanceids().begin(), server.state.instanceids().end());
    std::erase(held, 0);
    EXPECT_THAT(shown, ElementsAreArray(held));
    const int64_t point = server.state.instanceids(server.state.curinstanceserial() - 1);
    EXPECT_EQ(road().currLevelInstanceIDStr, std::to_string(point));
  }

  Player player{kScene};
  ExpeditionServer server{player};
};

TEST_F(DebugCoreTest, EachChangeEndsWithWhatTheServerHolds) {
  ExpectWhatTheServerHolds();
  EXPECT_EQ(PointShown(), "The Broken Tower");

  // Another order
  player.Tap("slot/down#1");
  EXPECT_FALSE(road().GetIsSync());
  EXPECT_EQ(PointShown(), "");
  player.Tap("Send order");
  ExpectWhatTheServerHolds();
  EXPECT_THAT(server.state.instanceids(), ElementsAre(50502, 50501, 50503, 0, 50504, 50505, 50506, 0, 50507, 50508,
                                                      50509, 0, 50510, 50511, 50512, 0));
  EXPECT_EQ(server.state.entercount(), 999);

  // A jump, by the fourth level, which is the fifth point
  player.Tap("slot/name#4");
  player.Tap("Jump");
  player.WaitUntil([this] { return server.state.curinstanceserial() == 5; }, "the jump");
  ExpectWhatTheServerHolds();
  EXPECT_EQ(PointShown(), "The Mill in the Mist");

  // A new start
  player.Tap("Reset");
  player.WaitUntil([this] { return server.state.curinstanceserial() == 1; }, "the new start");
  ExpectWhatTheServerHolds();
  EXPECT_EQ(PointShown(), "Wind Chime Bridge");
}

TEST_F(DebugCoreTest, AChestIsOpenedWhereThereIsOne) {
  player.Expect("当前关卡ID 不是正确");
  player.Expect("第2个宝箱");  // the tools speak the developers' language
  DebugCore::GetInstance()->ClickChest();
  EXPECT_EQ(server.state.curinstanceserial(), 3);

  server.state.set_curinstanceserial(8);
  DebugCore::GetInstance()->Switch2NewAcc();  // signs in anew
  player.WaitFor("Open chest");
  EXPECT_EQ(PointShown(), "第2个宝箱");
  player.Tap("Open chest");
  player.WaitUntil([this] { return server.state.curinstanceserial() == 9; }, "the chest");
  player.WaitFor("Fight!");
  ExpectWhatTheServerHolds();
}

TEST_F(DebugCoreTest, FightsTheLevelWhereThePlayerStands) {
  engine::TestLog log;
  player.Expect("未选择 参战的Vireen");
  player.Tap("levels/fight");
  EXPECT_EQ(log.Count("未选择 参战的Vireen"), 1);

  // The team screen tells the slots whom it has picked, and the tables tell them what he has reached.
  player.Tap("levels/close");
  player.Tap("team/servant1");
  player.Tap("Ember");
  player.Tap("Continue");
  player.Tap("Adjust");
  player.Tap("slot1/level/more");
  CoreLevelSvCtrl& team = *CoreLevelSvCtrl::GetInstance();
  for (const bool isShown : {false, true}) {  // the button speaks for the slots that are seen
    team.svAdjSlots->SetActive(isShown);
    team.CheckSvAdjDirty();
    EXPECT_EQ(team.updateDataBtn->Owner()->ActiveSelf(), isShown);
  }
  player.Tap("Update");
  player.Wait(1);
  EXPECT_EQ(log.Count("roleparam=7000001|25,"), 1);
  EXPECT_EQ(log.Count("servantparam1=1001|13|"), 1);

  player.Tap("right/fight");
  player.WaitUntil([] { return PlayModeMngr::CurrentMode()->GetState() == PlayModeState::CoreCombat; }, "the fight",
                   30);
  EXPECT_EQ(PlayModeMngr::CurrentMode()->GetInstanceID(), 50503);
  Road::Quit(player);
  player.WaitUntil([] { return DebugCore::GetInstance() && road().GetIsSync(); }, "the window", 30);
}

TEST_F(DebugCoreTest, ATeamHasItsPowersAtEachLevelOfTheRole) {
  engine::TestLog log;
  player.Tap("levels/close");
  player.Tap("role/more");  // 26, which the tables do not have
  Road::Pick(player, {"Ember"});
  player.Wait(1.1f);
  player.Tap("Update");
  player.Wait(1);
  EXPECT_EQ(log.Count("roleparam=7000001|26,"), 1);
  EXPECT_EQ(log.Count("servantparam1=1001|12|"), 1);
}

TEST_F(DebugCoreTest, ServantsMoveUpIntoPlacesThatAreFree) {
  player.Tap("levels/close");
  Road::Pick(player, {"Ember", "Lumi"});
  const auto team = PlayModeMngr::CurrentMode()->GetSelectedSvCardIDArr();
  Road::Pick(player, {"Ember"});  // no longer
  EXPECT_THAT(PlayModeMngr::CurrentMode()->GetSelectedSvCardIDArr(), ElementsAre(0, team[1], 0, 0));
  player.Tap("right/fight");
  EXPECT_THAT(PlayModeMngr::CurrentMode()->GetSelectedSvCardIDArr(), ElementsAre(team[1], 0, 0, 0));
}

TEST(CoreLevelArranger, ARoadWithoutItsConstantsHasNoChests) {
  const engine::World world;
  UseTables({{"Constant", "ID,value3\nCORE_INSTANCE_NUM,12"}});
  EXPECT_EQ(CoreLevelArranger::ConvertSlotIdx2ExpeditionIdx(11), 12);
}

TEST(DebugCore, WritesNothingBeforeTheFirstAnswer) {
  Player player(kScene);
  player.Expect("尚未 获取远征数据");
  engine::TestLog log;
  DebugCore::GetInstance()->ReassignExpeditionNodes({"1"});
  DebugCore::GetInstance()->ReassignExpeditionProgressIndex(2);
  EXPECT_EQ(log.Count("尚未 获取远征数据"), 2);
}

TEST_F(DebugCoreTest, OrdersAreSavedAndEachLevelIsTakenOnce) {
  const std::vector<int> order = road().currCoreLevel;
  player.Tap("save/write#1");
  player.Tap("slot/remove#1");
  EXPECT_EQ(road().currCoreLevel.size(), 11u);
  EXPECT_FALSE(road().TryAppendCoreLevel(1)) << "it is on the road already";
  player.Tap("Send order");
  EXPECT_FALSE(road().GetIsSync()) << "an order that is not full is not sent";
  player.Tap("save/load#2");
  EXPECT_EQ(road().currCoreLevel.size(), 11u) << "nothing is saved there";
  player.Tap("save/load#1");
  EXPECT_EQ(road().currCoreLevel, order);
  EXPECT_FALSE(road().GetIsSync());
}

TEST_F(DebugCoreTest, AShorterOrderComesIntoView) {
  const auto list = road().coreLevelSlotGrid->Owner()->GetInParents<engine::ScrollView>();
  list->SetDragAmount(0, 1, true);
  const auto save = engine::FindAll<CoreLevelSaveSlot>().front();
  save->coreLevelSave = {0, 1};
  road().OnCoreLevelSaveLoadClick(save);
  EXPECT_FALSE(list->RestrictWithinBounds(true));
}

TEST_F(DebugCoreTest, TheRolesLevelStaysWithinItsRange) {
  RoleLvAdjSlot& role = *CoreLevelSvCtrl::GetInstance()->roleLvAdjSlot;
  role.show(50);
  role.roleLvAdd();
  EXPECT_EQ(role.GetRoleLv(), 50);
  EXPECT_FALSE(role.isDirty());
  role.roleLvSub();
  EXPECT_TRUE(role.isDirty());
  role.roleLvAdd();
  EXPECT_FALSE(role.isDirty());
  EXPECT_EQ(CoreLevelSvCtrl::prepareSvUpdateStr(3, 4, 30, 2), "30|4|3|30|30|30|1|1|1|2|0|0|0|0");
}

TEST_F(DebugCoreTest, ARoleWithoutAnExpeditionHasNoRoad) {
  player.Expect("尚未 获取远征数据");
  player.Expect("data is error");  // from the team screen, which has no level then
  server.state.Clear();
  player.Tap("levels/close");
  player.Tap("right/account");
  player.Tap("tester2");
  player.WaitUntil([] { return !road().GetIsSync(); }, "the server's answer");
  EXPECT_THAT(road().currCoreLevel, ElementsAre());
  EXPECT_EQ(PointShown(), "");
}

TEST_F(DebugCoreTest, TheChosenAccountIsRemembered) {
  player.Tap("levels/close");
  player.Tap("right/account");
  player.Tap("tester2");
  EXPECT_EQ(DebugCore::GetInstance()->loadDefaultAccIdx(), 1);
  for (const char* text : {"no number", "7"}) {
    engine::Files::Write(engine::Files::PersistentPath() + "/defaultAcc.txt", text);
    EXPECT_EQ(DebugCore::GetInstance()->loadDefaultAccIdx(), 0) << text;
  }
}

}  // namespace
}  // namespace Tolvane
