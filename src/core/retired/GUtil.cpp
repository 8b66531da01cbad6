#include "core/retired/GUtil.h"

#include <fmt/format.h>

#include <charconv>

#include "core/retired/VideoScreen.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "engine/render/Camera.h"

namespace Tolvane {
namespace {

namespace Text = engine::Text;

bool Has(const std::vector<std::string>& val, int begin, int count) {
  return begin >= 0 && val.size() >= static_cast<size_t>(begin) + static_cast<size_t>(count);
}

}  // namespace

std::string GUtil::stringFormat(const Value& val, std::string_view format) {
  if (val.IsNone()) return "";
  std::string text = val.Text();
  int length = Text::Length16(text), wanted = Text::Length16(format);
  if (wanted == 0) return text;
  if (length > wanted) return Text::Slice16(text, length - wanted, wanted);
  return Text::Slice16(format, 0, wanted - length) + text;
}

std::string GUtil::stringFormatNum(float val, int dot) {
  if (!std::isfinite(val)) return Text::Of(val);
  // Seven digits are what a float holds; the rest is noise and must not be cut into.
  int whole = val == 0 ? 0 : static_cast<int>(std::floor(std::log10(std::abs(val))));
  std::string text = fmt::format("{:.{}f}", val, std::max(0, 6 - whole));
  size_t point = std::min(text.find('.'), text.size());
  std::string decimals = text.substr(std::min(point + 1, text.size()));
  if (dot <= 0) return text.substr(0, point);
  decimals.resize(static_cast<size_t>(dot), '0');
  return text.substr(0, point) + "." + decimals;
}

std::string GUtil::stringClone(std::string_view val, int len) {
  std::string text;
  for (int i = 0; i < len; ++i) text += val;
  return text;
}

std::string GUtil::bytesToString(std::string_view bytes) { return Text::Repair(bytes); }

std::vector<std::vector<std::string>> GUtil::stringToArray2(std::string_view val, std::string_view index1,
                                                            std::string_view index2) {
  std::vector<std::vector<std::string>> pieces;
  for (const std::string& piece : Text::Split(val, index1)) pieces.push_back(Text::Split(piece, index2));
  return pieces;
}

std::string GUtil::formatTime(double time) {
  constexpr double kDay = 86400;
  engine::DateTime now = engine::Time::Utc();
  double local = std::fmod(time + static_cast<double>(engine::Time::ToLocal(now).Unix() - now.Unix()), kDay);
  if (local < 0) local += kDay;
  int seconds = static_cast<int>(local);
  auto two = [](int number) { return stringFormat(number, "00"); };
  return two(seconds / 3600) + " : " + two(seconds / 60 % 60) + " : " + two(seconds % 60) + "." +
         two(static_cast<int>((local - seconds) * 100));
}

Vec3 GUtil::stringToVector3(const std::vector<std::string>& val, int sBeginIndex) {
  if (!Has(val, sBeginIndex, 3)) return {};
  auto part = [&](int i) { return GMath::toFloat(val[static_cast<size_t>(sBeginIndex + i)]); };
  return {part(0), part(1), part(2)};
}

Quat GUtil::stringToQuaternion3(const std::vector<std::string>& val, int sBeginIndex) {
  return engine::Euler(stringToVector3(val, sBeginIndex));
}

Quat GUtil::stringToQuaternion4(const std::vector<std::string>& val, int sBeginIndex) {
  if (!Has(val, sBeginIndex, 4)) return engine::Euler({});
  Vec3 axis = stringToVector3(val, sBeginIndex);
  return Quat(GMath::toFloat(val[static_cast<size_t>(sBeginIndex + 3)]), axis.x, axis.y, axis.z);
}

Color GUtil::uintToColor(uint32_t color) {
  auto part = [&](int bit) { return static_cast<float>(color >> bit & 0xFF); };
  return {part(24), part(16), part(8), part(0)};
}

Color GUtil::stringToColor(std::string_view color) {
  constexpr Color kWhite{1, 1, 1, 1};
  if (color.starts_with("0x") || color.starts_with("0X")) color.remove_prefix(2);
  uint32_t number = 0;
  auto [end, error] = std::from_chars(color.data(), color.data() + color.size(), number, 16);
  return error == std::errc() && end == color.data() + color.size() ? uintToColor(number) : kWhite;
}

OrderedMap<std::string, Value> GUtil::initDictionary(const std::vector<Value>& args) {
  OrderedMap<std::string, Value> dictionary;
  for (size_t i = 0; i + 1 < args.size(); i += 2) dictionary.Set(args[i].Text(), args[i + 1]);
  return dictionary;
}

Ref<SceneObject> GUtil::depthFindChild(Ref<SceneObject> sTransform, std::string_view sChildName) {
  if (!sTransform || sChildName.empty()) return {};
  if (sTransform->Name() == sChildName) return sTransform;
  for (Ref<SceneObject> child : sTransform->Children()) {
    if (!child->ActiveSelf()) continue;
    if (auto found = depthFindChild(child, sChildName)) return found;
  }
  return {};
}

void GUtil::setTagAll(Ref<SceneObject> sObj, const std::string& sTag) {
  sObj->SetTag(sTag);
  for (Ref<SceneObject> child : sObj->Children()) setTagAll(child, sTag);
}

Vec3 GUtil::screenToWorld(Ref<engine::Camera> sCamera, Vec3 sPosition) {
  return sCamera ? sCamera->ScreenToWorld(sPosition) : sPosition;
}

void GUtil::PlayVideo(const std::string& str) {
  std::string file = "/assetbundle/video/" + str + ".mp4";
  bool updated = engine::Files::Exists(engine::Files::PersistentPath() + file);
  VideoScreen::Play((updated ? engine::Files::PersistentPath() : engine::Files::ShippedPath()) + file);
}

}  // namespace Tolvane
