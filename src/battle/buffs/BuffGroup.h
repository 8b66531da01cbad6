// A unit's buffs by the moment at which they matter, so that a blow or a heal looks only at those that concern it.
#pragma once

#include <array>
#include <memory>
#include <vector>

namespace Tolvane {

class BuffEntity;

// A buff joins the groups that its record lists, whatever its kind. A group holds one buff of each id: the first.
class BuffGroup {
 public:
  static constexpr int GROUP_COUNT = 13;
  static constexpr char SPLIT_SYMBAL = '|';

  // "Positive" is the side that deals the damage or the heal, "nagetive" the side that receives it.
  enum Name {
    GROUP_NAME_DISPEL = 1,
    GROUP_NAME_POSITIVE_DAMAGE_MODIFY,
    GROUP_NAME_NAGETIVE_DAMAGE_MODIFY,
    GROUP_NAME_POSITIVE_HEAL_MODIFY,
    GROUP_NAME_NAGETIVE_HEAL_MODIFY,
    GROUP_NAME_POSITIVE_DAMAGE_EFFECT,
    GROUP_NAME_NAGETIVE_DAMAGE_EFFECT,
    GROUP_NAME_POSITIVE_HEAL_EFFECT,
    GROUP_NAME_NAGETIVE_HEAL_EFFECT,
    GROUP_NAME_MARK,
    GROUP_LIFE_LINK,
    GROUP_BUFF_CREATE,
    GROUP_RESULT_MODIFY,
  };

  struct Member {
    int64_t id;
    int type;
    std::shared_ptr<BuffEntity> buff;
  };

  void AddBuff(const std::shared_ptr<BuffEntity>& buff);
  void RemoveBuff(const BuffEntity& buff);  // whichever buff stands for its id
  const std::vector<Member>& GetBuffGroup(Name groupName) const { return subGroups_[groupName - 1]; }

  // The group's buffs of one kind, in order. It is a copy, since using a buff can end it.
  template <class Kind>
  std::vector<std::shared_ptr<Kind>> Of(Name groupName) const {
    std::vector<std::shared_ptr<Kind>> found;
    for (const Member& member : GetBuffGroup(groupName))
      if (member.type == Kind::kType) found.push_back(std::static_pointer_cast<Kind>(member.buff));
    return found;
  }

 private:
  std::array<std::vector<Member>, GROUP_COUNT> subGroups_;
};

}  // namespace Tolvane
