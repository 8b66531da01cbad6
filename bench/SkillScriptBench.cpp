// What reading, building and evaluating battle scripts cost.
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "battle/buffs/BuffProperty.h"
#include "battle/buffs/script/BuffEffectTPL.h"
#include "battle/buffs/script/BuffTPL.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/script/ScriptFile.h"
#include "battle/skills/script/SkillEffectTPL.h"
#include "engine/app/World.h"

namespace Tolvane {
namespace {

// Times three stages of battle scripts: reading a file, building templates from it and evaluating
// one expression. ScriptsOf() writes the files by repeating a sample function. MakeTemplates()
// loads a skill file and a buff file before its loop and then asks for ids from 0 up to this
// number. Each file has to hold at least that many scripts; at the size below it has well over a
// thousand.
constexpr int kTemplates = 300;
constexpr size_t kFileBytes = 5'000'000;

// A function as busy as those of real skills; a script has three.
constexpr std::string_view kSkillFunction = R"xml(
    <FuncDef PointType="OnEffectPoint" RepeatNum="3" Delay="{200 * @SKILL_EFFECT_POINT_COUNT_LIST}">
      <Declare ID="share" Value="{@ARGUMENT4 + @ARGUMENT5 * (@SKILL_LEVEL - 1)}"/>
      <Declare ID="sound"/>
      <LinkString Variable="$sound" String1="99" String2="@ARGUMENT2"/>
      <PlaySound SoundName="$sound"/>
      <TargetSelect TargetType="1" TargetArgu4="2">
        <RangeList><RangeSelect RangeType="4" RangeArgu1="@ARGUMENT6" RangeArgu2="120"/></RangeList>
      </TargetSelect>
      <EffectList>
        <CreateDamagePack DamageType="3" DamageTag="112" SPPDmgP="$share" SPMDmgP="{$share / 2}" SPPCR="@ARGUMENT7"/>
        <Condition Type="==" Value1="@SKILL_EFFECT_POINT_COUNT_RUN" Value2="3">
          <CreateBuffPack BuffID1="@ARGUMENT1" BuffLayer1="1"/>
          <CreateShiftPack Faceto="2" Speed="600" MaxTime="200" StackType="2"/>
        </Condition>
      </EffectList>
    </FuncDef>)xml";

// Inside an attribute &gt; stands for the sign >, so the condition compares the layers with 2:
// three layers pass, two don't.
constexpr std::string_view kBuffFunction = R"xml(
    <FuncDef PointType="OnEventPoint" EventType="12" EventArgu1="3">
      <Declare ID="layers"/>
      <GetLayer Variable="layers"/>
      <Condition Type="&gt;" Value1="$layers" Value2="2">
        <SetTargetAttr TargetType="2" AttributeType="30" AttributeValue="{$layers * 10}" TypeTag="4"/>
      </Condition>
    </FuncDef>)xml";

// Scripts with the ids 0, 1, 2 ..., until the file has that size.
std::string ScriptsOf(std::string_view element, std::string_view function, size_t bytes) {
  // The size is checked before each script, so the last one may go past the limit, and the closing
  // tag comes on top. The text is always well-formed, even for a size of 0.
  std::string xml = "<Scripts>";
  // The function is passed as an argument and not as part of the format. Its own braces, as in
  // "{$share / 2}", are therefore copied as they are.
  for (int id = 0; xml.size() < bytes; ++id)
    xml += fmt::format("\n  <{0} TempletID=\"{1}\">{2}{2}{2}\n  </{0}>", element, id, function);
  return xml + "</Scripts>";
}

// Parsing and indexing, once a run. Budget: 200 ms.
void ReadFiveMegabytes(benchmark::State& state) {
  engine::World world;
  // Written before the loop, so that the time is that of LoadText() without the making of the
  // text.
  const std::string xml = ScriptsOf("SpellEffect", kSkillFunction, kFileBytes);
  for (auto _ : state) Dorn00TagParser::File().LoadText(xml);
}
BENCHMARK(ReadFiveMegabytes)->Unit(benchmark::kMillisecond);

// The skill and buff templates of a large battle. Budget: 100 ms.
void MakeTemplates(benchmark::State& state) {
  engine::World world;
  // Both files are loaded before the loop; what is timed is making templates from them.
  Dorn00TagParser::File().LoadText(ScriptsOf("SpellEffect", kSkillFunction, kFileBytes));
  BuffTagParser::File().LoadText(ScriptsOf("BuffEffect", kBuffFunction, kFileBytes));
  for (auto _ : state) {
    for (int id = 0; id < kTemplates; ++id) {
      BuffProperty buff;
      // Both files number their scripts from 0, so one id serves the buff and the skill alike.
      buff.buffTempletId = std::to_string(id);
      // The template is a temporary that dies at the end of the statement, so freeing it is part
      // of the time. The pointer only keeps the compiler from dropping the work.
      benchmark::DoNotOptimize(BuffTPL(buff).effectTPL.get());
      benchmark::DoNotOptimize(std::make_shared<SkillTPL>(SkillProperty{.effectTemplateID = buff.buffTempletId}).get());
    }
  }
}
BENCHMARK(MakeTemplates)->Unit(benchmark::kMillisecond);

// Each product has a fraction, and so is rounded. Budget: 1 µs.
void ExpressionOfThreeTerms(benchmark::State& state) {
  engine::World world;
  // With level 7 and the two variables below, the expression comes to 181.05 + 2.45 - 33.57, about
  // 149.93 before any rounding.
  Skill cast({}, std::make_shared<SkillTPL>(SkillProperty{.level = 7}));
  cast.fileds.AddVariable("base", 120.7f);
  cast.fileds.AddVariable("share", 0.35f);
  // Made once, so the loop holds nothing but GetFloat().
  const AttributeValue value("{$base * 1.5 + @SKILL_LEVEL * $share - ($base - 20) / 3}");
  CountAllocations allocations(state);
  for (auto _ : state) benchmark::DoNotOptimize(value.GetFloat(cast.fileds));
}
BENCHMARK(ExpressionOfThreeTerms);

}  // namespace
}  // namespace Tolvane
