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
  static bool CanReceiveQuest();
  static bool CanReceiveAchivement();
  static bool HaveNewMail();
  static bool HaveNewGuildRequest();
  static bool IsNeedToShowSvRedStarOnMainUIOrPhone();  // any of these:
  static bool CanComposeSv();
  static bool HaveSvCanAddStar();
  static bool HaveSvCanAddRank();
  static bool CanReceiveSvFavQuest();
  static bool HaveSvCanPromoteWpSpell();
  static bool HaveSvImageNew();
  static bool HaveSvImageReward();

  static Completeness GetServantCompleteness();
  static Completeness GetWeaponCompleteness();
  static Completeness GetStoryCompleteness();
  static Completeness GetAchieveCompleteness();
  static Completeness GetDailyQuestCompleteness();
  static int GetAchieveTotal();
  static int GetStoryTotal();

  static void Describe(engine::TypeInfo<ReminderInfoHelper>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
