// Every canned reply is read by the class that asks for it.
#include <gtest/gtest.h>

#include "battle/levels/modes/ActivityAcceleratePlayMode.h"
#include "battle/requests/ActivityBattleRequests.h"
#include "battle/requests/CombatRequests.h"
#include "battle/requests/ExpeditionRequests.h"
#include "battle/requests/SettlementRequests.h"
#include "battle/units/records/BattleDataStore.h"
#include "config/ManagerOfflineIO.h"
#include "config/UtilCsvReader.h"
#include "engine/files/Files.h"
#include "features/activities/LuaNetProxy.h"
#include "features/login/BindAccountControl.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/SimulatedPlayer.h"
#include "net/ProtocolManager.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/ActivityPlayRequests.h"
#include "net/requests/ActivityRequests.h"
#include "net/requests/DrawRequests.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/PaymentRequests.h"
#include "net/requests/ProgressRequests.h"
#include "net/requests/RoleRequests.h"
#include "net/requests/ShopRequests.h"
#include "net/requests/StoryRequests.h"
#include "support/RequestTable.h"
#include "support/SampleSession.h"
#include "support/TestBattle.h"
#include "tools/debug/server/UIToolGM.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Row = ManagerOfflineIO::TypeOffline;
using Request = std::shared_ptr<NetMsgBase>;

constexpr std::array<int64_t, 2> kServants = {1001, 1002}, kWeapons = {2001, 2201};

// How the battle has ended that the row is about: "3110002002_true".
template <class Report>
Request MakeReport(const std::string& value) {
  if constexpr (std::is_constructible_v<Report, bool, int, int64_t>)
    return std::make_shared<Report>(value.ends_with("true"), 3, 900);
  else if constexpr (std::is_constructible_v<Report, bool, int, int64_t, std::string>)
    return std::make_shared<Report>(value.ends_with("true"), 3, 900, "");
  else if constexpr (std::is_constructible_v<Report, bool>)
    return std::make_shared<Report>(value.ends_with("true"));
  else
    return MakeWithNothing<Report>();
}

struct Battle : TestBattle {
  using TestBattle::TestBattle;
  // An expedition's level has its loot, but no result.
  void ParseBattleResult(const levelmod::BattleResult* reply) override {
    if (reply) TestBattle::ParseBattleResult(reply);
  }
};

class OfflineTableTest : public testing::Test, public SampleSession {
 protected:
  using Maker = std::function<Request(const std::string& value)>;

  OfflineTableTest() {
    engine::Log::Lines() += [this](const engine::LogLine& line) {
      if (line.level == engine::LogLevel::Error) complaints_ += line.text + "\n";
    };
    for (const auto& [type, make] : RequestTable::All()) makers_[type] = [make](auto&) { return make(); };
  }

  template <class R>
  void Add(Maker maker) {
    makers_[typeid(R)] = std::move(maker);
  }
  template <class... R>
  void AddReports() {
    (Add<R>(&MakeReport<R>), ...);
  }

  template <class R, class... A>
  void AddWithOutfit(A... arguments) {
    Add<R>([=](const std::string& outfit) {
      const int64_t id = std::stoll(outfit);
      if (!CurrentPlayer().GetFashionByID(id)) CurrentPlayer().AddFashion(id);
      Entity::UserInfo::GetInstance().SetFashionID(id);
      return std::make_shared<R>(arguments...);
    });
  }

  void Ask(const Row& row);

  std::map<std::type_index, Maker> makers_;
  std::string complaints_;
};

void OfflineTableTest::Ask(const Row& row) {
  SCOPED_TRACE(row.id + " " + row.val);
  if (row.id == HTTP::HTTP_REQUEST_TYPE_GET) {
    EXPECT_TRUE(ManagerOfflineIO::readData(row.id, row.val));
    return;
  }
  const engine::Type* type = engine::TypeRegistry::Instance().Find(row.id);
  ASSERT_TRUE(type) << "no request has this name";
  const auto maker = makers_.find(type->CompilerType());
  if (maker == makers_.end()) {  // of a feature, whose own tests play the shipped reply
    EXPECT_FALSE(row.id.starts_with("Tolvane.Mirel.Data.NetIO.")) << "no table of requests has it";
    return;
  }
  constexpr int64_t kAnyLevel = 3110002002;
  const std::string level = row.val.substr(0, row.val.find('_'));
  Playmode::PlayModeMngr::GetInstance().currPlayMode =
      std::make_shared<Battle>(engine::Text::ToInt64(level).value_or(kAnyLevel));
  BattleDataStore::GetInstance().ClearData();
  ManagerOfflineIO::Forget();
  const Request request = maker->second(row.val);
  // A request about several things has a list as its value, and a row for each of them.
  const std::vector<std::string> values = engine::Text::Split(request->offlineValue(), "|");
  EXPECT_TRUE(row.val.empty() || std::ranges::find(values, row.val) != values.end())
      << "add to this test how the request is made for this value";
  std::string end = "nothing";
  request->OnSuccessfulDelegate += [&] { end = "success"; };
  request->OnFailedDelegate += [&](const std::string& why) { end = "failure " + why; };
  ProtocolManager::GetInstance().SendNormalMessageWithoutDelegation(request);
  world.Steps(10);
  EXPECT_EQ(end, "success");
  EXPECT_EQ(std::exchange(complaints_, ""), "");
}

