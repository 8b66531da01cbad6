#include "features/chat/ServerDataChatMngr.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "core/GMath.h"
#include "core/GUtilData.h"
#include "core/GUtilListener.h"
#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/TextLayout.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

namespace Text = engine::Text;
using enum ServerDataChatMngr::ServerDataChatType;

// The store

namespace {

bool MayRead(ServerDataChatMngr::ServerDataChatType type) {
  if (type == System) return true;
  if (type == Guild) return CurrentUser().GetGuild().GuildState() != 0;
  const TypeCsvConstant* level = GameTables().GetConstant("CHAT_CAN_SEE_LEVEL");
  return !level || CurrentPlayer().Level() >= level->value3;
}

}  // namespace

void ServerDataChatMngr::AddChat(const Line& line) {
  if (line && line->id.empty()) line->id = std::to_string(GUtilData::IDSign());
  AddChatUnResult(line);
}

void ServerDataChatMngr::AddChatUnResult(const Line& line) {
  constexpr double kAnnounceAfter = 0.03;
  if (!line || GetChat(line->id) || !MayRead(line->type)) return;
  if (line->type == System || line->type == GuildLink) channels_[World].lines.push_back(line);
  channels_[line->type].lines.push_back(line);
  byId_[line->id] = line;
  GUtilListener::dispatchTime(CHAT_LISTENER, kAnnounceAfter, line);
}

std::string ServerDataChatMngr::AddChatResult(const Line& line) {
  if (!line) return "Error : NullDataSet";
  if (GetChat(line->id)) return "Error : Same ID Add " + line->id;
  AddChatUnResult(line);
  return "Succeed : " + line->info();
}

void ServerDataChatMngr::ClearChat() {
  byId_.clear();
  channels_.clear();
}

ServerDataChatMngr::Line ServerDataChatMngr::GetChat(const std::string& id) const {
  const auto found = byId_.find(id);
  return found == byId_.end() ? nullptr : found->second;
}

const ServerDataChatMngr::Lines& ServerDataChatMngr::GetChatList(ServerDataChatType type) const {
  static const Lines kNone;
  const auto found = channels_.find(type);
  return found == channels_.end() ? kNone : found->second.lines;
}

int ServerDataChatMngr::GetUnReadCount(ServerDataChatType type) const {
  const auto found = channels_.find(type);
  return found == channels_.end() ? 0 : static_cast<int>(found->second.lines.size() - found->second.read);
}

int ServerDataChatMngr::GetUnReadCount() const {
  int count = 0;
  for (const auto& [type, channel] : channels_) count += GetUnReadCount(type);
  return count;
}

void ServerDataChatMngr::SetUnReadEmpty() {
  for (auto& [type, channel] : channels_) channel.read = channel.lines.size();
}

float ServerDataChatMngr::GetLastMsgTime() const {
  float age = std::numeric_limits<float>::max();
  for (const auto& [type, channel] : channels_) age = std::min(age, float(channel.lines.back()->timeSecond()));
  return age;
}

// How a line is shown

namespace {

// The fields of an announcement
enum Field { kBegin, kEnd, kLoop, kHasOwnTexts, kListText, kBannerText, kTime, kOverQuit };
using Fields = std::vector<std::string>;

constexpr const char* kTimeFormat = "yyyyMMddHHmmss";  // in the edition's zone
constexpr const char* kTimePlace = "%time";

double SecondsOf(engine::DateTime time) { return static_cast<double>(time.ticks) / 1e7; }

double TimeIn(const std::string& field) {
  if (const auto time = engine::DateTime::Parse(field, kTimeFormat))
    return SecondsOf(time->AddSeconds(-3600.0 * GUtilTime::HourOffset()));
  UtilLog::LogError("\"{}\" is no time of an announcement", field);
  return 0;
}

std::string TextIn(const Fields& fields, Field field) {
  if (fields.size() <= field) return "";
  const bool hasOwnTexts = Text::ToInt64(fields[kHasOwnTexts]).value_or(0) != 0;
  return hasOwnTexts ? fields[field] : GameTables().GetName(Text::ToInt64(fields[field]).value_or(0));
}

std::string ShownTime(const std::string& time) {
  if (Text::Length16(time) < 12) return time;
  const auto part = [&time](int from, int count) { return Text::Slice16(time, from, count); };
  return fmt::format("{}年{}月{}日 {} : {}", part(0, 4), part(4, 2), part(6, 2), part(8, 2), part(10, 2));
}

std::string ShownTimeLeft(double seconds) {
  constexpr int64_t kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;
  const auto left = static_cast<int64_t>(seconds);
  if (left < kHour) return fmt::format("{}分", left / kMinute);
  if (left < kDay) return fmt::format("{}小时{}分", left / kHour, left % kHour / kMinute);
  return fmt::format("{}天", left / kDay);
}

}  // namespace

ServerDataChatMngr::ServerDataChatItem::ServerDataChatItem() : _timeStamp(GUtilTime::serverTime()) {}

void ServerDataChatMngr::ServerDataChatItem::SetInfo(std::string info) {
  info_ = std::move(info);
  banner_.reset();
}

std::string ServerDataChatMngr::ServerDataChatItem::info() const {
  if (type == GuildLink) return InvitationText();
  if (type != System) return info_;
  const Fields fields = Text::Split(info_, "|");
  const std::string text = TextIn(fields, kListText);
  return fields.size() > kTime ? Text::Replace(text, kTimePlace, ShownTime(fields[kTime])) : text;
}

