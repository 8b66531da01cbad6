/*
 * Turns a sprite's name into the key of an atlas and loads that atlas. getAtlast asks KeyOf, which
 * goes through the table of families first and then through the rules for numbered atlases; Item
 * looks the key up in the list of paths and loads it. Holds also goes through Item, so choosing
 * between several atlases can itself load some. getAtlas builds grey variants on top of this and
 * keeps them in uiAtlasDict_ until clear.
 */
#include "assets/AtlasPool.h"

#include <stdexcept>
#include <vector>

#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/render/Material.h"
#include "engine/ui/Atlas.h"

namespace Tolvane {
namespace {

using AssetsType = AssetsManager::AssetsType;

// A family of sprite names and its atlases. The first atlas that has the sprite is used, otherwise the last.
struct Family {
  std::string_view begin;
  std::vector<const char*> atlases;
  size_t length = 0;  // minimum length of the name
  std::string_view end = "";
};
// The first matching row wins, so a narrower row must stand above a wider one: "Weapon10" with the
// ending "s" comes before plain "Weapon10". A key need not resemble the prefix; "Equip40" and
// "Equip50" use "Equip20".
const Family kFamilies[] = {
    {"Mob40", {"Mob41", "Mob40"}},
    {"Mob00", {"Mob00a", "Mob00"}},
    {"Buff", {"Buff00"}},
    {"Equip00", {"Equip00"}},
    {"Equip10", {"Equip10"}},
    {"Equip20", {"Equip20"}},
    {"Equip30", {"Equip30"}},
    {"Equip40", {"Equip20"}},
    {"Equip50", {"Equip20"}},
    {"Weapon10", {"Weapon10AS", "Weapon10S"}, 0, "s"},
    {"Weapon10", {"Weapon10A", "Weapon10"}},
    {"Weapon40", {"Weapon40AS", "Weapon40S"}, 0, "s"},
    {"Weapon40", {"Weapon40A", "Weapon40"}},
    {"Weapon80", {"Weapon80"}},
    {"WeaponSp", {"WeaponSpell"}},
    {"player_icon", {"player_icon"}},
    {"Spell00", {"Spell01", "Spell00"}, 20},
    {"Item00", {"Item00"}, 7},
    {"Item40", {"Item40"}, 7},
    {"Currency_Icon", {"ItemCurrency"}},
    {"Quest00", {"Quest00"}},
    {"Player_Head_Frame", {"HeadBoxIcon"}, 19},
    {"Icon_Action", {"Action"}, 12},
    {"ActivityIcon00", {"ActivityIcon00"}, 15},
    {"Activity00", {"Activity00"}, 11},
    {"Story00", {"Story00"}, 8},
    {"ActivityGames_Enemy_Buff", {"ActivityEnemyBuff0"}},
};

// The exception ends the search for an atlas; getAtlast catches it and returns null.
int Number(std::string_view digits) {
  auto number = engine::Text::ToInt(digits);
  if (!number) throw std::invalid_argument(fmt::format("\"{}\" is no number", digits));
  return *number;
}

// The text must have at least `count` characters, otherwise the start position wraps. The minimum
// lengths in KeyOf ensure this for the names passed here.
std::string_view Last(std::string_view text, size_t count) { return text.substr(text.size() - count); }

// For numbered atlases that hold `atlasLimit` sprites each, counted from `index`.
std::string GetNextAtlas(std::string_view name, const std::string& header, const std::string& type, int index,
                         int atlasLimit) {
  // For "Servant60117" with index 100 and limit 8, number is 17 and first is 60, so the result is
  // "Servant62" (60 + 17 / 8). Numbers below the limit stay in the header's own atlas.
  int number = Number(Last(name, 3)) - index, first = Number(Last(header, 2));
  if (number < atlasLimit) return header;
  return type + (first == 0 ? "0" : "") + std::to_string(first + number / atlasLimit);
}

std::string GetAchievementName(std::string_view _spriteName) {
  // Sprites count from 1, with 18 to an atlas: 018 is in "Achievement00", 019 in "Achievement01".
  return fmt::format("Achievement{:02}", (Number(Last(_spriteName, 3)) - 1) / 18);
}

std::string GetSpecialAtlasName(const char* _atlasName, std::string_view _name, std::string_view _sample, int _limit) {
  // The number is all that follows the sample, counted from 1. With a limit of 25,
  // "Player_Head_25" gives "HeadIcon0" and "Player_Head_26" gives "HeadIcon1".
  return _atlasName + std::to_string((Number(_name.substr(_sample.size())) - 1) / _limit);
}

}  // namespace

AtlasPool& AtlasPool::getInstance() { return engine::Services::Get<AtlasPool>(); }

void AtlasPool::clear() { getInstance().uiAtlasDict_.clear(); }

Asset<engine::Atlas> AtlasPool::getAtlast(const std::string& name, int FashionIndex) {
  try {
    return Item(KeyOf(name, FashionIndex));
  } catch (const std::invalid_argument& error) {
    engine::Log::Warning("no atlas has the sprite \"{}\": {}", name, error.what());
    return nullptr;
  }
}

// Returns "" for unknown names.
std::string AtlasPool::KeyOf(const std::string& name, int FashionIndex) {
  if (name == "NewResBar") return name;
  if (name == "Icon_Title_Big") return "ItemCurrency";
  for (const Family& family : kFamilies) {
    if (name.size() < family.length || !name.starts_with(family.begin) || !name.ends_with(family.end)) continue;
    // The last atlas is accepted unseen, so the search always finds one, and a family with a
    // single atlas loads nothing here.
    auto holds = [&](const char* atlas) { return atlas == family.atlases.back() || Holds(atlas, name); };
    return *std::ranges::find_if(family.atlases, holds);
  }

  // These rules come after the table because their prefixes are wider: a "Player_Head_Frame" name
  // of 19 or more characters must not reach the "Player_Head_" rule, which expects a number.
  auto is = [&](std::string_view begin, size_t length) { return name.size() >= length && name.starts_with(begin); };
  if (is("Servant", 9)) return ServantKeyOf(name, FashionIndex);
  if (is("Achievement", 11)) return GetAchievementName(name);
  if (is("Map_Icon_", 12)) return Number(Last(name, 4)) < 1016 ? "MapIcon1" : "MapIcon2";
  if (is("map_", 8)) return Number(std::string_view(name).substr(4)) < 1015 ? "Map1" : "Map2";
  if (is("Player_Head_", 13)) return GetSpecialAtlasName("HeadIcon", name, "Player_Head_", 25);
  // Must precede the shorter rule below, which would match these names too.
  // "ActivityGames_Buff_BG_" has 22 characters, so 23 leaves room for a digit.
  if (is("ActivityGames_Buff", 23)) return GetSpecialAtlasName("ActivityBuffBg", name, "ActivityGames_Buff_BG_", 20);
  if (is("ActivityGames_Buff", 19)) return "ActivityBuff";
  if (is("ActivityGames_Enemy_BG_", 24)) {
    return GetSpecialAtlasName("ActivityEnemyBg", name, "ActivityGames_Enemy_BG_", 20);
  }
  return "";
}

std::string AtlasPool::ServantKeyOf(const std::string& name, int FashionIndex) {
  std::string header = name.substr(0, 9), outfit = FashionIndex == 1 ? "" : Outfit(FashionIndex);
  if (header == "Servant60") return GetNextAtlas(name, header, "Servant", 100, 8) + outfit;
  // Only the default outfit has this extra atlas; other outfits go straight to the header with
  // their suffix, such as "Servant40_01" for index 2.
  if (header == "Servant40" && outfit.empty() && Holds("Servant40A", name)) return "Servant40A";
  return header + outfit;
}

// Index 1 gives "_00". ServantKeyOf and GetServantImage leave the suffix out for it, but
// GetServantSpecialImageBg does not.
std::string AtlasPool::Outfit(int fashionIndex) { return fmt::format("_{:02}", fashionIndex - 1); }

// Loads the atlas to look inside; an unknown key counts as not holding the sprite.
bool AtlasPool::Holds(const std::string& key, const std::string& sprite) {
  auto atlas = Item(key);
  return atlas && atlas->Find(sprite);
}

Asset<engine::Atlas> AtlasPool::Item(const std::string& key) {
  static const std::unordered_map<std::string_view, const char*> atlasDic = {
#define ATLAS(key, path) {key, path},
#include "assets/Atlases.inc"
#undef ATLAS
  };
  auto path = atlasDic.find(key);
  if (path == atlasDic.end()) return nullptr;
  // The kind set by the open screen applies only if memory is released on closing; otherwise
  // atlases are loaded as the common kind.
  AssetsType kind = AssetsManager::isMemoryUnloadOnClose() ? loadType() : AssetsType::Atlas;
  return AssetsManager::LoadResources<engine::Atlas>(path->second, kind);
}

Asset<engine::Atlas> AtlasPool::GetAtlasCurrencyIcon() {
  return AssetsManager::LoadResources<engine::Atlas>("UI/FormalAtlas/NewResBar/NewResBar", AssetsType::Atlas);
}

Asset<engine::Atlas> AtlasPool::getAtlas(const std::string& spriteName, UIAtlasTypes uiAtlasType) {
  auto source = getAtlast(spriteName);
  if (!source) {
    engine::Log::Error("未找到包含名为{}的图集。", spriteName);
    return nullptr;
  }
  std::string name = source->Name() + "_Gray";
  // Creates a null slot if there is none yet. The reference stays valid, so filling `copy` below
  // also stores the result for the next call.
  Asset<engine::Atlas>& copy = uiAtlasDict_[name];
  if (copy) return copy;

  static const engine::ShaderId kAlpha("_AlphaTex");
  const engine::Material& colored = *source->SpriteMaterial();
  auto alpha = colored.GetTexture(kAlpha);
  // The shader depends on whether the sprite material keeps its alpha in a separate texture.
  auto grey = std::make_shared<engine::Material>(
      engine::Shader::Find(alpha ? "Tintloom/SaturationSeg" : "Tintloom/Saturation"));
  grey->SetMainTexture(colored.MainTexture());
  grey->SetTexture(kAlpha, alpha);
  // The name and the grey material go to a copy, so users of the coloured atlas keep its look.
  copy = source->Copy();
  copy->SetName(name);
  copy->SetSpriteMaterial(grey);
  return copy;
}

namespace {

struct LoadType {
  AssetsType type = AssetsType::Atlas;
};

}  // namespace

AssetsType AtlasPool::loadType() { return engine::Services::Get<LoadType>().type; }
void AtlasPool::SetLoadType(AssetsType type) { engine::Services::Get<LoadType>().type = type; }

std::string AtlasPool::getItemFrame(int quality) {
  // Qualities outside 1 to 5 get the frame of 1: both 0 and 7 give "frame_item_1".
  return "frame_item_" + std::to_string(quality >= 1 && quality <= 5 ? quality : 1);
}

}  // namespace Tolvane
