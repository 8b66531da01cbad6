#include "config/ManagerOfflineIO.h"

#include <map>

#include "config/UtilCsvReader.h"
#include "core/Edition.h"
#include "core/EnumName.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"
#include "engine/files/Options.h"

namespace Tolvane {
namespace {

using engine::Files;
using OfflineType = ManagerOfflineIO::OfflineType;
using TypeOffline = ManagerOfflineIO::TypeOffline;

OfflineType TypeFromOptions() {
  std::string mode = engine::Options::Text("offline.mode");
  return mode == "read" ? OfflineType::read : mode == "save" ? OfflineType::save : OfflineType::none;
}

struct Offline {
  OfflineType type = TypeFromOptions();
  bool isInit = false;
  OrderedMap<std::string, std::vector<TypeOffline>> offline;  // by id, in the order of the table
  std::map<std::string, std::string> answers;                 // in place of it
  std::map<std::string, std::string> known;                   // replies that count once: their files, by id
};
Offline& Get() { return engine::Services::Get<Offline>(); }

// A reply with texts may have a copy in the player's language, such as "GetGameNotice.cn.json". Taiwan reads the
// Chinese one where it has none of its own, as in the tables.
std::string InHisLanguage(const std::string& name) {
  const size_t ending = std::min(name.rfind('.'), name.size());
  std::vector<Edition::Language> languages = {Edition::language()};
  if (languages[0] == Edition::Language::tw) languages.push_back(Edition::Language::cn);
  for (const Edition::Language language : languages) {
    const std::string own = name.substr(0, ending) + "." + EnumName(language) + name.substr(ending);
    const auto file = Files::Inside(ManagerOfflineIO::url(), own);
    if (file && Files::Exists(*file)) return own;
  }
  return name;
}

const TypeOffline* Find(const std::string& id, std::string_view value) {
  const std::vector<TypeOffline>* entries = Get().offline.Find(id);
  if (!entries) return nullptr;
  for (const TypeOffline& entry : *entries) {
    if (value.empty() || entry.val == value) return &entry;
  }
  return nullptr;
}

}  // namespace

OfflineType ManagerOfflineIO::type() { return Get().type; }
void ManagerOfflineIO::SetType(OfflineType type) { Get().type = type; }

std::optional<std::string> ManagerOfflineIO::Read(const std::string& names) {
  std::string joined;
  for (const std::string& name : engine::Text::Split(names, "|")) {
    const auto file = Files::Inside(url(), InHisLanguage(name));
    const auto part = file ? Files::Read(*file) : std::nullopt;
    if (!part) return std::nullopt;
    joined += *part;
  }
  return joined;
}

std::optional<std::string> ManagerOfflineIO::readData(const std::string& id, std::string_view value) {
  initCache();
  if (const auto answer = Get().answers.find(id); answer != Get().answers.end()) return answer->second;
  const TypeOffline* entry = Find(id, value);
  auto reply = entry && !entry->url.empty() ? Read(entry->url) : std::nullopt;
  if (reply && entry->once) Get().known[id] = InHisLanguage(entry->url);
  // Leaves out the query of an address, which may contain a token.
  if (!reply) UtilLog::LogError("no offline reply for {} \"{}\"", id, value.substr(0, value.find('?')));
  return reply;
}

std::optional<std::string> ManagerOfflineIO::readTag(const std::string& id, std::string_view value) {
  const TypeOffline* entry = Find(id, value);
  return entry ? std::optional(entry->tag) : std::nullopt;
}

std::string ManagerOfflineIO::readFile(const std::string& id, std::string_view value) {
  const TypeOffline* entry = Find(id, value);
  return entry ? entry->url : "";
}

bool ManagerOfflineIO::isKnown(const std::string& id) {
  initCache();
  const TypeOffline* entry = Get().answers.contains(id) ? nullptr : Find(id, "");
  if (!entry || entry->url.empty()) return entry != nullptr;
  const auto known = Get().known.find(id);
  return known != Get().known.end() && known->second == InHisLanguage(entry->url);
}
void ManagerOfflineIO::Forget() { Get().known.clear(); }

void ManagerOfflineIO::Answer(const std::string& id, std::string reply) { Get().answers[id] = std::move(reply); }

void ManagerOfflineIO::saveData(const std::string&, std::string_view, std::string_view, std::string_view) {}
void ManagerOfflineIO::save() {}

std::string ManagerOfflineIO::url() { return Files::ShippedPath() + "/offline"; }
std::string ManagerOfflineIO::urlCsv() { return url() + "/Offline.csv"; }

void ManagerOfflineIO::initCache() {
  Offline& state = Get();
  if (state.isInit) return;
  state.isInit = true;
  auto table = Files::Read(urlCsv());
  if (!table) return UtilLog::LogError("the table of offline replies cannot be read");
  for (TypeOffline& entry : UtilCsvReader(std::move(*table)).getTableAndNew<TypeOffline>()) {
    state.offline[entry.id].push_back(std::move(entry));
  }
}

void ManagerOfflineIO::TypeOffline::Describe(engine::TypeInfo<TypeOffline>& type) { FIELDS(id, val, tag, url, once); }

}  // namespace Tolvane
