#include "model/player/ProtocolConstant.h"

#include <stdexcept>

#include "assets/servers/NetMsgRouter.h"
#include "config/ManagerCsv.h"
#include "config/TableDates.h"
#include "config/TypeCsvOP.h"
#include "core/EnumName.h"
#include "core/GUtilTime.h"
#include "core/GUtilUpdate.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/codec/Codec.h"
#include "engine/files/Options.h"
#include "engine/files/Settings.h"
#include "engine/native/Device.h"
#include "model/player/SvrZone.h"

namespace Tolvane::Mirel::Data::NetIO {

using engine::Options;

ProtocolConstant& ProtocolConstant::Instance() { return engine::Services::Get<ProtocolConstant>(); }

ProtocolConstant::ProtocolConstant()
    : URL_BASE(Options::Text("url.base")),
      URL_COMMON(Options::Text("url.common")),
      URL_BASE_NEW_PROTOCOL(Options::Text("url.path")) {}

void ProtocolConstant::BindZRPair(const std::string& zid, const std::string& rid) {
  RoleID = rid;
  ZoneID = zid;
}

void ProtocolConstant::SetGameURLBaseByZone(const Entity::SvrZone& zone) {
  NetMsgRouter::Instance().domainConfObj->Game = zone.ip;
}

std::string ProtocolConstant::GetMD5(const std::string& text) { return engine::Md5Hex(text); }
std::string ProtocolConstant::GAME_NOTICE_SIGN() { return Options::Text("account.signKey"); }

void ProtocolConstant::SetTimestamp(const std::string& seconds) {
  auto stamp = engine::Text::ToInt64(seconds);
  if (!stamp) throw std::invalid_argument("\"" + seconds + "\" is no server time");
  timestamp_ = seconds;
  LoginServerTime = engine::DateTime::FromUnix(*stamp);
  TimeFromStartWhenGetLoginServerTime = engine::Time::Real();
  constexpr double kTicksPerSecond = 10'000'000;
  GUtilTime::SetServerTime(static_cast<double>(LoginServerTime.ticks) / kTicksPerSecond);
  GUtilUpdate::init();
}

// Editions

std::string ProtocolConstant::CurrentPlatForm() {
  return EnumName(ManagerCsv::sdkPlatform()).starts_with("android_") ? "2" : "1";
}

int ProtocolConstant::GetBundleID() {
  const std::pair<std::string, int> packages[] = {
      {"com.brevandor.zr.apple", 1},        {"com.brevandor.zr.android.cn00", 2},
      {"com.brevandor.zr.android.cn99", 3}, {"com.brevandor.zr.one.kr", 4},
      {"com.brevandor.zr.google.kr", 4},    {Options::Text("packageId.kr.publisher"), 4},
  };
  const std::string package = engine::Device::PackageId();
  for (const auto& [id, number] : packages) {
    if (!id.empty() && id == package) return number;
  }
  const std::string end = package.substr(package.size() - std::min<size_t>(package.size(), 2));
  auto number = engine::Text::ToInt(end);
  if (!number) UtilLog::LogError("Get BundleID error \"{}\" is no number", end);
  return number.value_or(0);
}

// The opening video

namespace {

// What the player chose, on disk at once.
class Choice {
 public:
  constexpr explicit Choice(const char* key, int fallback = 0) : key_(key), fallback_(fallback) {}
  bool Made() const { return engine::Settings::Has(key_); }
  int Get() const { return engine::Settings::GetInt(key_, fallback_); }
  void Set(int value) const {
    engine::Settings::SetInt(key_, value);
    engine::Settings::Save();
  }

