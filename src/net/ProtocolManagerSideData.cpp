#include <unordered_set>

#include "config/ManagerCsv.h"
#include "config/TypeCsvAchievement.h"
#include "config/TypeCsvInstanceSet.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/Expedition.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/progress/Achievement.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "model/progress/Quest.h"
#include "model/progress/Story.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "proto/Reading.h"
#include "proto/common_info.pb.h"
#include "proto/extra_info.pb.h"
#include "proto/loot_info.pb.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane::Mirel::Data::NetIO {

using Entity::UserInfo;

void ProtocolManager::ParseCommonInfo(const std::string& data) {
  ParseExtraInfo(proto::Parse<actionmod::CommonInfo>(data).extrainfo());
}

// Chapters and levels. What the client does not know is left out, and the rest of the reply still counts.

namespace {

template <class Open>
void ForEachId(const actionmod::LevelEvent& event, Open open) {
  for (const std::string& value : event.value()) {
    const auto id = engine::Text::ToInt64(value);
    if (!id || !open(*id)) UtilLog::LogError("{}: there is no \"{}\"", event.name(), value);
  }
}

bool OpenLevel(int64_t id) {
  const auto level = UserInfo::GetInstance().GetProgress().GetLevelByID(id);
  if (level && !level->UnLocok()) level->SetUnLocok(true);
  return level;
}

bool OpenChapter(int64_t id) {
  const auto chapter = UserInfo::GetInstance().GetProgress().GetProgressByChapterID(id);
  if (!chapter) return false;
  if (!chapter->IsLock()) return true;
  chapter->SetIsLock(false);
  ProtocolManager::TellOfMainChapter(id);
  const TypeCsvInstanceSet* row = ManagerCsv::GetInstance().GetInstanceSet(id);
  if (row && row->first_instance != 0) OpenLevel(row->first_instance);
  return row;
}

void OpenChapters(const actionmod::LevelEvent& event) {
  UtilLog::LogError("ParseCommonInfo AchieveResult NextChapter ");
  ForEachId(event, &OpenChapter);
  UtilLog::Log("主线开启章节 更新最新关卡");
  UserInfo::GetInstance().GetProgress().UpdateNewUnLockMainLevel();
}

void OpenLevels(const actionmod::LevelEvent& event) { ForEachId(event, &OpenLevel); }

// Others

void TakeVip(const actionmod::ExtraInfo& extra) {
  Entity::ObservablePlayer& player = UserInfo::GetInstance().GetPlayer();
  if (extra.has_onedayvipexp() && !player.DayVipExps().empty()) {
    Entity::DayVipExp today = Entity::DayVipExp::Of(extra.onedayvipexp());
    today.TodayExpireVipExp = 0;  // only the fetch tells
    player.DayVipExps()[0] = std::move(today);
  }
  if (!extra.has_vipextra()) return;
  const vipmod::VipExtra& vip = extra.vipextra();
  player.SetRechargeVipExp(vip.rechargevipexp());
  player.SetTotalExpireVipExp(vip.totalexpirevipexp());
  player.SetVip(vip.viplevel());
  player.SetVipExp(vip.vipexp());
  player.SetVipPoint(vip.vippoint());
}

// Of several the last rule counts.
Entity::ActivityPlayModeData::Ptr ModeOf(const actionmod::ExtraInfo& extra) {
  using Mode = Entity::ActivityPlayModeData;
  if (extra.has_r5data()) return Mode::FromR5DataExtra(extra.r5data());
  if (extra.has_r4data()) return Mode::FromR4DataExtra(extra.r4data());
  if (extra.has_r3data()) return Mode::FromR3DataExtra(extra.r3data());
  if (extra.has_r2data()) return Mode::FromR2DataExtra(extra.r2data());
  if (extra.has_r1data()) return Mode::FromR1DataExtra(extra.r1data());
  return nullptr;
}

void OpenShops(const actionmod::ExtraInfo& extra) {
  ProtocolConstant& session = ProtocolConstant::Instance();
  session.NeedGetShopSet = true;
  session.NeedGetShopSetIds.clear();
  for (const actionmod::ShopEvent& event : extra.shopevent()) {
    for (int64_t id : event.value()) {
      UtilLog::Log("开启神秘商店 {}", id);
      session.NeedGetShopSetIds.push_back(id);
    }
  }
  NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::SHOP_SECRET_OPEN);
}

}  // namespace

