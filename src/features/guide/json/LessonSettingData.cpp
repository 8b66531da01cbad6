#include "features/guide/json/LessonSettingData.h"

#include <nlohmann/json.hpp>

#include "core/UtilLog.h"

namespace Tolvane::Mirel::Guide::DataModel {
namespace {

using Json = nlohmann::json;

const Json& Member(const Json& object, const char* name) {
  static const Json kNone = Json::object();
  const auto member = object.find(name);
  return member == object.end() || member->is_null() ? kNone : *member;
}

// Authors write numbers without quotes, and null for what is not there.
std::string TextOf(const Json& value) {
  if (value.is_null()) return "";
  return value.is_string() ? value.get<std::string>() : value.dump();
}

std::string TextOf(const Json& object, const char* name) {
  return object.contains(name) ? TextOf(object.at(name)) : "";
}

std::vector<GuideCMD> Commands(const Json& list) {
  std::vector<GuideCMD> commands;
  for (const Json& each : list) {
    GuideCMD& command = commands.emplace_back(GuideCMD{each.at("cmdName")});
    for (const Json& argument : Member(each, "cmdArgs")) command.cmdArgs.push_back(TextOf(argument));
  }
  return commands;
}

RoundInfo Round(const Json& json) {
  RoundInfo round{.parentIdx = json.value("parentIdx", -1),
                  .triggerID = TextOf(json, "triggerID"),
                  .evtType = TextOf(json, "evtType"),
                  .b4cmdList = Commands(Member(json, "b4cmdList")),
                  .a4cmdList = Commands(Member(json, "a4cmdList"))};
  if (const Json& record = Member(json, "recPoint"); !record.empty()) round.recPoint = record.value("state", 0);
  return round;
}

ClaimInfo Claim(const Json& json) {
  ClaimInfo claim;
  for (const Json& each : Member(json, "role")) {
    ConversationRole role{TextOf(each, "roleSN"), TextOf(each, "name"), each.value("depth", 0),
                          TextOf(each, "imgIconResPath")};
    if (std::ranges::count(claim.role, role.roleSN, &ConversationRole::roleSN) == 0)
      claim.role.push_back(std::move(role));
    else
      UtilLog::LogError("Claim中存在重复角色：" + role.roleSN);
  }
  claim.stage.allowQuickOpen = Member(json, "stage").value("allowQuickOpen", false);
  const std::string music = TextOf(json, "defaultBGM");
  if (!music.empty()) claim.defaultBGM = music;
  return claim;
}

}  // namespace

std::optional<LessonSettingData> LessonSettingData::Read(const std::string& text) {
  try {
    const Json json = Json::parse(text);
    LessonSettingData data{.claim = Claim(Member(json, "ClaimInfo"))};
    for (const Json& round : Member(json, "rounds")) data.rounds.push_back(Round(round));
    return data;
  } catch (const Json::exception& fault) {
    UtilLog::LogError("[G]{}", fault.what());
    return std::nullopt;
  }
}

const ConversationRole* LessonSettingData::GetRole(const std::string& roleSN) const {
  const auto role = std::ranges::find(claim.role, roleSN, &ConversationRole::roleSN);
  return role == claim.role.end() ? nullptr : &*role;
}

}  // namespace Tolvane::Mirel::Guide::DataModel
