/*
 * Checks the text of battle trace lines, from a single formatter call up to a whole cast.
 * LoggerInitializer::Init has to run first, since the tests then find moduals by name or log
 * through Logger. The first test calls RunFunction directly with ready texts. The other two go
 * through Logger and gather its lines with a recorder, so they also cover how arguments become
 * texts.
 */
#include "battle/skills/LoggerModual.h"

#include "battle/skills/SkillField.h"

namespace Tolvane {
namespace {

struct TraceCall {
  // The leading space in " SKILL" and " TRIGGER" belongs to the name that is looked up; "PACK" has
  // none.
  std::string_view modual, tag;
  // Parameters are matched by position, and every one is already a text, numbers and booleans
  // included.
  Logger::Params params;
  std::string line;  // without level and time; "#" is the speaker's hash
};

// Stray brackets, trailing commas and tabs are part of the expected text, so a formatter change
// must be mirrored here character by character. A printed count is the parameter itself and not a
// tally of names: the first [Skill: OnDeterminPoint] row says 3 and lists two. Parameter order can
// differ from print order, as in <SetTargetAttr>, where the names come last but are shown first.
// <CanDie> ignores its parameter. An empty list gives <CreateAgent> a text of its own, while the
// rows at the end yield an empty line.
const TraceCall kCalls[] = {
    {" SKILL", "[Skill: OnReleasePoint]", {}, "[Skill: OnReleasePoint]@Hash:#\n"},
    {" SKILL",
     "[Skill: OnDeterminPoint]",
     {"hero", "Slash", "args", "1", "2", "3", "4", "5", "2", "3", "wolf", "bear"},
     "[Skill: OnDeterminPoint]@Hash:#[\t[Entity Name: hero]\t[Slash]\t[args]\t[targetTypeNominal:1 ,targetArg1: 2 "
     ",targetArg2: 3 ,targetArg3: 4 ,targetArg4: 5]Entity count: 3wolf, bear, ]\n"},
    {" SKILL",
     "[Skill: OnDeterminPoint]",
     {"hero", "Slash", "args", "1", "2", "3", "4", "5", "1", "0"},
     "[Skill: OnDeterminPoint]@Hash:#[\t[Entity Name: hero]\t[Slash]\t[args]\t[targetTypeNominal:1 ,targetArg1: 2 "
     ",targetArg2: 3 ,targetArg3: 4 ,targetArg4: 5]]\n"},
    {" SKILL", "[Skill: OnStartPoint_Warn]", {"no target: ", "7"}, "[Skill: OnStartPoint_Warn]@Hash:#no target: 7\n"},
    {" SKILL",
     "[Skill: OnDeterminPoint_Check]",
     {"4", "True", "False", "False"},
     "[Skill: OnDeterminPoint_Check]@Hash:#[CastType:4, isStun:True, isSilence:False, isNoMove:False]\n"},
    {" SKILL",
     "[Skill: OnStartPoint]",
     {"hero", "Slash"},
     "[Skill: OnStartPoint]@Hash:#\t[Entity Name:hero]\t[Slash]\n"},
    {" SKILL",
     "[Skill: CheckDPToSP]",
     {"hero", "3", "1.5", "2", "0.25"},
     "[Skill: CheckDPToSP]@Hash:#\t[hero]\t[[type:3, distance:1.5, distanceMaxCast:2, ignoreDistance:0.25]]\n"},
    {" SKILL",
     "<RangeSelect>",
     {"1", "2", "3", "4", "5", "True", "2", "wolf", "bear"},
     "\t<RangeSelect>\t[RangeType : 1,RangeArgu1 : 2,RangeArgu2 : 3,RangeArgu3 : 4,RangeArgu4 : 5]"
     "[:TYPE entity:  Select entity count : 2]wolf,bear,]\n"},
    {" SKILL",
     "<TargetSelect>",
     {"1", "2", "3", "4", "5", "6", "1", "wolf"},
     "\t<TargetSelect>\t[TargetType : 1,TargetArgu1 : 2,TargetArgu2 : 3,TargetArgu3 : 4,TargetArgu4 : 5,TargetArgu5 : "
     "6][Select count : 1]\t\t\t[wolf, ]\n"},
    {" SKILL",
     "<CreateDamagePack>",
     {"8", "1", "1", "SPPDmgP:1, SPMDmgP:0", "50"},
     "\t<CreateDamagePack>\t[DamageTag:8, DamageType:1, DamageModulus:1, SPPDmgP:1, SPMDmgP:0, Damage:50]\n"},
    {" SKILL",
     "<CreateHealPack>",
     {"1", "0.5", "20", "0"},
     "\t<CreateHealPack>[HealModulus:1, SPMHP:0.5, SPMHV:20, SPHealP:0]\n"},
    {" SKILL",
     "<CreateBuffPack>",
     {"5401", "0", "0", "3"},
     "\t<CreateBuffPack>[BuffID1:5401, BuffID2:0, BuffID3:0, skill-level:3]\n"},
    {" SKILL", "<CreateAgent>", {}, "\t<CreateAgent>agent obj null or len=0\n"},
    {" SKILL", "<CreateAgent>", {"9", "61", "71"}, "\t<CreateAgent>[AgentMaxNum : 9,AgentID : 61,spawnSkill : 71]\n"},
    {" SKILL",
     "<CreateAgent_Position>",
     {"1", "2.5", "90", "1", "0", "3", "1", "0"},
     "\t<CreateAgent_Position>[ Best-Point spawn_type:0, center_type:1, radius:2.5, right_angle:90, x:1, y:0, z:3]\n"},
    {" SKILL",
     "<CreateAgent_Position_Offset>",
     {"1", "0", "0", "4", "0", "2"},
     "\t<CreateAgent_Position_Offset>[[offset_x:1, offset_y:0, offset_z:0, x:4, y:0, z:2]\n"},
    {" SKILL", "<GetTargetAttr>", {"hero", "99", "500"}, "\t<GetTargetAttr>hero : 99 : 500\n"},
    {" SKILL", "<SetTargetAttr>", {"99", "1", "wolf", "bear"}, "\t<SetTargetAttr>[wolf,bear,] index = 99 value: 1\n"},
    {" SKILL", "<GetTarget>", {"wolf"}, "\t<GetTarget>[wolf,]\n"},
    {" SKILL", "<CanDie>", {"left out"}, "\t<CanDie>\n"},
    {" SKILL", "[Skill: SYS_distance_ERROR]", {}, "\t[Skill: SYS_distance_ERROR]No release target !!!\n"},
    {"PACK", "[Pack:Buff_Start]", {"wolf", "12", "BuffPack"}, "\t\t[Pack:Buff_Start][wolf]@Hash:12BuffPack\n"},
    {"PACK", "[Pack:Damage_End]", {"81.5"}, "\t\t[Pack:Damage_End]bloodCut:81.5\n"},
    {"PACK", "[Pack:Heal_Start]", {}, "\t\t[Pack:Heal_Start]\n"},
    {" TRIGGER", "[Trigger:Active]", {"[Const:3]"}, "[Trigger:Active]@Hash:#[Const:3]\n"},
    {" TRIGGER",
     "[Trigger:Trigger]",
     {"[Event:3]", "hit", "71", "1"},
     "[Trigger:Trigger]@Hash:#[Event:3]\t\t\thit SKillID: 71 Rate:1\n"},
    {" TRIGGER", "[Trigger:ConstTrigger]", {"[Const:3]"}, "[Trigger:ConstTrigger]@Hash:#[Const:3]\n\t\t\t\t\t\t>>>\n"},
    {" TRIGGER",
     "[Trigger:rate_trigger_fail]",
     {"[Event:3]", "2", "1"},
     "[Trigger:rate_trigger_fail]@Hash:#[Event:3][RateType:2, HeroWeaponType:1]\n"},
    {" TRIGGER",
     "[Trigger:trigger_complete]",
     {"[Event:3]", "2", "2"},
     "[Trigger:trigger_complete]@Hash:#[Event:3][TriggerCount:2, MaxCount:2]\n"},

    // Calls that lack what their line shows
    {" SKILL", "[Skill: OnStartPoint]", {"hero"}, ""},
    {" SKILL", "[Skill: OnDeterminPoint]", {"hero"}, ""},
    {" TRIGGER", "[Trigger:Active]", {}, ""},
};

TEST(LoggerModual, EachTagHasItsLine) {
  engine::World world;
  LoggerInitializer::Init();
  // Only the address matters: it identifies the speaker, and using it twice gives the same hash
  // both times.
  const int speaker = 0;
  const std::string hash = std::to_string(TraceSpeaker(&speaker).Hash());
  for (const TraceCall& call : kCalls) {
    const LoggerModual* modual = LoggerConfig::GetInstance().GetModual(call.modual);
    // Stops the test here, because the pointer is used two lines further on.
    ASSERT_TRUE(modual);
    // Pack lines print no speaker hash. The one in [Pack:Buff_Start] is the parameter 12, so a
    // null speaker is enough.
    const TraceSpeaker by = call.modual == "PACK" ? TraceSpeaker(nullptr) : TraceSpeaker(&speaker);
    std::string line = modual->RunFunction(Logger::kWarn, call.tag, by, call.params);
    // The level and time prefix goes first, then the hash, which differs between runs, becomes
    // "#". The time is 0:0 because this world is never stepped.
    line = engine::Text::Replace(engine::Text::Replace(line, "[WARN] [0:0] ", ""), hash, "#");
    EXPECT_EQ(line, call.line) << call.tag;
  }
}

TEST(LoggerModual, AListBecomesATextForEachOfItsUnitsFromTheLast) {
  engine::World world;
  LoggerInitializer::Init();
  std::vector<Ref<SceneObject>> units;
  for (const char* name : {"wolf", "bear", "gone", "hare"}) units.push_back(SceneObject::Create(name));
  // The destroyed object stays in the vector, so the conversion meets a dead entry in the middle
  // and has to skip it.
  engine::Destroy(units[2]);
  std::string lines;
  Logger::SetRecorder([&](const std::string& line) { lines += line; });
  Logger::Debug(Logger::kSkill, nullptr, "<GetTarget>", units);
  // One parameter is too few for this tag, so no text may follow the line before it; the EndsWith
  // check would notice.
  Logger::Debug(Logger::kSkill, nullptr, "<RangeSelect>", 1);
  // The list is walked backwards: hare, then bear and wolf, with gone left out.
  EXPECT_THAT(lines, testing::EndsWith("<GetTarget>[hare,bear,wolf,]\n"));
}

TEST(LoggerModual, ACastTellsWhatItDoes) {
  SkillField field;
  LoggerInitializer::Init();
  std::string lines;
  Logger::SetRecorder([&](const std::string& line) { lines += line; });
  // The script selects one unit and deals damage to it, which takes the trace through the skill,
  // the selection and the pack.
  field.Run(R"(<RangeList><RangeSelect RangeType="1"/></RangeList>
               <EffectList><CreateDamagePack DamageType="3" Damage="5" IsHit="1"/></EffectList>)");
  // Gives the damage pack a frame to act in, as its own lines are expected too.
  field.Steps(1);
  // Fragments are compared because hashes and times vary. The first two differ by a space after
  // "Name:", which tells the [Skill: OnDeterminPoint] line from the [Skill: OnStartPoint] line.
  for (const char* told :
       {"[Entity Name: unit]", "[Entity Name:unit]\t[Skill name:1001", "RangeType : 1,RangeArgu1 : 0",
        "Select entity count : 1]unit,]", "SPIMDV:0, Damage:5]", "[Pack:Damage_Start]", "bloodCut:"})
    EXPECT_THAT(lines, testing::HasSubstr(told));
}

}  // namespace
}  // namespace Tolvane
