// The fixed numbers and names of the game's rules and resources. Scripts read them, too.
#pragma once

#include <array>
#include <map>
#include <string>

#include "core/UIPanelBaseCfg.h"

namespace Tolvane::Mirel {

struct GlobalConstant {
#define GLOBAL_CONSTANT(name, value) static constexpr auto name = value;
#include "core/GlobalConstants.inc"
#undef GLOBAL_CONSTANT

  // The phone's side of the program: its package, and the class there that answers calls.
  static constexpr const char* PACKAGE_NAME_FOR_ANDROID = "com.brevandor.zr.android";
  static constexpr const char* ANDROID_DIRECT_CALL = "com.brevandor.zr.android.AndroidDirectCall";
  static int CLIENT_VERSION();  // CLIENT_VERSION_NORMAL, _YIJIE or _ORVIK

  // What the emblems of guilds may be painted with.
  static const std::array<Color, 8> FrameColor, ShadingColor, ImgColor;

  // How item cells show each kind of record, by the name of its class.
  static const std::map<std::string, UIPanelBaseCfg> UI_SPRITE_CFG;

  static void Describe(engine::TypeInfo<GlobalConstant>& type);
};

}  // namespace Tolvane::Mirel
