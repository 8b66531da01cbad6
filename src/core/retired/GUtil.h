// Small helpers for texts, colours and scene objects.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/GMath.h"

namespace Tolvane {

struct GUtil {
  // As long as `format`: with "00", 7 gives "07" and 123 gives "23". An empty format changes nothing.
  static std::string stringFormat(const Value& val, std::string_view format);
  static std::string stringFormatNum(float val, int dot);         // exactly so many decimals, cut and not rounded
  static std::string stringClone(std::string_view val, int len);  // so many times
  static std::string stringToBytes(std::string_view str) { return std::string(str); }
  static std::string bytesToString(std::string_view bytes);
  // Split at every character of `index1`, each piece again at every one of `index2`.
  static std::vector<std::vector<std::string>> stringToArray2(std::string_view val, std::string_view index1,
                                                              std::string_view index2);
  static std::vector<std::string> stringToArray(std::string_view str, std::string_view split) { return {}; }  // always
  static std::string formatTime(double time);  // seconds UTC as the device's clock time: "00 : 01 : 05.25"

  // From texts that begin at `sBeginIndex`. With too few of them there is no shift and no turn.
  static Vec3 stringToVector3(const std::vector<std::string>& val, int sBeginIndex);
  static Quat stringToQuaternion3(const std::vector<std::string>& val, int sBeginIndex);  // Euler angles
  static Quat stringToQuaternion4(const std::vector<std::string>& val, int sBeginIndex);  // x, y, z, w as they are

  static Color uintToColor(uint32_t color);            // 0xRRGGBBAA; the parts run from 0 to 255
  static Color stringToColor(std::string_view color);  // the same in hex, with or without "0x"; else white

  static int sign(float val) { return val >= 0 ? 1 : -1; }
  template <class T>
  static int indexOf(const T& val, const std::vector<T>& array) {
    return GMath::indexOf(val, array);
  }
  template <class T>
  static void addRange(std::vector<T>& sResult, const std::vector<T>& sData) {
    sResult.insert(sResult.end(), sData.begin(), sData.end());
  }
  static OrderedMap<std::string, Value> initDictionary(const std::vector<Value>& args);  // key, value, key, value ...

  // The object itself, or the first active one below it.
  static Ref<SceneObject> depthFindChild(Ref<SceneObject> sTransform, std::string_view sChildName);
  static void setTagAll(Ref<SceneObject> sObj, const std::string& sTag);
  static Vec3 screenToWorld(Ref<engine::Camera> sCamera, Vec3 sPosition);  // the same point without a camera
  static void PlayVideo(const std::string& str);                           // full screen, until its end or a touch
};

}  // namespace Tolvane
