#include "battle/levels/UserInfoSimple.h"

#include "battle/levels/PlayModeMngr.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvStory.h"
#include "core/GMath.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/DrawResultData.h"
#include "model/bag/Package.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/BattleResult.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Story.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/LootSteps.h"
#include "rules/RewardEntries.h"
#include "rules/UserInfoHelper.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using Playmode::ModeType;

Playmode::IPlayMode& Battle() {
  auto* mode = Playmode::PlayModeMngr::GetInstance().GetCurrPlayMode();
  if (!mode) throw std::logic_error("there is no battle to settle");
  return *mode;
}

}  // namespace

UserInfoSimple::UserInfoSimple(BattleResult& battleResult) {
  progressS_.Update();
  if (battleResult.isAssignedValue) {
    playerS_.Update(battleResult);
    UpdateMem(battleResult);
  } else {
    StayTheSame();
  }
}

// Working out a result without rewards is not enough: it would turn a full bar into a level.
void UserInfoSimple::StayTheSame() {
  BattleResult nothing;
  nothing.RoleStamina = playerS_.PlayerVitBefore;
  playerS_.Update(nothing);
  playerS_.PlayerVitLimitCurrent = playerS_.PlayerVitLimitBefore;
  playerS_.PlayerLevelCurrent = playerS_.PlayerLevelBefore;
  playerS_.PlayerExpCurrent = playerS_.PlayerExpBefore;
  playerS_.VipLevelCurrent = playerS_.VipLevelBefore;
  playerS_.VipExpCurrent = playerS_.VipExpBefore;

  TakeTeam(0);
  for (SingleServantSimple& servant : servantSL_) {
    servant.ServantLevelCurrent = servant.ServantLevelBefore;
    servant.ServantExpCurrent = servant.ServantExpBefore;
  }
}

void UserInfoSimple::UpdateMem(BattleResult& battleResult) {
  ListRewards(battleResult);  // while it can be told what is new
  UpdatePlayer();

  Package& bag = CurrentUser().GetPackage();
  LootSteps loot(battleResult.lootList);
  loot.AddItems();
  for (int64_t id : battleResult.UserReceiveRandomItem) bag.ChangeItemCount(id, 1);
  for (const auto& [id, count] : battleResult.weaponSpecifiedLootList.LootItemsDict) bag.ChangeItemCount(id, count);

  TakeTeam(battleResult.lootList.ServantExpInc);
  UpdateServants();

  loot.AddFashions();
  loot.UnlockHeads();
  loot.UnlockTitles();
  loot.AddWeapons();
  loot.AddServants();
  for (const auto& [id, serial] : battleResult.lootList.LootServantImageList) {
    const ObservableSingleServant* servant = CurrentUser().GetServantInfo().GetObservableServantsByID(id);
    if (servant && servant->ChechServantImage(serial))
      UtilLog::LogError("已经解锁过 服务器的异常掉落 {}:{}", id, serial);
  }
  loot.UnlockServantImages();

  if (!battleResult.Pass) return;
  UpdateLevel(battleResult);
  UtilLog::Log("战斗结算后 更新最新关卡");
  CurrentUser().GetProgress().UpdateNewUnLockMainLevel();
}

void UserInfoSimple::ListRewards(const BattleResult& battleResult) {
  using Kind = GlobalEnum::ResType;
  const auto [rewards, weapons] = RewardEntries::Of(battleResult.lootList);
  lootItemDataList_ = View::Panel::UITool::GetLootDataList(weapons, rewards);
  for (const auto& [id, count] : battleResult.weaponSpecifiedLootList.LootItemsDict)
    lootItemDataList_.emplace_back(id, Kind::Item, 0, count, false);
  std::erase_if(lootItemDataList_, [](const LotteryLootData& each) {  // these have places of their own
    return each.OriginType == Kind::RoleExp || each.OriginType == Kind::Gold;
  });
}

