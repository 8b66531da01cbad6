// Where something waits for the player, and how much of the collection he has.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

struct Completeness {
  int done, total;
  bool operator==(const Completeness&) const = default;
  static void Describe(engine::TypeInfo<Completeness>& type);
};

struct ReminderInfoHelper {
  // Whether a red dot is to be shown
  static bool CanReceiveQuest(), CanReceiveAchivement();
  static bool HaveNewMail(), HaveNewGuildRequest();
  static bool IsNeedToShowSvRedStarOnMainUIOrPhone();  // any of these:
  static bool CanComposeSv(), HaveSvCanAddStar(), HaveSvCanAddRank(), CanReceiveSvFavQuest(), HaveSvCanPromoteWpSpell(),
      HaveSvImageNew(), HaveSvImageReward();

  static Completeness GetServantCompleteness(), GetWeaponCompleteness(), GetStoryCompleteness(),
      GetAchieveCompleteness(), GetDailyQuestCompleteness();
  static int GetAchieveTotal(), GetStoryTotal();

  static void Describe(engine::TypeInfo<ReminderInfoHelper>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