 private:
  const char* key_;
  int fallback_;
};
constexpr Choice kCvID("com.dorn.vessa.CvId"), kCvTime("com.dorn.vessa.CvTime"), kOldID("com.dorn.vessa.DefultId", 1),
    kLastID("com.dorn.vessa.LastId", 1), kLastNewID("com.dorn.vessa.LastNewID", 1);

struct Window {
  int64_t start, end;
  bool Holds(int64_t time) const { return start <= time && time <= end; }
};

int64_t UnixNow() { return engine::Time::Utc().Unix(); }

bool RunsNow(const TypeCsvOP& video) {
  if (video.start_date == 0 || video.end_date == 0) return false;
  return Window{TableDates::GetUtcTime(video.start_date), TableDates::GetUtcTime(video.end_date)}.Holds(UnixNow());
}

const TypeCsvOP* RunningVideo() {
  for (const TypeCsvOP* video : ManagerCsv::GetInstance().GetOPTable()) {
    if (RunsNow(*video)) return video;
  }
  return nullptr;
}

bool HasDates(int id) {
  const TypeCsvOP* video = ManagerCsv::GetInstance().GetOP(id);
  return video && (video->start_date != 0 || video->end_date != 0);
}

}  // namespace

int ProtocolConstant::SaveCvID() {
  const int running = NewOpID();
  if (!kCvID.Made()) return running == 0 ? 1 : running;
  if (LastID() == 0) {  // the player wants none: only a new offer is shown, and once
    if (running == 0 || running == LastNewID()) return 0;
    SetLastNewID(running);
    return running;
  }
  if (running == 0) return OldID();
  if (SaveTime() == 0) return LastID();

  const TypeCsvOP& video = *RunningVideo();
  const Window window{TableDates::GetTime(video.start_date), TableDates::GetTime(video.end_date)};
  const bool choseMeanwhile = window.Holds(SaveTime());
  return choseMeanwhile || !window.Holds(UnixNow()) ? LastID() : running;
}

void ProtocolConstant::SetSaveCvID(int id) {
  kCvID.Set(id);
  if (!HasDates(id)) SetOldID(id);
  SetLastID(id);
}

int ProtocolConstant::SaveTime() { return kCvTime.Get(); }
void ProtocolConstant::SetSaveTime(int seconds) { kCvTime.Set(seconds); }

int ProtocolConstant::NewOpID() {
  const TypeCsvOP* video = RunningVideo();
  return video ? static_cast<int>(video->ID) : 0;
}

std::vector<const TypeCsvOP*> ProtocolConstant::GetRealList() {
  std::vector<const TypeCsvOP*> videos;
  for (const TypeCsvOP* video : ManagerCsv::GetInstance().GetOPTable()) {
    if (video->start_date == 0 || video->end_date == 0 || RunsNow(*video)) videos.push_back(video);
  }
  return videos;
}

int ProtocolConstant::OldID() { return kOldID.Get(); }
int ProtocolConstant::LastID() { return kLastID.Get(); }
int ProtocolConstant::LastNewID() { return kLastNewID.Get(); }
void ProtocolConstant::SetOldID(int id) { kOldID.Set(id); }
void ProtocolConstant::SetLastID(int id) { kLastID.Set(id); }

void ProtocolConstant::SetLastNewID(int id) {
  if (!ManagerCsv::GetInstance().GetOP(id) || HasDates(id)) kLastNewID.Set(id);
}

// Other choices

namespace {

constexpr Choice kPayType("com.dorn.vessa.DefaultPayType", 2), kJpUserReadProto("com.dorn.vessa.IsJpUserReadProto"),
    kShownAuthNotice("com.dorn.vessa.HaveShowAuthNotice", -1);

}  // namespace

int ProtocolConstant::DefaultPayType() { return kPayType.Get(); }
int ProtocolConstant::IsJpUserReadProto() { return kJpUserReadProto.Get(); }
int ProtocolConstant::HaveShowAuthNoticeState() { return kShownAuthNotice.Get(); }
void ProtocolConstant::SetDefaultPayType(int type) { kPayType.Set(type); }
void ProtocolConstant::SetIsJpUserReadProto(int read) { kJpUserReadProto.Set(read); }
void ProtocolConstant::SetHaveShowAuthNoticeState() { kShownAuthNotice.Set(1); }

void ProtocolConstant::SetURLBase(bool) {
  UtilLog::LogWarning("这个功能暂时使用netrouter.xml 里配置，请搜索这个问题并更改demain 属性");
}

void ProtocolConstant::ChangeURL(const std::string& type) {
  if (type == "0" || type == "1") SetURLBase(false);
}

}  // namespace Tolvane::Mirel::Data::NetIO
