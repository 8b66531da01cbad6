#include "features/chat/LeanCloudHandler.h"

#include <nlohmann/json.hpp>

#include "battle/hud/AndroidBattleActionBack.h"
#include "battle/hud/status/UIBattleTime.h"
#include "battle/levels/PlayModeMngr.h"
#include "config/ManagerCsv.h"
#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/files/Options.h"
#include "engine/native/Native.h"
#include "features/chat/LeanCloudChatSystemManager.h"
#include "features/chat/ServerDataChatMngr.h"
#include "features/login/LoginFormal.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ProtocolConstant.h"
#include "model/shop/OrderInfo.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/MailRequests.h"
#include "platforms/JPSDKHelper.h"
#include "platforms/OrvikHelper.h"
#include "platforms/TWSDKHelper.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane::Mirel::Tools {

using Core::Manager::ChatMessage;
using Core::Manager::QueuedText;
using Data::NetIO::ProtocolConstant;
using Data::NetIO::ProtocolManager;

namespace {

using Json = NativeBridge::Json;

// While the server's own client id is known, nobody else speaks for it.
bool MayBeServer(const std::string& sender) {
  const std::string server = engine::Options::Text("chat.serverSender");
  return server.empty() || sender == server;
}

// What a text does

std::optional<std::string> MemberOf(const Json& message, const char* name) {
  const auto member = message.find(name);
  if (member == message.end() || member->is_null()) return std::nullopt;
  if (member->is_string()) return member->get<std::string>();
  if (member->is_number_integer()) return member->dump();
  throw std::invalid_argument(fmt::format("its {} is a {}", name, member->type_name()));
}

void PressBack(const Json&) {
  if (!Playmode::PlayModeMngr::IsPlayModeInCoreCombat()) return UIWindowsManager::GetInstance().DoCloseAction();
  if (GUtilUISuper::getUI<UIBattleTime>()) AndroidBattleActionBack::CallAction();
}

void OnMail(const Json& message) {
  if (MemberOf(message, "event") == "NEW_MAIL") LeanCloudHandler::GetInstance().GetNewMail();
}

void OnPayResult(const Json& message) {
  const std::optional<std::string> event = MemberOf(message, "event");
  if (!event) return;
  const std::optional<int64_t> code = engine::Text::ToInt64(*event);
  if (!code) throw std::invalid_argument("its event is no number");
  LeanCloudHandler::GetInstance().GetPayResult(*code);
}

void OnShop(const Json& message) {
  const std::optional<std::string> order = MemberOf(message, "item");
  if (order && MemberOf(message, "event") == "BUY_SUCCESS") LeanCloudHandler::GetInstance().GetShipGoodsResult(*order);
}

void OnTask(const Json& message) {
  if (MemberOf(message, "event") != "NEW") return;
  ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<Data::NetIO::GetAllQuest>());
}

template <auto kRegister>
void OnSocialLogin(const Json& message, const char* idName) {
  using View::Panel::LoginFormal;
  if (!LoginFormal::Exists()) return;
  const NativeBridge::Parameters login = NativeBridge::Flatten(message);
  const std::string& nickname = NativeBridge::Member(login, "nickname");
  (*LoginFormal::GetInstance().*kRegister)(NativeBridge::Member(login, idName), nickname);
}

void OnUpdateResult(const Json& message) {
  const std::string result = MemberOf(message, "result").value_or("");
  if (result == "-2" || result == "-1") {
    UtilLog::Log("LEBIAN_UPDATE_RESULT : need retry");
    NetworkAlertUI::TryShowWarningTipBox(GameTables().GetNameStatic("检查更新失败，请稍后重试"));
  } else if (result == "1" || result == "3" || result == "4") {
    UtilLog::Log("LEBIAN_UPDATE_RESULT : do nothing");
  } else if (result == "2") {
    UtilLog::Log("LEBIAN_UPDATE_RESULT : nomal login ");
    LeanCloudHandler::GetInstance().LoginActions();
  } else {
    UtilLog::Log("LEBIAN_UPDATE_RESULT other condition ");
  }
}

// The first route that fits a type is taken.
struct Route {
  enum Test { Equals, StartsWith, Contains };

