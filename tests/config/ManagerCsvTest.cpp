#include "config/ManagerCsv.h"

#include <gtest/gtest.h>

#include "config/AllRows.h"
#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "engine/types/TypeRegistry.h"
#include "support/TestLog.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

using Language = ManagerCsv::Language;

ManagerCsv& Csv() { return ManagerCsv::GetInstance(); }

template <class Row, class Field>
std::string Texts(Rows<Row> rows, Field Row::* field) {
  std::string texts;
  for (const Row* row : rows) texts += Value(row->*field).Text() + " ";
  return texts;
}

TEST(ManagerCsvTest, EachEditionGetsItsOwnAnswers) {
  // Servant 1 is common, though edition 70 has one of that number too.
  const std::map<std::string, std::string> texts = {
      {"Servant", "ID,channel_group,client_id\n1,70,71\n2,70,72\n2,80,82\n1,0,10\n3,25,30\n4,0,40"},
      {"Constant", "ID,channel_group,value3\nMAX,80,8\nMAX,70,7\nMIN,0,1"},
      {"Activity", "ID,channel_group,base_id\n1,70,5\n2,0,5\n3,80,5\n4,0,6"},
      {"Story", "ID,channel_group\n1,90\n2,91"},  // of no edition here: all count
      {"ShopStructure", "ID,channel_group,structure\na,70,x|301#y|7\nb,80,x|301|302\nc,0,x|401"},
      {"CampCombat", "ID,channel_group\n1,70\n2,0"},
      {"Goods", "ID,channel_group\n1,70\n2,0"},
      {"Publicity", "ID,channel_group,arg0\n1,70,seven\n1,0,common\n2,0,both"},
  };
  struct Case {
    int channel;
    std::string servants, clients, constant, activities, structure, notices;
  } cases[] = {
      {70, "1 4 1 2 ", "10 40 72 ", "7", "2 1 ", "a", "seven both "},
      {82, "1 4 2 ", "10 40 82 ", "8", "2 3 ", "b", "common both "},
      {25, "1 4 3 ", "10 40 30 ", "", "2 ", "", "common both "},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.channel);
    engine::World world;
    engine::Options::Set("channelId", std::to_string(each.channel));
    UseTables(texts);
    EXPECT_EQ(Texts(Csv().GetAllServant(), &TypeCsvServant::ID), each.servants);
    EXPECT_EQ(Texts<TypeCsvServant>(Csv().GetServantDictionary(), &TypeCsvServant::client_id), each.clients);
    EXPECT_EQ(Csv().GetServant(1)->client_id, 10);
    EXPECT_EQ(Csv().GetServantDictionary().Find(1), Csv().GetServant(1));

    const TypeCsvConstant* constant = Csv().GetConstant("MAX");
    EXPECT_EQ(constant ? std::to_string(constant->value3) : "", each.constant);
    EXPECT_EQ(Csv().GetConstant("MIN")->value3, 1);
    EXPECT_EQ(Texts(Csv().GetActivitys(5), &TypeCsvActivity::ID), each.activities);
    EXPECT_EQ(Texts(Csv().GetAllStory(), &TypeCsvStory::ID), "1 2 ");

    const TypeCsvShopStructure* structure = Csv().GetShopStructureIDByShopBigSetID(301);
    EXPECT_EQ(structure ? structure->ID : "", each.structure);
    EXPECT_EQ(Csv().GetShopStructure("c"), Csv().GetShopStructureIDByShopBigSetID(401));

    EXPECT_EQ(Texts(Csv().GetCampCombatAll(), &TypeCsvCampCombat::ID), "1 2 ");
    EXPECT_NE(Csv().GetGoods(1), nullptr);
    std::string notices;
    for (int id : {1, 2, 3}) {
      for (const auto& row : Csv().GetPublicity(id)) notices += *row.Find("arg0") + " ";
    }
    EXPECT_EQ(notices, each.notices);
  }
}