void ProtocolManager::ParseExtraInfo(const actionmod::ExtraInfo& extra) {
  UserInfo& info = UserInfo::GetInstance();
  ProtocolConstant& session = ProtocolConstant::Instance();
  if (extra.has_achieveresult()) {
    FreshAchieve(extra.achieveresult());
    info.GetQuest().ChangeQuest(extra.achieveresult());
  }
  if (extra.cscopen()) {
    info.GetExpedition().SetIsOpen(true);
    session.NeedGetCsc = true;
  }
  if (extra.apopen() != 0) session.NeedGetApInfo = extra.apopen();
  for (const actionmod::LevelEvent& event : extra.levelevent()) {
    if (event.name() == "NextChapter") OpenChapters(event);
    if (event.name() == "OpenLevel") OpenLevels(event);
  }
  TakeVip(extra);
  if (extra.has_story()) info.getStory().UpdateStoryByProtoBuf(extra.story());
  if (const auto mode = ModeOf(extra)) info.getActivityPlay().SetActivityData(mode);
  if (!extra.shopevent().empty()) OpenShops(extra);
  if (extra.has_rateinfo()) (*info.RateInfos().mutable_ratemap())[extra.rateinfo().rateid()] = extra.rateinfo();
}

// Achievements

void ProtocolManager::InitAchieve(const achievemod::Result& allAchieveContent) {
  Entity::Achievement::Jobs jobs;
  Entity::Achievement::Metas metas;
  GetAchiveByProtobuf(jobs, metas, allAchieveContent);
  UserInfo::GetInstance().SetAchievement(jobs, metas);
}

void ProtocolManager::FreshAchieve(const achievemod::Result& allAchieveContent) {
  Entity::Achievement::Jobs jobs;
  Entity::Achievement::Metas metas;
  GetAchiveByProtobuf(jobs, metas, allAchieveContent);
  UserInfo::GetInstance().GetAchievement().ChangeAchievement(jobs, metas);
}

// Quests come in the same message. Of two entries with one id the first counts.
void ProtocolManager::GetAchiveByProtobuf(std::vector<Entity::AchievementJob>& achieveJob,
                                          std::vector<Entity::AchievementMeta>& achieveMeta,
                                          const achievemod::Result& allAchieveContent) {
  const auto isNewAchievement = [](int64_t id, std::unordered_set<int64_t>& taken) {
    const TypeCsvAchievement* row = ManagerCsv::GetInstance().GetAchievement(id);
    return row && row->quest_type == GlobalConstant::QUEST_TYPE_ACHIEVEMENT && taken.insert(id).second;
  };
  std::unordered_set<int64_t> jobs, metas;
  for (const achievemod::Job& job : allAchieveContent.jobs()) {
    if (isNewAchievement(job.id(), jobs)) achieveJob.push_back({job.id(), job.status()});
  }
  for (const achievemod::MetaInfo& meta : allAchieveContent.metas()) {
    if (!isNewAchievement(meta.jobid(), metas)) continue;
    achieveMeta.push_back({.HeadID = meta.jobid(),
                           .DailyAchieveOrTotalAchieve = meta.tord(),
                           .AchieveType = engine::Text::ToInt(meta.typeid_()).value_or(0),
                           .Args = {std::to_string(meta.meta())}});
  }
}

// Rewards

bool ProtocolManager::ProcessDataForLua(const std::string& data) {
  Entity::LootList loot;
  loot.Parse(proto::Parse<lootmod::LootResult>(data).lootobjects());
  Entity::UserInfoHelper::AddLoot(loot);
  return true;
}

// Scripts know no messages: they pass their bytes.
void ProtocolManager::DescribeSideData(engine::TypeInfo<ProtocolManager>& type) {
  using Manager = ProtocolManager;
  METHODS(ParseCommonInfo);
  STATICS(ProcessDataForLua);
  type.Method(
      "ParseExtraInfo", +[](Manager& manager, const std::string& extra) {
        manager.ParseExtraInfo(proto::Parse<actionmod::ExtraInfo>(extra));
      });
  type.Method(
      "InitAchieve", +[](Manager&, const std::string& all) { InitAchieve(proto::Parse<achievemod::Result>(all)); });
  type.Method(
      "FreshAchieve",
      +[](Manager&, const std::string& changed) { FreshAchieve(proto::Parse<achievemod::Result>(changed)); });
  type.Method(
      "GetAchiveByProtobuf", +[](Manager&, const std::string& all) {  // the finished ones, and how far the others are
        Entity::Achievement::Jobs jobs;
        Entity::Achievement::Metas metas;
        GetAchiveByProtobuf(jobs, metas, proto::Parse<achievemod::Result>(all));
        return Value::List{engine::ScriptArgument(jobs), engine::ScriptArgument(metas)};
      });
}

}  // namespace Tolvane::Mirel::Data::NetIO
