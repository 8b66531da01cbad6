#include "battle/levels/ManagerCache.h"

#include <fmt/format.h>

#include "config/UtilCsvReader.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"
#include "engine/types/TypeInfo.h"
#include "model/player/ProtocolConstant.h"

namespace Tolvane {
namespace {

using engine::Files;
using TypeCacheTeam = ManagerCache::TypeCacheTeam;
using TypeCacheWeapon = ManagerCache::TypeCacheWeapon;

constexpr const char* kHeader = "id,type,serial,value,rids\nlong,int,long[],long[]\nid,类型,活动序号,值,角色id\n";

struct Cache {
  std::string file;  // the file that was loaded
  OrderedMap<int, TypeCacheTeam> team;
  std::map<std::pair<int64_t, int>, TypeCacheWeapon> weapon;  // by servant card and play mode
};

// The role id comes from the server, so it must be a number to become part of a path.
std::string FileOfRole() {
  const std::string& role = Mirel::Data::NetIO::ProtocolConstant::Instance().RoleID;
  bool isNumber = !role.empty() && role.find_first_not_of("0123456789") == role.npos;
  return fmt::format("{}/cache_{}v2.txt", Files::PersistentPath(), isNumber ? role : "null");
}

Cache& initCache() {
  auto& cache = engine::Services::Get<Cache>();
  std::string file = FileOfRole();
  if (cache.file == file) return cache;
  cache = {file, {}, {}};
  auto text = Files::Exists(file) ? Files::Read(file) : std::nullopt;
  if (!text) return cache;
  for (TypeCacheTeam& row : UtilCsvReader(std::move(*text)).getTableAndNew<TypeCacheTeam>()) {
    if (row.id <= 1)
      cache.team.Set(row.type, std::move(row));
    else
      cache.weapon[{row.id, row.type}] = {row.id, row.type, row.serial, row.value.empty() ? 0 : row.value[0]};
  }
  return cache;
}

}  // namespace

const TypeCacheTeam* ManagerCache::getCacheTeam(int type) { return initCache().team.Find(type); }

const TypeCacheWeapon* ManagerCache::getCacheWeapon(int64_t servantId, int type) {
  Cache& cache = initCache();
  auto weapon = cache.weapon.find({servantId, type});
  return weapon == cache.weapon.end() ? nullptr : &weapon->second;
}

bool ManagerCache::saveData(int type, int serial, const std::vector<int64_t>& teams, const std::vector<int64_t>& rids,
                            const Weapons& weapons) {
  Cache& cache = initCache();
  TypeCacheTeam team{-1, type, serial, teams, rids};
  team.rids.resize(teams.size());
  cache.team.Set(type, std::move(team));
  for (const auto& [servant, weapon] : weapons) {
    cache.weapon.try_emplace({servant, type}, TypeCacheWeapon{servant, type, 0, 0}).first->second.value = weapon;
  }
  return save();
}

void ManagerCache::RemoveCacheType(int type) {
  Cache& cache = initCache();
  const TypeCacheTeam* team = cache.team.Find(type);
  if (!team) return;
  for (int64_t servant : team->value) cache.weapon.erase({servant, type});
  cache.team.Erase(type);
}

bool ManagerCache::save() {
  Cache& cache = initCache();
  std::string text = kHeader;
  for (auto& [type, team] : cache.team) {
    if (team.rids.empty()) team.rids.resize(4);
    text += fmt::format("{},{},{},{},{}\n", team.id, type, team.serial, fmt::join(team.value, "|"),
                        fmt::join(team.rids, "|"));
  }
  for (const auto& [key, weapon] : cache.weapon) {
    text += fmt::format("{},{},{},{}\n", weapon.id, weapon.type, weapon.serial, weapon.value);
  }
  return Files::Write(cache.file, text);
}

void TypeCacheTeam::Describe(engine::TypeInfo<TypeCacheTeam>& type) { FIELDS(id, type, serial, value, rids); }

}  // namespace Tolvane