std::string ServerDataChatMngr::ServerDataChatItem::infoLua() const {
  if (type != System) return info();
  const Fields fields = Text::Split(info_, "|");
  const std::string text = TextIn(fields, kBannerText);
  if (fields.size() <= kTime) return text;
  return Text::Replace(text, kTimePlace, ShownTimeLeft(GUtilTime::timeForamt(TimeIn(fields[kTime]))));
}

// "10084|Night Owls": the id of a text, and what stands in its place "&0".
std::string ServerDataChatMngr::ServerDataChatItem::InvitationText() const {
  const std::string first = info_.substr(0, info_.find('|'));
  const int64_t textID = Text::ToInt64(first).value_or(0);
  std::string text = GameTables().GetName(textID);
  if (text.empty())
    text = fmt::format("id = {} idGuild >> {} >> 尚未配置", textID, engine::TextLayout::Escape(idGuild));
  return Text::Replace(text, "&0", engine::TextLayout::Escape(Text::Replace(info_, first + '|', "")));
}

int64_t ServerDataChatMngr::ServerDataChatItem::timeSecond() const {
  return static_cast<int64_t>(std::ceil(GUtilTime::serverTime() - _timeStamp));
}

std::string ServerDataChatMngr::ServerDataChatItem::formatTime() const {
  constexpr int64_t kDay = 86400;
  const int64_t age = timeSecond();
  const std::string time =
      age >= kDay ? std::to_string((age + kDay - 1) / kDay) + ScreenTools::StaticText("天前")
                  : engine::DateTime().AddSeconds(_timeStamp + 3600.0 * GUtilTime::HourOffset()).Format("HH:mm");
  return ScreenTools::Tinted("[i]" + time, Kit::kMist);
}

// Banners

namespace {

// The number of the showing at `time`, when they follow each other after so many seconds.
int ShowingAt(double time, double begin, float interval) {
  return GMath::Sum(engine::Truncate(std::floor(float(time - begin) / interval)), 1);
}

}  // namespace

const ServerDataChatMngr::ServerDataChatItem::Banner& ServerDataChatMngr::ServerDataChatItem::GetBanner() const {
  if (banner_) return *banner_;
  banner_ = Banner();
  const Fields fields = Text::Split(info_, "|");
  const auto timeIn = [&fields](Field field) {
    const size_t length = std::string_view(kTimeFormat).size();
    return fields.size() > field && fields[field].size() >= length ? TimeIn(fields[field].substr(0, length)) : 0;
  };
  banner_->begin = timeIn(kBegin);
  banner_->end = timeIn(kEnd);
  for (const std::string& seconds : Text::Split(fields.size() > kLoop ? fields[kLoop] : "", "-"))
    banner_->loop.push_back(Text::ToFloat(seconds).value_or(0));
  return *banner_;
}

double ServerDataChatMngr::ServerDataChatItem::sysMsgTimeBegin() const {
  return type == System ? std::max(GetBanner().begin, _timeStamp) : 0;
}

double ServerDataChatMngr::ServerDataChatItem::sysMsgTimeEnd() const {
  constexpr double kShortestShow = 5;
  return type == System ? std::max(GetBanner().end, _timeStamp + kShortestShow) : 0;
}

std::vector<float> ServerDataChatMngr::ServerDataChatItem::sysMsgTimeLoop() const {
  return type == System ? GetBanner().loop : std::vector<float>{0};
}

int ServerDataChatMngr::ServerDataChatItem::sysMsgShowCountMax() const {
  const std::vector<float> loop = sysMsgTimeLoop();
  if (loop.size() > 1) return static_cast<int>(loop.size());
  if (loop[0] <= 0) return 1;
  return ShowingAt(sysMsgTimeEnd(), sysMsgTimeBegin(), loop[0]);
}

int ServerDataChatMngr::ServerDataChatItem::sysMsgShowCountWill() const {
  const std::vector<float> loop = sysMsgTimeLoop();
  const double now = GUtilTime::serverTime();
  if (loop.size() > 1) {
    const auto due = std::ranges::find_if(loop, [&](float before) { return now < sysMsgTimeEnd() - before; });
    return static_cast<int>(due - loop.begin()) + 1;
  }
  if (loop[0] <= 0) return 1;
  return ShowingAt(now, sysMsgTimeBegin(), loop[0]);
}

std::string ServerDataChatMngr::ServerDataChatItem::sysMsgOverQuit() const {
  const Fields fields = type == System ? Text::Split(info_, "|") : Fields();
  return fields.size() > kOverQuit ? fields[kOverQuit] : "0";
}

void ServerDataChatMngr::ServerDataChatItem::Describe(engine::TypeInfo<ServerDataChatItem>& type) {
  type.Constructor<>();
  type.Property("info", &ServerDataChatItem::info, &ServerDataChatItem::SetInfo);
#define SHOWN(Line, name) type.Property(#name, &Line::name, nullptr);
  EACH_NAME(SHOWN, ServerDataChatItem, infoLua, infoReal, timeSecond, formatTime, sysMsgTimeBegin, sysMsgTimeEnd,
            sysMsgTimeLoop, sysMsgShowCountMax, sysMsgShowCountWill, sysMsgOverQuit)
#undef SHOWN
  FIELDS(sysMsgShowCount, id, type, _timeStamp, isSelf, name, idRole, icon, iconBack, idTitle, lv, countAchieve,
         countStory, countWeapon, countServant, idGuild, guildName, guildPrivilege, guildEmblemBorder,
         guildEmblemBackground, guildEmblem, guildEmblemBackgroundColor, guildEmblemBorderColor, guildEmblemColor);
}

}  // namespace Tolvane
