#include "core/Edition.h"

#include "core/GUtilListener.h"
#include "engine/core/Services.h"
#include "engine/files/Options.h"
#include "engine/files/Settings.h"
#include "engine/native/Device.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

using SDKPlatform = Edition::SDKPlatform;

constexpr const char* kLanguageKey = "com.brevandor.language";

struct Found {
  int cid = 0;        // 0: not asked for yet
  int language = -1;  // not read yet
};
Found& Known() { return engine::Services::Get<Found>(); }

// The packages of each edition. Options can set the ids; those that are empty here have no default.
struct Package {
  const char* option;
  const char* id;
  int cid;
};
constexpr Package kKrGoogle{"packageId.kr.google", "com.brevandor.zr.google.kr", 80};
constexpr Package kKrOne{"packageId.kr.one", "com.brevandor.zr.one.kr", 80};
constexpr Package kKrOneTest{"packageId.kr.one.test", "", 83};
constexpr Package kPackages[] = {
    kKrGoogle,
    kKrOne,
    {"packageId.kr.google.test", "", 83},
    kKrOneTest,
    {"packageId.jp", "", 70},
    {"packageId.cn", "com.brevandor.zr.android.cn00", 25},
    {"packageId.cn.second", "com.brevandor.zr.android.cn99", 99},
    {"packageId.jp.test", "", 72},
    {"packageId.tw", "", 60},
    {"packageId.en", "", 62},
    {"packageId.kr.ios", "", 82},
    {"packageId.jp.ios", "", 71},
    {"packageId.jp.ios.own", "", 71},
    {"packageId.tw.ios", "", 61},
    {"packageId.en.ios", "", 63},
    {"packageId.cn.ios", "com.brevandor.zr.apple", 22},
};
constexpr int kOtherPackage = 25;

bool IsRunning(const Package& package) {
  std::string id = engine::Options::Text(package.option, package.id);
  return !id.empty() && id == engine::Device::PackageId();
}

int FindChannel() {
  if (int given = engine::Truncate(engine::Options::Number("channelId")); given >= 1) return given;
  auto package = std::ranges::find_if(kPackages, IsRunning);
  return package == std::end(kPackages) ? kOtherPackage : package->cid;
}

}  // namespace

int Edition::CID() {
  if (Known().cid == 0) Known().cid = FindChannel();
  return Known().cid;
}

SDKPlatform Edition::sdkPlatform() {
  constexpr std::pair<int, SDKPlatform> kPlatforms[] = {
      {22, SDKPlatform::ios_taptap},  {60, SDKPlatform::android_tw},
      {61, SDKPlatform::ios_tw},      {62, SDKPlatform::android_en},
      {63, SDKPlatform::ios_en},      {70, SDKPlatform::android_jp},
      {71, SDKPlatform::ios_jp},      {72, SDKPlatform::android_jp_test},
      {73, SDKPlatform::ios_jp_test}, {80, SDKPlatform::android_kr_google},
      {82, SDKPlatform::ios_kr},      {83, SDKPlatform::android_kr_google_test},
      {85, SDKPlatform::ios_kr_test}};
  int cid = CID();
  // Two stores share these channels.
  if (cid == 80 && IsRunning(kKrOne)) return SDKPlatform::android_kr_one;
  if (cid == 83 && (IsRunning(kKrOneTest) || IsRunning(kKrOne))) return SDKPlatform::android_kr_one_test;
  auto row = std::ranges::find(kPlatforms, cid, &std::pair<int, SDKPlatform>::first);
  return row == std::end(kPlatforms) ? SDKPlatform::android_taptap : row->second;
}

// The Taiwanese and English editions share the rows of the mainland.
int Edition::channel_group() {
  int cid = CID();
  if (cid >= 99 || cid == 24 || (cid >= 60 && cid <= 63)) return 25;
  return cid >= 51 ? cid / 10 * 10 : cid;
}

Edition::Language Edition::languageDefault() {
  constexpr Language kLanguages[] = {
#define SDK_PLATFORM(name, language) Language::language,
#include "core/SDKPlatforms.inc"
#undef SDK_PLATFORM
  };
  return kLanguages[static_cast<int>(sdkPlatform())];
}

Edition::Language Edition::language() {
  int& language = Known().language;
  if (language < 0) language = engine::Settings::GetInt(kLanguageKey, static_cast<int>(languageDefault()));
  return static_cast<Language>(language);
}

void Edition::SetLanguage(Language value) {
  if (value == language()) return;
  Known().language = static_cast<int>(value);
  engine::Settings::SetInt(kLanguageKey, Known().language);
  GUtilListener::dispatch(LISTENER_CHANGE_LANGUAGE);
}

void Edition::Describe(engine::TypeInfo<Edition>& type) {
  type.Property("CID", &CID, nullptr).Property("sdkPlatform", &sdkPlatform, nullptr);
  type.Property("channel_group", &channel_group, nullptr).Property("languageDefault", &languageDefault, nullptr);
  type.Property("language", &language, &SetLanguage);
  type.Constant("LISTENER_CHANGE_LANGUAGE", LISTENER_CHANGE_LANGUAGE);
}

}  // namespace Tolvane
