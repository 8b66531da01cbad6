#include "features/chat/OfflineChat.h"

#include <nlohmann/json.hpp>

#include "config/ManagerOfflineIO.h"
#include "core/GUtilListener.h"
#include "core/GUtilTime.h"
#include "engine/core/Services.h"
#include "engine/core/Threads.h"
#include "features/chat/ChatMessage.h"

namespace Tolvane::Mirel::Core::Manager {
namespace {

using nlohmann::json;

template <class... Arguments>
void Answer(Delegate<void(Arguments...)> done, std::type_identity_t<std::decay_t<Arguments>>... values) {
  engine::MainThread::Post([=] { done(values...); });
}

int64_t Now() { return GUtilTime::toUtcTimestamp() * 1000; }

// A player's line is his description with what he says; the record goes under his own role.
std::string ContentOf(const json& line, const json& players) {
  if (line.contains("text")) return line["text"];
  const std::string role = line["by"];
  json record = players.at(role);
  record.update(line["says"]);
  record["idRole"] = role;
  record["_lctype"] = ChatMessage::kTypeNumber;
  return record.dump();
}

}  // namespace

OfflineChat& OfflineChat::GetInstance() { return engine::Services::Get<OfflineChat>(); }

// A line's "at" are seconds from the first login; later ones arrive when their time has come.
void OfflineChat::ReadConversations() try {
  if (std::exchange(isRead_, true)) return;
  const json chat = json::parse(ManagerOfflineIO::Read("Chat.json").value_or(""));
  for (const auto& [conversation, lines] : chat.at("conversations").items()) {
    conversations_[conversation];
    for (const json& line : lines) {
      const int at = line.at("at");
      const ChatPost post{"", conversation, line.at("by"), Now() + at * 1000, ContentOf(line, chat.at("players"))};
      if (at <= 0)
        Keep(post);
      else
        GUtilListener::calledTime({this, [this, post] { Receive(post); }}, at);
    }
  }
} catch (const std::exception& error) {
  engine::Log::Error("offline/Chat.json: {}", error.what());
}

const ChatPost& OfflineChat::Keep(ChatPost post) {
  post.id = fmt::format("offline_{}", ++lastId_);
  if (post.timestamp == 0) post.timestamp = Now();
  return conversations_[post.conversation].emplace_back(std::move(post));
}

// The client

void OfflineChat::Reconnect(Result done) {
  if (canReconnect) SetOnline(true);
  Answer(done, canReconnect ? "" : "no network");
}

void OfflineChat::CreateClient(const std::string& role, Result done) {
  ReadConversations();
  const auto create = [this, role, done, attempt = ++attempt_] {
    if (attempt != attempt_) return;
    if (state_ != State::Online) return done("no network");
    role_ = role;
    ++clients;
    done("");
  };
  Answer(Delegate<void()>(this, create));
}

void OfflineChat::Close(int code) {
  ++attempt_;
  joined_.clear();
  if (!std::exchange(role_, "").empty()) Answer(Delegate<void()>(this, [this, code] { OnSessionClosed(code); }));
}

// Conversations

void OfflineChat::Find(const std::string& conversation, Delegate<void(bool)> done) {
  Answer(done, conversations_.contains(conversation));
}

void OfflineChat::FetchLatest(const std::string& conversation, int limit,
                              Delegate<void(const std::vector<ChatPost>&)> done) {
  const std::vector<ChatPost>& posts = Posts(conversation);
  Answer(done, {posts.end() - std::min<ptrdiff_t>(limit, std::ssize(posts)), posts.end()});
}

void OfflineChat::Send(const std::string& conversation, const std::string& content,
                       Delegate<void(const ChatPost& sent, const std::string& error)> done) {
  if (role_.empty() || state_ != State::Online) return Answer(done, {}, "no network");
  Answer(done, Keep({"", conversation, role_, 0, content}), "");
}

void OfflineChat::Receive(ChatPost post) {
  const ChatPost& kept = Keep(std::move(post));
  const auto arrive = [this, kept] {
    if (joined_.contains(kept.conversation)) OnMessageReceived(kept);
  };
  Answer(Delegate<void()>(this, arrive));
}

}  // namespace Tolvane::Mirel::Core::Manager
