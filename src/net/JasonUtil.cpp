#include "net/JasonUtil.h"

#include <nlohmann/json.hpp>

#include "config/FileUtils.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/UtilLog.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/UserAccCacheMngr.h"
#include "model/player/ZoneRoleInfo.h"
#include "model/progress/CurrentBattle.h"
#include "model/servants/SingleServant.h"
#include "net/NetMsgField.h"
#include "proto/Reading.h"
#include "proto/servant_info.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

// Sign-in

namespace {

using Json = JasonUtil::Json;

const Json* Find(const Json& object, const char* key) {
  const auto member = object.find(key);
  return member == object.end() || member->is_null() ? nullptr : &*member;
}

const Json& Needed(const Json& object, const char* key) {
  if (const Json* member = Find(object, key)) return *member;
  throw std::invalid_argument(fmt::format("there is no {}", key));
}

}  // namespace

void JasonUtil::ParseRegistAndLoginJason(const Json& value, const std::string& account, const std::string& uType,
                                         const std::string& nickName) {
  using Session = ProtocolConstant;
  Session session = Session::Instance();  // stored when everything has been read

  const Json& user = Needed(value, "UID");
  if (!user.is_number_integer()) throw std::invalid_argument("the user id is no number");
  session.UID = GetString(user);
  constexpr std::pair<const char*, std::string Session::*> kTexts[] = {{"Token", &Session::Token},
                                                                       {"LoginToken", &Session::LoginToken},
                                                                       {"Phone", &Session::LoginPhone},
                                                                       {"Email", &Session::LoginMail},
                                                                       {"ThirdParty", &Session::LoginThirdParty}};
  for (const auto& [key, field] : kTexts) session.*field = GetString(Needed(value, key));

  if (const Json* type = Find(value, "UserType"))
    session.RegistUserType = GetInt(*type);
  else
    UtilLog::LogError("no key UserType ");
  if (const Json* card = Find(value, "IDCardStatus"))
    session.IsRealNameUser = GetInt(*card) == 1;
  else
    UtilLog::LogError("IDCardStatus");

  session.Account = account;
  session.UserType = uType;
  session.NickName = nickName;
  Session::Instance() = session;
  Local::UserAccCacheMngr::GetInstance().SetLastLoginAccCache(account, session.LoginToken, uType, nickName);
  ParseRoleZoneJson(value);
}

namespace {

// An odd entry is left out, and the others stay.
template <class Read>
void ForEach(const Json& value, const char* list, Read read) {
  const Json* entries = Find(value, list);
  if (!entries) return;
  for (const Json& entry : *entries) {
    try {
      read(entry);
    } catch (const std::exception& error) {
      UtilLog::LogError("an entry of {} is left out: {}", list, error.what());
    }
  }
}

// "Last" names one for iOS and one for Android.
std::string LastZone(const Json& value, bool ios) {
  const Json* last = Find(value, "Last");
  const std::string text = last ? JasonUtil::GetString(*last) : "";
  if (text.empty()) return "";
  const auto zones = engine::Text::Split(text, NetMsgField::spliter1);
  if (const size_t own = ios ? 0 : 1; own < zones.size()) return zones[own];
  UtilLog::LogError("the last zones are \"{}\"", text);
  return "";
}

bool IsDebugMode() {
  using Playmode::ModeType;
  const Playmode::IPlayMode* mode = Playmode::CurrentBattle::CurrentMode();
  return mode && (mode->GetModeType() == ModeType::debugNormal || mode->GetModeType() == ModeType::debugExpedition);
}

}  // namespace

void JasonUtil::ParseRoleZoneJson(const Json& value) {
  auto& zones = Entity::ZoneRoleInfo::GetInstance();
  const std::string platform = ProtocolConstant::CurrentPlatForm();
  const std::string last = LastZone(value, platform == "1");
  const auto text = [](const Json& entry, const char* key) { return GetString(entry.at(key)); };

  zones.Clear();
  ForEach(value, "ZoneInfo", [&](const Json& entry) {
    const std::string seenBy = text(entry, "Platform");
    if ((seenBy == "1" || seenBy == "2") && seenBy != platform) return;
    zones.AddSvrZone({.zid = text(entry, "ZID"),
                      .name = text(entry, "ZoneName"),
                      .status = text(entry, "ZoneStatus"),
                      .ip = text(entry, "ServerIP"),
                      .index = GetInt(entry.at("Sort")),
                      .zonePlatformStrategy = seenBy});
  });

  ForEach(value, "ExistRoles", [&](const Json& entry) {
    const std::string zid = text(entry, "ZID"), rid = text(entry, "RID");
    const Entity::SvrZone* zone = zones.GetServerZoneDict().Find(zid);
    const bool isShared = zone && (zone->zonePlatformStrategy == "0" || zone->zonePlatformStrategy == "10");
    if (text(entry, "Platform") != platform && !isShared) return;
    zones.AddZRPair(zid, rid);
    if (zid == last) zones.AddLastLoginZone(zid);
    const Entity::SvrZone* target = zid == last ? zones.GetLastVisitZone() : IsDebugMode() ? zone : nullptr;
    if (target) ProtocolConstant::SetGameURLBaseByZone(*target);
  });
}

// Values

int JasonUtil::GetInt(const Json& json) {
  const int64_t number = GetLong(json);
  if (!std::in_range<int>(number)) throw std::out_of_range("a number is too large");
  return static_cast<int>(number);
}

