#include "features/chat/ChatMessage.h"

#include <nlohmann/json.hpp>
#include <stdexcept>
#include <utility>

#include "engine/data/Json.h"
#include "engine/types/OwnNames.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "rules/ReminderInfoHelper.h"

namespace Tolvane::Mirel::Core::Manager {
namespace {

using Json = nlohmann::ordered_json;

constexpr const char* kTypeKey = "_lctype";

Json Parse(const std::string& content) {
  try {
    return engine::MustParseJson(content);
  } catch (const std::exception&) {
    return nullptr;  // a plain message
  }
}

template <class Message, class Visitor>
void ForEachField(Message& message, Visitor visit) {
#define VISIT_FIELD(record, name) visit(#name, record.name);
  EACH_NAME(VISIT_FIELD, message, ChatContent, ChannelType, Head, HeadBox, Guildid, Name, CountAchieve, CountStory,
            CountWeapon, CountServant, idTitle, idRole, guildName, guildPrivilege, guildEmblemBorder,
            guildEmblemBackground, guildEmblem, guildEmblemBackgroundColor, guildEmblemBorderColor, guildEmblemColor,
            roleLv)
#undef VISIT_FIELD
}

bool Read(const Json& value, ChatMessage::Text& text) {
  if (value.is_string()) text = value.get<std::string>();
  return value.is_string();
}

template <class Number>
bool Read(const Json& value, Number& number) {
  const bool fits = value.is_number_unsigned()
                        ? std::in_range<Number>(value.get<uint64_t>())
                        : value.is_number_integer() && std::in_range<Number>(value.get<int64_t>());
  if (fits) number = value.get<Number>();
  return fits;
}

}  // namespace

ChatMessage::ChatMessage(int channelType, std::string name, int head, int headBox, std::string chatContent,
                         std::string guildid)
    : ChatContent(std::move(chatContent)),
      ChannelType(channelType),
      Head(head),
      HeadBox(headBox),
      Guildid(std::move(guildid)),
      Name(std::move(name)) {}

ChatMessage ChatMessage::OfPlayer(std::string chatContent, int channelType) {
  using Data::Entity::ReminderInfoHelper;
  const Data::Entity::ObservablePlayer& player = CurrentPlayer();
  const Data::Entity::ObservablePlayerGuild& membership = CurrentUser().GetGuild();
  const Data::Entity::GuildInfo& guild = *membership.GuildInfo();

  ChatMessage message(channelType, player.Rolename(), player.CurHead(), player.CurHeadBox(), std::move(chatContent),
                      membership.GuildID());
  message.idRole = Data::NetIO::ProtocolConstant::Instance().RoleID;
  message.roleLv = player.Level();
  message.idTitle = player.CurTitle();
  message.CountAchieve = ReminderInfoHelper::GetAchieveCompleteness().done;
  message.CountStory = ReminderInfoHelper::GetStoryCompleteness().done;
  message.CountWeapon = ReminderInfoHelper::GetWeaponCompleteness().done;
  message.CountServant = ReminderInfoHelper::GetServantCompleteness().done;
  message.guildName = guild.Name;
  message.guildPrivilege = static_cast<int>(membership.Privilege());
  message.guildEmblem = guild.Emblem;
  message.guildEmblemBorder = guild.EmblemBorder;
  message.guildEmblemBackground = guild.EmblemBackground;
  message.guildEmblemColor = guild.EmblemColor;
  message.guildEmblemBorderColor = guild.EmblemBorderColor;
  message.guildEmblemBackgroundColor = guild.EmblemBackgroundColor;
  return message;
}

std::string ChatMessage::ToWire() const {
  Json wire{{kTypeKey, kTypeNumber}};
  ForEachField(*this, [&wire](const char* key, const auto& field) {
    if constexpr (requires { field.has_value(); }) {
      if (field) wire[key] = *field;
    } else {
      wire[key] = field;
    }
  });
  return wire.dump(-1, ' ', false, Json::error_handler_t::replace);
}

std::optional<int> ChatMessage::TypeOf(const std::string& content) {
  const Json wire = Parse(content);
  const auto type = wire.is_object() ? wire.find(kTypeKey) : wire.end();
  int number = 0;
  return type != wire.end() && Read(*type, number) ? std::optional(number) : std::nullopt;
}

std::optional<ChatMessage> ChatMessage::FromWire(const std::string& content) {
  const Json wire = Parse(content);
  if (!wire.is_object() || wire.value(kTypeKey, Json()) != kTypeNumber) return std::nullopt;
  ChatMessage message;
  ForEachField(message, [&wire](const char* key, auto& field) {
    const auto found = wire.find(key);
    if (found == wire.end() || found->is_null() || Read(*found, field)) return;
    throw std::invalid_argument(fmt::format("{} of a chat message is a {}", key, found->type_name()));
  });
  return message;
}

}  // namespace Tolvane::Mirel::Core::Manager
