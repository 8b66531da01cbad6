/*
 * Finds the text of a script by its path, first in the bundles and then in the folders on disk.
 * Add files bundles under a lower-case key, and Find derives such keys from the script's folders.
 * The first match is returned, and nothing if there is none.
 */
#include "engine/lua/LuaSources.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/content/Bundle.h"
#include "engine/content/RawAsset.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

constexpr std::string_view kEnding = ".lua";

// "Shop/Main.lua" and "/shop/main" are "shop/main".
std::string Normal(std::string_view file) {
  std::string name = Text::Lower(file);
  if (name.ends_with(kEnding)) name.resize(name.size() - kEnding.size());
  // For a name of nothing but slashes the search gives npos, which min turns into the size, so
  // that substr returns an empty name and does not throw.
  return name.substr(std::min(name.find_first_not_of('/'), name.size()));
}

// Of the assets that end in this path, the one that lies highest.
Asset<RawAsset> FindIn(Bundle& bundle, const std::string& path) {
  const std::string* best = nullptr;
  for (const std::string& asset : bundle.AssetNames()) {
    // The slash keeps "workshop/main.lua" from passing for "shop/main.lua".
    bool fits = asset == path || asset.ends_with("/" + path);
    if (fits && (!best || asset.size() < best->size())) best = &asset;
  }
  return best ? bundle.Load<RawAsset>(*best) : nullptr;
}

}  // namespace

void LuaSources::Add(std::string key, std::shared_ptr<Bundle> bundle) {
  // Bundles with the same key are searched in the order they were added.
  if (bundle) bundles_[Text::Lower(key)].push_back(std::move(bundle));
}

std::optional<std::string> LuaSources::Find(std::string_view file) const {
  std::string path = Normal(file);
  // For "shop/ui/main" it tries "lua_shop_ui" with "main.lua", then "lua_shop" with "ui/main.lua",
  // and last "lua" with "shop/ui/main.lua".
  for (size_t cut = path.size(); cut != path.npos;) {  // from the innermost folder outwards
    cut = cut > 0 ? path.rfind('/', cut - 1) : path.npos;
    std::string key = cut == path.npos ? "lua" : "lua_" + path.substr(0, cut);
    std::ranges::replace(key, '/', '_');
    auto source = bundles_.find(key);
    if (source == bundles_.end()) continue;
    std::string rest = path.substr(cut + 1) + std::string(kEnding);  // without a folder, cut + 1 is 0
    for (const auto& bundle : source->second) {
      if (auto found = FindIn(*bundle, rest)) return found->bytes;
    }
  }
  for (const std::string& folder : folders_) {
    for (const std::string& each : Files::List(folder, "", true)) {
      // Names on disk may have capitals, so the lower-case form is compared but the file is read
      // by its own name.
      if (Text::Lower(each) == path + std::string(kEnding)) return Files::Read(folder + "/" + each);
    }
  }
  return {};
}

}  // namespace engine
