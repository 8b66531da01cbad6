// The lines of skills, packs and triggers.
#include "battle/skills/LoggerModual.h"

#include <fmt/args.h>

#include "core/ITemplate.h"

namespace Tolvane {
namespace {

// Puts together what follows a line's prefix. "{0}" in a text is the first parameter of the trace call; a parameter
// that is missing throws.
struct Line {
  // The arguments refer to the parameters without copying them, which is enough as they outlive
  // this call. Braces inside a parameter stay plain text, and surplus parameters are ignored.
  std::string Text(std::string_view format) const {
    fmt::dynamic_format_arg_store<fmt::format_context> arguments;
    for (const std::string& param : params) arguments.push_back(std::cref(param));
    return fmt::vformat(format, arguments);
  }
  std::string Bold(std::string_view format) const { return style.Bold(Text(format)); }
  std::string Block(std::string_view format) const { return style.Indent(Bold(format), 1); }

  // The parameters from the given one on, each followed by `end`.
  std::string Rest(size_t from, std::string_view end) const {
    // Unlike Text, this accepts missing parameters: `from` beyond the end gives an empty text. The
    // last one is followed by `end` too, so "Orc" and "Elf" with "," give "Orc,Elf,".
    std::string text;
    for (size_t i = from; i < params.size(); ++i) text.append(params[i]).append(end);
    return text;
  }