TEST(ManagerCsvTest, ShowsTextsInThePlayersLanguage) {
  engine::World world;
  UseTables({
      {"Dictionary",
       "ID,content_chinese,content_tw,content_jp,content_kr,content_en\n5,中,繁,日,,en\n6,中,x,x,x,x\n7,,x,x,x,x"},
      {"DictionaryStatic",
       "ID,tag,content_chinese,content_en\n1,Retry,重试,Again\n2,,剩余：,Left:\n3,Retry,,Never\n4,重试,,Never"},
  });
  struct Case {
    int language;
    const char *name, *again, *left;
  } cases[] = {
      {0, "中", "重试", "剩余："}, {1, "繁", "重试", "剩余："}, {2, "日", "重试", "剩余："},
      {3, "中", "重试", "剩余："}, {4, "en", "Again", "Left:"}, {7, "中", "重试", "剩余："},
  };
  for (const Case& each : cases) {
    ManagerCsv::SetLanguage(static_cast<Language>(each.language));
    EXPECT_EQ(Csv().GetName(5), each.name) << each.language;
    EXPECT_EQ(Csv().GetNameByCN("中"), each.name) << each.language;
    EXPECT_EQ(Csv().GetNameByCN("5"), each.name) << each.language;
    EXPECT_EQ(Csv().GetNameStatic("Retry"), each.again) << each.language;
    EXPECT_EQ(Csv().GetNameStatic("重试"), each.again) << each.language;
    EXPECT_EQ(Csv().GetNameStatic("剩余::"), each.left) << each.language;
  }
  EXPECT_EQ(Csv().GetName(0) + Csv().GetName(99), "");
  EXPECT_EQ(Csv().GetNameByCN("99") + Csv().GetNameByCN(""), "99");
  EXPECT_EQ(Csv().GetNameStatic("Gone") + Csv().GetNameStatic("Gone::") + Csv().GetNameStatic(""), "GoneGone：");
  EXPECT_EQ(Csv().GetDictionaryStatic(2), Csv().GetDictionaryStatic("剩余："));
  EXPECT_EQ(Csv().GetDictionaryStatic("剩余:"), nullptr);
}

TEST(ManagerCsvTest, FindsRowsByTheColumnOfTheirTable) {
  engine::World world;
  UseTables({
      {"Item", "ID,item_type\n5,1\n0012,2\n,3\n5,4"},
      {"AttributeValue", "attr_id,attr_value\n4,1"},
      {"ServantCfg", "servant_level,servant_rank\n4,2"},
      {"MobHandbook", "model,name,name_2\nwolf,1,2"},
      {"CameraControlMap", "ID,initCamera,data\n7,1|2,a|b#c"},
      {"MobPointSound", "ID,point,sound\nwolf,spawn,1\nowl,spawn,2\nwolf,die,3\n9,die,4"},
      {"ServantRankInfo", "ID,equipment1,equipment2,equipment3,equipment4,equipment5,equipment6\n1,11,,13,14,15,16"},
      {"ClientPlatformConstant", "ID,value\nURL, https://example.org \t"},
  });
  EXPECT_EQ(Csv().GetItem(5)->item_type, 1);
  EXPECT_EQ(Csv().GetItem(12), nullptr);
  EXPECT_EQ(Csv().GetItem(0), nullptr);
  EXPECT_EQ(Texts(Csv().GetAllItemData(), &TypeCsvItem::item_type), "1 2 3 4 ");
  EXPECT_EQ(Csv().GetAttributeValue(4)->attr_value, 1);
  EXPECT_EQ(Csv().GetServantCfg(4)->servant_rank, 2);
  EXPECT_EQ(engine::TypeOfRecord<TypeCsvMobHandbook>().Get(Csv().GetMobHandbook("wolf"), "name_2"), Value(int64_t(2)));
  EXPECT_EQ(Csv().GetCameraControlMap("7")->data[1][0], "c");
  EXPECT_EQ(Csv().GetMobPointSound("wolf", "die")->sound, 3);
  EXPECT_EQ(Csv().GetMobPointSound("owl", "die"), nullptr);
  EXPECT_EQ(Csv().GetMobPointSound(9)->sound, 4);
  EXPECT_EQ(Csv().GetClientPlatformConstant("URL") + Csv().GetClientPlatformConstant("none"), "https://example.org");

  const TypeCsvServantRankInfo* rank = Csv().GetServantRankInfo(1);
  EXPECT_EQ(rank->equipment(3), 13);
  EXPECT_EQ(rank->equipment(7), 0);
  std::string slots;
  for (int slot = -1; slot <= 7; ++slot) slots += std::to_string(rank->GetEquipID(slot)) + " ";
  EXPECT_EQ(slots, "-1 -1 11 0 13 14 15 16 -1 ");
}

TEST(ManagerCsvTest, SomeTablesReadTheirIdsAsNumbersAndOthersAsWritten) {
  engine::World world;
  const std::string rows = "\n012,1\n12,2\n,3";
  UseTables({
      {"Servant", "ID,client_id" + rows},
      {"Spell", "ID,spell_name" + rows},
      {"Instance", "ID,instance_name" + rows},
      {"Sound", "ID,desc" + rows},
      {"FightSound", "ID,SoundID1" + rows},
      {"Dictionary", "ID,content_chinese" + rows},
      {"Item", "ID,item_client_id" + rows},
  });
  for (auto [id, found] : {std::pair(12, 1), {0, 3}}) {
    EXPECT_EQ(Csv().GetServant(id)->client_id, found);
    EXPECT_EQ(Csv().GetServantDictionary().Find(id)->client_id, found);
    EXPECT_EQ(Csv().GetSpell(id)->spell_name, found);
    EXPECT_EQ(Csv().GetInstance(id)->instance_name, found);
    EXPECT_EQ(Csv().GetSound(id)->desc, found);
    EXPECT_EQ(Csv().GetFightSoundDictionary().Find(id)->SoundID1, found);
    EXPECT_EQ(Csv().GetName(id), std::to_string(found));
  }
  EXPECT_EQ(Csv().GetItem(12)->item_client_id, 2);
  EXPECT_EQ(Csv().GetItem(0), nullptr);
}

