#include "features/chat/LeanCloudChatSystemManager.h"

#include <map>

#include "core/GUtilListener.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetworkAlertUI.h"

namespace Tolvane::Mirel::Core::Manager {

using Data::NetIO::ProtocolConstant;
using enum ServerDataChatMngr::ServerDataChatType;

// Its end also ends whatever waits for one of its results.
struct LeanCloudChatSystemManager::Client : engine::Object {
  std::string role;
  bool isReady = false, isClosing = false;
  std::map<std::string, bool> conversations;  // true: found and joined
  std::string guild;                          // the conversation of the guild; "" without one
};

namespace {

constexpr int kHistory = 20;         // lines
constexpr double kAfterFailure = 5;  // seconds until the next attempt

std::string GuildConversation() {
  const Data::Entity::ObservablePlayerGuild& guild = CurrentUser().GetGuild();
  return guild.GuildState() != 0 ? guild.GuildInfo()->ConversationID : "";
}

void RefuseToSend() { NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::CAN_NOT_SEND_CHAT_MSG); }

}  // namespace

LeanCloudChatSystemManager::LeanCloudChatSystemManager() = default;
LeanCloudChatSystemManager::~LeanCloudChatSystemManager() = default;

// Logging in and out

void LeanCloudChatSystemManager::Init() {
  if (!isInit_) Init(ChatConnection::Open(ChatCredentials::OfEdition()));
}

void LeanCloudChatSystemManager::Init(ChatConnection* connection) {
  if (std::exchange(isInit_, true)) return;
  connection_ = connection;
  if (!connection_) return;
  connection_->OnMessageReceived += {this, &LeanCloudChatSystemManager::OnMessageReceived};
  connection_->OnSessionClosed += {this, &LeanCloudChatSystemManager::OnSessionClosed};
  const auto restart = [this](const std::string& reason) {
    UtilLog::LogError("GUS : >> " + reason);
    StartConversation();
  };
  connection_->OnReconnectFailed += {this, restart};
  const auto traceInvitation = [this](const std::string& inviter, const std::string& conversation) {
    if (isLCDebug) UtilLog::LogWarning("你被 {} 邀请加入了 {} 对话", inviter, conversation);
  };
  connection_->OnInvited += {this, traceInvitation};
}

void LeanCloudChatSystemManager::LoginUser(const std::string&) {
  if (std::exchange(finishiInit_, true)) return;
  UserMsgQueue.Clear();
  MngrDataServer::GetData<ServerDataChatMngr>().ClearChat();
  Init();
  SubscribeGuildChange();
  StartConversation();
}

void LeanCloudChatSystemManager::Dispose() {
  Watch(false);
  finishiInit_ = false;
  GUtilListener::removeListener(std::exchange(restart_, ""));
  guildChanges_.End();
  if (client_) {
    connection_->CloseClient();
    client_->isClosing = true;
    if (!client_->isReady) client_.reset();
  }
  ProtocolConstant& session = ProtocolConstant::Instance();
  session.WordChannelID = session.SysChannelID = "";
}

// The client

void LeanCloudChatSystemManager::StartConversation() {
  Watch(false);
  GUtilListener::removeListener(std::exchange(restart_, ""));
  if (!connection_ || !finishiInit_) return;
  if (client_ && client_->isReady) {  // OnSessionClosed goes on
    if (!std::exchange(client_->isClosing, true)) connection_->CloseClient();
    return;
  }
  UtilLog::Log("开始初始化世界聊天");
  client_ = std::make_unique<Client>();
  client_->role = ProtocolConstant::Instance().RoleID;
  const auto created = [this](const std::string& error) { OnClientCreated(error); };
  connection_->CreateClient(client_->role, {client_.get(), created});
}

