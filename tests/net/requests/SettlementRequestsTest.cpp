#include "battle/requests/SettlementRequests.h"

#include "battle/skills/PropertiesVO.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleData.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"
#include "proto/level.pb.h"
#include "support/RequestTable.h"
#include "support/TestBattle.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Settlement) {
  UseTables({{"Instance", "ID,instance_set_attached,instance_restrict\n501,50,9"}});
  Entity::UserInfo::GetInstance().SetProgress({{.levelData = {{.ID = 501}}, .chapterData = {.ID = 50}}}, 0);
  const auto* level = Entity::UserInfo::GetInstance().GetProgress().GetLevelByID(501);
  auto battle = std::make_shared<TestBattle>(501, 50);
  battle->servants = {0, 12, 0, 34};
  Playmode::PlayModeMngr::GetInstance().currPlayMode = battle;
  UseQuest(-1);

  const auto reply = Reply<levelmod::BattleResult>("Stamina: 30 AddedExp: 6 ExtraInfo { ApOpen: 1 }");
  const auto told = "side data, success";
  const std::string none = "&killed=&npc=&attackdamage=0&hurt=0&cure=0";
  const std::string lost = "roleid=7&chapid=50&instanceid=501&pass=0&cansweep=False&stars=0&combatscore=900";
  const std::string won = "roleid=7&chapid=50&instanceid=501&pass=1&cansweep=True&stars=3&combatscore=900";
  Check({
      {Make<PushStoryLineProgress>(false, 0, 900), lost + "&servantids=12|34&battletime=-1&hp=0" + none, reply, told,
       [&] {
         EXPECT_FALSE(level->CanSweep());
         EXPECT_TRUE(battle->result.isAssignedValue);
         EXPECT_EQ(battle->result.RoleStamina, 30);
       }},
      {Make<PushDailyProgress>(true, 3, 900), won + "&servantids=12|34&battletime=-1&hp=0.75" + none, reply, told,
       [&] { EXPECT_TRUE(level->CanSweep()); }},
      {Make<PushActivityProgressLine>(true, 3, 900), won + "&servantids=12|34&battletime=-1&hp=0.75" + none, reply,
       told},
      {Make<PushWeaponDailyProgress>(true, 3, 900, "2001"), won + "&servantids=12|34&wantweapon=2001" + none, reply,
       told},
      {Make<PushGuideStoryProgress>(true), "roleid=7&chapid=50&instanceid=501&pass=1&stars=0&servantids=12|34", reply,
       told},
      {Make<PushChallengeProgress>(), "roleid=7&challengeid=9", reply, told},
  });
  EXPECT_EQ(PushDailyProgress(true, 3, 900).offlineValue(), "501_true");
  EXPECT_EQ(PushGuideStoryProgress(false).offlineValue(), "501_false");
  EXPECT_EQ(PushChallengeProgress().offlineValue(), "501");
}

TEST_F(RequestTable, AReportTellsWhatTheBattleWasLike) {
  Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>(501, 50);
  Ref<HeroEntity> hero = SceneObject::Create("hero")->Add<HeroEntity>();
  hero->GetProperty()->BHP.SetBasicValue(40);
  hero->SetCurrHP(30);
  UseQuest(95);
  BattleData& data = BattleData::Instance();
  for (const char* killed : {"100201=2", "100305=1", "100201=2"}) data.Stat(data.entityIDs, killed);
  data.Stat(data.defendIDs, "61");
  data.HeroDamage = 12345678, data.HeroPassiveDamage = 0.5f, data.HereHealth = 500;
  Check({{Make<PushStoryLineProgress>(true, 1, 900),
          "roleid=7&chapid=50&instanceid=501&pass=1&cansweep=True&stars=1&combatscore=900&servantids=&battletime=95"
          "&hp=0.75&killed=100201=2=2|100305=1=1&npc=61=1&attackdamage=1.234568E+07&hurt=0.5&cure=500",
          "", "success"}});
  data.Reset();
  EXPECT_TRUE(data.entityIDs.empty() && data.defendIDs.empty());
  EXPECT_EQ(data.HeroDamage + data.HeroPassiveDamage + data.HereHealth, 0) << "a settlement reports its own battle";
}

TEST_F(RequestTable, ALevelOffersMaterials) {
  UseTables({{"Item", "ID,max_stack\n41,99"}});
  auto battle = std::make_shared<TestBattle>();
  Playmode::PlayModeMngr::GetInstance().currPlayMode = battle;
  Check({
      {Make<ChooseMaterials>(), "roleid=7",
       Reply<levelmod::BattleResult>("OneOfRandom { id: 41 } ExtraInfo { ApOpen: 1 }"), "success",
       [&] {
         EXPECT_EQ(battle->result.currentRandomLootID, 41);
         EXPECT_EQ(Entity::UserInfo::GetInstance().GetPackage().GetItemNum(41), 1);
       }},
      {Make<ChooseMaterials>(), "roleid=7", "", "success", [&] { EXPECT_EQ(battle->result.currentRandomLootID, 41); }},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
