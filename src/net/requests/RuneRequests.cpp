#include "net/requests/RuneRequests.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/servants/ServantCore.h"
#include "net/requests/GameReply.h"
#include "proto/mosaic.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

using Field = NetMsgField;
constexpr NetMsgType kBag = NetMsgType::bagInfo;

// Fetches

RunePackage::RunePackage(const std::string&) : GameRequest(36004, kBag) {}

void RunePackage::Apply(const mosaicmod::MosaicRoleInfo& reply) {
  Entity::UserInfo& info = Entity::UserInfo::GetInstance();
  info.GetPackage().UpdateRuneByProto(reply);
  info.GetServantInfo().UpdateServantRuneInfos(reply);
}

RuneRoleInfo::RuneRoleInfo() : GameRequest(36012, kBag) {}

// Operations

RuneLock::RuneLock(const std::string& runeids) : RuneRequest(36001, kBag, {{Field::runeids, runeids}}) {}
RuneUnlock::RuneUnlock(const std::string& runeids) : RuneRequest(36002, kBag, {{Field::runeids, runeids}}) {}
RuneResolve::RuneResolve(const std::string& runeids) : RuneRequest(36003, kBag, {{Field::runeids, runeids}}) {}

SingleRuneRequest::SingleRuneRequest(int code, NetMsgType type, const std::string& rune, Arguments arguments)
    : RuneRequest(code, type, arguments) {
  if (rune.empty() || rune.find_first_not_of("0123456789") != std::string::npos) {
    UtilLog::LogError("\"{}\" is no rune", rune);
    GiveUp();
    return;
  }
  url = engine::Text::Replace(url, "runeid", rune);
}

RuneDentify::RuneDentify(const std::string& rune, const std::string& itemdataid)
    : SingleRuneRequest(36005, kBag, rune, {{Field::itemdataid, itemdataid}}) {}
RuneDentifyConfirm::RuneDentifyConfirm(const std::string& rune, const std::string& itemdataid)
    : SingleRuneRequest(36006, kBag, rune, {{Field::itemdataid, itemdataid}}) {}
RuneMount::RuneMount(const std::string& rune, const std::string& servantId, const std::string& index)
    : SingleRuneRequest(36007, kBag, rune, {{Field::servantId, servantId}, {Field::index, index}}) {}
RuneUnmount::RuneUnmount(const std::string& rune, const std::string&) : SingleRuneRequest(36008, kBag, rune) {}
RuneLevelUp::RuneLevelUp(const std::string& runeid, const std::string& runeids)
    : SingleRuneRequest(36009, NetMsgType::unassign, runeid, {{Field::runeids, runeids}}) {}
RuneBreak::RuneBreak(const std::string& runeid, const std::string& runeids)
    : SingleRuneRequest(36010, kBag, runeid, {{Field::runeids, runeids}}) {}
RunePromote::RunePromote(const std::string& rune) : SingleRuneRequest(36011, kBag, rune) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterRuneRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<RunePackage>();
  types.Add<RuneRoleInfo>();
  types.Add<RuneLock>();
  types.Add<RuneUnlock>();
  types.Add<RuneResolve>();
  types.Add<RuneDentify>();
  types.Add<RuneDentifyConfirm>();
  types.Add<RuneMount>();
  types.Add<RuneUnmount>();
  types.Add<RuneLevelUp>();
  types.Add<RuneBreak>();
  types.Add<RunePromote>();
}

}  // namespace Tolvane