  Test test;
  std::string_view text;
  void (*act)(const Json& message);
  bool isNotice = false;  // the game server may send it; the others only the native side

  bool Fits(std::string_view type) const {
    if (test == StartsWith) return type.starts_with(text);
    return test == Contains ? type.find(text) != type.npos : type == text;
  }
};

constexpr Route kRoutes[] = {
    {Route::StartsWith, "GOOGLE", [](const Json& message) { JPSDKHelper::GetInstance().OnGoogleResult(message); }},
    {Route::StartsWith, "FACEBOOK", [](const Json& message) { JPSDKHelper::GetInstance().OnFacebookResult(message); }},
    {Route::StartsWith, "TWITTER", [](const Json& message) { JPSDKHelper::GetInstance().OnTwitterResult(message); }},
    {Route::StartsWith, "QN_", [](const Json& message) { TWSDKHelper::GetInstance().rec_varnhold_data(message); }},
    {Route::StartsWith, "orvik", [](const Json& message) { OrvikHelper::GetInstance().rec_android_data(message); }},
    {Route::Contains, "ANDROID_BACK_PRESSED", &PressBack},
    {Route::Equals, "mail", &OnMail, true},
    {Route::Equals, "pay_result", &OnPayResult, true},
    {Route::Equals, "shop", &OnShop, true},
    {Route::Equals, "task", &OnTask, true},
    {Route::Equals, "QQLOGIN",
     [](const Json& message) { OnSocialLogin<&View::Panel::LoginFormal::QQRegist>(message, "openid"); }},
    {Route::Equals, "WXLOGIN",
     [](const Json& message) { OnSocialLogin<&View::Panel::LoginFormal::WeixinRegist>(message, "unionid"); }},
    {Route::Equals, "LEBIAN_UPDATE_RESULT", &OnUpdateResult},
};

std::string SourceOf(const QueuedText& message) {
  if (message.source == QueuedText::Source::Native) return "the native side";
  return fmt::format("{} in conversation {}", message.sender, message.conversation);
}

// The parser's own messages would quote the text, which may hold a token or a platform id that signs a player in.
std::string TypeOf(const Json& message) {
  if (!message.is_object()) throw std::invalid_argument("it is no JSON object");
  const std::optional<std::string> type = MemberOf(message, "type");
  return type ? *type : throw std::invalid_argument("it has no type");
}

void Follow(const Json& message, const std::string& type, const QueuedText& text) {
  const auto* route = std::ranges::find_if(kRoutes, [&type](const Route& each) { return each.Fits(type); });
  if (route == std::end(kRoutes)) return;
  if (text.source != QueuedText::Source::Native && !(route->isNotice && MayBeServer(text.sender)))
    throw std::invalid_argument("it may not send " + type);
  route->act(message);
}

}  // namespace

LeanCloudHandler& LeanCloudHandler::GetInstance() { return engine::Services::Get<LeanCloudHandler>(); }

void LeanCloudHandler::ReceiveMsg(const QueuedText& text) try {
  const Json message = Json::parse(text.text, nullptr, false);
  const std::string type = TypeOf(message);
  UtilLog::Log("{} {} from {}", engine::Time::ToLocal(engine::Time::Utc()).Format("yyyy-MM-dd HH:mm:ss.fff"), type,
               SourceOf(text));
  Follow(message, type, text);
} catch (const std::exception& error) {
  UtilLog::LogError("LeanCloudHandler ReceiveMsg error, a text from {}: {}", SourceOf(text), error.what());
}

void LeanCloudHandler::GetNewMail() {
  UtilLog::Log("LeanCloudGetNewMail: ");
  ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<Data::NetIO::MailFatchAll>());
}

void LeanCloudHandler::GetPayResult(int64_t Error) {
  UtilLog::Log("LeanCloudGetPayResult: {}", Error);
  DealPayResult.CallGuarded(Error);
}

void LeanCloudHandler::GetShipGoodsResult(const std::string& order) {
  DealShipGoodsResult.CallGuarded(order);
  CurrentUser().GetOrderInfo().DealOrderInfo(order);
}

void LeanCloudHandler::ClientLogin() {
  const std::string& role = ProtocolConstant::Instance().RoleID;
  UtilLog::Log("ClientLogin " + role);
  const std::string helper = std::string(GlobalConstant::PACKAGE_NAME_FOR_ANDROID) + ".AVOSCloudSDKHelper";
  engine::Native::Call(helper, "ClientLogOut");
  engine::Native::Call(helper, "SetClient", {role});
}

