// What the messages look like on the wire, in the server's own examples.
#include <google/protobuf/message.h>
#include <google/protobuf/text_format.h>

#include "proto/Bytes.h"
#include "proto/Reading.h"

namespace {

using google::protobuf::DescriptorPool;
using google::protobuf::Message;
using google::protobuf::MessageFactory;
using google::protobuf::TextFormat;

struct Example {
  const char* message;
  const char* text;
  const char* bytes;
};

std::unique_ptr<Message> New(const std::string& name) {
  const auto* type = DescriptorPool::generated_pool()->FindMessageTypeByName(name);
  if (!type) throw std::runtime_error("no message " + name);
  return std::unique_ptr<Message>(MessageFactory::generated_factory()->GetPrototype(type)->New());
}

std::unique_ptr<Message> FromText(const Example& example) {
  auto message = New(example.message);
  EXPECT_TRUE(TextFormat::ParseFromString(example.text, message.get())) << example.message << " " << example.text;
  return message;
}

void ExpectRead(const Example& example) {
  auto read = New(example.message);
  EXPECT_NO_THROW(proto::ParseInto(*read, Bytes(example.bytes))) << example.message << " " << example.bytes;
  read->DiscardUnknownFields();
  EXPECT_EQ(read->ShortDebugString(), FromText(example)->ShortDebugString()) << example.message << " " << example.bytes;
}

TEST(Schema, WritesAndReadsTheServersExamples) {
  const Example examples[] = {
      {"lootmod.LootObject", "Type: 1 id: 1001 Num: 1", "08 01 10 E9 07 20 01"},
      {"lootmod.LootObject", "Type: -1", "08 FF FF FF FF FF FF FF FF FF 01"},
      {"lootmod.LootResult", "lootObjects { Type: 1 id: 1001 Num: 1 } isSpecialRCode: true",
       "0A 07 08 01 10 E9 07 20 01 A0 06 01"},
      {"lootmod.LootResult", "DrawCurrency2AttachedIDs: [1, 300]", "1A 03 01 AC 02"},
      {"bpobjmod.RuneInfo", "AttrType: [1, 2] AttrValue: 150 FloatModulus: 1.5 Locked: true",
       "3A 02 01 02 42 02 96 01 49 00 00 00 00 00 00 F8 3F 50 01"},
      {"timermod.TimeDatas", "Data { key: 5 value { StartTime: 100 } }", "0A 06 08 05 12 02 08 64"},
      {"levelmod.Level", "ID: 1 ResetCount: 2 Sweep: true", "08 01 28 02 38 01"},
      {"levelmod.Level", "ID: 3 Pass: true BattleCount: 2 Sweep: true", "08 03 10 01 30 02 38 01"},
      {"levelmod.BattleResult", "ExtraInfo {} AddedExp: 10", "22 00 28 0A"},
      {"levelmod.BattleResult", "OneOfRandom {}", "42 00"},
      {"logmod.LogInstance", "TotalRMB: 1", "A0 06 01"},
      {"logmod.LogInstance", "TodayRMBUsed: true", "D8 06 01"},
      {"logmod.LogInstance", "ChallengeTimes: [1, 2]", "0A 02 01 02"},
      {"logmod.LogInstance", "record20: 1", "A8 08 01"},
      {"guidemod.GuideDBProto", "GuidesProto {}", "0A 00"},
      {"guidemod.GuideDBProto", "GuideDraw1: true GuideDraw2: true GuideDraw3: true", "10 01 18 01 20 01"},
      {"guidemod.GuidesProto", "GuidePointInfo { PointType: 2 PointValue: 5 }", "0A 04 08 02 10 05"},
      {"guidemod.GuidesProto", "GuidePointInfo {} GuidePointInfo {} GuidePointInfo {}", "0A 00 0A 00 0A 00"},

      // Fields that stand out of number order in the schema are written in number order all the same.
      {"actionmod.R2DataExtra", "MaxFloor: 1 Floor: 2 WinMark: 3", "08 02 3A 01 03 40 01"},
      {"actionmod.R3DataExtra", "MaxFloor: 1 Floor: 2 MobEnhance: 'hp' battleScore: 3",
       "08 02 1A 02 68 70 20 01 48 03"},
      {"actionmod.R4DataExtra", "Floor: 3", "A0 06 03"},
      {"actionmod.R4DataExtra", "RoundLootModulus: 1.5", "B9 06 00 00 00 00 00 00 F8 3F"},
      {"actionmod.R5DataExtra", "R5DataLower {}", "A2 06 00"},
      {"actionmod.R5DataExtra", "UpperUnlock: true", "B0 06 01"},
      {"actionmod.R5RoundDataExtra", "ConfirmBuff: 5", "80 07 05"},
      {"activitymod.ActivityInstanceProto", "Camp: 2 Story { key: 1 value: true }", "82 07 04 08 01 10 01 88 07 02"},
      {"actionmod.R1DataExtra", "resetCost: 7", "40 07"},
      {"apmod.R1Data", "resetCount: 7", "40 07"},  // a count, where its twin has a price
      {"apmod.R3Data", "MaxFloor: 1 Floor: 2 MobEnhance: 'hp' resetCount: 3", "08 02 1A 02 68 70 20 01 40 03"},
      {"apmod.RuleDatas", "R6Data {}", "32 00"},

      {"achievemod.Job", "Status: -1", "10 FF FF FF FF FF FF FF FF FF 01"},
      {"achievemod.AchieveData", "ActionQuestType: 1 Story: 2 Score: 3", "90 01 02 98 01 01 A0 01 03"},
      {"guildmod.Guild", "Level: 3", "90 01 03"},
      {"guildmod.Guild", "LastCETime: 1", "80 02 01"},
      {"guildmod.Guild", "RoleCE { key: 7 value: 1.5 }", "FA 01 0B 08 07 11 00 00 00 00 00 00 F8 3F"},
      {"guildmod.UserGuild", "Mercenaries: [1, 2, 300]", "32 04 01 02 AC 02"},
      {"guildmod.UserGuild", "MercenaryGoldTime: 1", "80 01 01"},
      {"guildmod.Installation", "UsedRewardDailyMax: 1 Buffs {}", "82 01 00 88 01 01"},
      {"guildmod.Mercenary", "RoleName: 'a'", "6A 01 61"},
      {"guildmod.Mercenary", "CurImage: 5", "60 05"},
      {"shopmod.AllSets", "GoodsRMBBought: [5, 300]", "1A 03 05 AC 02"},
      {"shopmod.Shop", "ShopID: 7 Visible: true Number: 3 Items { ID: 9 }", "08 07 12 02 08 09 18 01 20 03"},
      {"shopmod.Goods", "Number: -1", "18 FF FF FF FF FF FF FF FF FF 01"},
      {"shopmod.ShopSetMapData", "VipIncrease: true", "70 01"},
      {"cscmod.CscInstance", "CscScoreBonusMailedSerial: 1", "80 02 01"},
      {"cscmod.CscInstance", "BattleScores: [1, 2]", "FA 01 02 01 02"},
      {"cscmod.CscCommit", "extraInfo {}", "A2 06 00"},
      {"mosaicmod.MosaicRune", "runeId: 1 isLock: true", "08 01 40 01"},
      {"mosaicmod.ServantSlots", "commonRuneId: [5, 0]", "12 02 05 00"},

      {"combatmod.TriggerInfo",
       "ActivateCondition1Argu1: 1 InactivateCondition1Argu1: 2 RestrictNum: 3 Spell: 4294967296",
       "80 01 01 80 02 02 80 04 03 88 05 80 80 80 80 10"},
      {"combatmod.BuffInfo",
       "BuffTempletId: 'a' ModelChange: 'b' BuffGroup: 'c' InterruptType: 1 InterruptedByHit: 2 BuffScriptId: 'd' "
       "BuffTrigger3: 3",
       "22 01 61 4A 01 62 52 01 63 78 01 80 01 02 F2 01 01 64 D0 02 03"},
      {"combatmod.MobTypeInfo", "AttackIntervalUpper: 1 Trigger5: 2", "80 01 01 F8 01 02"},
      {"combatmod.EffectArgumentInfo", "Argument0: 'a' Argument13: 1 Argument29: 2 Argument30: 3",
       "1A 01 61 80 01 01 80 02 02 88 02 03"},
      {"combatmod.BehaviorTreeArgumentInfo", "Name: 'a' Argument13: 1 Argument40: 2", "12 01 61 80 01 01 D8 02 02"},
      {"combatmod.RoleCombatInfoProto",
       "RoleLv: 1 CombatConst {} Unit {} FashionSerial: 2 TargetDamage: 3 SweepDamage: 4",
       "A0 06 01 AA 06 00 B2 06 00 B8 06 02 C0 06 03 C8 06 04"},
      {"combatmod.ServantCombatInfo", "WeaponAttackFrequency: 1.5 CurSkin: 2", "69 00 00 00 00 00 00 F8 3F 80 01 02"},
  };
  for (const Example& example : examples) {
    EXPECT_EQ(FromText(example)->SerializeAsString(), Bytes(example.bytes)) << example.message << " " << example.text;
    ExpectRead(example);
  }
}

TEST(Schema, ReadsWhatOtherWritersMaySend) {
  const Example examples[] = {
      // A list comes packed, one by one, or both, and keeps the order of arrival.
      {"lootmod.LootResult", "DrawCurrency2AttachedIDs: [1, 300]", "18 01 18 AC 02"},
      {"lootmod.LootResult", "DrawCurrency2AttachedIDs: [1, 300, 3, 4, 5]",
       "1A 01 01 18 AC 02 1A 00 1A 02 03 04 18 05"},
      {"combatmod.CombatConstInfo", "WpMDL: [1.5, 1.5]", "19 00 00 00 00 00 00 F8 3F 1A 08 00 00 00 00 00 00 F8 3F"},
      {"apmod.RankInfo", "IsMercenary: [true, false]", "68 01 6A 01 00"},

      // The last value counts, but a message that comes twice is one message.
      {"levelmod.Level", "ID: 2", "08 01 08 02"},
      {"lootmod.LootObject", "RuneInfo { RuneID: 9 Type: 3 AttrType: [1, 2] }",
       "2A 05 08 07 3A 01 01 2A 07 10 03 08 09 3A 01 02"},

      // Unknown numbers of every wire type and known numbers of a wrong one are passed over.
      {"levelmod.Level", "Pass: true", "58 01 59 01 02 03 04 05 06 07 08 5A 02 08 05 5D 01 02 03 04 5B 08 05 5C 10 01"},
      {"lootmod.LootResult", "isSpecialRCode: true", "19 01 02 03 04 05 06 07 08 A0 06 01"},
      {"combatmod.Basket", "BuffInfos { Level: 1 }", "08 05 12 02 08 01"},

      // Map entries may lack their key or value; the last value of a key counts.
      {"timermod.TimeDatas", "Data { key: 0 value {} }", "0A 02 12 00"},
      {"rolemod.RoleInstanceProto", "GameCamp { key: 3 value: 5 } GameCamp { key: 0 value: 4 }",
       "4A 04 08 03 10 04 4A 02 10 04 4A 04 08 03 10 05"},
  };
  for (const Example& example : examples) ExpectRead(example);
}

}  // namespace
