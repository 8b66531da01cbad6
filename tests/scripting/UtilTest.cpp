#include "scripting/Util.h"

#include <gtest/gtest.h>

#include "core/GUtilData.h"
#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/files/Files.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/EventListener.h"
#include "scripting/LuaGUITool.h"
#include "support/PlayersLog.h"
#include "support/TestLog.h"
#include "support/TestScripts.h"

namespace Tolvane {
namespace {

using Lunvale::Util;

// With the scripts that are shipped.
class UtilTest : public testing::Test {
 protected:
  PlayersLog closed;
  UtilTest() {
    StartScripts(world);
    RunScript("Util = Lunvale.Util");
    SceneObject::Create("gold", SceneObject::Create("Top", bar));
    SceneObject::Create("add", bar);
  }

  engine::World world;
  engine::TestLog log;
  Ref<SceneObject> bar = SceneObject::Create("Bar");
};

TEST_F(UtilTest, ConvertsAndDigests) {
  engine::Files::Write(Util::DataPath() + "a.txt", "abc");
  engine::Files::Write(Util::DataPath() + "assetbundle/lua/3rd/pbc/shop.pb", "schema");
  const std::pair<const char*, const char*> cases[] = {
      {"Util.Int(2.5) .. Util.Int(3.5) .. Util.Int('-7') .. Util.Int(true) .. Util.Int(nil)", "24-710"},
      {"Util.Long('9007199254740993')", "9007199254740993"},
      {"Util.Float(0.125) .. ' ' .. Util.Float('1.237')", "0.12 1.24"},
      {"Util.Uid('a_b_17') .. Util.Uid('x')", "17x"},
      {"Util.Random(4, 5)", "4"},
      {"math.floor(Util.Random(4.25, 4.5) * 2)", "8"},
      {"Util.md5('')", "d41d8cd98f00b204e9800998ecf8427e"},
      {"Util.md5file(Util.DataPath .. 'a.txt')", "900150983cd24fb0d6963f7d28e17f72"},
      {"#Util.md5file(Util.ASPath() .. 'lua/lua.ab') + #Util.md5file(Util.AppContentPath() .. 'm.version')", "64"},
      {"Util.GetSAPB('shop.pb')", "schema"},
      {"tostring(Util.GetSAPB('../../../../a.txt'))", "nil"},
      {"Util.CallMethod('math', 'max', {3, 8})[1]", "8"},
      {"Util.CheckEnvironment() and Util.CheckRuntimeFile()", "0"}};
  for (auto [call, answer] : cases) EXPECT_EQ(RunScript(std::string("return ") + call), answer) << call;
  EXPECT_EQ(log.All(), "");

  RunScript("before = Util.GetTime()");
  world.Step(2);
  EXPECT_EQ(RunScript("return Util.GetTime() - before"), "2000");
}

TEST_F(UtilTest, WhatItRefusesIsAnErrorOfTheScript) {
  const std::pair<const char*, const char*> cases[] = {
      {"Int, '1.5'", "no such number"},
      {"Int, 2^31", "no such number"},
      {"Long, 0/0", "no such number"},
      {"Float, {1}", "no such number"},
      {"md5file, Util.DataPath .. 'missing'", "md5file() fail, error:"},
      {"md5file, '/etc/passwd'", "md5file() fail, error:"},
      {"md5file, Util.DataPath .. string.rep('../', 20) .. 'etc/passwd'", "md5file() fail, error:"},
      {"Add, SceneObject.Find('Bar'), 'ManagerCsv'", "no component"}};
  for (auto [call, error] : cases) {
    std::string message = RunScript(fmt::format("local done, why = pcall(Util.{}) return not done and why", call));
    EXPECT_NE(message.find(error), message.npos) << call << ": " << message;
  }
}

TEST_F(UtilTest, FindsAndChangesObjects) {
  Ref<SceneObject> add = bar->FindChild("add");
  Ref<GUtilData> first = add->Add<GUtilData>();
  add->Add<GUtilData>();
  EXPECT_EQ(RunScript(R"(
    bar, clicks = SceneObject.Find("Bar"), 0
    local data = Util.Add(Util.Child(bar, "add"), "GUtilData")
    assert(Util.Get(bar, "add", "GUtilData") == data and not Util.Get(bar, "Top", "GUtilData"))
    assert(not (Util.Child(bar, "none") or Util.Child(nil, "add") or Util.Peer(bar, "add") or Util.Add(nil, "Label")))
    assert(Util.AddComponent(bar, "Tolvane", "GUtilData") and Util.LoadPrefab("ui/cell"))
    for i = 1, 2 do Util.AddClick(bar, function(...) clicks = clicks + 1 + select("#", ...) end) end
    EventListener.Get(bar).onClick = function(object) clicks = clicks + (object == bar and 10 or 0) end
    return Util.Peer(data, "Top/gold"):Path())"),
            engine::Find("gold")->Path());
  EXPECT_FALSE(first);
  EXPECT_EQ(add->GetAll<GUtilData>().size(), 1u);
  Ref<GUtilData> last = Util::Add<GUtilData>(add);
  EXPECT_EQ(Util::Get<GUtilData>(bar, "add"), last);

  RunScript("Util.ClearChild(bar) Util.ClearChild(nil) Util.ClearMemory()");
  EXPECT_EQ(bar->ChildCount(), 0);
  bar->Get<engine::EventListener>()->OnClick();
  EXPECT_EQ(RunScript("return clicks"), "12");
  EXPECT_EQ(log.All(), "");
}

TEST_F(UtilTest, ScriptsKnowTheProgramByItsGivenNames) {
  GUtilTime::SetServerTime(62'135'596'800.0 + 1'500'000'000);
  const std::pair<const char*, const char*> cases[] = {
      {"GUtilTime.toUtcTimestamp()", "1500000000"},
      {"GUtilTime.serverTimeFormat.Hour .. ' ' .. GUtilTime.UTC_START.Year", "2 1970"},
      {"GUtilTime.serverTimeFormat:AddSeconds(60):Format('MM-dd HH:mm')", "07-14 02:41"},
      {"ManagerCsv.language == ManagerCsv.Language.en", "True"},
      {"ManagerCsv.GetInstance():GetConstant('STAMINA_TIME_GAIN').value3", "60"},
      {"GlobalEnum.ResType.Diamond + AssetsManager.AssetsType.Mob", "103"},
      {"Tolvane.Mirel.GlobalConstant.PASS_LENGH_MAX + #Tolvane.Mirel.GlobalConstant.FrameColor", "24"},
      {"Tolvane.Mirel.Data.NetIO.ProtocolManager.GetInstance():getNormalMsgCount()", "0"},
      {"Response():ToString()", "request url: "}};
  for (auto [call, answer] : cases) EXPECT_EQ(RunScript(std::string("return ") + call), answer) << call;

  EXPECT_EQ(RunScript(R"(
    local heard = ""
    local function Hear(event) heard = heard .. event.eventArgs .. event:clone().eventTarget end
    GUtilListener.addEventListener("bell", Hear, "!")
    GUtilListener.dispatch("bell", "ring")
    GUtilListener.removeListener("bell", Hear)
    GUtilListener.dispatch("bell", "ring")
    return heard)"),
            "ring!");
  EXPECT_EQ(log.All(), "");
}

TEST_F(UtilTest, InterfaceObjectsAreFoundByPath) {
  UtilLog::SetLogOpen(true);
  UtilLog::SetOutFile(true);
  const engine::Type& type = *engine::TypeRegistry::Instance().Of<GUtilData>();
  Ref<engine::Component> data = engine::Find("gold")->Add<GUtilData>();
  EXPECT_EQ(LuaGUITool::FindComp(nullptr, "Top/gold", type), data);
  EXPECT_FALSE(LuaGUITool::FindComp(nullptr, "Top", type));
  EXPECT_FALSE(LuaGUITool::FindComp(nullptr, "none", type));
  EXPECT_EQ(log.All(), "No comp in target item\nCan not find target guid: none\nCan not find target gui item: none\n");
}

}  // namespace
}  // namespace Tolvane
