#include "battle/buffs/BuffGroup.h"

#include <ranges>

#include "battle/buffs/BuffEntity.h"
#include "engine/base/Text.h"

namespace Tolvane {

void BuffGroup::AddBuff(const std::shared_ptr<BuffEntity>& buff) {
  if (!buff) return;
  const BuffProperty& property = *buff->property;
  for (const auto piece : std::views::split(property.groupIds, SPLIT_SYMBAL)) {
    const int number = engine::Text::ToInt(std::string_view(piece.begin(), piece.end())).value_or(0);
    if (number < 1 || number > GROUP_COUNT) continue;
    std::vector<Member>& group = subGroups_[number - 1];
    if (std::ranges::find(group, property.ID, &Member::id) == group.end())
      group.push_back({property.ID, property.type, buff});
  }
}

void BuffGroup::RemoveBuff(const BuffEntity& buff) {
  for (std::vector<Member>& group : subGroups_)
    std::erase_if(group, [id = buff.ID()](const Member& member) { return member.id == id; });
}

}  // namespace Tolvane
