#include "scripting/LuaLoader.h"

#include "assets/AssetsBundleConfig.h"
#include "assets/AssetsbundleUtil.h"
#include "config/TextFile.h"
#include "engine/base/Text.h"
#include "engine/codec/Codec.h"
#include "engine/content/Bundle.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"
#include "engine/lua/Lua.h"
#include "scripting/Util.h"

namespace Lunvale {
namespace {

using namespace Tolvane;
using engine::Bundle, engine::Files;

struct Loaders {
  std::shared_ptr<LuaLoader> current;
};

std::optional<std::string> FileIn(std::string root, const std::string& name) {
  root.pop_back();  // its final "/"
  auto file = Files::Inside(root, name);
  return file && Files::Exists(*file) ? file : std::nullopt;
}

bool IsListed(const std::string& name, std::string_view bytes) {
  auto index = AssetsbundleUtil::ContentToDic(ReadTextFile(AssetsBundleConfig::Instance().IndexPath()).value_or(""));
  const BundleFile* listed = index ? index->Find(engine::Md5Hex(bytes)) : nullptr;
  return listed && (listed->path == "/" + name || listed->path == name);
}

std::shared_ptr<Bundle> Open(const std::string& name) {
  if (auto downloaded = FileIn(Util::DataPath(), name)) {
    auto bytes = Files::Read(*downloaded);
    if (bytes && IsListed(name, *bytes)) return Bundle::FromBytes(std::move(*bytes), *downloaded);
    engine::Log::Error("{} is not what was downloaded: its scripts do not run", *downloaded);
    return nullptr;
  }
  auto shipped = FileIn(Util::ASPath(), name);
  return shipped ? Bundle::Open(*shipped) : nullptr;
}

std::string KeyOf(std::string name) {
  for (std::string_view part : {"lua/", ".ab"}) {
    for (size_t at; (at = name.find(part)) != name.npos;) name.erase(at, part.size());
  }
  return name;
}

}  // namespace

std::shared_ptr<LuaLoader> LuaLoader::Create() {
  return engine::Services::Get<Loaders>().current = std::make_shared<LuaLoader>();
}

std::shared_ptr<LuaLoader> LuaLoader::Current() { return engine::Services::Get<Loaders>().current; }

void LuaLoader::AddBundle(const std::string& bundleName) {
  std::string name = engine::Text::Lower(bundleName);
  if (auto bundle = Open(name)) bundles_.Set(KeyOf(name), std::move(bundle));
}

void LuaLoader::Serve(engine::Lua& lua) const {
  for (const auto& [key, bundle] : bundles_) lua.AddSource(key, bundle);
}

}  // namespace Lunvale
