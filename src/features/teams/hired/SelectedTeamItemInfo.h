// A slot of the team that the player puts together for an expedition.
#pragma once

#include <optional>

#include "features/teams/selection/MercenaryArguments.h"

namespace Tolvane {

class ButtonEx;
class ServantWpIconInfo;

class SelectedTeamItemInfo : public engine::Component {
 public:
  void SetInfo(const SelectedServant& sv);
  void SetNull();
  void Click();  // takes him out

  Ref<SceneObject> ExsitType, NullType;  // the filled face and the empty one
  Ref<ButtonEx> btn;
  Ref<engine::Label> level;
  Ref<engine::Sprite> bg, rank, icon;
  Ref<SceneObject> star;                           // its children are the stars
  Ref<SceneObject> myIconLock, mercenaryIconLock;  // the saved team has him
  Ref<SceneObject> newMark;                        // it does not
  Ref<ServantWpIconInfo> weapon;                   // of a hired one

  void Awake() override;
  static void Describe(engine::TypeInfo<SelectedTeamItemInfo>& type);

 private:
  void SetOwn(const SelectedServant::Own& own);
  void SetMercenary(const SelectedServant::Mercenary& hired);
  void SetIcon(int64_t servantID, int outfit);
  void SetInfoBase(int rankLevel, int stars, int servantLevel);

  std::optional<SelectedServant> servant_;
};

}  // namespace Tolvane
