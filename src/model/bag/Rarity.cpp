#include "model/bag/Rarity.h"

namespace Tolvane {
namespace {

using ResType = GlobalEnum::ResType;

constexpr const char* kRareNames[] = {"N", "R", "SR", "SSR", "UR"};
constexpr ResType kSoleTypes[] = {
    ResType::Avatar, ResType::AvatarFrame,       ResType::CharacterGesture, ResType::ServantDisplayGesture,
    ResType::Title,  ResType::ServantStandPaint, ResType::Fashion,          ResType::ServantFashion};

}  // namespace

std::string Rarity::GetRareStr(int rare) {
  return rare >= 1 && rare <= std::ssize(kRareNames) ? kRareNames[rare - 1] : "";
}

int Rarity::GetRare(const std::string& name) {
  const auto found = std::find(std::begin(kRareNames), std::end(kRareNames), name);
  return found == std::end(kRareNames) ? -1 : static_cast<int>(found - kRareNames) + 1;
}

std::string Rarity::GetWeaponRareIcon(int rare, const std::string& prefix) {
  const std::string letters = GetRareStr(rare);
  return letters.empty() ? letters : prefix + letters;
}

bool Rarity::IsSoleItem(ResType type) { return std::ranges::count(kSoleTypes, type) > 0; }

}  // namespace Tolvane
