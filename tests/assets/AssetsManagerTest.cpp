#include "assets/AssetsManager.h"

#include <gtest/gtest.h>

#include "assets/Bundles.h"
#include "core/UtilLog.h"
#include "engine/files/Settings.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Font.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

using engine::SceneMode, engine::TestContent, engine::TestLog, engine::World;
using AssetsType = AssetsManager::AssetsType;

TEST(AssetsManagerTest, KnowsWhereAResourceIs) {
  World world;
  std::string root = GLoader::streamingAssetsPath() + "/assetbundle/";
  struct Case {
    const char* path;
    int kind;
    const char* bundle;
    const char* name = "";
  };
  for (const Case& each : std::initializer_list<Case>{
           {"atlas/battle/battle", -1, "assets/resources/atlas/battle/battle.ab"},
           {"UI/Atlas/Spell/Spell00", 1, "assets/resources/ui/atlas/spell/spell00.ab"},
           {"/UI/UIImage/Loading/Loading_Bg_0.jpg", 1, "assets/resources/ui/uiimage/loading/loading_bg_0.ab"},
           {"UI/Set.2/icon", 1, "assets/resources/ui/set.ab"},
           {"Kanbanzishi/a", 1, "assets/resources/kanbanzishi/a.ab"},
           {"Prefab/3D/Characters/unit_12/servant/sv_12", 2, "assets/resources/characters/unit_12/servant/sv_12.ab"},
           {"prefab/3d/dynBlock/wall", -1, "assets/resources/prefab/3d/dynblock/wall.ab"},
           {"guide/step", 2, "assets/resources/guide/step.ab"},
           {"_bind_/UI/icons/star", 3, "assets/resources/_bind_/ui/icons.ab", "star"},
           {"sounds/click", 4, "assets/resources/sounds/click.ab"},
           {"scene/Loading", 0, "scene/loading.ab"}}) {
    EXPECT_EQ(AssetsManager::isStreamingAsset(each.path), each.kind) << each.path;
    auto [bundle, name] = AssetsManager::GetRealAssetBundleName(each.path);
    EXPECT_EQ(bundle, root + each.bundle);
    EXPECT_EQ(name, each.name);
  }
}

TEST(AssetsManagerTest, ReadsConfigurationFiles) {
  TestContent content;
  content.Write("assetbundle/Config/xmlConf/cdn.xml", "\xEF\xBB\xBF<a/>");
  content.Write("assetbundle/Config/inverted.csv-inverted", AssetsManager::byteEncrypt("a,b"));
  content.Write("assetbundle/Config/wide.txt", std::string("\xFF\xFE"
                                                           "a\0\x3D\xD8\x00\xDE",
                                                           8));
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});

  for (const char* path : {"Config/xmlConf/cdn.xml", "/Config/xmlConf/cdn.xml"}) {
    EXPECT_EQ(AssetsManager::LoadText(path), "\xEF\xBB\xBF<a/>");
    EXPECT_EQ(AssetsManager::LoadStreamReader(path), "<a/>");
  }
  EXPECT_FALSE(IsOpen("config/xmlconf/cdn"));
  EXPECT_EQ(AssetsManager::LoadBytesLua("Config/inverted.csv"), "a,b");
  EXPECT_EQ(AssetsManager::LoadStreamReader("Config/wide.txt"), "a\U0001F600");
  for (const char* path : {"config/xmlConf/cdn.xml", "Config/none.xml", ""})
    EXPECT_FALSE(AssetsManager::LoadText(path));

  const engine::Type* type = engine::TypeRegistry::Instance().Find("Tolvane.AssetsManager");
  auto forScripts = [&](const char* path) {
    return *type->Call(static_cast<void*>(nullptr), "LoadText", std::vector<Value>{path});
  };
  EXPECT_EQ(forScripts("Config/inverted.csv"), Value("a,b"));
  EXPECT_TRUE(forScripts("Config/none.xml").IsNone());
}

class LoadedContentTest : public testing::Test {
 protected:
  LoadedContentTest() {
    for (const char* each : {"ui/a", "ui/b", "ui/c", "ui/d", "ui/e", "ui/need"}) WriteTemplate(content, each, each);
    WriteTemplate(content, "ui/needy", "Needy", {"ui/need"});
    content.Write("resources/plain.template.json", R"({"name": "Plain"})");
    for (const char* each : {"A", "B", "C", "D", "Broken"}) {
      content.Write(fmt::format("assetbundle/scene/{}.scene.json", each), R"({"objects": [{"name": "it"}]})");
    }
    EXPECT_EQ(content.Pack(), "");
  }
  TestContent content;
};

TEST_F(LoadedContentTest, ReleasingAKindClosesItsBundlesOnly) {
  World world({.data = content.Data()});
  AssetsManager::LoadResources("UI/a", AssetsType::Temp_Mail);
  AssetsManager::LoadResources("UI/a", AssetsType::UIPrefab);  // stays with the first kind
  AssetsManager::LoadResources("UI/b", AssetsType::UIPrefab);
  AssetsManager::UnloadType(AssetsType::UIPrefab);
  EXPECT_TRUE(IsOpen("ui/a"));
  EXPECT_FALSE(IsOpen("ui/b"));
  AssetsManager::UnloadType(AssetsType::Temp_Mail);
  EXPECT_FALSE(IsOpen("ui/a"));
  AssetsManager::LoadResources("UI/a", AssetsType::UIPrefab);
  AssetsManager::UnloadType(AssetsType::UIPrefab);
  EXPECT_FALSE(IsOpen("ui/a"));
}

