#include "assets/servers/NetMsgRouter.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "assets/AssetsBundle.h"
#include "assets/GLoader.h"
#include "assets/servers/InterfaceCollection.h"
#include "assets/servers/NetEnvLocal.h"
#include "config/ManagerCsv.h"
#include "core/EnumName.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "support/TestContent.h"

namespace Tolvane {
namespace {

constexpr const char* kFile = "assetbundle/Config/xmlConf/netrouter.xml";
constexpr const char* kBundle = "assetbundle/config/xmlconf/netrouter.ab";
constexpr const char* kRoutes =
    "<router><category domain='acc'><route code='10001' url='login'/></category>"
    "<category domain='notice'><r code='100' url='notice/list'/><r code='20002' url='wrong'/></category>"
    "<category domain='game'><!-- the rest --><a code='20002' url='role/info'/><b code='30001' "
    "url='servant/list'/></category></router>";

struct Routes : engine::TestContent {
  explicit Routes(const std::string& text) {
    Write(kFile, text);
    Write("files/m.assets_list.txt", "one");
    EXPECT_EQ(Pack(), "");
  }
};

std::shared_ptr<Domain> Addresses() {
  auto domain = std::make_shared<Domain>();
  domain->name = "test";
  domain->Notice = "http://notice";
  domain->Account = "https://account:8443";
  domain->Version = "http://version";
  domain->CDN = "http://cdn";
  return domain;
}

TEST(NetMsgRouterTest, ACodeGivesAddressAndKind) {
  Routes content(kRoutes);
  engine::World world({.data = content.Data()});
  EXPECT_THROW(NetMsgRouter::Instance(), std::logic_error);
  EXPECT_THROW(NetMsgRouter::ReCreate(nullptr), std::logic_error);
  auto domain = Addresses();
  NetMsgRouter::Create(domain);
  EXPECT_THROW(NetMsgRouter::Create(domain), std::logic_error);

  NetMsgRouter& router = NetMsgRouter::Instance();
  EXPECT_EQ(router.GetURL(30001), "");  // no zone yet
  domain->Game = "https.example.org:9000";
  const struct {
    int code, type;
    const char* url;
  } cases[] = {
      {10001, NetMsgRouter::TYPE_ACCOUNT, "https://account:8443/account/login"},
      {100, NetMsgRouter::TYPE_NOTICE, "http://notice/notice/list"},
      {20002, NetMsgRouter::TYPE_NOTICE, "https.example.org:9000/role/info"},
      {30001, NetMsgRouter::TYPE_GAME, "https.example.org:9000/servant/list"},
      {5, -1, ""},
  };
  for (const auto& each : cases) {
    EXPECT_EQ(router.GetType(each.code), each.type);
    EXPECT_EQ(router.GetURL(each.code), each.url);
  }
  EXPECT_EQ(UtilLog::Logs().back().myValue, "has no such code: 5");
  EXPECT_EQ(router.GetDomain(NetMsgRouter::TYPE_CDN), "http://cdn");
  EXPECT_EQ(router.GetDomain(6), "");
  EXPECT_EQ(UtilLog::Logs().back().myValue, "GetDomain  error:test server type: 6");

  struct Zone : ICurrentIP {
    std::string GetIP() const override { return "10.1.1.1:80"; }
  };
  InterfaceCollection::Instance().AddInterface(NetMsgRouter::INTERFACE_ZONE, std::make_shared<Zone>());
  EXPECT_EQ(router.GetURL(30001), "10.1.1.1:80/servant/list");
}

TEST(NetMsgRouterTest, ABrokenFileMakesNoRouter) {
  for (const char* text :
       {"<router/>", "<r><category domain='notice'/><category domain='acc'/></r>",
        "<r><category domain='notice'><a code='x' url='y'/></category><category domain='acc'/><category "
        "domain='game'/></r>",
        "<r><category domain='notice'><a code='1'/></category><category domain='acc'/><category domain='game'/></r>",
        "<r><category domain='notice'/><category domain='acc'/><category domain='game'><a code='1' url='a'/><a "
        "code='1' url='b'/></category></r>"}) {
    Routes content(text);
    engine::World world({.data = content.Data()});
    EXPECT_THROW(NetMsgRouter::Create(Addresses()), std::runtime_error) << text;
    EXPECT_THROW(NetMsgRouter::Instance(), std::logic_error);
  }
}

TEST(NetMsgRouterTest, TakesNewRoutesAfterAnUpdate) {
  Routes updated(
      "<r><category domain='notice'/><category domain='acc'><a code='10001' url='new'/></category><category "
      "domain='game'/></r>");
  Routes content(kRoutes);
  engine::World world({.data = content.Data()});
  NetMsgRouter::Create(Addresses());

  std::filesystem::remove(content.Shipped(kBundle));
  AssetsBundle::GetInstance().MarkIsDirty();
  EXPECT_EQ(NetMsgRouter::Instance().GetURL(10001), "https://account:8443/account/login");
  EXPECT_FALSE(AssetsBundle::GetInstance().GetIsDirty());

  std::filesystem::copy_file(updated.Shipped(kBundle), content.Shipped(kBundle));
  GLoader::ReloadManifest();
  AssetsBundle::GetInstance().MarkIsDirty();
  EXPECT_EQ(NetMsgRouter::Instance().GetURL(10001), "https://account:8443/account/new");

  auto other = Addresses();
  other->Account = "http://other";
  NetMsgRouter::ReCreate(other);
  EXPECT_EQ(NetMsgRouter::Instance().GetURL(10001), "http://other/account/new");
}

TEST(NetMsgRouterTest, TheSampleHasServers) {
  engine::World world;
  NetEnvLocal env;
  env.Init(fmt::format("{}:{}", EnumName(ManagerCsv::sdkPlatform()), ManagerCsv::CID()));
  NetMsgRouter::Create(env.GetDomain());
  EXPECT_EQ(NetMsgRouter::Instance().GetType(20002), NetMsgRouter::TYPE_GAME);
}

}  // namespace
}  // namespace Tolvane