// Chat lines

namespace {

using ServerDataChatItem = ServerDataChatMngr::ServerDataChatItem;
using enum ServerDataChatMngr::ServerDataChatType;

ServerDataChatMngr::ServerDataChatType ChannelOf(const ChatMessage& message) {
  const bool isKnown = message.ChannelType >= int(World) && message.ChannelType <= int(GuildLink);
  return isKnown ? ServerDataChatMngr::ServerDataChatType(message.ChannelType) : World;
}

// A sender is free to write what he likes into a record. The service alone says who he is and where he wrote.
bool MaySend(const ChatMessage& message) {
  const ServerDataChatMngr::ServerDataChatType channel = ChannelOf(message);
  const auto cameOn = [&message](const std::string& conversation) {
    return !conversation.empty() && message.ConversationId == conversation;
  };
  if (channel == System) return cameOn(ProtocolConstant::Instance().SysChannelID) && MayBeServer(message.FromClientId);
  if (message.idRole != message.FromClientId) return false;
  return channel != Guild || cameOn(CurrentUser().GetGuild().GuildInfo()->ConversationID);
}

std::string ShownText(const ChatMessage& message) {
  std::string text = message.ChatContent.value_or("");
  if (ChannelOf(message) != System) std::erase_if(text, [](char c) { return c == '\n' || c == '\r' || c == '\t'; });
  return text;
}

bool IsOutdated(const ServerDataChatItem& line) {
  const double now = GUtilTime::serverTime();
  switch (line.type) {
    case World:
      return line._timeStamp + 3600 < now;
    case GuildLink:
      return line._timeStamp + 7200 < now;
    case Guild:
      return line._timeStamp + 10800 < now;
    case System:
      return line.sysMsgTimeEnd() <= now;
  }
  return true;
}

void DescribeSender(const ChatMessage& message, ServerDataChatItem& line) {
  line.name = message.Name.value_or("");
  line.idRole = message.idRole.value_or("");
  line.icon = message.Head;
  line.iconBack = message.HeadBox;
  line.idTitle = message.idTitle;
  line.lv = message.roleLv;
  line.countAchieve = message.CountAchieve;
  line.countStory = message.CountStory;
  line.countWeapon = message.CountWeapon;
  line.countServant = message.CountServant;
  line.idGuild = message.Guildid.value_or("");
  line.guildName = message.guildName.value_or("");
  line.guildPrivilege = message.guildPrivilege;
  line.guildEmblem = message.guildEmblem;
  line.guildEmblemBorder = message.guildEmblemBorder;
  line.guildEmblemBackground = message.guildEmblemBackground;
  line.guildEmblemColor = message.guildEmblemColor;
  line.guildEmblemBorderColor = message.guildEmblemBorderColor;
  line.guildEmblemBackgroundColor = message.guildEmblemBackgroundColor;
}

}  // namespace

void LeanCloudHandler::ReceiveChatMsg(const ChatMessage& chatMessage) {
  if (!MaySend(chatMessage))
    return UtilLog::LogError("{} may not send a line of channel {} in conversation {}", chatMessage.FromClientId,
                             chatMessage.ChannelType, chatMessage.ConversationId);
  const auto line = std::make_shared<ServerDataChatItem>();
  line->id = chatMessage.Id;
  line->type = ChannelOf(chatMessage);
  line->_timeStamp = static_cast<double>(GUtilTime::UTC_START.ticks) / 1e7 + double(chatMessage.ServerTimestamp) / 1000;
  line->SetInfo(ShownText(chatMessage));
  const bool isTyped = chatMessage.ChannelType == int(World) || chatMessage.ChannelType == int(Guild);
  line->isSelf = isTyped && chatMessage.idRole == ProtocolConstant::Instance().RoleID;
  if ((line->infoReal().empty() && line->type != System) || IsOutdated(*line)) return;
  DescribeSender(chatMessage, *line);
  MngrDataServer::GetData<ServerDataChatMngr>().AddChat(line);
}

}  // namespace Tolvane::Mirel::Tools
