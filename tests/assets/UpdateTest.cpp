#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "app/Game.h"
#include "assets/AssetsBundle.h"
#include "assets/AssetsBundleConfig.h"
#include "assets/AssetsManager.h"
#include "assets/VersionComparator4Login.h"
#include "assets/servers/NetMsgRouter.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvItem.h"
#include "engine/app/World.h"
#include "engine/codec/Codec.h"
#include "engine/files/Files.h"
#include "engine/files/Options.h"
#include "engine/native/Native.h"
#include "engine/scene/Scenes.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/login/UILoadingAssetBundle.h"
#include "support/FullDisk.h"
#include "support/LocalServer.h"
#include "support/TestContent.h"
#include "support/TestLog.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane {
namespace {

namespace fs = std::filesystem;
using engine::Files;
using engine::Scenes;
using testing::HasSubstr;

// Files of the shipped content, as a program of a version has them, or as a server offers them.
using Bundles = std::map<std::string, std::string>;  // "/config/x.ab" and its bytes

std::string IndexOf(const Bundles& bundles) {
  std::string index;
  for (const auto& [path, bytes] : bundles)
    index += fmt::format("{}={}:{}\n", engine::Md5Hex(bytes), path, bytes.size());
  return index;
}

const char kMapping[] = "<mapping><item name='all'><versions><version code='1'/></versions></item></mapping>";

// The sample content in a program that looks for updates.
class UpdateTest : public testing::Test {
 protected:
  UpdateTest() {
    RegisterTypes(engine::TypeRegistry::Instance());
    fs::copy(SampleContent(), app_.Shipped(), fs::copy_options::recursive);
    engine::TestContent channels;
    channels.Write("assetbundle/Config/xmlConf/accConf.xml",
                   "<channels><channel id='android_en:62' name='en' url='" + server_.Url("/net") +
                       "'/><channel id='android_taptap:25' name='en' url='" + server_.Url("/net") + "'/></channels>");
    EXPECT_EQ(channels.Pack(), "");
    std::string bundle = "assetbundle/config/xmlconf/accconf.ab";
    fs::copy_file(channels.Shipped(bundle), app_.Shipped(bundle), fs::copy_options::overwrite_existing);
    for (const std::string& path : Files::List(app_.Shipped("assetbundle"), "", true))
      shipped_["/" + path] = Files::Read(app_.Shipped("assetbundle/" + path)).value();
    Ship("1.0.0.1");

    std::string content = server_.Url("/cdn"), versions = server_.Url("/versions");
    server_.Answer(
        "/net/en.env",
        {.body = "<environment><tag name='all'><account url='http://a'/><notice url='http://n'/>"
                 "<talking url='http://t'/><cdn url='" +
                 content + "'/><asbd url='" + versions + "'/><apk url='http://packages'/></tag></environment>"});
    server_.Answer("/net/en.mapping", {.body = kMapping});
    server_.Answer("/versions/getapk", {.body = "ErrMsg: none"});
  }

  static std::string SampleContent() {
    engine::World world;
    return Files::ShippedPath();
  }
  void Ship(const std::string& version) {
    std::ofstream(app_.Shipped("m.version")) << version << "\n";
    std::ofstream(app_.Shipped("m.assets_list.txt")) << IndexOf(shipped_);
  }
  void Offer(const std::string& version, const Bundles& bundles) {
    server_.Answer("/versions/getversion", {.body = version + "\r\n"});
    server_.Answer("/cdn/m.assets_list_" + version + ".txt", {.body = IndexOf(bundles)});
    for (const auto& [path, bytes] : bundles) server_.Answer("/cdn/" + engine::Md5Hex(bytes), {.body = bytes});
  }
  // A release in which an item has another kind, there is one more file, and one less.
  Bundles Changed(int kind = 7) const {
    engine::TestContent content;
    content.Write("assetbundle/Config/ClientExel/Item.csv", fmt::format("ID,item_type\n-\n-\n1001,{}\n", kind));
    content.Write("assetbundle/Config/new.txt", "new");
    EXPECT_EQ(content.Pack(), "");
    Bundles bundles = shipped_;
    for (const char* path : {"/config/clientexel/item.ab", "/config/new.ab"})
      bundles[path] = Files::Read(content.Shipped("assetbundle") + path).value();
    bundles.erase("/config/ui/shielding-kr.ab");
    return bundles;
  }

