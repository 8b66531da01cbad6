// Keeps the content up to date. What it has downloaded into the sandbox stands in for what was shipped.
#pragma once

#include <optional>
#include <string>

namespace Tolvane {

class AssetsBundle {
 public:
  static AssetsBundle& GetInstance();

  // The sandbox copy of a shipped file such as "assetbundle/ui/bag.ab", where there is one.
  std::optional<std::string> GetAssetsBundle(const std::string& path) const;

  // Whether an update has changed the content and nobody has taken notice yet.
  void MarkIsDirty() { isDirty_ = true; }
  void MarkIsDirtyFalse() { isDirty_ = false; }
  bool GetIsDirty() const { return isDirty_; }

 private:
  bool isDirty_ = false;
};

}  // namespace Tolvane
