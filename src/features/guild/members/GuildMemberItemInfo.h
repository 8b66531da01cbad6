// A row of the member list, for a member or for somebody who would like to join.
#pragma once

#include "features/guild/GuildRecords.h"

namespace Tolvane {

class ButtonEx;
class UserIconPrefab;

class GuildMemberItemInfo : public engine::Component {
 public:
  void SetInfo(std::shared_ptr<const GuildMember> info);
  void SetInfo(std::shared_ptr<const RequestMember> info);
  void ItemClick();
  void Select();
  void DisSelect();
  void StartUpdateTime();     // counts a running recall down in DismissTime
  void GetRecalMemberTime();  // a step of that

  Ref<ButtonEx> Btn;
  Ref<UserIconPrefab> IconWidget;
  Ref<engine::Label> Name, Lv, PrivilegeText, LoginTime, FightingValue, DismissTime;
  Ref<SceneObject> SelectIcon;
  Ref<SceneObject> MemberType, RequestType;       // what only the one kind shows
  Ref<SceneObject> DismisstIcon, CanDismissIcon;  // the president's recall runs, or may begin
  std::shared_ptr<const GuildMember> memberData;  // one of these two
  std::shared_ptr<const RequestMember> requestData;
  int64_t id = 0;

  void Awake() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<GuildMemberItemInfo>& type);

 private:
  template <class Record>
  void SetPerson(const Record& info);
};

}  // namespace Tolvane