  void Start(const char* channel = "62") {
    world_.reset();
    world_ = std::make_unique<engine::World>(engine::WorldOptions{.data = app_.Data(), .persistent = kept_.Data()});
    log_ = std::make_unique<engine::TestLog>();
    engine::Options::Set("offline.mode", "");
    engine::Options::Set("online", "true");
    engine::Options::Set("channelId", channel);
    Begin(*world_);
  }
  void Stop() {
    log_.reset();
    world_.reset();
  }
  // Until the player is asked something, or the login has come. Answers the question.
  std::string Run(int frames = 2000) {
    while (frames-- > 0 && !Alert() && Scenes::Active() != "LoginFromal") {
      world_->WaitForWork();
      world_->Step(1 / 30.0);
    }
    return Alert() ? Alert()->FindChild("Center/labelInfo")->Get<engine::Label>()->Text() : Scenes::Active();
  }
  static Ref<SceneObject> Alert() {
    auto alert = GUtilUISuper::getUI<UIAlert>();
    return alert ? alert->Owner() : nullptr;
  }
  std::string Answer() {
    GUtilUISuper::getUI<UIAlert>()->btnYes();
    return Run();
  }

  void DownloadFirstFile() {
    GUtilUISuper::getUI<UIAlert>()->btnYes();
    while (!Files::Exists(Sandbox("/config/clientexel/item.ab"))) Run(1);
  }

  static std::string Sandbox(const std::string& file = "") { return Files::PersistentPath() + "/assetbundle" + file; }
  static std::string Read(const std::string& file) { return Files::Read(Sandbox(file)).value_or("none"); }
  // All that the game would read.
  std::string Content(const Bundles& bundles) const {
    std::string different;
    for (const auto& [path, bytes] : bundles) {
      std::string file = Files::Exists(Sandbox(path)) ? Sandbox(path) : app_.Shipped("assetbundle" + path);
      if (Files::Read(file) != bytes) different += path + " ";
    }
    return different;
  }