void LeanCloudChatSystemManager::OnClientCreated(const std::string& error) {
  if (!error.empty()) {
    UtilLog::LogError("the chat has no client: " + error);
    client_.reset();
    return RestartAfter(kAfterFailure);
  }
  client_->isReady = true;
  Watch(true);
  const ProtocolConstant& session = ProtocolConstant::Instance();
  OpenConversation(session.WordChannelID, kHistory, "初始化世界聊天成功");
  TryOpenGuildConversation();
  OpenConversation(session.SysChannelID, kHistory, "初始化系统聊天成功");
  OpenConversation(session.NotifyChannelID, 0, "初始化通知频道聊天成功");
}

void LeanCloudChatSystemManager::OnSessionClosed(int code) {
  constexpr double kAsAskedFor = 0.1;
  if (isLCDebug) UtilLog::Log("回话被关闭 Erro {}", code);
  client_.reset();
  if (finishiInit_) RestartAfter(code == 0 ? kAsAskedFor : kAfterFailure);
}

void LeanCloudChatSystemManager::RestartAfter(double seconds) {
  GUtilListener::removeListener(restart_);
  restart_ = GUtilListener::calledTime({this, &LeanCloudChatSystemManager::StartConversation}, seconds);
}

bool LeanCloudChatSystemManager::IsOffline() const {
  return !connection_ || connection_->GetState() != ChatConnection::State::Online;
}

void LeanCloudChatSystemManager::Watch(bool isWatching) {
  isWatching_ = isWatching;
  watchedSeconds_ = 0;
}

void LeanCloudChatSystemManager::WatchConnection() {
  constexpr float kPatience = 30;
  if (!isWatching_) return;
  watchedSeconds_ += engine::Time::Delta();
  if (watchedSeconds_ > kPatience && IsOffline()) Reconnect({});
}

void LeanCloudChatSystemManager::Reconnect(FunctionBool then) {
  Watch(false);
  UtilLog::LogError("聊天服务器断开连接 正在尝试重新连接。。。。");
  const auto report = [this, then](const std::string& error) {
    Watch(true);
    if (error.empty())
      UtilLog::Log("LeanCloud 重新连接 成功");
    else
      UtilLog::LogError("LeanCloud 重新连接 失败 " + error);
    then(error.empty());
  };
  connection_->Reconnect({this, report});
}

// Conversations

void LeanCloudChatSystemManager::OpenConversation(const std::string& id, int history, const char* success) {
  client_->conversations[id] = false;
  const auto take = [this](const std::vector<ChatPost>& posts) {
    for (const ChatPost& post : posts) TakeLine(post);
  };
  const auto join = [this, id, history, success, take](bool isThere) {
    const auto conversation = client_->conversations.find(id);
    if (!isThere || conversation == client_->conversations.end()) return;
    if (success) UtilLog::Log(success);
    conversation->second = true;
    connection_->Join(id);
    if (history > 0) connection_->FetchLatest(id, history, {client_.get(), take});
  };
  connection_->Find(id, {client_.get(), join});
}

bool LeanCloudChatSystemManager::IsOpen(const std::string& id) const {
  if (!client_ || client_->isClosing) return false;
  const auto conversation = client_->conversations.find(id);
  return conversation != client_->conversations.end() && conversation->second;
}

void LeanCloudChatSystemManager::LeaveConversation(const std::string& id) {
  if (client_->conversations.erase(id) > 0) connection_->Quit(id);
}

void LeanCloudChatSystemManager::SubscribeGuildChange() {
  guildChanges_ = CurrentUser().GetGuild().Subscribe({this, &LeanCloudChatSystemManager::UpdateGuild});
}

void LeanCloudChatSystemManager::UpdateGuild(Data::Entity::PropertyChangeedObservable&) {
  if (!client_ || !client_->isReady || client_->guild == GuildConversation()) return;
  LeaveConversation(client_->guild);
  TryOpenGuildConversation();
}

void LeanCloudChatSystemManager::TryOpenGuildConversation() {
  if (!client_ || !client_->isReady) return;
  client_->guild = GuildConversation();
  if (!client_->guild.empty()) OpenConversation(client_->guild, kHistory);
}

// Sending

