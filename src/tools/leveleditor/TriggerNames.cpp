/*
 * Keeps references by name intact when monsters are renamed. The constructor notes each monster
 * with its present name; Follow, called after the renaming, maps old names to new ones and
 * rewrites triggers, follow targets and taunt presets. The record is not refreshed, so each round
 * of renaming needs a new object, and the root must outlive it because only a reference is kept.
 */
#include "tools/leveleditor/TriggerNames.h"

#include "engine/base/Text.h"
#include "tools/leveleditor/LevelAttrs.h"
#include "tools/leveleditor/MonsterAttr.h"

namespace Tolvane::LevelDesign {
namespace {

using Renamed = std::map<std::string, std::string>;
namespace Text = engine::Text;

// Looks up once and does not chain, so two monsters can swap names.
void Replace(std::string& name, const Renamed& renamed) {
  if (const auto now = renamed.find(name); now != renamed.end()) name = now->second;
}

// Compares whole parts: renaming "mob1" leaves "mob10" in the same list alone.
void ReplaceInList(std::string& names, const char* separator, const Renamed& renamed) {
  std::vector<std::string> parts = Text::Split(names, separator);
  for (std::string& name : parts) Replace(name, renamed);
  names = Text::Join(parts, separator);
}

void ReplaceIn(std::vector<Mirel::Level::WaveTrigger>& triggers, const Renamed& renamed) {
  for (Mirel::Level::WaveTrigger& trigger : triggers) {
    for (Mirel::Level::WaveTriggerMonsterStats& monster : trigger.EnemyKillList) Replace(monster.Name, renamed);
  }
}

}  // namespace

std::vector<Ref<MonsterAttr>> AllMonstersOf(const SceneObject& root) {
  return root.GetAllInChildren<MonsterAttr>(true);
}

TriggerNames::TriggerNames(const SceneObject& root) : root_(root) {
  for (const Ref<MonsterAttr>& monster : AllMonstersOf(root)) before_.emplace_back(monster, monster->mName);
}

void TriggerNames::Follow(Mirel::Level::Model::QuestInfo& quest, Mirel::Level::Model::AIInfo& ai) const {
  // Of several monsters with one name, it was the first that a trigger found.
  Renamed renamed;
  for (const auto& [monster, name] : before_) {
    // emplace keeps the first entry for a name and ignores later ones.
    if (monster && !name.empty()) renamed.emplace(name, monster->mName);
  }
  // Unchanged names go only now, since they had to hold their place in the map. If the second of
  // two "mob1" becomes "mob2", the first has already claimed "mob1", and references to it stay as
  // they are.
  std::erase_if(renamed, [](const auto& names) { return names.first == names.second; });
  if (renamed.empty()) return;

  for (const Ref<WaveAttr>& wave : root_.GetAllInChildren<WaveAttr>(true)) ReplaceIn(wave->NextWaveTriggers, renamed);
  for (const Ref<SubWaveAttr>& wave : root_.GetAllInChildren<SubWaveAttr>(true))
    ReplaceIn(wave->EntryTriggers, renamed);
  for (const auto& [monster, name] : before_) {
    if (monster) Replace(monster->ai_config_follow_target, renamed);
  }
  for (std::string& preset : ai.ai_taunt_list_presets) ReplaceInList(preset, ";", renamed);
  if (!quest.Triggers) return;
  constexpr std::array kWithMonsters{"EnemyKill", "2", "Protection", "3"};  // a type is its name or its number
  for (auto& trigger : *quest.Triggers) {
    // The second parameter holds the comma-separated names; the size check guards its index.
    if (std::ranges::count(kWithMonsters, trigger.type) > 0 && trigger.param.size() > 1)
      ReplaceInList(trigger.param[1], ",", renamed);
  }
}

}  // namespace Tolvane::LevelDesign