TEST_F(OfflineTableTest, EveryReplyIsReadByItsOwnRequest) {
  // Those whose arguments matter, and those without a row in a RequestTable of this program
  AddReports<PushActivityProgressLine, PushChallengeProgress, PushDailyProgress, PushGuideStoryProgress,
             PushStoryLineProgress, PushWeaponDailyProgress>();
  Add<ActivityPlayAccelerateLevelWin>([](auto&) {
    Playmode::PlayModeMngr::GetInstance().currPlayMode =
        std::make_shared<TestBattleOf<Playmode::ActivityAcceleratePlayMode>>(50601);
    return MakeWithNothing<ActivityPlayAccelerateLevelWin>();
  });
  Add<ActivityPlayDraw>([](auto& times) { return std::make_shared<ActivityPlayDraw>(times); });
  Add<ActivityDrawSpecial>([](auto& times) { return std::make_shared<ActivityDrawSpecial>(times, ""); });
  Add<AchieveUpdate>([](auto& id) { return std::make_shared<AchieveUpdate>(id, ""); });
  Add<UpdateQuest>([](auto& id) { return std::make_shared<UpdateQuest>(id, ""); });
  Add<BatchUpdateQuest>([](auto& id) { return std::make_shared<BatchUpdateQuest>(id, ""); });
  Add<OpenGuild>([](auto& id) { return std::make_shared<OpenGuild>(id); });
  Add<MirrorSave>([](auto&) { return std::make_shared<MirrorSave>(true, 4001); });
  Add<JPBindAccount>([](auto&) { return MakeWithNothing<JPBindAccount>(); });
  Add<UIToolGM::GMToolCommand>([](auto&) { return std::make_shared<UIToolGM::GMToolCommand>("gold", "5"); });
  Add<SetData>([](auto&) { return std::make_shared<SetData>(std::vector<Mode3LevelModData>(), 1, 0); });
  Add<BuyStory>([](auto&) { return std::make_shared<BuyStory>("6010001002", true, 0); });
  Add<LessonTriggerStateUpdate>(
      [](auto&) { return std::make_shared<LessonTriggerStateUpdate>(std::vector{1}, std::vector{1}); });
  Add<ShopBuy>([](auto&) { return std::make_shared<ShopBuy>(101, 10101, 1010101, 1); });
  Add<ShopRefresh>([](const std::string& set) { return std::make_shared<ShopRefresh>(std::stoll(set)); });
  Add<ShopCreateOrder>([](auto&) { return std::make_shared<ShopCreateOrder>(0, 0, 0, 0); });
  Add<ShopCheckPayment>([](auto&) { return std::make_shared<ShopCheckPayment>(0, "", 0, ""); });
  Add<IOSPay>([](auto&) { return std::make_shared<IOSPay>("", "", ""); });
  Add<JpGooglePay>([](auto&) { return std::make_shared<JpGooglePay>("", "", "", ""); });
  Add<RoleCreateLogic>([](auto&) { return std::make_shared<RoleCreateLogic>("2"); });
  Add<Combat::GetMobInfoLogic>([](auto& level) { return std::make_shared<Combat::GetMobInfoLogic>(level); });
  Add<GetMobJsonLogic>([](auto& level) { return std::make_shared<GetMobJsonLogic>(level); });
  Add<StartBattleLogic>([](auto& level) { return std::make_shared<StartBattleLogic>(level, ""); });
  Add<ReBattleLogic>([](auto& level) { return std::make_shared<ReBattleLogic>(level); });
  Add<LevelSweep>([](auto&) { return std::make_shared<LevelSweep>("3010001", "3110001001", "1"); });
  Add<CSCNormalCommit>([](auto& value) {
    return std::make_shared<CSCNormalCommit>("50501", 0.f, "", value == "won", kServants, std::array<float, 2>{});
  });
  AddWithOutfit<Combat::GetRoleInfoLogic>(0, kServants, kWeapons);
  AddWithOutfit<GetCSCRoleInfo>(kServants, kWeapons, kServants, kWeapons, 0);
  AddWithOutfit<GetActivityPlayRoleInfo>(kServants, kWeapons, kServants, kWeapons, 0, 0, "", "", "");
  Add<ApplyGuild>([](auto&) { return std::make_shared<ApplyGuild>("moss"); });
  Add<GetAllGuilds>([](auto& page) { return std::make_shared<GetAllGuilds>(page); });
  Add<GetAllGuildsByCe>([](auto& page) { return std::make_shared<GetAllGuildsByCe>(page); });
  Add<GetAllGuildsByMember>([](auto& page) { return std::make_shared<GetAllGuildsByMember>(page); });
  Add<Combat::GetRestrictedRoleInfoLogic>(
      [](auto&) { return std::make_shared<Combat::GetRestrictedRoleInfoLogic>(0, 0, kServants, kWeapons); });
  Add<LuaNetProxy>([](const std::string& code) {
    auto request = std::make_shared<LuaNetProxy>();
    request->InitParams(std::stoi(code));
    return request;
  });

  const auto table = engine::Files::Read(ManagerOfflineIO::urlCsv());
  ASSERT_TRUE(table);
  for (const Row& row : UtilCsvReader(*table).getTableAndNew<Row>()) EXPECT_NO_THROW(Ask(row)) << row.id;
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
