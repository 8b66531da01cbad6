#include "engine/content/AssetScope.h"

#include "engine/scene/Component.h"

namespace engine {

constexpr std::string_view kTemplateMark = "asset:";

Ref<Object> AssetScope::FindObject(std::string_view path, const char* typeName) {
  if (!path.starts_with(kTemplateMark)) return {};
  Library& library = Library::Instance();
  // The mark is cut off before the search: "asset:ui/bag" looks for the template "ui/bag".
  StoredAsset* asset = library.FindContent(path.substr(kTemplateMark.size()), TypeName<SceneObject>());
  return asset ? On(library.Load(*asset, TypeName<SceneObject>()).root, typeName) : Ref<Object>();
}

std::shared_ptr<void> AssetScope::FindAsset(std::string_view path, const char* typeName) {
  Library& library = Library::Instance();
  StoredAsset* asset = library.FindContent(path, typeName);
  if (auto loaded = asset ? library.Load(*asset, typeName).asset : nullptr) return loaded;
  std::shared_ptr<void> plain = library.MakeStandIn(typeName);
  if (plain && !asset) Complain("there is no asset \"" + std::string(path) + '"');  // a broken one has told of itself
  return plain;
}

void AssetScope::Complain(const std::string& fault) {
  std::string where = Where();
  Library::Instance().Fault(file_ + ": " + (where.empty() ? "" : where + ": ") + fault);
}

std::string AssetScope::Where() const {
  std::string where;
  // Steps are joined with dots, so "a" and "b" give "a.b".
  for (std::string_view step : place) where.append(where.empty() ? "" : ".").append(step);
  return where;
}

Ref<Object> AssetScope::On(Ref<SceneObject> object, const char* typeName) {
  if (!object || CastObject(object.Get(), typeName)) return object;
  for (const Ref<Component>& component : object->Components()) {
    if (CastObject(component.Get(), typeName)) return component;
  }
  return {};
}

}  // namespace engine
