// The page of the chosen member or applicant.
#pragma once

#include "features/guild/GuildRecords.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class UserIconPrefab;
}

namespace Tolvane::Mirel::View::Panel {

class MemberInfoViewPanelControl : public UIAnimationPanelBase {
 public:
  void SetMemeberInfo(const GuildMember& _info);
  void SetRequestInfo(const RequestMember& _info);
  // Shows what the player may do with a member of that office.
  void SetBtnEnable(GuildPrivilege _userType, GuildPrivilege _selectType);

  Ref<UserIconPrefab> IconWidget;
  Ref<engine::Label> Name, Lv, Privilege, TitleText, fightingValue;
  Ref<SceneObject> MemberTypeBody, RequestTypeBody;      // what is told of a member, of an applicant
  Ref<SceneObject> MemberBtn, RequestBtn;                // and their buttons
  Ref<SceneObject> BossType, AdminType, DismissTypeBtn;  // for the president, for others
  Ref<engine::Label> LoginTime, JoinTime, TodayValue, TotelValue;
  Ref<engine::Label> ServantValue, WeaponValue, StoryValue, AchievementValue;
  Ref<engine::ProgressBar> ServantSlider, WeaponSlider, StorySlider, AchievementSlider;

  static void Describe(engine::TypeInfo<MemberInfoViewPanelControl>& type);

 private:
  template <class Record>
  void SetPerson(const Record& _info);
};

}  // namespace Tolvane::Mirel::View::Panel