TEST(ManagerCsvTest, FindsRowsThatBelongTogether) {
  engine::World world;
  UseTables({
      {"Instance", "ID,instance_set_attached\n1,10\n2,11\n3,10"},
      {"InstanceSet", "ID,instance_set_type\n10,1\n11,2\n13,02\n12,2"},
      {"ViewFI", "animator,state,frame\nwolf,run,1\nwolf,bite,2\nowl,run,3\nwolf,run,4"},
      {"Effect", "ID,effect_name,effect_name1,bind_type\n5,plain,other,3"},
      {"FightSound", "ID,SoundID1\n2,20\n1,10\n2,21"},
  });
  EXPECT_EQ(Texts(Csv().GetInstanceAll(10), &TypeCsvInstance::ID), "1 3 ");
  EXPECT_EQ(Texts(Csv().GetInstanceAll(12), &TypeCsvInstance::ID), "");
  EXPECT_EQ(Texts(Csv().GetDailyInstanceSet(), &TypeCsvInstanceSet::ID), "11 12 ");
  EXPECT_EQ(Texts(Csv().GetViewFI("wolf", "run"), &TypeCsvViewFI::frame), "1 4 ");
  EXPECT_EQ(Texts(Csv().GetViewFI("owl", "bite"), &TypeCsvViewFI::frame), "");
  EXPECT_EQ(Texts(Csv().GetViewFI4Animator("wolf"), &TypeCsvViewFI::frame), "1 2 4 ");
  EXPECT_EQ(Texts<TypeCsvFightSound>(Csv().GetFightSoundDictionary(), &TypeCsvFightSound::SoundID1), "20 10 ");
  for (int again = 0; again < 2; ++again) {
    EXPECT_EQ(Csv().GetEffect(5, "1")->effect_name, "other");
    EXPECT_EQ(Csv().GetEffect(5, "1")->bind_type, 3);
    EXPECT_EQ(Csv().GetEffect(5, "")->effect_name, "plain");
  }
  EXPECT_EQ(Csv().GetEffect(6, "1"), nullptr);
}

TEST(ManagerCsvTest, ShowsNoticesInTheirTime) {
  engine::World world;
  GUtilTime::SetServerTime(double(engine::DateTime::Of(2019, 6, 1, 12)->ticks) / 1e7);
  std::string now = GUtilTime::serverTimeFormatLocal().Format("yyyyMMddHHmm");
  std::string before = "201901010000", after = "202001010000";
  struct Case {
    std::string start, end;
    bool shown;
  } cases[] = {
      {"", "", true},
      {before, "", true},
      {before, after, true},
      {now + "59", now, true},
      {after, "", false},
      {"", before, false},
      {after, "20200101000", false},
      {"", "20190101000", true},
      {"soon, maybe", "never in June", true},
  };
  for (const Case& each : cases) {
    UseTables({{"Publicity", "ID,channel_group,start_time,end_time\n1,0," + each.start.substr(0, each.start.find(',')) +
                                 "," + each.end}});
    EXPECT_EQ(Csv().GetPublicityMath(1).size(), each.shown ? 1u : 0u) << each.start << " - " << each.end;
  }
  UseTables({{"Publicity", "ID,channel_group,end_time\n1,0," + before}});
  EXPECT_EQ(Csv().GetPublicityMath(1).size(), 1u);
  EXPECT_EQ(Csv().GetPublicityMath(2).size(), 0u);
}

TEST(ManagerCsvTest, TheSampleTablesAreWhole) {
  engine::World world;
  engine::TestLog log;
  for (const TypeCsvInstance* level : Csv().GetInstanceTable()) {
    EXPECT_NE(Csv().GetInstanceSet(level->instance_set_attached), nullptr) << level->ID;
    EXPECT_NE(Csv().GetName(level->instance_name), "") << level->ID;
    EXPECT_NE(Csv().GetItem(level->instance_loot_item1), nullptr) << level->ID;
  }
  for (const TypeCsvServant* servant : Csv().GetAllServant()) {
    const TypeCsvServantClient* client = Csv().GetServantClient(servant->client_id);
    EXPECT_NE(client ? Csv().GetName(client->name) : "", "") << servant->ID;
    EXPECT_NE(Csv().GetSpell(servant->spell_active), nullptr) << servant->ID;
    EXPECT_NE(Csv().GetItem(servant->item_id), nullptr) << servant->ID;
  }
  EXPECT_EQ(Csv().GetAllServant().size(), 4u);
  EXPECT_EQ(Csv().GetConstant("STAMINA_TIME_GAIN")->value3, 60);
  EXPECT_EQ(Csv().GetNameStatic("AssetsBundleRetry"), "Try again");
  EXPECT_EQ(log.All(), "");
}

