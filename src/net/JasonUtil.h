// Reads what the servers send in forms of their own.
#pragma once

#include <array>
#include <cstdint>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace svmod {
class ServantInstanceProto;
}
namespace Tolvane::Mirel::Data::Entity {
struct SingleServant;
}

namespace Tolvane::Mirel::Data::NetIO {

struct JasonUtil {
  using Json = nlohmann::ordered_json;

  // The account server's answer to a sign-in: it opens the session, and brings the zones with the player's roles there.
  // It throws when something that is needed is missing, and then the session stays as it was.
  static void ParseRegistAndLoginJason(const Json& value, const std::string& account, const std::string& uType,
                                       const std::string& nickName);
  static void ParseRoleZoneJson(const Json& value);  // the second half of it

  // Numbers come as numbers or as texts. What is neither is 0 or "". Texts that are no number throw, and so do numbers
  // that do not fit.
  static int GetInt(const Json& json);
  static int64_t GetLong(const Json& json);
  static double GetDouble(const Json& json);  // reads no texts, and no numbers above 32 bits
  static std::string GetString(const Json& json);

  static Entity::SingleServant ParseSvData2SingleServant(const svmod::ServantInstanceProto& sv);

  // Servants' equipment comes as bits, the first slot's lowest.
  static std::array<int64_t, 6> parseEquip(int equipBitCode);  // 1: something is worn
  static int CombineEquip(std::span<const bool> flags);        // 0 unless there are six

  // Nothing calls these
  static std::vector<int> parseWeaponSkin(int64_t id, int bits);  // for each skin of a weapon, 1: it is unlocked
  static int64_t getNewSid();                                     // a servant's id for the time being
  static std::optional<Json> GetNoErrorData(const std::string& text);

  // Battle templates: a line of their file has a tag and the names of its properties.
  static constexpr const char* BattleJasonfileName = "BattleJasonTemplate.txt";
  static std::string BattleJasonpath();
  using Templates = OrderedMap<std::string, std::vector<std::string>>;
  static const Templates& getJasonBattleConfig();
  static Json TransJason(const std::string& tag, const std::string& text);  // names the values of a list of lists
  static std::string BattleJasonRecovery(const std::string&) { return ""; }
};

}  // namespace Tolvane::Mirel::Data::NetIO
