#include "scripting/LuaManager.h"

#include <gtest/gtest.h>

#include "assets/servers/NetMsgRouter.h"
#include "core/UtilLog.h"
#include "engine/codec/Codec.h"
#include "engine/content/Template.h"
#include "engine/files/Files.h"
#include "engine/input/Input.h"
#include "engine/ui/EventListener.h"
#include "scripting/LuaBehaviour.h"
#include "scripting/LuaComponent.h"
#include "scripting/LuaContext.h"
#include "scripting/Util.h"
#include "support/TestContent.h"
#include "support/TestLog.h"
#include "support/TestScripts.h"

namespace Tolvane {
namespace {

using engine::Files;
using Lunvale::LuaBehaviour, Lunvale::LuaManager, Lunvale::Util;

constexpr const char* kInit = R"(
  story, from = "", "shipped"
  function Tell(what) story = story .. what .. " " end
  function Sum(a, b) return a + b, "done" end
  function main() Tell("main") end
  function invokemethod(command, text) Tell(command .. ":" .. text) end)";

constexpr const char* kShop = R"(
  local Shop = {}
  function Shop:Awake(object)
    Tell("Awake:" .. object.name)
    self.price = require("mirel.Model.Prices").sword
  end
  function Shop:OnEnable() Tell("OnEnable") end
  function Shop:Start(object)
    Tell("Start")
    object.name = "sword for " .. self.price
    GUtilListener.calledTime(function() Tell("later") end, 1)
  end
  function Shop:OnDisable() Tell("OnDisable") end
  function Shop:OnDestroy() Tell("OnDestroy:" .. self.price) end
  function Shop.Plain() Tell("Plain") end
  return Shop)";

class LuaManagerTest : public testing::Test {
 protected:
  LuaManagerTest() {
    content.Write("assetbundle/lua/lua.ab/init.lua", kInit);
    content.Write("assetbundle/lua/lua.ab/test/Proto3Test.lua",
                  "function InitParams() sent = 0 end function SendMsg() sent = sent + 1 end return 5");
    content.Write("assetbundle/lua/lua_mirel_model.ab/Prices.lua", "return {sword = 30}");
    content.Write("assetbundle/lua/lua_mirel_patch.ab/Bag/Main.lua", "return 7");
    content.Write("assetbundle/lua/lua_mirel_patch.ab/Shop/Main.lua", kShop);
    content.Write("assetbundle/lua/lua_mirel_patch.ab/Silent.lua", "");
    content.Write("assetbundle/lua/lua_mirel_patch.ab/Faulty.lua", "return {Awake = function()\n error('oh') end}");
    content.Write("assetbundle/Config/xmlConf/netrouter.xml",
                  "<r><category domain='notice'/><category domain='acc'/><category domain='game'/></r>");
    EXPECT_EQ(content.Pack(), "");
  }
  void Begin() {
    log.reset(), world.reset();
    world = std::make_unique<engine::World>(engine::WorldOptions{.data = content.Data()});
    log = std::make_unique<engine::TestLog>();
  }
  void Start() {
    Begin();
    scripts = StartScripts(*world);
    log->Clear();
  }
  Ref<SceneObject> Scripted(const std::string& path) {
    return engine::Instantiate(engine::ParseTemplate(
        R"({"name": "Shop", "components": [{"type": "LuaComponent", "m_luaPath": ")" + path + R"("}]})"));
  }
  std::string Story() { return RunScript("local told = story story = '' return told"); }

  engine::TestContent content;
  std::unique_ptr<engine::World> world;
  std::unique_ptr<engine::TestLog> log;
  Ref<LuaManager> scripts;
};

TEST_F(LuaManagerTest, TheProgramCallsScriptsByName) {
  Start();
  EXPECT_EQ(log->All(), "") << "bundles that are not there are passed over";
  EXPECT_EQ(scripts->CallFunction("Sum", {2, 3}), (std::vector<Value>{5.0, "done"}));
  EXPECT_FALSE(scripts->CallFunction("Utils.Missing"));
  EXPECT_FALSE(scripts->GetLuaFunction("Utils.Missing"));
  EXPECT_EQ(log->Count("Utils.Missing"), 2);
  EXPECT_EQ(RunScript("return lpeg.match(lpeg.P('a'), 'ab') + bit.band(6, 3)"), "4");

  EXPECT_TRUE(scripts->DoLuaFile("mirel/Patch/Silent.lua"));
  EXPECT_FALSE(scripts->DoLuaFile("missing.lua"));
  EXPECT_TRUE(scripts->DoLuaString("x = 1"));
  for (const char* text : {"error('oh')", "x = = 1", "\x1BLua"}) EXPECT_FALSE(scripts->DoLuaString(text)) << text;

  engine::LuaFunction sum = scripts->GetLuaFunction("Sum");
  scripts->OnQuit();
  EXPECT_FALSE(sum);
  EXPECT_FALSE(scripts->CallFunction("Sum", {2, 3}));
}

TEST_F(LuaManagerTest, TheFirstHostStays) {
  Start();
  RunScript("Tell('first')");
  EXPECT_EQ(StartScripts(*world), scripts);
  EXPECT_EQ(engine::FindAll<LuaManager>().size(), 1u);
  EXPECT_EQ(Story(), "first ");
}

