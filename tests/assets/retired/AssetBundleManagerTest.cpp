#include "assets/retired/AssetBundleManager.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <nlohmann/json.hpp>

#include "assets/retired/CryptoMemoryStream.h"
#include "assets/retired/DataManager.h"
#include "core/retired/CipherProvider.h"
#include "engine/app/World.h"
#include "engine/content/Bundle.h"
#include "engine/files/Files.h"
#include "support/TestContent.h"

namespace Tolvane {
namespace {

using engine::Files;
using testing::ElementsAre;
using Priority = AssetBundleManager::ePriority;
using Sum = daFile::SHA1SUM;

TEST(DaFileTest, TellsWhichFilesAreMissingOrDamaged) {
  engine::World world;
  std::string bundles = Files::PersistentPath() + "/Bundle/", right = CipherProvider::SHA1Data("right");
  for (const char* name : {"ui/whole.zwb", "ui/damaged.zwb"})
    Files::Write(bundles + name, name[3] == 'w' ? "right" : "x");
  auto list = nlohmann::ordered_json::parse(R"({"files": {"ui": {}, "map": {"old.zwb": "0"}}})");
  for (const char* name : {"whole.zwb", "damaged.zwb", "missing.zwb"}) list["files"]["ui"][name] = right;

  daFile files;
  EXPECT_TRUE(files.isLocalHashExpired("ui/whole.zwb"));
  EXPECT_EQ(files.checkSHA1("ui", "whole.zwb", right), Sum::SUM_ERROR);
  ASSERT_TRUE(files.processServerBundleFileList(list, "v1"));
  EXPECT_FALSE(files.checkServerHash("v1"));
  EXPECT_THAT(files.getNonExistFileList(nullptr, {"map"}), ElementsAre("ui/damaged.zwb", "ui/missing.zwb"));
  EXPECT_EQ(files.checkSHA1("ui", "damaged.zwb", right), Sum::SUM_OK);
  EXPECT_EQ(files.checkSHA1("ui", "damaged.zwb", "0"), Sum::SUM_ERROR);
  EXPECT_EQ(files.checkSHA1("ui", "new.zwb", "0"), Sum::NOT_INLIST);
  EXPECT_TRUE(files.isServerFileExists("ui", "whole"));

  EXPECT_TRUE(files.isLocalHashExpired("ui/whole.zwb"));
  EXPECT_FALSE(files.isFileHashValid("ui/whole.zwb", "wrong"));
  EXPECT_TRUE(files.isFileHashValid("ui/whole.zwb", "right"));
  EXPECT_FALSE(files.isLocalHashExpired("ui/whole.zwb"));

  files.updateHashData();
  daFile again;
  again.updateDataFilePath();
  ASSERT_TRUE(again.processServerBundleFileList(list, "v1"));
  EXPECT_FALSE(again.isLocalHashExpired("ui/whole.zwb"));
  for (const char* broken : {R"({})", R"({"files": {"ui": 1}})", R"({"files": {"..": {"x": "0"}}})"}) {
    EXPECT_FALSE(again.processServerBundleFileList(nlohmann::ordered_json::parse(broken), "v2")) << broken;
  }
  EXPECT_FALSE(again.checkServerHash("v1"));
  EXPECT_EQ(again.serverBundleFiles(), 4);
  std::filesystem::remove(Files::PersistentPath() + "files.data");
}

TEST(AssetBundleManagerTest, ServesUrgentRequestsFirst) {
  engine::World world;
  Ref<AssetBundleManager> manager = AssetBundleManager::GetInstance();
  for (auto [name, priority] : {std::pair("a", Priority::Low),
                                {"b", Priority::Low},
                                {"c", Priority::Low},
                                {"low", Priority::Low},
                                {"normal", Priority::Normal},
                                {"high", Priority::High},
                                {"second", Priority::High}}) {
    manager->Enqueue({.fileName = name, .priority = priority, .reqDownloadOnly = true});
  }
  manager->Enqueue({.fileName = "a", .reqDownloadOnly = true});
  EXPECT_EQ(manager->GetLoadRequestNum(), 7);
  std::string order;
  for (auto& unit : manager->loadUnit) {
    manager->ExecLoadUnit(unit);
    if (unit.loadInfo) order += unit.loadInfo->fileName + " ";
  }
  EXPECT_EQ(order, "high second normal ") << "low ones leave two units free";

  manager->CancelRequestAll();
  EXPECT_FALSE(manager->Dequeue());
  manager->retryQueue = {{.fileName = "held"}};
  manager->errorName = "held";
  EXPECT_EQ(manager->GetLoadRequestNum(), 5);
  manager->checkErrorRetry(true, {.fileName = "this", .onDownload = true});
  ASSERT_EQ(manager->loadQueue.size(), 2u);
  EXPECT_FALSE(manager->loadQueue[1].onDownload);
}

TEST(AssetBundleManagerTest, LoadsWhatTheServersListConfirms) {
  engine::TestContent content;
  content.Write("assetbundle/bag.template.json", R"({"name": "Bag"})");
  ASSERT_EQ(content.Pack(), "");
  std::string bundle = *Files::Read(content.Shipped("assetbundle/bag.ab"));

  engine::World world;
  Files::Write(Files::PersistentPath() + "/Bundle/ui/bag.zwb", bundle);
  Files::Write(Files::PersistentPath() + "/Bundle/ui/bad.zwb", "x");
  nlohmann::ordered_json list;
  for (const char* name : {"bag.zwb", "bad.zwb"}) list["files"]["/ui"][name] = CipherProvider::SHA1Data(bundle);
  ASSERT_TRUE(DataManager::File().processServerBundleFileList(list, "v1"));
  for (const char* name : {"bag.zwb", "bad.zwb"})
    DataManager::File().checkSHA1("/ui", name, CipherProvider::SHA1Data(bundle));

  Ref<AssetBundleManager> manager = AssetBundleManager::GetInstance();
  for (const char* name : {"bag", "bad"}) manager->Enqueue({.filePath = "/Bundle/ui", .fileName = name});
  auto &bag = manager->loadUnit[0], &bad = manager->loadUnit[1];
  manager->ExecLoadUnit(bag);
  manager->ExecLoadUnit(bad);
  world.Steps(2);
  ASSERT_TRUE(bag.loader.GetAssetBundle());
  EXPECT_TRUE(bag.loader.GetAssetBundle()->Load<SceneObject>("bag.template.json"));
  EXPECT_TRUE(bag.loader.isDone() && !bag.loader.onLoad);
  EXPECT_TRUE(bad.loadInfo->onDownload);

  CryptoMemoryStream::Key key;
  std::string secret = CryptoMemoryStream::Encrypt("text", key);
  EXPECT_EQ(CryptoMemoryStream::Decrypt(secret, key), "text");
}

}  // namespace
}  // namespace Tolvane
