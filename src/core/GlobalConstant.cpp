#include "core/GlobalConstant.h"

#include "engine/native/Native.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel {
namespace {

constexpr Color Rgb(int red, int green, int blue) { return {red / 255.0f, green / 255.0f, blue / 255.0f}; }

}  // namespace

const std::array<Color, 8> GlobalConstant::FrameColor = {Rgb(60, 60, 60),  Rgb(45, 80, 137),  Rgb(113, 67, 30),
                                                         Rgb(77, 126, 50), Rgb(105, 63, 129), Rgb(132, 97, 12),
                                                         Rgb(143, 29, 29), Rgb(201, 201, 201)};
const std::array<Color, 8> GlobalConstant::ShadingColor = {Rgb(80, 80, 80),   Rgb(66, 112, 162), Rgb(145, 89, 43),
                                                           Rgb(100, 171, 60), Rgb(137, 94, 149), Rgb(168, 123, 16),
                                                           Rgb(184, 33, 54),  Rgb(225, 225, 225)};
const std::array<Color, 8> GlobalConstant::ImgColor = {Rgb(225, 225, 225), Rgb(151, 203, 218), Rgb(238, 180, 111),
                                                       Rgb(179, 231, 124), Rgb(230, 161, 218), Rgb(255, 220, 136),
                                                       Rgb(255, 128, 128), Rgb(30, 30, 30)};

const std::map<std::string, UIPanelBaseCfg> GlobalConstant::UI_SPRITE_CFG = {
#define CELL(record, panel, prefab) {#record, {#panel, prefab}},
#include "core/Cells.inc"
#undef CELL
};

int GlobalConstant::CLIENT_VERSION() {
  auto kind = engine::Native::Call(ANDROID_DIRECT_CALL, "GetClientVersion");
  return kind ? kind->As<int>() : CLIENT_VERSION_NORMAL;
}

void GlobalConstant::Describe(engine::TypeInfo<GlobalConstant>& type) {
#define GLOBAL_CONSTANT(name, value) type.Constant(#name, name);
#include "core/GlobalConstants.inc"
#undef GLOBAL_CONSTANT
  type.Constant("PACKAGE_NAME_FOR_ANDROID", PACKAGE_NAME_FOR_ANDROID);
  type.Property("CLIENT_VERSION", &CLIENT_VERSION, nullptr);
  auto list = [](const auto& colors) { return Value::List(colors.begin(), colors.end()); };
  type.Constant("FrameColor", list(FrameColor)).Constant("ShadingColor", list(ShadingColor));
  type.Constant("ImgColor", list(ImgColor));
}

}  // namespace Tolvane::Mirel
