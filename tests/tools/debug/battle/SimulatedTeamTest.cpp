// What a simulated team is made of: accounts, the designers' tables, and slots that are set by hand.
#include <gmock/gmock.h>

#include "battle/levels/PlayModeMngr.h"
#include "config/TypeCsvInstance.h"
#include "engine/app/World.h"
#include "engine/files/Files.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "support/TestLog.h"
#include "tools/debug/battle/AccountConfig.h"
#include "tools/debug/battle/DebugModeTools.h"
#include "tools/debug/battle/PlayerCfgSimulator.h"
#include "tools/debug/battle/SvAdjGroupSlot.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"
#include "tools/leveleditor/tables/LevelMobFilter.h"

namespace Tolvane::LevelDesign {
namespace {

using testing::ElementsAre;

TEST(AccountConfig, ChangesBetweenTheServersLists) {
  const engine::World world;
  engine::TestLog log;
  engine::Files::Write(engine::Files::PersistentPath() + "/accounts.json", R"({
    "local": [{"accName": "ann", "accPass": "x1", "accType": 2, "rid": "7", "zid": "1"}, 5, {"accPass": "secret"}],
    "remote": [{"accName": "ben", "accPass": "x2", "accType": 3}]})");
  AccountConfig accounts;
  EXPECT_EQ(log.Count("is no account"), 2);
  EXPECT_EQ(log.Count("secret"), 0);
  ASSERT_EQ(accounts.accList.size(), 1u);
  EXPECT_EQ(accounts.accList[0].rid, "7");
  EXPECT_TRUE(accounts.coreAccList.empty());

  accounts.InitData(true);
  ASSERT_EQ(accounts.accList.size(), 1u);
  EXPECT_EQ(accounts.accList[0].accType, 3);
  EXPECT_EQ(log.Count("此接口 暂时弃用"), 1) << "an account without a role";
  accounts.InitData(false);
  EXPECT_EQ(accounts.accList.size(), 1u);
}

constexpr int64_t kLevel = 5, kStrangeLevel = 6;

class SimulatorTest : public testing::Test {
 protected:
  using Ids = Mirel::Playmode::IPlayMode::Selection;

  void SetUp() override {
    simulator.mobFilter.mobFilterInfoDict.Set(kLevel, {.playerCfgID = 1});
    simulator.mobFilter.mobFilterInfoDict.Set(kStrangeLevel, {.playerCfgID = 0});
    simulator.playerAblitySettingDict.Set(1, {.roleLevel = 40, .svAblitySettingList = {11, 12, 0, 0}});
    simulator.svAblitySettingDict.Set(11, {.svLvl = 20,
                                           .rankIdx = 3,
                                           .starIdx = 2,
                                           .favIdx = 4,
                                           .wpLvl = 8,
                                           .wpPromoteLvl = 2,
                                           .wpSpellPromoteLvl = 1,
                                           .activeSK_idx = 6,
                                           .passiveSKList = {5, 4, 3},
                                           .eqList = {true, false, true, false, false, true}});
  }

