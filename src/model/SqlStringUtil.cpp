#include "model/SqlStringUtil.h"

#include <stdexcept>

#include "config/ManagerCsv.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvSpell.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"

namespace Tolvane {
namespace {

using Mirel::Data::Entity::GameDataHelper, Mirel::Data::Entity::ObservablePlayer, Mirel::Data::Entity::UserInfo;
using Args = SqlStringUtil::Args;

// In the order in which they are expanded. What begins with a bracket has arguments.
struct Template {
  std::string_view begin, end;
  std::string (*handler)(const Args& arg);
};
constexpr Template kTemplates[] = {
    {"#{$Stamina}", "", &SqlStringUtil::GetStamina}, {"#{$Gold}", "", &SqlStringUtil::GetGold},
    {"#{$Diamond}", "", &SqlStringUtil::GetDiamond}, {"#{$Level}", "", &SqlStringUtil::GetLevel},
    {"#{SPDesc(", ")}", &SqlStringUtil::SPDesc},     {"#{SPLevel(", ")}", &SqlStringUtil::SPLevel},
    {"#{WPLevel(", ")}", &SqlStringUtil::WPLevel},
};

// All that stands between these, with them.
Args FindAll(std::string_view text, std::string_view begin, std::string_view end) {
  Args found;
  for (size_t at = 0; (at = text.find(begin, at)) != text.npos;) {
    size_t close = text.find(end, at + begin.size());
    if (close == text.npos) break;
    found.emplace_back(text.substr(at, close + end.size() - at));
    at = close + end.size();
  }
  return found;
}

template <auto Read>
auto Number(const std::string& text) {
  auto number = Read(text);
  if (!number) throw std::invalid_argument("\"" + text + "\" is no number");
  return *number;
}
constexpr auto Int = &Number<engine::Text::ToInt>;
constexpr auto Int64 = &Number<engine::Text::ToInt64>;

}  // namespace

std::string SqlStringUtil::GetResult(const std::string& inputStr) {
  std::string text = inputStr;
  for (const Template& each : kTemplates) {
    for (const std::string& placeholder : FindAll(text, each.begin, each.end)) {
      auto inside = std::string_view(placeholder).substr(each.begin.size());
      inside.remove_suffix(each.end.size());
      try {
        text = engine::Text::Replace(text, placeholder, each.handler(engine::Text::Split(inside, "|")));
      } catch (const std::exception& error) {
        UtilLog::LogError("{}: {}", placeholder, error.what());
      }
    }
  }
  return text;
}

std::string SqlStringUtil::GetStamina(const Args&) { return std::to_string(CurrentPlayer().Stamina()); }
std::string SqlStringUtil::GetGold(const Args&) { return std::to_string(CurrentPlayer().Gold()); }
std::string SqlStringUtil::GetDiamond(const Args&) { return std::to_string(CurrentPlayer().TotalDiamond()); }
std::string SqlStringUtil::GetLevel(const Args&) { return std::to_string(CurrentPlayer().Level()); }

std::string SqlStringUtil::SPDesc(const Args& arg) {
  int64_t id = Int64(arg.at(0));
  int index = Int(arg.at(1));
  int64_t skill = GameDataHelper::GetSkillId(id, index);
  if (skill == 0) UtilLog::LogError("SPDesc {}|{}|{}", id, index, id);
  float base = GetSPDescArgu(skill, arg.at(2)), growth = GetSPDescArgu(skill, arg.at(3));
  return engine::Text::Of(base + growth * static_cast<float>(Int(SPLevel(arg))));
}

float SqlStringUtil::GetSPDescArgu(int64_t skillId, const std::string& arguname) {
  constexpr std::pair<std::string_view, std::string TypeCsvSpell::*> kColumns[] = {
      {"$string_argu1", &TypeCsvSpell::string_argu1},
      {"$string_argu2", &TypeCsvSpell::string_argu2},
      {"$string_argu3", &TypeCsvSpell::string_argu3},
      {"$string_argu4", &TypeCsvSpell::string_argu4}};
  const TypeCsvSpell* row = GameTables().GetSpell(skillId);
  if (!row) {
    UtilLog::LogError("技能为null:{}", skillId);
    return 0;
  }
  for (auto [name, column] : kColumns) {
    if (arguname == name) return (row->*column).empty() ? 0 : Number<engine::Text::ToFloat>(row->*column);
  }
  return 0;
}

std::string SqlStringUtil::SPLevel(const Args& arg) {
  int64_t id = Int64(arg.at(0));
  int kind = Int(arg.at(1));
  const TypeCsvServantWeapon* weapon = GameTables().GetServantWeapon(id);
  if (weapon) id = weapon->servant_id;
  const auto* servant = CurrentUser().GetServantInfo().GetObservableServantsByID(id);
  if (!servant) return "1";  // as in the preview of one who may still come
  switch (kind) {
    case 1:
    case 2:
      return std::to_string(servant->Level());
    case 31:
    case 32:
      return std::to_string(servant->WeaponLevel());
    default:
      return std::to_string(servant->SpellActiveLevel());
  }
}

std::string SqlStringUtil::WPLevel(const Args& arg) { return "武器献祭等级" + arg.at(0); }

// The older form

namespace {

bool IsOfWord(unsigned char letter) { return isalnum(letter) || letter == '_' || letter >= 0x80; }

bool HasCall(std::string_view text) {
  size_t open = text.find('(');
  return open != text.npos && open > 0 && IsOfWord(text[open - 1]) && text.find(')', open) != text.npos;
}

std::string generateRealContent(std::string text, const Args& names) {
  if (HasCall(text)) return "函数执行结果";
  if (text.find('$') == text.npos) return std::ranges::any_of(text, IsOfWord) ? "全局字符串" : "";
  for (size_t i = 0; i < names.size() && i < 9; ++i)
    text = engine::Text::Replace(text, fmt::format("${}", i + 1), names[i]);
  return text;
}

}  // namespace

std::string SqlStringUtil::getString(const std::string& orignal, const Args& names) {
  std::string text = orignal;
  for (const std::string& mark : FindAll(orignal, "#{", "}")) {
    text = engine::Text::Replace(text, mark, generateRealContent(mark.substr(2, mark.size() - 3), names));
  }
  return text;
}

}  // namespace Tolvane
