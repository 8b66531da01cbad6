// How strong the hero is with his team: what the team screen promises, and what a battle begins with.
#pragma once

#include <array>
#include <span>

namespace Tolvane {

class ServantPropertyInfo;
struct TypeCsvCharacterLevelInfo;

// Both arrays are in the order of the attribute kinds: health, physical and magical attack, physical and magical
// defence, hit, dodge, the ignored shares of both defences, both critical rates, both critical multipliers.
struct TeamProperty {
  static constexpr size_t kKinds = 13;

  TeamProperty() = default;
  TeamProperty(int level, int64_t outfit, std::span<const ServantPropertyInfo> servants);

  std::array<int, kKinds> added{};     // by the servants, and by the hero's outfit
  std::array<double, kKinds> whole{};  // with what the hero has at his level; from hit on in percent

 private:
  void AddServant(const ServantPropertyInfo& servant);
  void AddOutfit(int level, int64_t outfit);
  void AddTo(const TypeCsvCharacterLevelInfo& hero);
};

}  // namespace Tolvane
