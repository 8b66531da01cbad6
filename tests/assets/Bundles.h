// Content in bundles, and which of them are open.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "assets/GLoader.h"
#include "engine/app/World.h"
#include "engine/content/Library.h"
#include "support/TestContent.h"

namespace Tolvane {

// The full path of the bundle of "ui/bag".
inline std::string UrlOf(std::string_view resource) {
  return fmt::format("{}/assetbundle/assets/resources/{}.ab", GLoader::streamingAssetsPath(), resource);
}

inline bool IsOpen(std::string_view resource) {
  return engine::Library::Instance().FindContent(resource, engine::TypeName<engine::RawAsset>()) != nullptr;
}

// Writes a template whose bundle needs those of others.
inline void WriteTemplate(const engine::TestContent& content, const std::string& resource, std::string_view name,
                          std::initializer_list<const char*> others = {}) {
  std::string children;
  for (const char* each : others)
    children += fmt::format(R"({}{{"template": "{}"}})", children.empty() ? "" : ", ", each);
  content.Write("assetbundle/assets/resources/" + resource + ".template.json",
                fmt::format(R"({{"name": "{}", "children": [{}]}})", name, children));
}

}  // namespace Tolvane
