/*
 * Drives the engine's services from Lua: screen, input, settings, content bundles and web
 * requests. The fixture packs a few small assets, starts a world on them, and then brings up the
 * log catcher and the Lua host. Each test runs short scripts and compares what comes back, then
 * looks at the log, where a script's errors end up. Script globals last for a whole test, so later
 * chunks use what earlier ones stored.
 */
#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/http/Http.h"
#include "engine/input/Input.h"
#include "engine/lua/Lua.h"
#include "support/TestContent.h"
#include "support/TestLog.h"

namespace engine {
namespace {

class LuaServicesTest : public testing::Test {
 protected:
  LuaServicesTest() {
    content_.Write("resources/ui/cell.template.json", R"({"name": "Cell"})");
    content_.Write("assetbundle/ui/bag.ab/shop/stall.template.json", R"({"name": "Stall"})");
    content_.Write("assetbundle/ui/bag.ab/plain.shader", R"({"name": "Shop/Plain"}
---
vec4 shade() { return color; })");
    EXPECT_EQ(content_.Pack(), "");
    world_ = std::make_unique<World>(WorldOptions{.data = content_.Data()});
    log_ = std::make_unique<TestLog>();
    lua_ = std::make_unique<Lua>();
  }
  // Lua is taken down first and the world last, the reverse of the order in which the constructor
  // made them.
  ~LuaServicesTest() override { lua_.reset(), log_.reset(), world_.reset(); }
  // Gives only the first result. A script that returns nothing yields an empty Value.
  Value Run(std::string_view text) {
    auto results = lua_->DoText(text, "test");
    return results.empty() ? Value() : results[0];
  }

  TestContent content_;
  std::unique_ptr<World> world_;
  std::unique_ptr<TestLog> log_;
  std::unique_ptr<Lua> lua_;
};

TEST_F(LuaServicesTest, ScriptsReachTheProgramAndItsDevice) {
  Input::Feed({.kind = InputEvent::KeyDown, .key = KeyCode::Space});
  Input::Feed({.kind = InputEvent::Down, .position = {30, 40}});
  world_->Step(1 / 30.0);
  // The rows share one state and run in order: the volume set to 7 plus the default 5 gives 12,
  // and the next row removes it. The pointer row adds the touch's y of 40 to the pointer's x of
  // 30.
  const std::pair<const char*, Value> cases[] = {
      {"return Screen.Width .. 'x' .. Screen.Height", "1334x750"},
      {"return Input.Key(KeyCode.Space) and not Input.Key(KeyCode.A)", true},
      {"return Input.Touches[1].position.y + Input.Pointer.x", 70.0},
      {"return Input.Touches[1].phase == TouchPhase.Began and Input.ButtonDown(0)", true},
      {"Settings.SetInt('com.dorn.volume', 7) return Settings.GetInt('com.dorn.volume') + Settings.GetInt('none', 5)",
       12.0},
      {"Settings.Remove('com.dorn.volume') return Settings.Has('com.dorn.volume')", false},
      {"return App.IsDeveloper", false},
      {"return #Device.UniqueId", 32.0},
      {"Graphics.Quality = 0 return Graphics.Quality", 0.0},
      {"Time.Scale = 0.5 return Time.Scale", 0.5},
  };
  for (const auto& [text, value] : cases) EXPECT_EQ(Run(text), value) << text;
  EXPECT_EQ(log_->All(), "");
}

TEST_F(LuaServicesTest, ScriptsLoadContentFromTheGamesOwnFolders) {
  // Bag leaves the opened bundle in a global, which the rows below load from.
  Run("function Bag(path) bag = Bundle.Open(path) return bag end");
  ASSERT_TRUE(lua_->Call("Bag", {content_.Shipped("assetbundle/ui/bag.ab")}));
  const std::pair<const char*, Value> cases[] = {
      {"return Resources.Load('ui/cell').name", "Cell"},
      {"return bag:Load(bag.AssetNames[2]).name", "Stall"},
      {"return bag:Load(bag.AssetNames[1], 'Shader').name", "Shop/Plain"},
      {"return #bag.AssetNames", 2.0},
      {"return Shader.Find('Shop/Plain').name", "Shop/Plain"},
  };
  for (const auto& [text, value] : cases) EXPECT_EQ(Run(text), value) << text;
  EXPECT_EQ(log_->All(), "");

  // An absolute path, one that climbs out through "..", a sibling folder whose name merely starts
  // like the permitted one, and a relative path.
  for (const std::string& path : {std::string("/etc/passwd"), Files::PersistentPath() + "/../../etc/passwd",
                                  Files::PersistentPath() + "x/bag.ab", std::string("bag.ab")}) {
    log_->Clear();
    EXPECT_FALSE(lua_->Call("Bag", {path})) << path;
    EXPECT_EQ(log_->Count("is no file of the game"), 1) << path;
  }
}

TEST_F(LuaServicesTest, ScriptsAskServers) {
  Http::Answer([](const HttpRequest& request) { return HttpReply{.body = "from " + request.Url()}; });
  Run(R"(
    local request = HttpRequest.Create("POST", "http://example.com/news")
    request:AddField("page", "1")
    request.done = function(reply) answer, same = reply.Status .. reply.Body, reply == request end
    request:Send())");
  // The request was a local of a finished chunk, so its pending send has to keep it and its
  // callback alive through this collection.
  lua_->Collect();
  for (int i = 0; i < 5; ++i) world_->Step(1 / 30.0);
  EXPECT_EQ(Run("return answer"), Value("200from http://example.com/news"));
  EXPECT_EQ(Run("return same"), Value(true));
  EXPECT_EQ(log_->All(), "");
}

}  // namespace
}  // namespace engine
