#include <gmock/gmock.h>

#include "assets/servers/NetEnvLocal.h"
#include "assets/servers/NetEnvRemote.h"
#include "assets/servers/NetMsgRouter.h"
#include "engine/app/World.h"
#include "engine/files/Files.h"
#include "engine/files/Options.h"
#include "support/LocalServer.h"
#include "support/TestContent.h"

namespace Tolvane {
namespace {

std::string Set(const std::string& name, const std::string& extra = "") {
  return "<tag name='" + name + "'><account url='http://account." + name + "'/><notice url='http://notice." + name +
         "'/><talking url='http://talking'/><cdn url='http://cdn'/><asbd url='http://version'/>" + extra + "</tag>";
}

class NetEnvTest : public testing::Test {
 protected:
  NetEnvTest() {
    content.Write("assetbundle/Config/xmlConf/accConf.xml",
                  "<channels><!-- <channel id='android_en:1' name='old'/> -->"
                  "<channel id='android_en:62' name='en' url='" +
                      server.Url("/net") +
                      "'/>"
                      "<channel id='android_en:1' name='incomplete' url=''/>"
                      "<channel id='android_en:2' name='broken'/>"
                      "<channel id='android_en:3' name='missing'/></channels>");
    content.Write("assetbundle/Config/xmlConf/netrouter.xml",
                  "<r><category domain='notice'/><category domain='acc'/><category domain='game'/></r>");
    content.Write("files/Config/xmlConf/net/en.env",
                  "<env>" + Set("first", "<apk url='http://apk'/>") + Set("second") + "</env>");
    content.Write("files/Config/xmlConf/net/incomplete.env", "<env><tag name='a'><account url='b'/></tag></env>");
    content.Write("files/Config/xmlConf/net/broken.env", "<env>");
    content.Write("files/m.version", " 2.1.5 \n");
    EXPECT_EQ(content.Pack(), "");
    world = std::make_unique<engine::World>(engine::WorldOptions{.data = content.Data()});
    engine::Options::Set("online", "true");
  }

  engine::LocalServer server;
  engine::TestContent content;
  std::unique_ptr<engine::World> world;
};

TEST_F(NetEnvTest, TakesTheFirstSetThatShips) {
  NetEnvLocal env;
  env.Init("android_en:62");
  ASSERT_TRUE(env.GetDomain());
  env.GetDomain()->Game = "10.0.0.1:80";
  EXPECT_EQ(env.GetDomain()->ToString(),
            "first\nAccount:http://account.first\nTalking:http://talking\nNotice:http://notice.first\n"
            "CDN:http://cdn\nVersion:http://version\nApkUrl:http://apk\n");

  for (const char* channel : {"android_en:1", "android_en:2", "android_en:3", "android_en:4", "\"] | //channel[\""}) {
    EXPECT_THROW(env.Init(channel), std::runtime_error) << channel;
    EXPECT_FALSE(env.GetDomain());
  }
  env.InitByTool("<env/>");
  EXPECT_FALSE(env.GetDomain());
}

TEST_F(NetEnvTest, TheVersionPicksTheSet) {
  const std::string mapping =
      "<mapping><item name='second'><versions><version code=' 2.1 '/></versions></item>"
      "<item name='own'><versions><version code='2.1.5'/><version code='3'/></versions></item>"
      "<item name='Second'><versions><version code='4'/></versions></item>" +
      Set("own") + Set("second") + "</mapping>";
  NetEnvRemote env;
  auto domains = env.ParseEnv("<env>" + Set("first") + Set("second", "<apk url='here'/>") + "</env>");
  for (auto& own : env.ParseEnv(mapping)) domains.push_back(own);
  const std::pair<const char*, const char*> cases[] = {{"2.1.5", "second"}, {"2.10", "second"}, {" 3.0 ", "own"},
                                                       {"4", ""},           {"1.2.1", ""},      {"", ""}};
  for (auto [version, name] : cases) {
    auto domain = env.ParseMapping(version, mapping, domains);
    EXPECT_EQ(domain ? domain->name : "", name) << version;
    EXPECT_EQ(domain ? domain->ApkUrl : "", name == std::string("second") ? "here" : "");
  }
  EXPECT_EQ(env.ParseMapping(
                   "9", "<mapping><item name='first'><versions><version code=''/></versions></item></mapping>", domains)
                ->name,
            "first");
}

TEST_F(NetEnvTest, TheDownloadedVersionCountsMoreThanTheShippedOne) {
  EXPECT_EQ(NetEnvRemote::GetLocalVersion(), "2.1.5");
  engine::Files::Write(engine::Files::PersistentPath() + "/assetbundle/m.version", " 2.2.0 \r\n2.3\n");
  EXPECT_EQ(NetEnvRemote::GetLocalVersion(), "2.2.0");
}

TEST_F(NetEnvTest, FinishesOnceWithACode) {
  const std::string sets = "<env>" + Set("first") + "</env>";
  const std::string mapping = "<mapping><item name='first'><versions><version code='2'/></versions></item></mapping>";
  const struct {
    const char* channel;
    engine::LocalServer::Reply env, mapping;
    int code;
  } cases[] = {
      {"android_en:4", {}, {}, 3},
      {"android_en:1", {}, {}, 3},
      {"android_en:62", {.status = 500, .body = sets}, {}, 2},
      {"android_en:62", {.body = ""}, {}, 4},
      {"android_en:62", {.body = "<html><p>Welcome"}, {}, 2},
      {"android_en:62", {.body = sets, .cut = 20}, {}, 2},
      {"android_en:62", {.body = sets}, {.body = ""}, 4},
      {"android_en:62", {.body = sets}, {.body = "<mapping/>"}, 2},
      {"android_en:62", {.body = sets}, {.body = "<mapping><tag name='first'/></mapping>"}, 2},
      {"android_en:62", {.body = sets}, {.body = mapping}, 0},
  };
  auto env = std::make_shared<NetEnvRemote>();
  std::vector<int> codes;
  env->OnFinish += [&](int code) { codes.push_back(code); };
  for (const auto& each : cases) {
    server.Answer("/net/en.env", each.env);
    server.Answer("/net/en.mapping", each.mapping);
    codes.clear();
    env->Init(each.channel);
    for (int frame = 0; frame < 3; ++frame) {
      world->WaitForWork();
      world->Step(0);
    }
    EXPECT_THAT(codes, testing::ElementsAre(each.code)) << &each - cases;
  }
  EXPECT_EQ(NetMsgRouter::Instance().domainConfObj, env->GetDomain());

  engine::Options::Set("online", "false");
  env->Init("android_en:62");
  EXPECT_EQ(codes.back(), 1);
}

}  // namespace
}  // namespace Tolvane