  engine::World world;
  PlayerCfgSimulator& simulator = PlayerCfgSimulator::GetInstance();
};

TEST_F(SimulatorTest, BuildsATeamFromTheTables) {
  const Ids servants{10010001}, weapons{2001};
  ASSERT_TRUE(simulator.CaculateData(kLevel, servants, weapons));
  EXPECT_EQ(simulator.GetRoleParam("12345"), "12345|40");
  EXPECT_THAT(simulator.svParamArr, ElementsAre("10010001|20|3|2|37|6|5|4|3|4|0|8", "", "", ""));
  EXPECT_THAT(simulator.wpParamArr, ElementsAre("2001|2|1", "", "", ""));

  EXPECT_FALSE(simulator.CaculateData(kLevel, servants, {})) << "too few weapons";
  EXPECT_FALSE(simulator.CaculateData(kStrangeLevel, servants, weapons));
  EXPECT_NE(simulator.svParamArr[0], "") << "the last team stays";
  EXPECT_FALSE(simulator.CaculateData(kLevel, Ids{0, 10010101}, weapons)) << "there is no setting 12";
}

TEST_F(SimulatorTest, BuildsATeamFromTheSlots) {
  const Ref<SvAdjGroupSlot> slot = SceneObject::Create("slot")->Add<SvAdjGroupSlot>();
  const std::vector<Ref<SvAdjGroupSlot>> slots(4, slot);
  slot->setting = *simulator.GetAbilitySettings(40, 0);
  slot->show(3, 2, 30, 1, 7, 8, 9, 4, 2);
  simulator.PrepareCoreData(33, Ids{1001, 1002}, Ids{0, 2201}, slots);
  EXPECT_EQ(simulator.svParamArr[0], "1001|30|2|3|1|1|1|1|1|37|7|8|4|3|4|0|9");
  EXPECT_THAT(simulator.wpParamArr, ElementsAre("", "2201|4|2", "", ""));
  EXPECT_EQ(simulator.roleLv, 33);

  EXPECT_FALSE(simulator.GetAbilitySettings(40, 1));
  EXPECT_EQ(simulator.GetAbilitySettings(41, 0), simulator.GetAbilitySettings(40, 0));
  EXPECT_THAT(simulator.GetServantDataFromConfig(slot->setting),
              ElementsAre("2", "3", "20", "6", "5", "8", "2", "1", "", "", "", ""));
}

TEST_F(SimulatorTest, ReadsTheShippedTables) {
  simulator.RefreshData();
  ASSERT_TRUE(simulator.GetAbilitySettings(12, 0));
  EXPECT_EQ(simulator.GetAbilitySettings(12, 0)->GetCombinedEquips(), 37);
}

TEST(DebugModeTools, ALocalFileTakesThePlaceOfTheServersText) {
  using Mirel::Playmode::DebugModeTools::LevelText;
  const engine::World world;
  TypeCsvInstance level, other;
  level.instance_mob_config = "Mine";
  other.instance_mob_config = "Nowhere";
  engine::Files::Write(*LevelDesignConfig::GetSavedLevelJsonFilePath("Mine"), "local");
  EXPECT_EQ(LevelText(&level, "server"), "server");
  Mirel::Playmode::PlayModeDebugHooks::Instance().isUseLocalInstJson = true;
  EXPECT_EQ(LevelText(&level, "server"), "local");
  EXPECT_EQ(LevelText(&other, "server"), "server");
}

TEST(SvAdjGroupSlot, CountsWhatDiffersFromWhatWasShown) {
  const engine::World world;
  const Ref<SvAdjGroupSlot> slot = SceneObject::Create("slot")->Add<SvAdjGroupSlot>();
  EXPECT_FALSE(slot->Owner()->ActiveSelf());
  const Ref<engine::Label> level = slot->lv.label = SceneObject::Create("level")->Add<engine::Label>();

  slot->show(7, 2, 20, 0);
  EXPECT_TRUE(slot->Owner()->ActiveSelf());
  EXPECT_EQ(slot->star, 5) << "within its range";
  slot->starAdd();
  EXPECT_FALSE(slot->isDirty());
  slot->lvAdd();
  slot->lvAdd();
  slot->rankAdd();
  EXPECT_EQ(slot->dirtyCounter(), 2);
  EXPECT_EQ(level->Text(), "22");
  EXPECT_EQ(level->Tint(), SvAdjGroupSlot::dirtyColor);
  slot->lv = 20;
  EXPECT_EQ(slot->dirtyCounter(), 1);
  EXPECT_EQ(level->Tint(), SvAdjGroupSlot::origColor);

  slot->show(1, 1, 1, 0, 1, 1, 1, 1, 1);
  slot->eq = 4;
  EXPECT_FALSE(slot->isDirty()) << "it had not been shown";
}

TEST(SvCheckBox, TakesFourServants) {
  const engine::World world;
  const Ref<SvCheckBox> list = SceneObject::Create("list")->Add<SvCheckBox>();
  list->svIDInput = SceneObject::Create("input")->Add<engine::TextInput>();
  std::vector<Ref<engine::Toggle>> boxes;
  for (int i = 1; i <= 5; ++i) {
    boxes.push_back(SceneObject::Create(std::to_string(100 + i))->Add<engine::Toggle>());
    boxes.back()->onChange.Add({list.Get(), &SvCheckBox::OnTrySelectNewSVIcon});
  }
  for (int servant : {1, 3, 2, 4, 5}) boxes[servant - 1]->SetValue(true);
  EXPECT_EQ(list->svIDInput->Value(), "1,3,2,4");
  EXPECT_FALSE(boxes[4]->Value());
  for (int servant : {1, 3, 2, 4}) boxes[servant - 1]->SetValue(false);
  EXPECT_EQ(list->svIDInput->Value(), "");
}

}  // namespace
}  // namespace Tolvane::LevelDesign
