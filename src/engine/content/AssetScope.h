// What the names in a file mean while it is read: other assets.
#pragma once

#include <nlohmann/json.hpp>

#include "engine/content/Library.h"
#include "engine/data/Json.h"
#include "engine/types/ReadScope.h"

namespace engine {

class AssetScope : public ReadScope {
 public:
  explicit AssetScope(std::string file) : file_(std::move(file)) {}

  Ref<Object> FindObject(std::string_view path, const char* typeName) override;
  std::shared_ptr<void> FindAsset(std::string_view path, const char* typeName) override;
  void Complain(const std::string& fault) override;

 protected:
  // The object itself, or its first component that is of the type.
  static Ref<Object> On(Ref<SceneObject> object, const char* typeName);
  virtual std::string Where() const;

 private:
  std::string file_;
};

}  // namespace engine
