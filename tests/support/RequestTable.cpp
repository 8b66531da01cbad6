#include "support/RequestTable.h"

#include <google/protobuf/text_format.h>

#include <map>

#include "core/UtilLog.h"
#include "engine/types/TypeRegistry.h"
#include "model/player/ProtocolConstant.h"
#include "net/ProtocolManager.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

// The shipped routes are named after their classes, so a wrong code shows.
bool HasItsOwnRoute(const NetMsgBase& request) {
  static const std::map<std::string, std::string> others = {{"CSCEmployMercenary", "CSCSvGroup"},
                                                            {"RuneDentify", "identify"},
                                                            {"RuneDentifyConfirm", "confirm"},
                                                            {"RuneMount", "mount"},
                                                            {"RuneUnmount", "unmount"},
                                                            {"RuneLevelUp", "level"},
                                                            {"RuneBreak", "break"},
                                                            {"RunePromote", "promote"}};
  const std::string name = engine::Text::Split(request.TypeName(), ".").back();
  return request.url.ends_with("/" + (others.contains(name) ? others.at(name) : name));
}

}  // namespace

RequestTable::Makers& RequestTable::All() {
  static Makers all;
  return all;
}

RequestTable::RequestTable() { UtilLog::SetLogOpen(true); }

void RequestTable::Check(const std::vector<Row>& rows) {
  ProtocolManager& manager = ProtocolManager::GetInstance();
  for (const Row& row : rows) {
    NetMsgBase& request = *row.request;
    SCOPED_TRACE(request.TypeName());
    EXPECT_TRUE(engine::TypeRegistry::Instance().Find(request.TypeName())) << "it is not registered";
    EXPECT_TRUE(request.UniqueID != 0 || HasItsOwnRoute(request)) << request.code << " leads to " << request.url;
    told_.clear();

    request.argumentDic.Clear();
    request.AddArgumentsBeforeSend();
    std::string arguments;
    for (const auto& [name, value] : request.argumentDic)
      arguments += (arguments.empty() ? "" : "&") + name + "=" + value.value_or("(none)");
    EXPECT_EQ(arguments, row.arguments);
    request.PrintArguments();

    manager.AddMsgIntoPool(request.MsgID, row.request);
    request.isInMsgSeq = true;  // what the side data ask for is not fetched
    const char* tag = request.UniqueID != 0   ? ProtocolConstant::NEW_PROTOCOL_TAG
                      : request.code < 10'000 ? "userAnnSvr"
                      : request.code < 20'000 ? "userAccSvr"
                                              : "gameSvr";
    request.OnData(row.reply, "", "", tag);
    EXPECT_EQ(told_, row.told);
    const bool waits = row.told.empty() || row.told.starts_with("error");
    EXPECT_EQ(manager.IsMsgConsumed(request.MsgID), !waits);
    manager.RemoveNormalMsgFromPool(request.MsgID);
    if (row.effect) row.effect();

    for (const UIScreenLogInfo& line : UtilLog::Logs()) EXPECT_EQ(line.myValue.find("secret"), std::string::npos);
    UtilLog::clear();
  }
}

void RequestTable::WatchEnds(NetMsgBase& request) {
  request.OnSuccessfulDelegate += [this] { Tell("success"); };
  request.OnFailedDelegate += [this](const std::string& why) { Tell("failure " + why); };
  request.OnInternalErrorDelegate += [this](const std::string& why) { Tell("refusal " + why); };
  request.OnErrorDelegate += [this](const std::string& why) { Tell("error " + why); };
  request.defaultDealResult += [this](NetMsgBase&, const Value&) { Tell("result"); };
}

void RequestTable::Tell(const std::string& what) {
  const bool sideData = std::exchange(ProtocolConstant::Instance().NeedGetApInfo, 0) != 0;
  for (const std::string& each : {std::string(sideData ? "side data" : ""), what})
    if (!each.empty()) told_ += (told_.empty() ? "" : ", ") + each;
}

std::string RequestTable::Encode(google::protobuf::Message& message, const std::string& text) {
  if (!google::protobuf::TextFormat::ParseFromString(text, &message))
    throw std::invalid_argument("no " + message.GetTypeName() + ": " + text);
  return message.SerializeAsString();
}

}  // namespace Tolvane::Mirel::Data::NetIO
