// What the player may do with runes.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

// The server alone decides: each check returns an empty text.
struct RuneInfoHelper {
  static std::string CanMountRune(int64_t /*SvID*/, int /*index*/, int64_t /*runeID*/) { return ""; }
  static std::string CanUnMountRune(int64_t /*SvID*/, int /*index*/) { return ""; }
  static std::string CanResolveRune(const std::vector<int64_t>& /*runeIDs*/) { return ""; }
  static std::string CanLockRune(int64_t /*runeID*/) { return ""; }
  static std::string CanUnLockRune(int64_t /*runeID*/) { return ""; }
  static std::string CanBreakRune(int64_t /*runeID*/) { return ""; }
  static std::string CanPromoteRune(int64_t /*runeID*/) { return ""; }
};

struct RuneDevelopInfo {};

}  // namespace Tolvane::Mirel::Data::Entity