  const ITemplate& style;
  const Logger::Params& params;
};

// Ties a tag to the function that writes its content. A plain function pointer keeps the tables
// constant, so an entry's lambda cannot capture; what it needs comes through Line.
struct LineFormat {
  std::string_view tag;
  std::string (*content)(const Line&);
};

std::string Nothing(const Line&) { return {}; }
std::string Message(const Line& line) { return line.Rest(0, ""); }

// Parameters 0 to 7 fill the fixed part, 8 is the kind, 9 the unit count, and the units follow
// from 10 on. Fewer than nine throw at the kind; a kind that is not a number counts as none.
std::string DecisionPoint(const Line& line) {
  enum { kNone, kPoint, kUnits };  // the kinds of `Target`
  const int kind = engine::Text::ToInt(line.params.at(8)).value_or(kNone);
  std::string text =
      line.Block("Entity Name: {0}") + line.Block("{1}") + line.Block("{2}") +
      line.Block("targetTypeNominal:{3} ,targetArg1: {4} ,targetArg2: {5} ,targetArg3: {6} ,targetArg4: {7}");
  if (kind == kNone) text += " !!!!release target is NULL";
  if (kind == kUnits) text += line.Text("Entity count: {9}") + line.Rest(10, ", ");
  // The template's Bold and not Line's: `text` already holds parameter values, and a brace in one
  // of them would be read as a placeholder if it were formatted again.
  return line.style.Bold(text);
}

// RunFunction searches this table before kSkillTags. A tag found here gets the speaker's hash and
// no indent, so the choice of table also decides the layout.
constexpr LineFormat kSkillPoints[] = {
    {"[Skill: SendSillEvent]", Nothing},
    {"[Skill: OnReleasePoint]", Nothing},
    {"[Skill: OnEffectPoint]", Nothing},
    {"[Skill: OnPerformancePoint]", Nothing},
    {"[Skill: OnInteruptPoint]", Nothing},
    {"[Skill: OnEndPoint]", Nothing},
    {"[Skill: OnDeterminPoint]", DecisionPoint},
    {"[Skill: OnDeterminPoint_Warn]", Message},
    {"[Skill: OnStartPoint_Warn]", Message},
    {"[Skill: OnReleasePoint_Warn]", Message},
    {"[Skill: OnDeterminPoint_Check]",
     [](const Line& line) { return line.Text("[CastType:{0}, isStun:{1}, isSilence:{2}, isNoMove:{3}]"); }},
    {"[Skill: OnDeterminPoint_Check_State]",
     [](const Line& line) { return line.Text("[isStun:{0}, isSilence:{1}, isNoMove:{2}]"); }},
    {"[Skill: OnDeterminPoint_Check_CD]", [](const Line& line) { return line.Text("[current left cd time:{0}]"); }},
    {"[Skill: OnStartPoint]", [](const Line& line) { return line.Block("Entity Name:{0}") + line.Block("{1}"); }},
    {"[Skill: OnEffectPoint_Error]",
     [](const Line& line) {
       // Parameter 1 is not printed but must still be passed, since the xml count is looked up as
       // number 2.
       return line.Text(
           "[Animation effect count more than xml config effect points, Template : {0}, xml effect point count: {2}, "
           "Please check animation effect point count !!]");
     }},
    {"[Skill: CheckDPToSP]",
     [](const Line& line) {
       return line.Block("{0}") + line.Block("[type:{1}, distance:{2}, distanceMaxCast:{3}, ignoreDistance:{4}]");
     }},
    {"[Skill: SYS_ERROR]", [](const Line& line) { return line.Text("Could not find target skill: {0}"); }},
};

std::string RangeSelect(const Line& line) {
  const std::string rule =
      line.Block("RangeType : {0},RangeArgu1 : {1},RangeArgu2 : {2},RangeArgu3 : {3},RangeArgu4 : {4}");
  // Parameter 5 is compared as text: anything but exactly "True" is written as a selection of
  // points. The entities follow from 7 on.
  if (line.params.at(5) != "True") return rule + line.Bold(":TYPE point:  Select point count : {6}");
  return rule + line.Bold(":TYPE entity:  Select entity count : {6}") + line.Rest(7, ",") + "]";
}

std::string TargetSelect(const Line& line) {
  const ITemplate& style = line.style;
  return line.Block(
             "TargetType : {0},TargetArgu1 : {1},TargetArgu2 : {2},TargetArgu3 : {3},TargetArgu4 : {4},"
             "TargetArgu5 : {5}") +
         line.Bold("Select count : {6}") + style.Indent(style.Bold(line.Rest(7, ", ")), 3);
}

// Neither closes the bracket that it opens.
std::string AgentPosition(const Line& line) {
  // Parameter 6 only picks the heading. The two parts are joined before formatting, so the
  // placeholders keep the numbers of the trace call.
  return line.Bold((line.params.at(6) == "1" ? " Best-Point " : " Better-Point ") +
                   std::string("spawn_type:{7}, center_type:{0}, radius:{1}, right_angle:{2}, x:{3}, y:{4}, z:{5}"));
}
std::string AgentOffset(const Line& line) {
  return line.Bold("[offset_x:{0}, offset_y:{1}, offset_z:{2}, x:{3}, y:{4}, z:{5}");
}

std::string Reading(const Line& line) { return line.Text("{0} : {1} : {2}"); }
// A trace call passes its list last, but here the list is printed first. "4", "9" and "Orc" give
// "[Orc,] index = 4 value: 9".
std::string Writing(const Line& line) { return "[" + line.Rest(2, ",") + line.Text("] index = {0} value: {1}"); }

// Lines of these tags are indented by one step and carry no hash. Tags are compared whole, so
// those without a closing ">" match just that spelling.
constexpr LineFormat kSkillTags[] = {
    {"<RangeSelect>", RangeSelect},
    {"<TargetSelect>", TargetSelect},
    {"<CreateDamagePack>",
     [](const Line& line) { return line.Block("DamageTag:{0}, DamageType:{1}, DamageModulus:{2}, {3}, Damage:{4}"); }},
    {"<CreateHealPack>",
     [](const Line& line) { return line.Bold("HealModulus:{0}, SPMHP:{1}, SPMHV:{2}, SPHealP:{3}"); }},
    {"<CreateBuffPack>",
     [](const Line& line) { return line.Bold("BuffID1:{0}, BuffID2:{1}, BuffID3:{2}, skill-level:{3}"); }},
    {"<CreateDispelPack>", Message},
    {"<CreateShiftPack>", Message},
    {"<LinkString>", Message},
    {"<ActiveEffect_error>", Message},
    {"<AddEffect_Error>", Message},
    {"<CreateAgent:error_no_id", Message},
    {"<CreateAgent:error_no_agentvo", Message},
    {"<CreateAgent>",
     [](const Line& line) {
       // No parameters at all is a case with its own message. One or two would still throw, and
       // the call then has no line.
       if (line.params.empty()) return std::string("agent obj null or len=0");
       return line.Bold("AgentMaxNum : {0},AgentID : {1},spawnSkill : {2}");
     }},
    {"<CreateAgent_Position>", AgentPosition},
    {"<CreateAgent_Position_Offset>", AgentOffset},
    {"<CreateAgent_Position_Common>",
     [](const Line& line) {
       return line.Bold("spawn_type:{4}, spawn_argu1:{0}, spawn_argu2:{1}, spawn_argu3:{2}, spawn_argu4:{3}");
     }},
    {"<CreateAgent_Rotation>",
     [](const Line& line) { return line.Bold("orientation_type:{0}, orientation_angle:{1}"); }},
    {"<GetTargetAttr>", Reading},
    {"<GetRealTimeInfo>", Reading},
    {"<SetTargetAttr>", Writing},
    {"<SetRealTimeInfo>", Writing},
    {"<GetTarget>", [](const Line& line) { return "[" + line.Rest(0, ",") + "]"; }},
    {"[Skill: SYS_distance_ERROR]", [](const Line&) { return std::string("No release target !!!"); }},
    {"[Skill: SYS_distance]", Message},
};

// The hash written by the first entry comes from the trace call; it is separate from the speaker's
// hash in the prefix.
constexpr LineFormat kPacks[] = {
    {LoggerPackModual::FUNC_NAME_PACK_BUFF_START,
     [](const Line& line) { return line.Bold("{0}") + line.Text("@Hash:{1}{2}"); }},
    {LoggerPackModual::FUNC_NAME_PACK_DAMAGE_END, [](const Line& line) { return line.Text("bloodCut:{0}"); }},
};

// RunFunction puts parameter 0 in front, so the arrow stands below that text on a line of its own.
std::string Released(const Line&) { return "\n\t\t\t\t\t\t>>>"; }

// RunFunction writes parameter 0 itself, ahead of the content, so the texts here begin at {1}.
constexpr LineFormat kTriggers[] = {
    {LoggerTriggerModual::FUNC_NAME_TRIGGER_TRIGGER,
     [](const Line& line) {
       // One parameter gives a line that ends after it. Two or three are too few for {3}, so the
       // call has no line.
       if (line.params.size() < 2) return std::string();  // it fires without an event
       return line.style.Indent(line.Text("{1} SKillID: {2} Rate:{3}"), 3);
     }},
    {LoggerTriggerModual::FUNC_NAME_TRIGGER_EVENT,
     [](const Line& line) {
       const auto indented = [&](std::string_view text) { return line.style.Indent(line.Text(text), 3); };
       return indented("{1}") + indented("{2}") + indented("{3}");
     }},
    {LoggerTriggerModual::FUNC_NAME_TRIGGER_CONST, Released},
    {LoggerTriggerModual::FUNC_NAME_TRIGGER_TIME, Released},
    {LoggerTriggerModual::FUNC_NAME_TRIGGER_TRIGGER_NO_TRIGGER,
     [](const Line& line) { return line.Text("[RateType:{1}, HeroWeaponType:{2}]"); }},
    {LoggerTriggerModual::FUNC_NAME_TRIGGER_TRIGGER_FAIL, [](const Line& line) { return line.Text("[SkillID:{1}]"); }},
    {LoggerTriggerModual::FUNC_NAME_TRIGGER_TRIGGER_REMOVE,
     [](const Line& line) { return line.Text("[TriggerCount:{1}, MaxCount:{2}]"); }},
};

// Gives the first entry with exactly this tag, or null. The pointer stays good, as the tables last
// for the whole run.
const LineFormat* Find(std::span<const LineFormat> formats, std::string_view tag) {
  const auto found = std::ranges::find(formats, tag, &LineFormat::tag);
  return found == formats.end() ? nullptr : &*found;
}

// A tag without a format has no content; a call that lacks parameters has no line, and so ends here.
template <class Assemble>
std::string Assembled(const LineFormat* format, const Line& line, Assemble assemble) {
  // `assemble` runs inside the try as well, because trigger lines read parameter 0 there.
  // Logger::Record drops the empty result.
  try {
    return assemble(format ? format->content(line) : std::string());
  } catch (const std::exception&) {
    return {};
  }
}

}  // namespace

// A tag in neither table is laid out like one of kSkillTags, without content.
std::string LoggerSkillModual::RunFunction(int level, std::string_view tag, TraceSpeaker speaker,
                                           const Logger::Params& params) const {
  const Line line{GetTemplate(), params};
  const LineFormat* point = Find(kSkillPoints, tag);
  return Assembled(point ? point : Find(kSkillTags, tag), line, [&](const std::string& content) {
    const std::string text = FormatPrefix(tag, speaker, level, point != nullptr) + content + line.style.LineEnd();
    return point ? text : line.style.Indent(text, 1);
  });
}

std::string LoggerPackModual::RunFunction(int level, std::string_view tag, TraceSpeaker speaker,
                                          const Logger::Params& params) const {
  const Line line{GetTemplate(), params};
  return Assembled(Find(kPacks, tag), line, [&](const std::string& content) {
    return line.style.Indent(FormatPrefix(tag, speaker, level, true) + content + line.style.LineEnd(), 2);
  });
}

std::string LoggerTriggerModual::RunFunction(int level, std::string_view tag, TraceSpeaker speaker,
                                             const Logger::Params& params) const {
  const Line line{GetTemplate(), params};
  return Assembled(Find(kTriggers, tag), line, [&](const std::string& content) {
    // at(0) makes one parameter compulsory, even for a tag without a format. The line ends in a
    // bare line feed, whichever template is in use.
    return FormatPrefix(tag, speaker, level, true) + params.at(0) + content + "\n";
  });
}

}  // namespace Tolvane
