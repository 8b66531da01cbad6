#include <gtest/gtest.h>

#include "proto/activity.pb.h"
#include "support/TestMessage.h"
#include "support/TestScripts.h"

namespace Tolvane {
namespace {

TEST(LuaMessagesTest, AScriptReadsAMessageByTheNamesOfTheSchema) {
  engine::World world;
  const Ref<Lunvale::LuaManager> scripts = StartScripts(world);
  const auto activities = MessageOf<activitymod::ActivityListLua>(R"(
      ActivityInstanceProtos { BaseID: 7001 EndTime: 1798732800 Finished: true
                               RoleStory { Storys: [4, 9007199254740993] } Story { key: 5 value: true } }
      ActivityInstanceProtos {})");
  RunScript(
      "function Read(bytes) list = protobuf.decode('activitymod.ActivityListLua', bytes).ActivityInstanceProtos end");
  ASSERT_TRUE(scripts->CallFunction("Read", {activities.SerializeAsString()}));

  const std::pair<const char*, const char*> answers[] = {{"#list", "2"},
                                                         {"list[1].EndTime - list[1].BaseID", "1798725799"},
                                                         {"list[1].Finished", "true"},
                                                         {"list[1].RoleStory.Storys[2]", "9007199254740993"},
                                                         {"list[1].Story[1].key", "5"},
                                                         {"list[1].DaysSign", "nil"},
                                                         {"list[2].BaseID", "0"},
                                                         {"#list[2].Story", "0"}};
  for (const auto& [question, answer] : answers)
    EXPECT_EQ(RunScript(fmt::format("return tostring({})", question)), answer) << question;
}

TEST(LuaMessagesTest, WhatIsNoSuchMessageIsTheScriptsError) {
  engine::World world;
  StartScripts(world);
  const std::pair<const char*, const char*> errors[] = {{"'activitymod.None', ''", "the schema has no message"},
                                                        {"'activitymod.ActivityListLua', '\\10\\9'", "no whole"}};
  for (const auto& [arguments, reason] : errors) {
    const std::string script = fmt::format("local _, why = pcall(protobuf.decode, {}) return why", arguments);
    EXPECT_NE(RunScript(script).find(reason), std::string::npos) << RunScript(script);
  }
}

}  // namespace
}  // namespace Tolvane