  engine::LocalServer server_;
  engine::TestContent app_, kept_;
  Bundles shipped_;
  std::unique_ptr<engine::World> world_;
  std::unique_ptr<engine::TestLog> log_;
};

const char kLogin[] = "LoginFromal", kUpdate[] = "The update is", kNetwork[] = "The server cannot be reached.",
           kPackage[] = "new version";

TEST_F(UpdateTest, CurrentContentLeadsToTheLogin) {
  Offer("1.0.0.1", shipped_);
  Start();
  EXPECT_EQ(Run(), kLogin);
  EXPECT_EQ(Read("/m.version"), "1.0.0.1\n");
  EXPECT_EQ(Read("/m.assets_list.txt"), IndexOf(shipped_));
  EXPECT_EQ(AssetsBundle::GetInstance().GetVersion(), "1.0.0.1");

  Offer("1.0.0.2", shipped_);
  Start();
  EXPECT_EQ(Run(), kLogin);
  EXPECT_EQ(AssetsBundle::GetInstance().GetVersion(), "1.0.0.2");
}

TEST_F(UpdateTest, ChangedFilesAreUsedAtOnce) {
  Bundles changed = Changed();
  Offer("1.0.0.2", changed);
  Start();
  EXPECT_THAT(Run(), HasSubstr(kUpdate));
  EXPECT_FALSE(AssetsManager::LoadText("Config/new.txt"));
  EXPECT_EQ(Answer(), kLogin);
  EXPECT_EQ(ManagerCsv::GetInstance().GetItem(1001)->item_type, 7);
  EXPECT_EQ(AssetsManager::LoadText("Config/new.txt"), "new");
  EXPECT_EQ(Read("/m.version"), "1.0.0.2\n");
  EXPECT_EQ(Read("/m.assets_list.txt"), IndexOf(changed));
  EXPECT_EQ(AssetsBundle::GetInstance().GetVersion(), "1.0.0.2");

  size_t asked = server_.Requests().size();
  Start();
  EXPECT_EQ(Run(), kLogin);
  EXPECT_EQ(server_.Requests().size(), asked + 3) << "environment, mapping and version";
  EXPECT_EQ(ManagerCsv::GetInstance().GetItem(1001)->item_type, 7);

  Offer("1.0.0.3", shipped_);
  Start();
  Run();
  EXPECT_EQ(Answer(), kLogin);
  EXPECT_FALSE(AssetsManager::LoadText("Config/new.txt"));
  EXPECT_EQ(Content(shipped_), "");
}

TEST_F(UpdateTest, VersionAndIndexMayBeginWithAByteOrderMark) {
  const Bundles changed = Changed();
  const std::string mark = "\xEF\xBB\xBF";
  Offer("1.0.0.2", changed);
  server_.Answer("/versions/getversion", {.body = mark + "1.0.0.2"});
  server_.Answer("/cdn/m.assets_list_1.0.0.2.txt", {.body = mark + IndexOf(changed)});
  Start();
  EXPECT_THAT(Run(), HasSubstr(kUpdate));
  EXPECT_EQ(Answer(), kLogin);
  EXPECT_EQ(Content(changed), "");
}

TEST_F(UpdateTest, WhatIsNoVersionOrIndexChangesNothing) {
  Bundles present = Changed(6), changed = Changed();
  Offer("1.0.0.2", present);
  Start();
  Run();
  ASSERT_EQ(Answer(), kLogin);

  const std::string version = "/versions/getversion", index = "/cdn/m.assets_list_1.0.0.3.txt";
  const struct {
    std::string path;
    engine::LocalServer::Reply reply;
    std::string box;
  } cases[] = {{version, {.status = 503, .body = "1.0.0.2"}, "The newest version could not be checked."},
               {version, {.body = "<html>"}, "The newest version could not be checked."},
               {version, {.body = "1.0.0.2/../1"}, "The newest version could not be checked."},
               {index, {.status = 404, .body = IndexOf(changed)}, kNetwork},
               {index, {.body = ""}, kNetwork},
               {index, {.body = IndexOf(changed) + "0123=/ui/bag.ab"}, kNetwork},
               {index, {.body = IndexOf(changed) + "0123=/ui/bag.ab:-1"}, kNetwork},
               {index, {.body = IndexOf(changed), .cut = 700}, kNetwork}};
  Start();
  for (const auto& each : cases) {
    Offer("1.0.0.3", changed);
    server_.Answer(each.path, each.reply);
    EXPECT_EQ(Alert() ? Answer() : Run(), each.box) << each.path;
    EXPECT_EQ(Read("/m.version") + Read("/m.assets_list.txt"), "1.0.0.2\n" + IndexOf(present));
    EXPECT_EQ(Content(present), "");
  }
  Offer("1.0.0.3", changed);
  EXPECT_THAT(Answer(), HasSubstr(kUpdate));
  EXPECT_EQ(Answer(), kLogin);
}

TEST_F(UpdateTest, TheServersAreSoughtUntilTheyAreFound) {
  Offer("1.0.0.1", shipped_);
  server_.Answer("/net/en.mapping", {.status = 502});
  Start();
  EXPECT_EQ(Run(), kNetwork);
  server_.Answer("/net/en.mapping", {.body = ""});
  EXPECT_EQ(Answer(), kNetwork);
  EXPECT_FALSE(Files::Exists(Sandbox()));
  server_.Answer("/net/en.mapping", {.body = kMapping});
  EXPECT_EQ(Answer(), kLogin);
}

TEST_F(UpdateTest, TheVersionsDecideWhatIsOffered) {
  Ship("1.2.3.9");
  Bundles changed = Changed();
  const struct {
    const char *remote, *screen;
    bool accepted;
  } cases[] = {{"1.2.3.9", kLogin, true},
               {"1.2.3.3", kLogin, true},
               {"1.2.2.99", kLogin, true},
               {"1.2.3.10", kUpdate, true},
               {"1.10.0.0", kPackage, false}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.remote);
    Offer(each.remote, changed);
    Start();
    EXPECT_THAT(Run(), HasSubstr(each.screen));
    EXPECT_EQ(AssetsBundleConfig::Instance().finalMainVer, each.accepted ? "1.2.3" : "");
    EXPECT_EQ(AssetsBundle::GetInstance().GetAPKDownloadURL(), each.accepted ? "" : "http://packages");
  }
  EXPECT_THAT(*Files::Read(Files::PersistentPath() + "/assetsbundle_update.log"),
              HasSubstr("]check should update is True local: 1.2.3.9 remote: 1.2.3.10\n"));
}

