#include "battle/fx/EffectConfParser.h"

#include <pugixml.hpp>

#include "assets/AssetsManager.h"
#include "battle/fx/EffectBase.h"
#include "battle/fx/EffectsBander.h"
#include "battle/units/CharacterBase.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvEffect.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/data/Xml.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

namespace Text = engine::Text;

constexpr std::string_view kFolder = "Config/xmlConf/";

// What is missing or malformed in an entry keeps the effect's default.
struct Binding {
  std::optional<bool> bind;
  std::optional<int> bindPoint;
};

struct BinderEntry {
  std::string keyFrame, trigger;
  int64_t effectId;  // a row of the effect table
};
using BinderEntries = std::vector<BinderEntry>;

struct NamedPath {
  std::string_view name;
  std::string EffectsBander::* path;
};
constexpr NamedPath kKeyFramePaths[] = {
    {EffectsBander::EFF_ATTACK, &EffectsBander::effect_attack},
    {EffectsBander::EFF_SPAWN, &EffectsBander::effect_spawn},
    {EffectsBander::EFF_SKILL, &EffectsBander::effect_skill},
    {EffectsBander::EFF_DASH, &EffectsBander::effect_dash},
    {EffectsBander::EFF_DEAD, &EffectsBander::effect_dead},
};
constexpr NamedPath kTriggers[] = {
    {EffectsBander::EFF_HIT, &EffectsBander::effect_hit},
    {"eff_heal_hit", &EffectsBander::effect_heal_hit},
    {EffectsBander::EFF_ATTACKED, &EffectsBander::effect_attacked},
    {"eff_projectile", &EffectsBander::projectile},
};

std::unique_ptr<pugi::xml_document> Load(std::string_view name) {
  const std::string path = fmt::format("{}{}", kFolder, name);
  const std::optional<std::string> text = AssetsManager::LoadStreamReader(path);
  if (auto document = text ? engine::ParseXml(*text) : nullptr) return document;
  UtilLog::LogError("{} cannot be read, and counts as empty", path);
  return std::make_unique<pugi::xml_document>();
}

Binding ReadBinding(const pugi::xml_node& entry) {
  const std::string bind = Text::Lower(Text::Trim(entry.attribute("bind").value()));
  return {.bind = bind == "true" || bind == "false" ? std::optional(bind == "true") : std::nullopt,
          .bindPoint = Text::ToInt(entry.attribute("bindPoint").value())};
}

BinderEntries ReadBinder(const pugi::xml_node& binder) {
  BinderEntries entries;
  for (const pugi::xml_node& entry : binder.children()) {
    if (const auto id = Text::ToInt64(entry.attribute("ref").value()))
      entries.push_back({entry.attribute("keyframe").value(), entry.attribute("trigger").value(), *id});
  }
  return entries;
}

struct EffectFiles {
  EffectFiles() {
    const auto effects = Load("effects.xml");
    for (const pugi::xml_node& entry : effects->select_node("//config//effects").node().children())
      bindings[entry.attribute("url").value()] = ReadBinding(entry);

    const auto models = Load("effectsBander.xml");
    for (const pugi::xpath_node& binder : models->select_nodes("//effectBander"))
      binders.try_emplace(binder.node().attribute("targetModel").value(), ReadBinder(binder.node()));
  }

  std::span<const BinderEntry> EntriesOf(const std::string& model) const {
    const auto found = binders.find(model);
    return found == binders.end() ? std::span<const BinderEntry>() : found->second;
  }

  std::unordered_map<std::string, Binding> bindings;       // by template
  std::unordered_map<std::string, BinderEntries> binders;  // by model
};
const EffectFiles& Files() { return engine::Services::Get<EffectFiles>(); }

const TypeCsvEffect* EffectRow(int64_t id) { return id == 0 ? nullptr : GameTables().GetEffect(id, "1"); }

std::string* FindPath(EffectsBander& bander, std::span<const NamedPath> paths, std::string_view name) {
  const auto found = std::ranges::find(paths, name, &NamedPath::name);
  return found == paths.end() ? nullptr : &(bander.*found->path);
}

std::string* KeyFramePath(EffectsBander& bander, std::string_view keyFrame) {
  const std::optional<int> index = EffectConfParser::ExtractIndexOfExtraEffect(keyFrame);
  if (!index) return FindPath(bander, kKeyFramePaths, keyFrame);
  return *index < std::ssize(bander.extra_effets) ? &bander.extra_effets[*index] : nullptr;
}

}  // namespace

void EffectConfParser::Init() { Files(); }

void EffectConfParser::FullFillProperties(const std::string& url, EffectBase& effect) {
  const auto found = Files().bindings.find(url);
  if (found == Files().bindings.end()) return;
  effect.bind = found->second.bind.value_or(effect.bind);
  effect.bindPoint = found->second.bindPoint.value_or(effect.bindPoint);
}

void EffectConfParser::FullFillEffectsBanderProperties(const std::string& model, const Ref<CharacterBase>& unit) {
  const std::span<const BinderEntry> entries = Files().EntriesOf(model);
  if (entries.empty() || !unit) return;
  const Ref<EffectsBander> bander = unit->Owner()->Get<EffectsBander>();
  if (!bander) return UtilLog::LogError("bander == null !!!  EffectsBander error!!!");

  for (const BinderEntry& entry : entries) {
    const TypeCsvEffect* row = EffectRow(entry.effectId);
    if (!row) continue;
    if (std::string* path = KeyFramePath(*bander, entry.keyFrame)) *path = row->effect_name;
    if (std::string* path = FindPath(*bander, kTriggers, entry.trigger)) *path = row->effect_name;
  }
}

void EffectConfParser::PreLoad(const std::string& model) {
  for (const BinderEntry& entry : Files().EntriesOf(model)) {
    if (const TypeCsvEffect* row = EffectRow(entry.effectId))
      engine::Destroy(AssetsManager::LoadAndInstantiate(row->effect_name, AssetsManager::AssetsType::Effect));
    else
      UtilLog::LogError("Unfind Effect.csv = {}", entry.effectId);
  }
}

std::optional<int> EffectConfParser::ExtractIndexOfExtraEffect(std::string_view keyFrame) {
  if (!keyFrame.starts_with(EffectsBander::EXTRA_EFF_PREV)) return std::nullopt;
  const std::optional<int> index = Text::ToInt(keyFrame.substr(EffectsBander::EXTRA_EFF_PREV.size()));
  return index >= 0 ? index : std::nullopt;
}

}  // namespace Tolvane
