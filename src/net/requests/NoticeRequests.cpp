#include "net/requests/NoticeRequests.h"

#include <nlohmann/json.hpp>

#include "config/GlobalErrorMsgManager.h"
#include "core/GlobalErrorCode.h"
#include "model/player/SystemNoticeMngr.h"
#include "net/JasonUtil.h"
#include "net/requests/GameReply.h"

namespace Tolvane::Mirel::Data::NetIO {

using Entity::SystemNoticeMngr;
using Json = NetMsgBase::Json;

NoticeRequest::NoticeRequest(int code, Arguments arguments) : PlainRequest(arguments) { InitParams(code); }

void NoticeRequest::AddSignature() {
  const std::string day = engine::Time::ToLocal(engine::Time::Utc()).Format("yyyy-MM-dd");
  AddArgument(NetMsgField::sign, ProtocolConstant::GetMD5(day + ProtocolConstant::GAME_NOTICE_SIGN()));
  AddArgument(NetMsgField::date, day);
}

namespace {

std::string TextOf(const Json& notice, const char* member) { return notice.at(member).get<std::string>(); }

Entity::GameEntryNotice ReadNotice(const Json& notice) {
  return {.title = TextOf(notice, "Title"), .content = TextOf(notice, "Content")};
}

Entity::ZoneEntryNotice ReadZoneNotice(const Json& notice) {
  return {.title = TextOf(notice, "Title"),
          .content = TextOf(notice, "Content"),
          .GameType = JasonUtil::GetString(notice.at("GameType")),
          .Popup = JasonUtil::GetInt(notice.at("Popup")),
          .Sort = JasonUtil::GetInt(notice.at("Sort")),
          .ID = JasonUtil::GetInt(notice.at("ID"))};
}

std::string NothingFetched() { return GlobalErrorMsgManager::GetInstance().GetItem(GlobalErrorCode::NOTICE_FAIL); }

}  // namespace

GetGameNotice::GetGameNotice() : NoticeRequest(9001) {}

void GetGameNotice::AddArgumentsBeforeSend() {
  AddSignature();
  AddArgument(NetMsgField::flag, ProtocolConstant::DEFAUL_FLAG);
}

void GetGameNotice::OnJsonData(const Json& notice) {
  Entity::GameEntryNotice& held = SystemNoticeMngr::GetInstance().gameEntryNotice;
  if (!notice.contains("Title")) {
    held.title = NothingFetched();
    return OnFail(held.title);
  }
  held = ReadNotice(notice);
  OnSuccess();
}

GetGameZoneNotice::GetGameZoneNotice() : NoticeRequest(9003) {}

void GetGameZoneNotice::AddArgumentsBeforeSend() {
  AddSignature();
  AddArgument(NetMsgField::src, ProtocolConstant::DEFAUL_SRC);
}

void GetGameZoneNotice::OnJsonData(const Json& notices) {
  SystemNoticeMngr& held = SystemNoticeMngr::GetInstance();
  held.zoneEntryNoticeList.clear();
  held.popZoneEntryNoticeList.clear();
  if (!notices.is_array()) return OnFail(NothingFetched());
  for (const Json& each : notices) {
    const auto notice = std::make_shared<Entity::ZoneEntryNotice>(ReadZoneNotice(each));
    held.zoneEntryNoticeList.push_back(notice);
    if (notice->Popup == 1) held.popZoneEntryNoticeList.push_back(notice);
  }
  OnSuccess();
}

GetZoneNotice::GetZoneNotice(const std::string& zid) : NoticeRequest(9002, {{NetMsgField::zid, zid}}) {}

void GetZoneNotice::OnJsonData(const Json& notice) {
  SystemNoticeMngr::GetInstance().gameEntryNotice = ReadNotice(notice);
  OnSuccess();
}

// The game server

GetGameSVState::GetGameSVState() : PlainRequest({}) { InitParams(32001); }
void GetGameSVState::OnProtoBufData(const engine::Bytes& bytes) { OnState(getDataAsText(bytes)); }
void GetGameSVState::OnJsonData(const Json& value) { OnState(JasonUtil::GetString(value)); }

void GetGameSVState::OnState(const std::string& state) {
  if (!IsOKValue(state)) return OnFail("");
  OnSuccess();
}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterNoticeRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<GetGameNotice>();
  types.Add<GetGameZoneNotice>();
  types.Add<GetZoneNotice>();
  types.Add<GetGameSVState>();
}

}  // namespace Tolvane