int64_t JasonUtil::GetLong(const Json& json) {
  if (!json.is_string() && !json.is_number_integer()) return 0;
  if (const auto number = engine::Text::ToInt64(GetString(json))) return *number;
  throw std::invalid_argument("a text is no number");
}

double JasonUtil::GetDouble(const Json& json) {
  if (json.is_number_float()) return json.get<double>();
  return json.is_number_integer() ? engine::Text::ToInt(json.dump()).value_or(0) : 0;
}

std::string JasonUtil::GetString(const Json& json) {
  if (json.is_string()) return json.get<std::string>();
  return json.is_number_integer() ? json.dump() : "";
}

// Servants

Entity::SingleServant JasonUtil::ParseSvData2SingleServant(const svmod::ServantInstanceProto& sv) {
  auto spell = [&sv](svmod::Spell which) { return proto::At(sv.spelllv(), which); };
  Entity::SingleServant servant{
      .ServantCardID = sv.servantcardid(),
      .Level = sv.level(),
      .Exp = sv.exp(),
      .Rank = sv.rank(),
      .Star = sv.star(),
      .SpellActiveLevel = spell(svmod::SPELL_ACTIVE),
      .SpellPassiveLevel1 = spell(svmod::SPELL_PASSIVE1),
      .SpellPassiveLevel2 = spell(svmod::SPELL_PASSIVE2),
      .SpellPassiveLevel3 = spell(svmod::SPELL_PASSIVE3),
      .FavorabilityLevel = sv.favorlevel(),
      .FavorabilityExp = sv.favorexp(),
      .WeaponLv = sv.weaponlv(),
      .WeaponExp = sv.weaponexp(),
      .IsExist = true,
      .CurrentImage = sv.curimage(),
      .ImageState = sv.images(),
      .ImagesForFavor = sv.imagesforfavor(),
      .equipIDArr = parseEquip(sv.equips()),
  };
  for (const svmod::WeaponInstance& weapon : sv.weapons()) {
    servant.WeaponCardIDs.push_back(weapon.weaponcardid());
    servant.WeaponSpellPromoteLvs.push_back(weapon.weaponspellpromotelv());
    servant.WpSkins.push_back(weapon.skins());
    servant.WpCurSkin.push_back(weapon.curskin());
  }
  return servant;
}

std::array<int64_t, 6> JasonUtil::parseEquip(int equipBitCode) {
  std::array<int64_t, 6> worn;
  for (size_t slot = 0; slot < worn.size(); ++slot) worn[slot] = equipBitCode >> slot & 1;
  return worn;
}

int JasonUtil::CombineEquip(std::span<const bool> flags) {
  if (flags.size() != 6) {
    UtilLog::LogError("入参错误");
    return 0;
  }
  int bits = 0;
  for (size_t slot = 0; slot < flags.size(); ++slot) bits |= flags[slot] << slot;
  return bits;
}

std::vector<int> JasonUtil::parseWeaponSkin(int64_t id, int bits) {
  const TypeCsvServantWeapon* weapon = ManagerCsv::GetInstance().GetServantWeapon(id);
  if (!weapon) {
    UtilLog::LogError("there is no weapon {}", id);
    return std::vector<int>();
  }
  std::vector<int> unlocked;
  for (int skin = 0; skin < weapon->weapon_skin_num; ++skin) unlocked.push_back(bits >> (skin & 31) & 1);
  return unlocked;
}

int64_t JasonUtil::getNewSid() {
  struct Next {
    int64_t sidBase = 311000;
  };
  return engine::Services::Get<Next>().sidBase++;
}

// Others

std::optional<Json> JasonUtil::GetNoErrorData(const std::string& text) {
  const auto reply = engine::ParseJson(text);
  const Json* error = reply ? Find(*reply, "ErrCode") : nullptr;
  if (error && *error == "") return engine::ParseJson(GetString(Needed(Needed(*reply, "Content"), "Content")));
  UtilLog::LogError("error of fetch data from server.");
  return std::nullopt;
}

std::string JasonUtil::BattleJasonpath() { return engine::Files::ShippedPath(); }

const JasonUtil::Templates& JasonUtil::getJasonBattleConfig() {
  struct Read {
    Templates JasonHeadConfig;
    Read() {
      for (const std::string& line :
           FileUtils::LoadFile(BattleJasonpath(), BattleJasonfileName).value_or(FileUtils::Lines())) {
        auto words = engine::Text::Split(line, " ");
        const std::string tag = words[0];
        words.erase(words.begin());
        if (!JasonHeadConfig.Contains(tag)) JasonHeadConfig.Set(tag, std::move(words));
      }
    }
  };
  return engine::Services::Get<Read>().JasonHeadConfig;
}

Json JasonUtil::TransJason(const std::string& tag, const std::string& text) {
  const auto* names = getJasonBattleConfig().Find(tag);
  if (!names) throw std::invalid_argument("there is no template " + tag);
  Json objects = Json::array();
  for (const Json& values : engine::ParseJson(text).value_or(Json::array())) {
    Json& object = objects.emplace_back(Json::object());
    for (size_t i = 0; i < std::min(values.size(), names->size()); ++i) object[(*names)[i]] = values.at(i);
  }
  return objects;
}

}  // namespace Tolvane::Mirel::Data::NetIO