void UserInfoSimple::UpdatePlayer() const {
  ObservablePlayer& player = CurrentUser().GetPlayer();
  player.Reach(playerS_.PlayerLevelCurrent, playerS_.PlayerExpCurrent);
  player.SetVipExp(playerS_.VipExpCurrent);
  player.SetVipPoint(playerS_.VipPointCurrent);
  player.SetVip(playerS_.VipLevelCurrent);
  player.SetGold(playerS_.PlayerGoldCurrent);
  player.SetCscCurrency(playerS_.PlayerCSCCurrent);
  player.SetActiveCurrencyRed(playerS_.PlayerRedCurrent);
  player.SetActiveCurrencyYellow(playerS_.PlayerYellowCurrent);
  player.SetActiveCurrencyGreen(playerS_.PlayerGreenCurrent);
  player.SetActiveCurrencyBlue(playerS_.PlayerBlueCurrent);

  constexpr ModeType kWithoutStamina[] = {ModeType::expediton, ModeType::challenge, ModeType::activity,
                                          ModeType::activityAccelerate};
  if (std::ranges::count(kWithoutStamina, Battle().GetModeType()) == 0) player.SetStamina(playerS_.PlayerVitCurrent);
  player.AddDiamondNotFromPay(playerS_.PlayerRMBAdd);
}

// The team

namespace {

// Null: the servant is the player's own.
const MercenaryServant* HiredFor(const Playmode::IPlayMode& battle, size_t place) {
  const ObservablePlayerGuild& guild = CurrentUser().GetGuild();
  const int64_t id = battle.GetSelectedSvCardIDArr()[place];
  if (battle.GetModeType() == ModeType::expediton) return guild.GetHiredMercenaryByModeAndId(0, id);
  if (battle.GetModeType() == ModeType::activity && battle.GetSelectedSvBelongToRoleArr()[place] != 0)
    return guild.GetHiredMercenaryByModeAndId(1, id);
  return nullptr;
}

}  // namespace

void UserInfoSimple::TakeTeam(int64_t exp) {
  const Playmode::IPlayMode& battle = Battle();
  const auto servants = battle.GetSelectedSvCardIDArr();
  for (size_t place = 0; place < servants.size(); ++place) {
    if (servants[place] == 0) continue;
    const MercenaryServant* hired = HiredFor(battle, place);
    SingleServantSimple& servant =
        servantSL_.emplace_back(hired ? SingleServantSimple(*hired) : SingleServantSimple(servants[place]));
    servant.Update(hired ? 0 : exp, playerS_.PlayerLevelCurrent);
  }
}

void UserInfoSimple::UpdateServants() const {
  for (const SingleServantSimple& each : servantSL_) {
    auto* servant = each.IsMercenary ? nullptr : CurrentUser().GetServantInfo().GetObservableServantsByID(each.ID);
    if (!servant) continue;
    servant->SetLevel(each.ServantLevelCurrent);
    servant->SetExp(each.ServantExpCurrent);
  }
}

// The level

void UserInfoSimple::UpdateLevel(BattleResult& battleResult) const {
  constexpr int64_t kOpensChallenges = 3110002010;
  const int64_t id = progressS_.CurrentLevel;
  Progress& progress = CurrentUser().GetProgress();
  ObservableSingleLevel* level = progress.GetLevelByID(id);
  if (!level) return;

  if (!level->IsClear()) {
    progress.NewClearStoryLineInstance = id;
    battleResult.isFirstTimeWinCurrInstance = true;
  }
  level->SetIsClear(true);
  const bool today = Battle().IsSameDay();
  if (today) level->SetBattleCount(GMath::Sum(level->BattleCount(), 1));
  level->SetUnLocok(GameDataHelper::IsInstanceRepeatable(id));
  if (id == kOpensChallenges) CurrentUser().UnLockChallenge = true;

  if (today) {
    if (auto* chapter = progress.GetProgressByChapterID(progressS_.CurrentChapter))
      chapter->SetCount(GMath::Sum(chapter->Count(), 1));
    auto& materialWins = progress.ObservableSetWeaoponTime();
    if (Battle().GetModeType() == ModeType::weaponDaily && materialWins < Constants::Number("WEAPON_PIECE_LOOT_NUM"))
      materialWins = materialWins + 1;
  }

  const TypeCsvInstance* row = GameTables().GetInstance(id);
  if (!row) return;
  const TypeCsvStory* story = row->unlock_story ? NeededRow(&ManagerCsv::GetStory, row->unlock_story) : nullptr;
  if (story) CurrentUser().getStory().CheckAndUnlockStory(story->story_group, row->unlock_story, false, 0);
  if (row->instance_type != GlobalConstant::INSTANCE_TYPE_MAIN) return;
  for (const std::string& next : GameDataHelper::GetAccessableLevels(id)) {
    ObservableSingleLevel* reached = progress.GetLevelByID(engine::Text::ToInt64(next).value_or(0));
    if (reached && !reached->UnLocok() && !reached->IsClear()) reached->SetUnLocok(true);
  }
}

}  // namespace Tolvane::Mirel::Data::Entity