TEST(ManagerCsvTest, ABrokenTableCostsOnlyItself) {
  engine::World world;
  UtilLog::SetOutFile(false);  // what players' consoles show
  engine::TestLog log;
  ManagerCsv::ReadFrom([](const std::string& path) -> std::string {
    if (path == "Config/ClientExel/Servant.csv") throw std::runtime_error("no such bundle");
    if (path == "Config/ClientExel/Effect.csv") return "";
    return "ID,channel_group\n-\n-\n5,0";
  });
  EXPECT_NE(Csv().GetItem(5), nullptr);
  EXPECT_EQ(Csv().GetServant(5), nullptr);
  EXPECT_TRUE(Csv().GetAllServant().empty());
  EXPECT_EQ(Csv().GetEffect(5, "1"), nullptr);
  EXPECT_EQ(log.Count("Servant cannot be read: no such bundle"), 1);
  EXPECT_EQ(log.Count("Effect cannot be read"), 1);
  EXPECT_EQ(log.Count(), 2) << log.All();
}

TEST(ManagerCsvTest, RowsOutliveANewReading) {
  engine::World world;
  ManagerCsv::Reload();
  EXPECT_FALSE(ManagerCsv::IsInit());
  EXPECT_EQ(UtilLog::Logs().size(), 1u);

  UseTables({{"Item", "ID,item_type\n5,1"}});
  const TypeCsvItem* old = Csv().GetItem(5);
  Rows<TypeCsvItem> all = Csv().GetAllItemData();
  EXPECT_EQ(Csv().GetItem(6), nullptr);
  UseTables({{"Item", "ID,item_type\n5,2\n6,3"}});
  EXPECT_EQ(Csv().GetItem(5)->item_type, 2);
  EXPECT_NE(Csv().GetItem(6), nullptr);
  EXPECT_EQ(old->item_type, 1);
  EXPECT_EQ(all[0], old);
}

TEST(ManagerCsvTest, ScriptsAskByName) {
  engine::World world;
  UseTables({{"Item", "ID,item_type\n5,1\n6,2"},
             {"Instance", "ID,instance_number\n7,3"},
             {"DictionaryStatic", "ID,tag\n1,2\n2,two"},
             {"MobPointSound", "ID,point,sound\n9,spawn,1\n9,die,2"}});
  const engine::Type& type = *engine::TypeRegistry::Instance().Find("ManagerCsv");
  auto manager = type.Call(static_cast<void*>(nullptr), "GetInstance")->Get<engine::RecordPlace>();
  auto ask = [&](const char* query, std::vector<Value> arguments, const char* column) {
    Value answer = *manager.type->Call(manager.address, query, arguments);
    if (answer.Is<Value::List>()) answer = answer.Get<Value::List>().at(1);
    if (!answer) return std::string("none");
    auto row = answer.Get<engine::RecordPlace>();
    return row.type->Get(row.address, column)->Text();
  };
  EXPECT_EQ(ask("GetItem", {5}, "item_type"), "1");
  EXPECT_EQ(ask("GetItem", {9}, "item_type"), "none");
  EXPECT_EQ(ask("GetAllItemData", {}, "item_type"), "2");
  EXPECT_EQ(ask("GetInstance", {7}, "instance_number"), "3");
  EXPECT_EQ(ask("GetDictionaryStatic", {"2"}, "tag"), "2");
  EXPECT_EQ(ask("GetDictionaryStatic", {2.0}, "tag"), "two");
  EXPECT_EQ(ask("GetMobPointSound", {9.0}, "sound"), "1");
  EXPECT_EQ(ask("GetMobPointSound", {"9", "die"}, "sound"), "2");
  EXPECT_EQ(manager.type->Call(manager.address, "GetNameStatic", {"Retry"}), Value("Retry"));
}

TEST(ManagerCsvTest, TheFirstSceneMayReadTheTables) {
  engine::World world;
  UseTables({});
  SceneObject::Create("start")->Add(*engine::TypeRegistry::Instance().Find("_DocumentStartLoad"));
  EXPECT_FALSE(ManagerCsv::IsInit());
  world.Step(0);
  EXPECT_TRUE(ManagerCsv::IsInit());
}

}  // namespace
}  // namespace Tolvane