TEST_F(LoadedContentTest, UnloadingTheCacheSparesWhatOthersRelease) {
  World world({.data = content.Data()});
  AssetsManager::LoadResources("ui/a", AssetsType::UnCare);
  AssetsManager::LoadResources("ui/b", AssetsType::LuaAssets13);
  AssetsManager::LoadResources("ui/c", AssetsType::Guide);
  AssetsManager::LoadResources("ui/d", AssetsType::Temp_MoneyGameControll);
  AssetsManager::LoadResources("ui/e", AssetsType::Temp_1);
  AssetsManager::LoadResources("ui/needy", AssetsType::WaitCall);
  AssetsManager::UnloadCache();
  for (const char* each : {"ui/a", "ui/b", "ui/needy"}) EXPECT_TRUE(IsOpen(each)) << each;
  for (const char* each : {"ui/c", "ui/d", "ui/e"}) EXPECT_FALSE(IsOpen(each)) << each;

  AssetsManager::UnloadCacheWaitCall();
  EXPECT_FALSE(IsOpen("ui/needy"));
  EXPECT_TRUE(IsOpen("ui/need"));  // until its user is loaded again and released
  AssetsManager::LoadResources("ui/needy", AssetsType::UIPrefab);
  AssetsManager::UnloadCache();
  EXPECT_FALSE(IsOpen("ui/need"));
  AssetsManager::UnloadByPath("UI/a");
  EXPECT_FALSE(IsOpen("ui/a"));
}

TEST_F(LoadedContentTest, CopiesCarryTheNameOfTheirTemplate) {
  World world({.data = content.Data()});
  EXPECT_EQ(AssetsManager::LoadAndInstantiate("ui/needy", AssetsType::UIPrefab)->Name(), "Needy");
  EXPECT_EQ(AssetsManager::LoadAndInstantiate("plain", AssetsType::UIPrefab)->Name(), "Plain");
  EXPECT_FALSE(AssetsManager::LoadAndInstantiate("ui/none", AssetsType::UIPrefab));
  EXPECT_EQ(UtilLog::Logs().back().myValue, "Can not initialize a GameObject.ui/none");
}

TEST_F(LoadedContentTest, ClosesTheBundlesOfEarlierScenes) {
  World world({.data = content.Data()});
  auto open = [] {
    std::string names;
    for (const char* each : {"A", "B", "C", "D"}) names += IsOpen(fmt::format("scene/{}", each)) ? each : "";
    return names;
  };
  AssetsManager::LoadScene("A");
  AssetsManager::LoadScene("B", SceneMode::Additive);
  AssetsManager::LoadScene("C");
  world.Step(0.1);
  EXPECT_EQ(engine::Scenes::Active(), "C");
  EXPECT_EQ(open(), "ABC");
  AssetsManager::UnloadScene();
  EXPECT_EQ(open(), "C");

  AssetsManager::LoadScene("D", SceneMode::Additive);
  AssetsManager::UnloadScene();  // no scene was loaded alone since
  EXPECT_EQ(open(), "CD");
  AssetsManager::LoadScene("C");
  AssetsManager::UnloadScene();
  EXPECT_EQ(open(), "C");

  EXPECT_FALSE(AssetsManager::LoadSceneAsync("Nowhere"));
  AssetsManager::UnloadScene();
  EXPECT_EQ(open(), "C");
  world.Step(0.1);
  EXPECT_EQ(engine::Scenes::Active(), "C");

  // One that was loaded again stays, though it also stands among the earlier ones.
  AssetsManager::LoadScene("A", SceneMode::Additive);
  AssetsManager::LoadScene("B");
  AssetsManager::LoadScene("A", SceneMode::Additive);
  AssetsManager::UnloadScene();
  EXPECT_EQ(open(), "AB");
}

TEST(AssetsManagerTest, FindsFontsByName) {
  TestContent content;
  content.Write("assetbundle/ui/font.ab/title.font.json", R"({"file": "NotoSans-Regular.ttf", "size": 30})");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  ASSERT_TRUE(AssetsManager::LoadFont("Title"));
  EXPECT_EQ(AssetsManager::LoadFont("Title")->Size(), 30);
}

TEST(AssetsManagerTest, KeepsAssetsWhereThereIsMemory) {
  World world;
  EXPECT_FALSE(AssetsManager::isMemoryUnloadOnClose());
  EXPECT_EQ(engine::Settings::GetInt("com.dorn.memory.unload"), 2);
  AssetsManager::SetMemoryUnloadOnClose(true);
  EXPECT_TRUE(AssetsManager::isMemoryUnloadOnClose());
  EXPECT_EQ(engine::Settings::GetInt("com.dorn.memory.unload"), 3);
}

}  // namespace
}  // namespace Tolvane