TEST_F(UpdateTest, TheScreenShowsHowMuchHasCome) {
  Bundles changed = shipped_;
  changed["/a.ab"] = std::string(3 << 10, 'a');
  changed["/b.ab"] = std::string(1 << 10, 'b');
  Offer("1.0.0.2", changed);
  server_.Answer("/cdn/" + engine::Md5Hex(changed["/b.ab"]), {.body = "", .cut = 0});
  Start();
  EXPECT_THAT(Run(), HasSubstr("4KB"));
  EXPECT_EQ(AssetsBundle::GetInstance().LoadState(), VersionUpdateInfo::STATE_CONNECTING);
  GUtilUISuper::getUI<UIAlert>()->btnYes();
  Run(20);
  auto screen = engine::FindFirst<UILoadingAssetBundle>();
  EXPECT_EQ(AssetsBundle::GetInstance().LoadState(), VersionUpdateInfo::STATE_DOWNLOADING);
  EXPECT_THAT(screen->_labelState->Text(), testing::ContainsRegex("3KB.*4KB"));
  EXPECT_FLOAT_EQ(screen->_scroll->FillAmount(), 0.75f);
}

TEST_F(UpdateTest, AFileThatComesDamagedOrCannotBeKeptIsFetchedAgain) {
  Bundles changed = Changed();
  Offer("1.0.0.2", changed);
  std::string file = "/cdn/" + engine::Md5Hex(changed["/config/new.ab"]);
  Start();
  Run();

  server_.Answer(file, {.body = "half a bundle"});
  EXPECT_EQ(Answer(), kNetwork);
  EXPECT_FALSE(Files::Exists(Sandbox("/config/new.ab")));
  EXPECT_THAT(Read("/m.version"), testing::StartsWith("1.0.0.1\n"));

  Offer("1.0.0.2", changed);
  Files::MakeFolder(Sandbox("/config/new.ab/in the way"));
  EXPECT_EQ(Answer(), kNetwork);
  Files::Delete(Sandbox("/config/new.ab"));
  EXPECT_EQ(Answer(), kLogin);
  EXPECT_EQ(Content(changed), "");
}

TEST_F(UpdateTest, AFullDiskKeepsNobodyFromCurrentContent) {
  Offer("1.0.0.1", shipped_);
  Start();
  FullDisk full;
  EXPECT_EQ(Run(), kLogin);
  EXPECT_EQ(AssetsBundle::GetInstance().GetVersion(), "1.0.0.1");
}

TEST_F(UpdateTest, AFullDiskHoldsTheUpdateUpUntilThereIsRoom) {
  Bundles changed = Changed();
  Offer("1.0.0.2", changed);
  Start();
  {
    FullDisk full;
    EXPECT_EQ(Run(), kNetwork);
  }
  EXPECT_THAT(Answer(), HasSubstr(kUpdate));
  {
    FullDisk full;
    EXPECT_EQ(Answer(), kNetwork);
  }
  EXPECT_EQ(Answer(), kLogin);
  EXPECT_EQ(Content(changed), "");
}

TEST_F(UpdateTest, AFailingDownloadIsTriedFourTimesASecondApart) {
  Bundles changed = Changed();
  Offer("1.0.0.2", changed);
  std::string file = "/cdn/" + engine::Md5Hex(changed["/config/new.ab"]);
  Start();
  Run();
  server_.Answer(file, {.body = "", .cut = 0});
  size_t asked = server_.Requests().size();
  double begun = engine::Time::Now();
  EXPECT_EQ(Answer(), kNetwork);
  EXPECT_EQ(server_.Requests().size(), asked + 5) << "the first file, and this one";
  EXPECT_NEAR(engine::Time::Now() - begun, 3, 0.5);
  Offer("1.0.0.2", changed);
  EXPECT_EQ(Answer(), kLogin);
}

