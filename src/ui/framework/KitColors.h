// The kit's colours by name, for code that tints and for markup. docs/look.md tells what each of them means.
//
//   priceLabel->SetTint(isTooDear ? Kit::kRose : Kit::kCream);
//   countLabel->SetText(Tinted("3", Kit::kMint) + "/5");
#pragma once

#include "engine/math/Math.h"

namespace Tolvane::Kit {

constexpr Color Rgb(uint32_t rgb, float alpha = 1) {
  return {(rgb >> 16 & 0xFF) / 255.0f, (rgb >> 8 & 0xFF) / 255.0f, (rgb & 0xFF) / 255.0f, alpha};
}

// kInk, kCream, kMist, kGold, kMint, kRose, kSky ...; kWhite shows a sprite as it is drawn.
#define PALETTE_COLOR(name, constant, rgb) inline constexpr Color constant = Rgb(rgb);
#include "engine/render/Palette.inc"
#undef PALETTE_COLOR

inline constexpr Color kOnGold = Rgb(0x4A2410);  // text on gold plates

}  // namespace Tolvane::Kit