TEST_F(LuaManagerTest, ADownloadedBundleRunsOnlyWhenItIsListed) {
  engine::TestContent update;
  update.Write("assetbundle/lua/lua.ab/init.lua", "from = 'downloaded'");
  ASSERT_EQ(update.Pack(), "");
  const std::string bundle = *Files::Read(update.Shipped("assetbundle/lua/lua.ab")), cut = bundle.substr(0, 40);
  const struct {
    std::string file, index, from;
  } cases[] = {{bundle, engine::Md5Hex(bundle) + "=/lua/lua.ab:1", "downloaded"},
               {bundle, engine::Md5Hex(bundle) + "=/lua/lua_misc.ab:1", ""},
               {bundle, engine::Md5Hex("other") + "=/lua/lua.ab:1", ""},
               {bundle, "", ""},
               {cut, engine::Md5Hex(cut) + "=/lua/lua.ab:1", ""}};
  for (const auto& each : cases) {
    Begin();
    NetMsgRouter::Create(std::make_shared<Domain>());
    Files::Write(Util::DataPath() + "lua/lua.ab", each.file);
    Files::Write(Util::DataPath() + "m.assets_list.txt", each.index);
    StartScripts(*world);
    EXPECT_EQ(RunScript("return from or ''"), each.from) << each.index;
  }
}

TEST_F(LuaManagerTest, AScriptGetsTheLifeOfItsObjectAndCallsBack) {
  Start();
  for (const char* path : {"Shop/Main.lua", "mirel/UI/Shop/Main.lua"}) {
    Ref<SceneObject> shop = Scripted(path);
    EXPECT_EQ(Story(), "Awake:Shop(Clone) OnEnable ");
    world->Steps(40);
    EXPECT_EQ(Story(), "Start later ");
    EXPECT_EQ(shop->Name(), "sword for 30");

    shop->Get<LuaComponent>()->CallLuaFunction("Plain", {1, 2, 3});
    shop->Get<LuaComponent>()->CallLuaFunction("Plain");
    shop->SetActive(false), shop->SetActive(true);
    engine::Destroy(shop);
    world->Steps(1);
    EXPECT_EQ(Story(), "Plain OnDisable OnEnable OnDisable OnDestroy:30 ");
  }
  EXPECT_EQ(log->All(), "");
}

TEST_F(LuaManagerTest, AScriptThatFailsCostsALogLine) {
  Start();
  const std::pair<const char*, const char*> cases[] = {{"", "Lua脚本路径不能为空"},
                                                       {"Silent.lua", "Lua脚本没有返回Table对象"},
                                                       {"../../lua/init.lua", "Lua脚本没有返回Table对象"},
                                                       {"Faulty.lua", "Faulty.lua:2: oh"}};
  for (auto [path, line] : cases) {
    log->Clear();
    Scripted(path);
    world->Steps(1);
    EXPECT_EQ(log->Count(line), 1) << log->All();
  }
  EXPECT_FALSE(Scripted("Bag/Main.lua")->Get<LuaComponent>()->LuaModule) << "it returns a number";
}

TEST_F(LuaManagerTest, APanelIsTheTableOfItsName) {
  Start();
  Ref<SceneObject> panel = SceneObject::Create("ShopPanel"), buy = SceneObject::Create("buy", panel);
  RunScript(R"(
    ShopPanel = {}
    function ShopPanel.Awake(object)
      behaviour, buy = object:Get("LuaBehaviour"), Lunvale.Util.Child(object, "buy")
      behaviour:AddClick(buy, function(clicked) Tell(clicked.name) end)
    end
    function ShopPanel.Start() Tell("Start") end
    function ShopPanel.OnClick(clicked) Tell(clicked and "on " .. clicked.name or "OnClick") end)");
  Ref<LuaBehaviour> behaviour = panel->Add<LuaBehaviour>();
  world->Steps(1);
  buy->Get<engine::EventListener>()->OnClick();
  panel->Get<engine::UiHandler>()->OnClick();
  behaviour->OnClickEvent(buy);
  EXPECT_EQ(Story(), "Start buy OnClick on buy ");

  RunScript("behaviour:RemoveClick(buy) behaviour:AddClick(buy, function() Tell('anew') behaviour:ClearClick() end)");
  for (int i = 0; i < 2; ++i) buy->Get<engine::EventListener>()->OnClick();
  EXPECT_EQ(Story(), "anew ");
  engine::Destroy(panel);
  world->Steps(1);
  EXPECT_EQ(log->All(), "~ShopPanel was destroy!\n");
}

TEST_F(LuaManagerTest, ScriptsCanBeTried) {
  Start();
  SceneObject::Create("try")->Add<LuaTest>();
  world->Steps(1);
  EXPECT_EQ(LuaContext::Instance()->DoString("return story"), std::vector<Value>{"main COMMAND_TEST:test "});
  EXPECT_EQ(Story(), "");

  auto request = SceneObject::Create("try")->Add<LuaPbMsgTest>();
  engine::Input::Feed({.kind = engine::InputEvent::KeyDown, .key = engine::KeyCode::Space});
  world->Steps(2);
  EXPECT_EQ(request->doFiles, std::vector<Value>{5.0});
  EXPECT_EQ(RunScript("return sent"), "2");
}

}  // namespace
}  // namespace Tolvane