TEST_F(UpdateTest, AReplyLongerThanTheIndexSaysFailsLikeABrokenOne) {
  Bundles changed = Changed();
  Offer("1.0.0.2", changed);
  Start();
  Run();
  server_.Answer("/cdn/" + engine::Md5Hex(changed["/config/new.ab"]), {.body = std::string(100'000, 'x')});
  size_t asked = server_.Requests().size();
  EXPECT_EQ(Answer(), kNetwork);
  EXPECT_EQ(server_.Requests().size(), asked + 5) << "the first file, and four tries of this one";
}

TEST_F(UpdateTest, AFinishedUpdateRemovesWhatKilledOnesLeft) {
  Offer("1.0.0.2", Changed());
  Start();
  Run();
  for (const char* file : {"/config/.new-a1B2c3", "/config/forgotten.ab"}) Files::Write(Sandbox(file), "half");
  EXPECT_EQ(Answer(), kLogin);
  EXPECT_THAT(Files::List(Sandbox("/config")), testing::ElementsAre("new.ab"));
}

TEST_F(UpdateTest, RepairingNeedsNoConfiguration) {
  engine::World world({.persistent = kept_.Data()});
  Files::Write(Sandbox("/config/new.ab"), "damaged");
  AssetsBundle::GetInstance().Repair();
  EXPECT_FALSE(Files::Exists(Sandbox()));
}

// Each time the program is killed at another moment of the first update.
TEST_F(UpdateTest, TheNextStartBringsAnUpdateToItsEnd) {
  Bundles first = Changed(7), second = Changed(8), taken = shipped_;
  const struct {
    const char* moment;
    std::string version;
    const Bundles& offered;
  } cases[] = {{"asked", "1.0.0.3", first},        {"asked", "1.0.0.3", taken},       {"downloading", "1.0.0.2", first},
               {"downloading", "1.0.0.3", second}, {"downloading", "1.0.0.3", taken}, {"no version", "1.0.0.2", first},
               {"no version", "1.0.0.3", second}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.moment + (" " + each.version));
    Offer("1.0.0.2", first);
    Start();
    Files::Delete(Sandbox());
    EXPECT_THAT(Run(), HasSubstr(kUpdate));
    if (each.moment != std::string("asked")) {
      DownloadFirstFile();
    }
    if (each.moment == std::string("no version")) {
      Run();
      Files::Write(Sandbox("/m.version"), "1.0.0.1");
    }
    Offer(each.version, each.offered);
    Start();
    if (Run() != kLogin) Answer();
    EXPECT_EQ(Scenes::Active(), kLogin);
    EXPECT_EQ(Content(each.offered), "");
    EXPECT_EQ(Read("/m.version"), each.version + "\n");
    EXPECT_EQ(Read("/m.assets_list.txt"), IndexOf(each.offered));
  }
}

TEST_F(UpdateTest, TheShippedContentReplacesAnUpdateThatCannotBeFinished) {
  const Bundles changed = Changed();
  for (const char* newest : {"0.9.0.0", "1.0.0.0", "1.0.0.1"}) {
    SCOPED_TRACE(newest);
    Offer("1.0.0.2", changed);
    Start();
    Run();
    DownloadFirstFile();
    server_.Answer("/versions/getversion", {.body = newest});  // and there is no index of it
    Start();
    EXPECT_EQ(Run(), kLogin);
    EXPECT_EQ(Content(shipped_), "");
    EXPECT_EQ(Read("/m.version"), "1.0.0.1\n");
    EXPECT_EQ(AssetsBundle::GetInstance().GetVersion(), "1.0.0.1");
    EXPECT_FALSE(ManagerCsv::GetInstance().GetItem(1001));
  }
}

TEST_F(UpdateTest, AReleaseMayBeTakenBackWhilePlayersUpdate) {
  Bundles first = Changed(7), second = Changed(8);
  Offer("1.0.0.2", first);
  Start();
  Run();
  Answer();
  Offer("1.0.0.3", second);
  Start();
  EXPECT_THAT(Run(), HasSubstr(kUpdate));
  Offer("1.0.0.2", first);
  Start();
  EXPECT_THAT(Run(), HasSubstr(kUpdate));
  EXPECT_EQ(Answer(), kLogin);
  EXPECT_EQ(Content(first), "");
  EXPECT_EQ(Read("/m.version"), "1.0.0.2\n");
}

TEST_F(UpdateTest, ANewerPackageDropsTheSandbox) {
  Offer("1.0.0.2", Changed());
  Start();
  Run();
  Answer();
  EXPECT_TRUE(Files::Exists(Sandbox("/config/new.ab")));
  Stop();
  Ship("1.0.1.0");
  Offer("1.0.1.0", shipped_);
  Start();
  EXPECT_EQ(Run(), kLogin);
  EXPECT_FALSE(Files::Exists(Sandbox("/config/new.ab")));
  EXPECT_EQ(Read("/m.version"), "1.0.1.0\n");
  EXPECT_FALSE(ManagerCsv::GetInstance().GetItem(1001));
}

TEST_F(UpdateTest, AVersionWithoutServersGivesWayToTheShippedOne) {
  Offer("1.0.0.2", Changed());
  Start();
  Run();
  ASSERT_EQ(Answer(), kLogin);
  Files::Write(Sandbox("/m.version"), "7.0.0.2");

  server_.Answer("/net/en.mapping", {.body = "<mapping/>"});
  Start();
  EXPECT_EQ(Run(), kNetwork);
  EXPECT_TRUE(Files::Exists(Sandbox("/config/new.ab"))) << "the shipped version has no servers either";

  server_.Answer("/net/en.mapping", {.body = kMapping});
  EXPECT_THAT(Answer(), HasSubstr(kUpdate));
  EXPECT_EQ(Content(shipped_), "");
  EXPECT_FALSE(ManagerCsv::GetInstance().GetItem(1001));
  EXPECT_EQ(Answer(), kLogin);
  EXPECT_EQ(Read("/m.version"), "1.0.0.2\n");
}

TEST_F(UpdateTest, ASandboxStaysOnlyWhileItIsKnownToBeNewer) {
  const struct {
    const char *sandbox, *shipped;
    bool stays;
  } cases[] = {{"1.2.3.9", "1.2.3.5", true}, {"1.2.3.9", "1.2.3.10", false}, {"1.2.3.9", "1.2.4.0", false},
               {"1.2.4.0", "1.2.3.9", true}, {"", "1.2.3.5", false},         {"1.9", "1.2.3.5", false},
               {"999", "1.2.3.5", false}};
  for (const auto& each : cases) {
    SCOPED_TRACE(fmt::format("{} {}", each.sandbox, each.shipped));
    Ship(each.shipped);
    Offer(each.shipped, shipped_);
    Start();
    for (const char* file : {"/m.assets_list.txt", "/downloaded.ab"}) Files::Write(Sandbox(file), "");
    Files::Write(Sandbox("/m.version"), each.sandbox);
    Start();
    EXPECT_EQ(Run(), kLogin);
    EXPECT_EQ(Files::Exists(Sandbox("/downloaded.ab")), each.stays);
    EXPECT_EQ(AssetsBundle::GetInstance().GetVersion(), each.stays ? each.sandbox : each.shipped);
  }
}

TEST_F(UpdateTest, ANewerVersionOfThePackageIsOnlyShown) {
  Offer("1.1.0.0", Changed());
  Start("25");
  EXPECT_EQ(Run(), "请先安装新版本。");
  int shown = 0;
  engine::Native::Handle("com.brevandor.zr.android.AndroidDirectCall.CheckTapTap",
                         [&](const auto&) { return ++shown; });
  GUtilUISuper::getUI<UIAlert>()->btnYes();
  Run(30);
  EXPECT_EQ(shown, 1);
  EXPECT_EQ(VersionUpdateInfo::GetInstance().apkUrl, "http://packages");
  EXPECT_EQ(Scenes::Active(), "LoadingAssetBundle");
  EXPECT_TRUE(Alert()) << "he may come back without it";

  Start();
  engine::Native::Handle("com.excelliance.open.GlobalSettings.USE_LEBIAN", [](const auto&) { return true; });
  EXPECT_EQ(Run(), kLogin) << "somebody else replaces the package";
}

TEST_F(UpdateTest, TheVersionIsThatOfTheIndex) {
  Bundles changed = Changed();
  Offer("1.0.0.2", changed);
  server_.Answer("/cdn/m.assets_list_1.0.0.2.txt",
                 {.body = IndexOf(changed), .meanwhile = [&] { Offer("1.0.0.3", changed); }});
  Start();
  EXPECT_THAT(Run(), HasSubstr(kUpdate));
  EXPECT_EQ(Answer(), kLogin);
  EXPECT_EQ(Read("/m.version"), "1.0.0.2\n");
}

TEST_F(UpdateTest, TheScreenAsksSixTimesForAVersion) {
  Bundles changed = Changed();
  Offer("1.0.0.2", changed);
  server_.Answer("/cdn/m.assets_list_1.0.0.2.txt", {.body = IndexOf(changed), .meanwhile = [&] {
                                                      server_.Answer("/versions/getversion", {.status = 500});
                                                    }});
  Start();
  EXPECT_EQ(Run(), kNetwork);
  EXPECT_EQ(server_.Requests().size(), 4u + 6);
  Offer("1.0.0.2", changed);
  EXPECT_THAT(Answer(), HasSubstr(kUpdate));
}

TEST_F(UpdateTest, AFileOutsideTheContentIsLeftOut) {
  Bundles changed = Changed();
  changed["/../evil"] = changed["/config/../../evil"] = "evil";
  Offer("1.0.0.2", changed);
  Start();
  Run();
  EXPECT_EQ(Answer(), kLogin);
  EXPECT_FALSE(Files::Exists(Files::PersistentPath() + "/evil"));
  EXPECT_EQ(log_->Count("/../evil"), 1) << log_->All();
}

TEST_F(UpdateTest, SizesOfAnyLengthAddUp) {
  std::string index;
  for (int i = 0; i < 2000; ++i) index += fmt::format("{:032x}=/{}.ab:{}\n", i, i, std::numeric_limits<int64_t>::max());
  Offer("1.0.0.2", shipped_);
  server_.Answer("/cdn/m.assets_list_1.0.0.2.txt", {.body = index});
  Start();
  EXPECT_THAT(Run(), HasSubstr(kUpdate));
  EXPECT_EQ(AssetsBundle::GetInstance().loadSize(), std::numeric_limits<int64_t>::max());
}

TEST_F(UpdateTest, RepairingBeginsWithWhatWasShipped) {
  Offer("1.0.0.2", Changed());
  Start();
  Run();
  Answer();
  AssetsBundle::GetInstance().Repair();
  EXPECT_FALSE(Files::Exists(Sandbox()));
  Start();
  EXPECT_THAT(Run(), HasSubstr(kUpdate));
}

TEST_F(UpdateTest, TheLoginLooksForANewerVersion) {
  Offer("1.0.0.9", shipped_);
  Ship("1.0.0.9");
  Start();
  Run();
  const struct {
    engine::LocalServer::Reply reply;
    std::string answer;
  } cases[] = {{{.body = "1.0.0.9"}, "0"},  {{.body = " 1.0.0.10\n"}, "1"}, {{.body = "1.0.0.8"}, "0"},
               {{.body = "0.9.9.99"}, "0"}, {{.body = "1.0.1.0"}, "1"},     {{.body = "1.0.1"}, "error"},
               {{.status = 500}, "error"},  {{.silent = true}, "late"}};
  for (const auto& each : cases) {
    server_.Answer("/versions/getversion", each.reply);
    std::string answer;
    auto check = std::make_shared<VersionComparator4Login>();
    check->OnVersionComplete = [&](int status) { answer += std::to_string(status); };
    check->OnVersionError = [&] { answer += "error"; };
    check->OnCheckVersionTimeOut = [&] { answer += "late"; };
    check->CheckVersion();
    for (int i = 0; i < 60 && answer.empty(); ++i) {
      if (!each.reply.silent) world_->WaitForWork();
      world_->Step(1);
    }
    EXPECT_EQ(answer, each.answer) << each.reply.body.value_or("");
  }
}

TEST(UpdateSizeTest, CountsWholeKilobytes) {
  engine::World world;
  auto& info = VersionUpdateInfo::GetInstance();
  for (auto [kilobytes, text] : {std::pair(1, "1KB"), {1023, "1023KB"}, {1024, "1M"}, {3000, "2M"}}) {
    info.allKB = kilobytes;
    EXPECT_EQ(AssetsBundle::GetInstance().LoadSizeText(), text);
  }
}

}  // namespace
}  // namespace Tolvane
