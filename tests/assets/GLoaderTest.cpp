#include "assets/GLoader.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

#include "assets/Bundles.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/content/Bundle.h"
#include "engine/files/Files.h"
#include "support/LocalServer.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

using engine::Files, engine::RawAsset, engine::TestContent, engine::TestLog, engine::World;

// Whatever is asked for and given back: exactly what is asked for is open, with all that it needs.
TEST(GLoaderTest, KeepsOpenWhatIsAskedForAndWhatThatNeeds) {
  const std::map<std::string, std::set<std::string>> needs = {
      // direct and indirect ones
      {"ui/a", {"ui/b", "ui/c"}},         {"ui/b", {}},     {"ui/c", {"ui/b"}}, {"ui/d", {"ui/b"}},
      {"ui/e", {"ui/a", "ui/b", "ui/c"}}, {"ui/alone", {}},
  };
  TestContent content;
  WriteTemplate(content, "ui/a", "A", {"ui/b", "ui/c"});
  WriteTemplate(content, "ui/b", "B");
  WriteTemplate(content, "ui/c", "C", {"ui/b"});
  WriteTemplate(content, "ui/d", "D", {"ui/b"});
  WriteTemplate(content, "ui/e", "E", {"ui/a"});
  WriteTemplate(content, "ui/alone", "Alone");
  ASSERT_EQ(content.Pack(), "");

  World world({.data = content.Data()});
  std::set<std::string> asked;
  std::string story;
  engine::Random random(7);
  for (int step = 0; step < 500; ++step) {
    const std::string& one = std::next(needs.begin(), random.Int(0, static_cast<int>(needs.size())))->first;
    if (random.Int(0, 2) == 0) {
      story += " +" + one;
      asked.insert(one);
      ASSERT_TRUE(GLoader::getObject<SceneObject>(UrlOf(one))) << story;
    } else {
      story += " -" + one;
      asked.erase(one);
      GLoader::UnloadDependencies(UrlOf(one));
    }
    for (const auto& [each, itsNeeds] : needs) {
      bool isNeeded = std::ranges::any_of(asked, [&](const std::string& by) { return needs.at(by).contains(each); });
      ASSERT_EQ(IsOpen(each), asked.contains(each) || isNeeded) << each << " after" << story;
    }
  }
}

TEST(GLoaderTest, LeavesCopiesWholeAndTheFontOpen) {
  TestContent content;
  content.Write("assetbundle/ui/font.ab/letters.template.json", R"({"name": "Letters"})");
  WriteTemplate(content, "ui/bag", "Bag", {"ui/font/letters"});
  ASSERT_EQ(content.Pack(), "");

  World world({.data = content.Data()});
  Ref<SceneObject> source = GLoader::getObject<SceneObject>(UrlOf("ui/bag")), copy = engine::Instantiate(source);
  GLoader::UnloadDependencies(UrlOf("ui/bag"));
  world.Steps(2);
  EXPECT_FALSE(IsOpen("ui/bag"));
  EXPECT_TRUE(IsOpen("ui/font/letters"));
  ASSERT_TRUE(copy);
  EXPECT_TRUE(copy->FindChild("Letters"));

  DestroyNow(copy);
  GLoader::UnloadDependencies(UrlOf("ui/bag"));  // once more changes nothing
  EXPECT_TRUE(IsOpen("ui/font/letters"));
  EXPECT_TRUE(GLoader::getObject<SceneObject>(UrlOf("ui/bag")));
}

TEST(GLoaderTest, FindsObjectsByNameAndType) {
  TestContent content;
  std::string folder = "assetbundle/assets/resources/icons.ab/";
  content.Write(folder + "a/icon.txt", "first");
  content.Write(folder + "b/icon.md", "second");
  content.Write(folder + "star.template.json", R"({"name": "Star"})");
  ASSERT_EQ(content.Pack(), "");

  World world({.data = content.Data()});
  UtilLog::SetOutFile(false);  // what players' consoles show
  TestLog log;
  std::string url = UrlOf("icons");
  ASSERT_TRUE(GLoader::getObject<RawAsset>(url, "Icon"));
  EXPECT_EQ(GLoader::getObject<RawAsset>(url, "Icon")->bytes, "first");
  EXPECT_EQ(GLoader::getObject<RawAsset>(url)->bytes, "first");
  EXPECT_TRUE(GLoader::getObject<SceneObject>(url));
  EXPECT_TRUE(GLoader::getObject<SceneObject>(url, "star"));
  EXPECT_EQ(log.All(), "");
  for (int i = 0; i < 3; ++i) EXPECT_FALSE(GLoader::getObject<SceneObject>(url, "icon"));
  EXPECT_FALSE(GLoader::getObject<SceneObject>(url, "tar"));
  EXPECT_EQ(log.Count("icon"), 1) << log.All();
}

