#include "net/NetMsgErrorCodeManager.h"

#include <gtest/gtest.h>

#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "net/NetIOErrorCode.h"
#include "net/NetIOTools.h"
#include "net/NetMsgField.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST(NetMsgErrorCodeManagerTest, KnowsWhichCodesHaveAText) {
  engine::World world;
  UseTables({{"DictionaryStatic", "ID,tag,content_chinese\n1,E21202,not enough\n2,E999999,not now\n3,1234567890,ten"}});
  const std::pair<const char*, std::optional<std::string>> cases[] = {
      {"E21202", "not enough"},   {"E1", std::nullopt},  {"", std::nullopt},
      {"12345678901", "not now"}, {"1234567890", "ten"}, {"一二三四五六七八九十", std::nullopt}};
  for (const auto& [code, text] : cases) EXPECT_EQ(NetMsgErrorCodeManager::GetInstance().GetItem(code), text) << code;
}

// What the server has always called them, typing errors included.
TEST(WireNamesTest, AreComplete) {
  const char* codes[] = {
#define RESULT_CODE(name, code) code,
#include "net/NetIOErrorCodes.inc"
#undef RESULT_CODE
  };
  const char* fields[] = {
#define NET_MSG_FIELD(name, text) text,
#include "net/NetMsgFields.inc"
#undef NET_MSG_FIELD
  };
  EXPECT_EQ(std::size(codes), 322u);
  EXPECT_EQ(std::size(fields) + 1, 173u) << "one is a setting";
  EXPECT_STREQ(NetIOErrorCode::EXPEDITION_ALREADY_RECEIVE_LOOT, "E22006 ");
  EXPECT_STREQ(NetMsgField::roldid, "roldid");
  EXPECT_STREQ(NetMsgField::rid, "roleid");
  EXPECT_STREQ(NetMsgField::servantId, "servantId");
  EXPECT_STREQ(NetMsgField::MercenaryServantid, "servantid");
}

TEST(NetIOToolsTest, WritesATrace) {
  engine::World world({.utc = *engine::DateTime::Of(2020, 1, 2, 3, 4, 5)});
  NetIOTools& tools = NetIOTools::GetInstance();
  tools.StartLoadingGame("start");
  world.Step(0.25);
  tools.DelayInLoading("lobby");
  world.Step(1);
  tools.FinishReceiveMsg("role");
  const std::string trace = UtilLog::Logs().back().myValue;
  EXPECT_EQ(trace.substr(0, 6), "start|");
  EXPECT_EQ(trace.substr(trace.find('\n')),
            "\nlobby|delay:250|Totaldelay:250\nFinishReceiveMsg:role|delay:1000|Totaldelay:1250\n");
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
