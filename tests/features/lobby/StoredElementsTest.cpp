#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "features/activities/expedition/ExpeditionManager.h"
#include "features/bag/PackageManager.h"
#include "features/chapters/progress/CurrentLevelDetail.h"
#include "features/chapters/progress/ProgressSystemManager.h"
#include "features/gacha/DrawSystemManager.h"
#include "features/growth/elements/CurrentServantStarInfo.h"
#include "features/growth/elements/CurrentServantWeaponInfoViewModel.h"
#include "features/growth/servant/ServantWeaponExpItem.h"
#include "features/growth/servant/SingleServantViewModel.h"
#include "features/guild/GuildManager.h"
#include "features/guild/GuildUserManager.h"
#include "features/guild/mercenaries/GuildMercenaryManager.h"
#include "features/lobby/PhoneReminderSystemManager.h"
#include "features/mail/MailManager.h"
#include "features/profile/UserPlayerManagerViewModel.h"
#include "features/purchases/PurchaseSystemManager.h"
#include "features/quests/QuestSystemManager.h"
#include "features/quests/achievements/AchievementSystemManager.h"
#include "features/servants/ServantListManager.h"
#include "features/servants/runes/RuneManager.h"

namespace Tolvane {
namespace {

// The keys of the deep form: "?" marks a flag and "*" a list.
template <class VM>
std::string Stored() {
  engine::Json stored;
  VM().Write(stored, true);
  std::string keys;
  for (const auto& [key, value] : stored.items()) {
    keys += (keys.empty() ? "" : " ") + key + (value.is_boolean() ? "?" : value.is_array() ? "*" : "");
  }
  return keys;
}

TEST(StoredElements, KeepTheirKeysInOrder) {
  EXPECT_EQ(Stored<AchievementInProgressViewModel>(), "Status");
  EXPECT_EQ(Stored<AchievementSystemManagerViewModel>(), "ReceiveResult Achievements* FinishAchievements*");
  EXPECT_EQ(Stored<ActivityPlaySystemManagerViewModel>(),
            "IsOpen? IsReceiveInitStamina? IsReceiveDailyStamina? UnlockStory? ActOpen? FightCount SweepResult");
  EXPECT_EQ(Stored<CurrentLevelDetailViewModel>(), "BattleCount ResetCount IsLevelLock? IsChapterLock? CanSweep?");
  EXPECT_EQ(Stored<CurrentServantStarInfoViewModel>(), "ItemNum StarLevel Cost");
  EXPECT_EQ(Stored<CurrentServantWeaponInfoViewModel>(),
            "IsUnlock? WeaponSpellPromoteLv WeaponSpellPromoteItem1Num WeaponSpellPromoteItem2Num "
            "WeaponSpellPromoteItem3Num composeItem1Num composeItem2Num composeItem3Num CanComposeWeapon1? "
            "CanComposeWeapon2? ServantWeaponSpellLv CurrentSkinIndex SkinState CanPromoteWp1? CanPromoteWp2? "
            "CanComposeWeapon3? CanComposeWeapon4? CanPromoteWp3? CanPromoteWp4? WeaponExpItems*");
  EXPECT_EQ(Stored<DailyInstanceSetViewModel>(), "EnterCounts Levels*");
  EXPECT_EQ(Stored<DailyInstanceViewModel>(), "CanFight? IsPass?");
  EXPECT_EQ(Stored<DrawSystemManagerViewModel>(),
            "DrawType DrawResult RemainFreeGoldTime RemainFreeRMBTime HaveFreeDraw? GiftCouponNum");
  EXPECT_EQ(Stored<ExpeditionManagerViewModel>(),
            "CurrentIndex ResetResult ReceiveChestResult hp EnterCount IsOpen? CscCurrency");
  EXPECT_EQ(Stored<GuildManagerViewModel>(),
            "Liveness Privilege OperationResult Vitalities DonateTime TotalVitality DailyVitality emblemColor "
            "emblemborderColor emblembackgroundColor RequestUserNum");
  EXPECT_EQ(Stored<GuildMercenaryManagerViewModel>(), "MaxSvNum OpResult Mode");
  EXPECT_EQ(Stored<GuildUserManagerViewModel>(), "isOpen? GuildOpResult State GuildListPageNum");
  EXPECT_EQ(Stored<MailContentInfoViewModel>(), "Readed? IsSpecialMail?");
  EXPECT_EQ(Stored<MailManagerViewModel>(), "HaveNew? NotReadNum Mails*");
  EXPECT_EQ(Stored<PackageItemViewModel>(), "");
  EXPECT_EQ(Stored<PackageManagerViewModel>(), "ItemToRefresh AllBag*");
  EXPECT_EQ(Stored<PhoneReminderSystemManagerViewModel>(), "ShowRedPoint?");
  EXPECT_EQ(Stored<ProgressChapterViewModel>(),
            "EnterCounts IsLock? EnterCountMax ChapterType NormalLevels* EliteLevels*");
  EXPECT_EQ(Stored<ProgressLevelViewModel>(), "CanFight? IsClear? BattleCount BattleCountMax CanSweep?");
  EXPECT_EQ(Stored<ProgressSystemManagerViewModel>(),
            "SweepResult WeaponChooseTime MainChapters* DailyChapters* WeaponDailyChapters*");
  EXPECT_EQ(Stored<PurchaseSystemManagerViewModel>(), "BuyGoldSignal? Mult VitNow VitTime BuyVitSignal?");
  EXPECT_EQ(Stored<QuestInfoViewModel>(), "Status Valid Meta Guide?");
  EXPECT_EQ(Stored<QuestSystemManagerViewModel>(),
            "BeforeLv AfterLv BeforeStamina AfterStamina NewNormalQuest? NewGuideQuest? NewStoryQuest? "
            "InProgressGuideQuest? QuestResult NewAPQuest? NewAPDailyQuest? NewAchieve? DailyQuests* SideQuests* "
            "RandomQuests* GuideQuest* StoryQuest* ActivityQuest* ActivityDailyQuest*");
  EXPECT_EQ(Stored<RuneManagerViewModel>(), "RuneToRefresh AllRune*");
  EXPECT_EQ(Stored<ServantListItemViewModel>(),
            "Lv Rank Star Wp1CanCompose? Wp2CanCompose? isExist? Weapon1Unlock? Weapon2Unlock? Fashion FavQuestStatus "
            "CanPromoteWp1? CanPromoteWp2? Wp1PromoteLv Wp2PromoteLv Wp3CanCompose? Wp4CanCompose? Weapon3Unlock? "
            "Weapon4Unlock? CanPromoteWp3? CanPromoteWp4? Wp3PromoteLv Wp4PromoteLv WeaponLevel");
  EXPECT_EQ(Stored<ServantListManagerViewModel>(), "CurrentServantIndex NeedShowRedStar? UserServants*");
  EXPECT_EQ(Stored<ServantWeaponExpItemViewModel>(), "Num");
  EXPECT_EQ(Stored<SingleServantViewModel>(),
            "Lv Rank Star SpellActiveLevel SpellPassiveLevel1 SpellPassiveLevel2 SpellPassiveLevel3 equip1canUse? "
            "equip2CanUse? equip3CanUse? equip4CanUse? equip5CanUse? equip6CanUse? equipCanCompse1? equipCanCompse2? "
            "equipCanCompse3? equipCanCompse4? equipCanCompse5? equipCanCompse6? WeaponLv Weapon1Unlock? "
            "Weapon2Unlock? Wp1PromoteLv Wp2PromoteLv Wp1SpPromoteLv Wp2SpPromoteLv ShowCanRankup? ShowCanStarUp? "
            "CurrentImange FavQuestStatus FavQuestMeta ShowFavRedStar? ShowNewImage? Weapon3Unlock? Weapon4Unlock? "
            "Wp3PromoteLv Wp4PromoteLv Wp3SpPromoteLv Wp4SpPromoteLv");
  EXPECT_EQ(Stored<UserPlayerManagerViewModel>(),
            "Level Vit Vip FreeGoldDraw FreeRMBDraw BuyVitTime BuyGoldTime ExpdeditionTime ReceiveStaminaResult Head "
            "HeadBox VipExp VipPoint Vip2GiftState? Vip5GiftState? StoryCurrency ActivityStoryCurrency DrawCurrency "
            "SecretShop1State? SecretShop2State? RenameItemNum RenameResult RedeemResult isSpecialRCode? "
            "FashionItemNum CanReceiveStamina? isReceivePhoneReward? RecycleCurrency");
}

}  // namespace
}  // namespace Tolvane