TEST(GLoaderTest, RequestsAreServedInTurn) {
  TestContent content;
  WriteTemplate(content, "ui/bag", "Bag");
  WriteTemplate(content, "ui/cell", "Cell");
  ASSERT_EQ(content.Pack(), "");
  engine::LocalServer server;
  server.Serve(content.Shipped("assetbundle"));
  std::string cell = server.Url("/assets/resources/ui/cell.ab"), none = server.Url("/none.ab");

  World world({.data = content.Data()});
  std::string story;
  auto tell = [&](uint32_t number) { story += std::to_string(number); };
  EXPECT_EQ(GLoader::load({none, UrlOf("ui/bag"), cell}, tell), 0u);
  EXPECT_EQ(GLoader::load({cell}, tell), 1u);
  EXPECT_EQ(GLoader::loadingNum(), 4);
  EXPECT_EQ(GLoader::progress(), 0);
  for (int i = 0; i < 5; ++i) {
    world.WaitForWork();
    world.Step(0.1);
  }
  EXPECT_EQ(story, "01");
  EXPECT_EQ(GLoader::progress(), 1);
  EXPECT_EQ(server.Requests().size(), 2u);
  EXPECT_TRUE(IsOpen("ui/bag") && GLoader::isHasAsset(cell) && !GLoader::isHasAsset(none));
  ASSERT_TRUE(GLoader::getObject<SceneObject>(cell));
  EXPECT_EQ(GLoader::getObject<SceneObject>(cell)->Name(), "Cell");

  GLoader::UnloadAll();
  EXPECT_FALSE(IsOpen("ui/bag") || GLoader::isHasAsset(cell));
  EXPECT_TRUE(GLoader::getObject<SceneObject>(UrlOf("ui/bag")));
}

// Content as it came with the program, and as an update has left it in the sandbox.
class UpdatedContentTest : public testing::Test {
 protected:
  void Pack(const char* list) {
    if (*list) shipped.Write("files/m.assets_list.txt", list);
    WriteTemplate(shipped, "ui/bag", "Old");
    shipped.Write("assetbundle/assets/resources/ui/plain.txt", "shipped");
    ASSERT_EQ(shipped.Pack(), "");
    WriteTemplate(updated, "ui/bag", "New", {"ui/cell"});
    WriteTemplate(updated, "ui/cell", "Cell");
    ASSERT_EQ(updated.Pack(), "");
  }
  void Update() const {
    std::string sandbox = Files::PersistentPath() + "/assetbundle/";
    for (const std::string& each : Files::List(updated.Shipped("assetbundle"), "", true)) {
      ASSERT_TRUE(Files::Copy(updated.Shipped("assetbundle/") + each, sandbox + each));
    }
    GLoader::ReloadManifest();
  }
  static std::string NameOf(const char* resource) {
    Ref<SceneObject> source = GLoader::getObject<SceneObject>(UrlOf(resource));
    return source ? source->Name() : "";
  }
  TestContent shipped, updated;
};

TEST_F(UpdatedContentTest, ACopyInTheSandboxShadowsTheShippedFile) {
  Pack("0123=/ui/bag.ab:5");
  World world({.data = shipped.Data()});
  Ref<SceneObject> old = GLoader::getObject<SceneObject>(UrlOf("ui/bag"));
  ASSERT_TRUE(old);
  EXPECT_EQ(NameOf("ui/cell"), "");
  Update();
  EXPECT_EQ(old->Name(), "Old");
  EXPECT_EQ(NameOf("ui/bag"), "New");
  EXPECT_EQ(NameOf("ui/cell"), "Cell");
  EXPECT_EQ(GLoader::getObject<RawAsset>(UrlOf("ui/plain"))->bytes, "shipped");
  GLoader::UnloadDependencies(UrlOf("ui/bag"));
  GLoader::UnloadDependencies(UrlOf("ui/cell"));
  EXPECT_FALSE(IsOpen("ui/bag") || IsOpen("ui/cell"));
}

TEST_F(UpdatedContentTest, IsNotLookedForInAProgramWithoutUpdates) {
  Pack("");
  World world({.data = shipped.Data()});
  Update();
  EXPECT_EQ(NameOf("ui/bag"), "Old");
}

TEST_F(UpdatedContentTest, TheShippedFileServesForADamagedCopy) {
  Pack("0123=/ui/bag.ab:5");
  World world({.data = shipped.Data()});
  UtilLog::SetOutFile(false);  // what players' consoles show
  TestLog log;
  std::string copy = Files::PersistentPath() + "/assetbundle/assets/resources/ui/bag.ab";
  Files::Write(copy, "half a bundle");
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(NameOf("ui/bag"), "Old");
    EXPECT_EQ(NameOf("ui/none"), "");
  }
  EXPECT_EQ(log.Count(copy), 1) << log.All();
  EXPECT_EQ(log.Count("ui/none"), 1) << log.All();
  EXPECT_EQ(NameOf("../../../../../ui/bag"), "");
  Update();
  EXPECT_EQ(NameOf("ui/bag"), "New");
}

}  // namespace
}  // namespace Tolvane
