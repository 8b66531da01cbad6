// From a document to what the level runtime restores. The document comes from outside: nothing in it is trusted.
#include "battle/levels/expedition/ExpeditionSave.h"

#include "battle/levels/runtime/MonsterManager.h"
#include "battle/levels/runtime/TriggerText.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using namespace Level::TriggerText;
using Level::GroupState;
using Level::MonsterPlace;
using Level::SavedMonster;
using Level::Model::MonsterInfo;
using LevelData = ExpeditionSave::LevelData;
namespace Text = engine::Text;

int IndexOf(const Json& value) { return value.is_number_integer() ? engine::Truncate(NumberOf(value)) : -1; }

// A summon, saved as "template|monster key|type", comes back beside its master's placement.
std::optional<MonsterInfo> SummonOf(const std::string& extData, const MonsterInfo& master) {
  constexpr float kScatter = 0.5f;
  const std::vector<std::string> parts = Text::Split(extData, "|");
  const std::optional<int> type = parts.size() == 3 ? Text::ToInt(parts[2]) : std::nullopt;
  if (!type || !Level::Model::IsAssetName(parts[0])) return std::nullopt;

  MonsterInfo summon{.opName = parts[0], .statID = parts[1], .groupID = master.groupID, .appearType = *type};
  summon.PRS = master.PRS;
  for (double& coordinate : summon.PRS | std::views::take(2))
    coordinate += engine::Random::Shared().Float(-kScatter, kScatter);
  return summon;
}

std::optional<SavedMonster> ReadMonster(const Json& item, const LevelData& level) {
  std::optional<MonsterPlace> place = MonsterPlace::Parse(TextOf(Member(item, "AZWS")));
  if (!place || !Member(item, "hp").is_number()) return std::nullopt;
  if (place->SeqId == -1) UtilLog::LogError("SeqId 不合法，请联系开发人员！");
  const std::string extData = TextOf(Member(item, "exId"));
  if (!extData.empty()) place->SubWaveId = MonsterPlace::kMainList;

  const MonsterInfo* placement = place->FindPlacement(level);
  if (!placement) return std::nullopt;
  const std::optional<MonsterInfo> info = extData.empty() ? *placement : SummonOf(extData, *placement);
  if (!info) return std::nullopt;
  return SavedMonster{*place, *info, FloatOf(Member(item, "hp")), extData};
}

// Reads the lists of one document. A placement comes back once, by the first entry that names it.
class MonsterReader {
 public:
  explicit MonsterReader(const LevelData& level) : level_(level) {}

  ExpeditionSave::Monsters Read(const Json& items, const auto& fits) {
    ExpeditionSave::Monsters monsters;
    for (const Json& item : items) {
      std::optional<SavedMonster> monster = ReadMonster(item, level_);
      if (monster && fits(*monster) && Claim(*monster))
        monsters.push_back(std::move(*monster));
      else
        UtilLog::LogError("The saved monster \"{}\" does not fit and is left out", TextOf(Member(item, "AZWS")));
    }
    return monsters;
  }

 private:
  bool Claim(const SavedMonster& monster) {
    if (monster.IsSummon()) return true;
    if (std::ranges::count(taken_, monster.place) > 0) return false;
    taken_.push_back(monster.place);
    return true;
  }

  const LevelData& level_;
  std::vector<MonsterPlace> taken_;
};

std::optional<GroupState> ReadGroup(const std::string& text) {
  const std::vector<std::string> parts = Text::Split(text, "_");
  if (parts.size() != 3) return std::nullopt;
  const std::optional<int> killed = Text::ToInt(parts[0]);
  const std::optional<bool> isInBattle = ToBool(parts[1]);
  const std::optional<int> total = Text::ToInt(parts[2]);
  if (!killed || !isInBattle || !total || *killed < 0 || *killed == std::numeric_limits<int>::max())
    return std::nullopt;
  return GroupState{.isInBattle = *isInBattle, .totalNum = *total, .killedNum = *killed};
}

}  // namespace