namespace {

// A channel's conversation, as the log calls it; null for a channel that there is not.
const char* NameOf(ServerDataChatMngr::ServerDataChatType channel) {
  switch (channel) {
    case World:
    case GuildLink:
      return "worldConversation";
    case Guild:
      return "guildConversation";
    case System:
      return "sysConversation";
  }
  return nullptr;
}

std::string ConversationOf(ServerDataChatMngr::ServerDataChatType channel) {
  if (channel == Guild) return GuildConversation();
  return channel == System ? ProtocolConstant::Instance().SysChannelID : ProtocolConstant::Instance().WordChannelID;
}

}  // namespace

bool LeanCloudChatSystemManager::SendMsg(const std::string& content, ServerDataChatType channel) {
  const char* name = NameOf(channel);
  if (!name) return false;
  const std::string id = ConversationOf(channel);
  if (!IsOpen(id)) {
    UtilLog::LogError("{} is null", name);
    RefuseToSend();
    return false;
  }
  if (IsOffline()) {
    const auto sendAgain = [this, content, channel, id, role = client_->role](bool isOnline) {
      if (!SpeaksFor(role) || ConversationOf(channel) != id) return;  // it was meant for others
      if (isOnline)
        SendMsg(content, channel);
      else
        RefuseToSend();
    };
    Reconnect({this, sendAgain});
    return true;
  }
  const auto sent = [this, name](const ChatPost& post, const std::string& error) {
    if (error.empty()) {
      TakeLine(post);
      return;
    }
    UtilLog::LogError("发送失败 {} {}", name, error);
    RefuseToSend();
    StartConversation();
  };
  connection_->Send(id, ChatMessage::OfPlayer(content, int(channel)).ToWire(), {client_.get(), sent});
  return true;
}

// Receiving

bool LeanCloudChatSystemManager::SpeaksFor(const std::string& role) const {
  return finishiInit_ && role == ProtocolConstant::Instance().RoleID;
}

namespace {

// Null: it is none. The system announces in plain texts.
std::optional<ChatMessage> LineOf(const ChatPost& post) {
  const ProtocolConstant& session = ProtocolConstant::Instance();
  std::optional<ChatMessage> line = ChatMessage::FromWire(post.content);
  if (!line) {
    if (post.conversation != session.SysChannelID || ChatMessage::TypeOf(post.content)) return std::nullopt;
    line.emplace();
    line->ChatContent = post.content;
    line->ChannelType = int(post.conversation == session.WordChannelID ? World : System);
  }
  line->Id = post.id;
  line->ConversationId = post.conversation;
  line->FromClientId = post.sender;
  line->ServerTimestamp = post.timestamp;
  return line;
}

}  // namespace

// Returns false for a post that is no line. A broken line is one.
bool LeanCloudChatSystemManager::TakeLine(const ChatPost& post) try {
  std::optional<ChatMessage> line = LineOf(post);
  if (line) UserMsgQueue.Push(std::move(*line));
  return line.has_value();
} catch (const std::exception& error) {
  UtilLog::LogError("Error ： sE >> {} from {}", error.what(), post.sender);
  return true;
}

void LeanCloudChatSystemManager::OnMessageReceived(const ChatPost& post) {
  if (isLCDebug)
    UtilLog::Log("收到Id 为 {} 的对话的文本消息，消息内容是： {}，发送者的 client Id 是 {}", post.conversation,
                 post.content, post.sender);
  if (!client_ || !SpeaksFor(client_->role) || TakeLine(post)) return;
  const ProtocolConstant& session = ProtocolConstant::Instance();
  if (const auto type = ChatMessage::TypeOf(post.content))
    UtilLog::Log("a message of the type {} is for nobody: {}", *type, post.content);
  else if (post.conversation == session.NotifyChannelID)
    MsgQueue.Push({QueuedText::Source::Notify, post.content, post.conversation, post.sender});
  else
    UtilLog::LogError("频道错误 目前尚未有对应处理 ： " + post.content);
}

}  // namespace Tolvane::Mirel::Core::Manager
