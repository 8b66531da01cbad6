#include "features/chat/ServerDataChatMngr.h"

#include "core/GUtilTime.h"
#include "engine/base/Text.h"

namespace Tolvane {

ServerDataChatMngr::ServerDataChatItem::ServerDataChatItem() : _timeStamp(GUtilTime::serverTime()) {}

// The text begins with the banner's first and last moment, in the wall clock of the edition: "yyyyMMddHHmmss|...|...".
double ServerDataChatMngr::ServerDataChatItem::sysMsgTimeEnd() const {
  if (type != ServerDataChatType::System) return 0;
  constexpr double kShortestShow = 5;
  const std::vector<std::string> fields = engine::Text::Split(_info, "|");
  const auto end = fields.size() > 1 ? engine::DateTime::Parse(fields[1], "yyyyMMddHHmmss") : std::nullopt;
  const double written = end ? static_cast<double>(end->AddSeconds(-3600.0 * GUtilTime::HourOffset()).ticks) / 1e7 : 0;
  return std::max(written, _timeStamp + kShortestShow);
}

void ServerDataChatMngr::AddChat(Line line) {
  if (line && !GetChat(line->id)) lines_.push_back(std::move(line));
}

ServerDataChatMngr::Line ServerDataChatMngr::GetChat(const std::string& id) const {
  const auto found = std::ranges::find(lines_, id, [](const Line& line) { return line->id; });
  return found == lines_.end() ? nullptr : *found;
}

std::vector<ServerDataChatMngr::Line> ServerDataChatMngr::GetChatList(ServerDataChatType type) const {
  std::vector<Line> list;
  std::ranges::copy_if(lines_, std::back_inserter(list), [type](const Line& line) { return line->type == type; });
  return list;
}

}  // namespace Tolvane