Json ExpeditionSave::Parse(std::string_view text) {
  Json document = engine::MustParseJson(text);
  for (const char* key : {"hero", "questInfo", "GroupState"}) {
    if (!Member(document, key).is_object()) throw std::runtime_error(fmt::format("\"{}\" is no object", key));
  }
  for (const char* key : {JSONKEY_MONSTERS_CURRWAVE, JSONKEY_MONSTERS_OLDWAVE, JSONKEY_MONSTERS_NOTSPAWNED,
                          JSONKEY_NPC_CURRENT, "zoneDefeatedNumInArea"}) {
    if (!Member(document, key).is_array()) throw std::runtime_error(fmt::format("\"{}\" is no array", key));
  }
  return document;
}

std::shared_ptr<const ExpeditionSave> ExpeditionSave::Fit(std::shared_ptr<const Json> document,
                                                          const LevelData& level) {
  const Json& hero = Member(*document, "hero");
  const MonsterPlace interrupted{IndexOf(Member(hero, "currentArea")), IndexOf(Member(hero, "currentZone")),
                                 IndexOf(Member(hero, "currentWave"))};
  const Level::Model::Zone* zone = level.FindZone(interrupted.AreaId, interrupted.ZoneId);
  const bool isZoneWithoutWaves = zone && zone->waves.empty() && interrupted.WaveId == 0;
  if (!interrupted.FindWave(level) && !isZoneWithoutWaves) {
    UtilLog::LogError("The saved battle does not fit the level, which starts from its file");
    return nullptr;
  }

  const auto isAlive = [](const SavedMonster& monster) { return monster.hp > 0; };
  const auto isToCome = [&](const SavedMonster& monster) {
    const MonsterPlace& place = monster.place;
    return std::tie(place.AreaId, place.ZoneId) == std::tie(interrupted.AreaId, interrupted.ZoneId) &&
           place.WaveId <= interrupted.WaveId && place.SubWaveId == MonsterPlace::kMainList;
  };
  const auto save = std::make_shared<ExpeditionSave>();
  MonsterReader reader(level);
  save->interrupted_ = interrupted;
  save->inCurrentWave_ = reader.Read(Member(*document, JSONKEY_MONSTERS_CURRWAVE), isAlive);
  save->inOldWave_ = reader.Read(Member(*document, JSONKEY_MONSTERS_OLDWAVE), isAlive);
  save->notSpawned_ = reader.Read(Member(*document, JSONKEY_MONSTERS_NOTSPAWNED), isToCome);
  save->document_ = std::move(document);
  return save;
}

const Json& ExpeditionSave::SavedQuestInfo() const { return Member(*document_, "questInfo"); }
const Json& ExpeditionSave::SavedNPCs() const { return Member(*document_, JSONKEY_NPC_CURRENT); }

void ExpeditionSave::PatchMonsterGroupState(OrderedMap<int, GroupState>& groups) const {
  for (const auto& [name, text] : Member(*document_, "GroupState").items()) {
    const std::optional<int> id = Text::ToInt(name);
    const std::optional<GroupState> group = ReadGroup(TextOf(text));
    if (id && group)
      groups.Set(*id, *group);
    else
      UtilLog::LogError("The saved state of group \"{}\" cannot be read and is left out", name);
  }
}

// The judge needs one count for each area, whatever the document has.
void ExpeditionSave::PatchQuestManagerZoneDefeatedNumInArea(std::vector<int>& counts) const {
  constexpr int kMostZones = 1'000'000;
  const Json& saved = Member(*document_, "zoneDefeatedNumInArea");
  for (size_t area = 0; area < counts.size(); ++area)
    counts[area] = std::clamp(IndexOf(Element(saved, area)), 0, kMostZones);
}

}  // namespace Tolvane::Mirel::Playmode
