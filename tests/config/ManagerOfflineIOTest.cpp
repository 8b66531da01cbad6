#include "config/ManagerOfflineIO.h"

#include "core/Edition.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "support/TestContent.h"

namespace Tolvane {
namespace {

TEST(ManagerOfflineIOTest, AnswersByTypeAndValue) {
  engine::TestContent content;
  content.Write("files/offline/Offline.csv",
                "id,val,tag,url\n-\n-\n"
                "Ns.Battle,1,gameSvr,one.pb\n"
                "Ns.Battle,2,userAccSvr,two.pb\n"
                "Ns.Ping,,gameSvr,empty.pb\n"
                "Ns.Both,,gameSvr,two.pb|one.pb\n"
                "Ns.Half,,gameSvr,one.pb|gone.pb\n"
                "Ns.Gone,,gameSvr,gone.pb\n"
                "Ns.Thief,,gameSvr,../secret\n");
  content.Write("files/offline/one.pb", "first");
  content.Write("files/offline/two.pb", "second");
  content.Write("files/offline/empty.pb", "");
  content.Write("files/secret", "secret");
  ASSERT_EQ(content.Pack(), "");
  engine::World world({.data = content.Data()});

  using Reply = std::optional<std::string>;
  const struct {
    const char *id, *value;
    Reply bytes, tag;
  } cases[] = {
      {"Ns.Battle", "2", "second", "userAccSvr"},
      {"Ns.Battle", "", "first", "gameSvr"},
      {"Ns.Battle", "3", {}, {}},
      {"Ns.Ping", "", "", "gameSvr"},
      {"Ns.Ping", "7", {}, {}},
      {"Battle", "", {}, {}},
      {"Ns.Both", "", "secondfirst", "gameSvr"},
      {"Ns.Half", "", {}, "gameSvr"},
      {"Ns.Gone", "", {}, "gameSvr"},
      {"Ns.Thief", "", {}, "gameSvr"},
  };
  for (const auto& each : cases) {
    EXPECT_EQ(ManagerOfflineIO::readData(each.id, each.value), each.bytes) << each.id << each.value;
    EXPECT_EQ(ManagerOfflineIO::readTag(each.id, each.value), each.tag) << each.id << each.value;
  }
}

TEST(ManagerOfflineIOTest, WhatTellsTheBeginningIsKnownOnceItWasRead) {
  engine::TestContent content;
  content.Write("files/offline/Offline.csv",
                "id,val,tag,url,once\n-\n-\nNs.Bag,,gameSvr,a.pb,1\nNs.Ping,,gameSvr,a.pb\nNs.Pet,,gameSvr,\n");
  content.Write("files/offline/a.pb", "a");
  ASSERT_EQ(content.Pack(), "");
  engine::World world({.data = content.Data()});
  const auto known = [] {
    std::string all;
    for (const char* id : {"Ns.Bag", "Ns.Ping", "Ns.Pet", "Ns.None"}) all += ManagerOfflineIO::isKnown(id) ? 'x' : '-';
    return all;
  };
  EXPECT_EQ(known(), "--x-");
  for (const char* id : {"Ns.Bag", "Ns.Ping"}) ManagerOfflineIO::readData(id, "");
  EXPECT_EQ(known(), "x-x-");
  ManagerOfflineIO::Forget();
  EXPECT_EQ(known(), "--x-");
}

TEST(ManagerOfflineIOTest, AReplyMayHaveACopyInThePlayersLanguage) {
  engine::TestContent content;
  for (const char* name : {"mail.json", "mail.cn.json", "news.json", "news.cn.json", "news.tw.json"})
    content.Write(std::string("files/offline/") + name, fmt::format("\"{}\"", name));
  ASSERT_EQ(content.Pack(), "");
  engine::World world({.data = content.Data()});
  using enum Edition::Language;
  const struct {
    Edition::Language language;
    const char *mail, *news;
  } cases[] = {
      {en, "mail.json", "news.json"}, {cn, "mail.cn.json", "news.cn.json"}, {tw, "mail.cn.json", "news.tw.json"}};
  for (const auto& [language, mail, news] : cases) {
    Edition::SetLanguage(language);
    EXPECT_EQ(ManagerOfflineIO::Read("mail.json"), fmt::format("\"{}\"", mail));
    EXPECT_EQ(ManagerOfflineIO::Read("news.json"), fmt::format("\"{}\"", news));
  }
}

TEST(ManagerOfflineIOTest, TheInstallationChoosesTheMode) {
  using Type = ManagerOfflineIO::OfflineType;
  for (auto [option, type] : {std::pair("", Type::none), {"save", Type::save}, {"read", Type::read}}) {
    engine::World world;
    engine::Options::Set("offline.mode", option);
    EXPECT_EQ(ManagerOfflineIO::type(), type) << option;
  }
}

}  // namespace
}  // namespace Tolvane
