#include "model/UserInfo.h"

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvServant.h"
#include "core/GUtilListener.h"
#include "core/GUtilUpdate.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/files/Settings.h"
#include "engine/viewmodel/ViewModel.h"
#include "model/activities/Activity.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/Expedition.h"
#include "model/bag/Package.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/ZoneRoleInfo.h"
#include "model/progress/Achievement.h"
#include "model/progress/Progress.h"
#include "model/progress/Quest.h"
#include "model/progress/Story.h"
#include "model/servants/ServantCore.h"
#include "model/shop/OrderInfo.h"
#include "model/shop/RecycleShop.h"
#include "model/shop/ShopAllSets.h"
#include "platforms/OrvikHelper.h"
#include "proto/rate.pb.h"
#include "proto/timer.pb.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

struct Current {
  std::unique_ptr<UserInfo> instance;
};

template <class Entry>
void Rename(std::vector<Entry>& entries, const std::vector<Entry>& named) {
  for (size_t i = 0; i < entries.size(); ++i) entries[i].Name = named[i].Name;
}

// What the player may show of himself is named in the language that was set when its lists were made.
void RenameLists(ObservablePlayer& player) {
  ObservablePlayer named;
  Rename(player.HeadList(), named.HeadList());
  Rename(player.HeadBoxList(), named.HeadBoxList());
  Rename(player.TitleList(), named.TitleList());
  Rename(player.BoardActionList(), named.BoardActionList());
  Rename(player.ActionList(), named.ActionList());
  for (size_t i = 0; i < named.ActionList().size(); ++i)
    player.ActionList()[i].Description = named.ActionList()[i].Description;
}

}  // namespace

UserInfo& UserInfo::GetInstance() {
  auto& instance = engine::Services::Get<Current>().instance;
  if (!instance) {
    instance.reset(new UserInfo);
    instance->Init();  // now that the records can find it
  }
  return *instance;
}

UserInfo::UserInfo() : rateInfos_(std::make_unique<ratemod::RateInfos>()) {}
UserInfo::~UserInfo() = default;

void UserInfo::Init() {
  DEFAUT_FASHION_ = Constants::Id("DEFAULT_FASHION");

  observablePlayer_ = std::make_unique<ObservablePlayer>();  // the others may watch it
  servantInfo_ = std::make_unique<ServantCore>();
  packageInfo_ = std::make_unique<Package>();
  progressInfo_ = std::make_unique<Progress>();
  mail_ = std::make_unique<Mail>();
  expedition_ = std::make_unique<Expedition>();
  achievement_ = std::make_unique<Achievement>();
  quest_ = std::make_unique<Quest>();
  shopAllSets_ = std::make_unique<ShopAllSets>();
  recycleShop_ = std::make_unique<RecycleShop>();
  orderInfo_ = std::make_unique<OrderInfo>();
  activity_ = std::make_unique<Activity>();
  guild_ = std::make_unique<ObservablePlayerGuild>();
  activityPlay_ = std::make_unique<ActivityPlay>();
  story_ = std::make_unique<Story>();

  AddBinding(observablePlayer_->Subscribe({guild_.get(), &ObservablePlayerGuild::UpdatePlayer}));
  AddBinding(observablePlayer_->Subscribe({this, &UserInfo::UpdatePlayer}));
  GUtilListener::addEventListener(ManagerCsv::LISTENER_CHANGE_LANGUAGE,
                                  {this, [this](const GUtilListenerEvent&) { RenameLists(*observablePlayer_); }});
}

void UserInfo::Dispose() {
  GUtilUpdate::removeHasEventAll();
  auto& instance = engine::Services::Get<Current>().instance;
  if (!instance) return;
  instance->DisposeBindings();
  for (const auto& viewModel : instance->VmList) {
    if (viewModel) viewModel->DisposeBindings();
  }
  instance.reset();
}

// What replies bring

void UserInfo::SetObservablePlayer(const ObservablePlayer& player) { observablePlayer_->setContent(player); }
void UserInfo::SetPlayerGuild(const ObservablePlayerGuild& guild) { guild_->setContent(guild); }
void UserInfo::SetActivity(const Activity& act) { activity_->setContent(act); }
void UserInfo::SetActivityPlay(const ActivityPlay& act) { activityPlay_->setContent(act); }

void UserInfo::SetServantInfo(const std::vector<SingleServant>& servants) {
  std::unordered_set<int64_t> owned;
  for (const SingleServant& servant : servants) {
    owned.insert(servant.ServantCardID);
    servantInfo_->AddObservableServant(servant);
  }
  for (const TypeCsvServant* row : ManagerCsv::GetInstance().GetServantDictionary()) {
    if (row->can_see == 1 && !owned.contains(row->ID))
      servantInfo_->AddObservableServant(ServantCore::NotOwned(row->ID));
  }
}

void UserInfo::SetProgress(const std::vector<SingleProgress>& chapters, int MaterialLootTimes) {
  progressInfo_->UpdateProgress(chapters, MaterialLootTimes);
}

void UserInfo::SetAchievement(const std::vector<AchievementJob>& finished,
                              const std::vector<AchievementMeta>& progressing) {
  achievement_->UpdateAchievements(finished, progressing);
}

void UserInfo::SetTimeDatas(const timermod::TimeDatas& datas) {
  timeDatas_ = std::make_unique<timermod::TimeDatas>(datas);
}

void UserInfo::SetRateInfos(const ratemod::RateInfos& infos) { *rateInfos_ = infos; }

const timermod::TimeData* TimeInfoHelper::GetTimeDatas(int64_t timeid) {
  const timermod::TimeDatas* datas = UserInfo::GetInstance().TimeDatas();
  if (!datas) return nullptr;
  auto found = datas->data().find(timeid);
  return found == datas->data().end() ? nullptr : &found->second;
}

// What is worked out

namespace {

std::string FashionKey() { return "com.brevandor.fashion_" + NetIO::ProtocolConstant::Instance().RoleID; }

}  // namespace

int64_t UserInfo::FashionID() const {
  auto chosen = engine::Text::ToInt64(engine::Settings::GetText(FashionKey()));
  return chosen && observablePlayer_->GetFashionByID(*chosen) ? *chosen : DEFAUT_FASHION_;
}

void UserInfo::SetFashionID(int64_t id) { engine::Settings::SetText(FashionKey(), std::to_string(id)); }

int UserInfo::LastTimeUserLevel() {
  if (lastTimeUserLevel_ == -1) lastTimeUserLevel_ = observablePlayer_->Level();
  return lastTimeUserLevel_;
}

int64_t UserInfo::LastTimeUserExp() {
  if (lastTimeUserExp_ == -1) lastTimeUserExp_ = observablePlayer_->Exp();
  return lastTimeUserExp_;
}

// The publisher of the Korean editions follows how players get on.
void UserInfo::UpdatePlayer(PropertyChangeedObservable&) {
  constexpr int kGuideEnds = 12;  // the last level of the tutorial
  ObservablePlayer& player = *observablePlayer_;
  if (!rise_.Look(player) || Edition::languageDefault() != Edition::Language::kr) return;

  const SvrZone* zone = ZoneRoleInfo::GetInstance().GetCurrZone();
  auto track = [&](const char* event) {
    OrvikHelper::GetInstance().OrvikTrack(zone ? zone->zid : "", zone ? zone->name : "",
                                          NetIO::ProtocolConstant::Instance().RoleID, player.Rolename(), player.Level(),
                                          event);
  };
  if (rise_.LevelBefore() <= kGuideEnds && player.Level() > kGuideEnds)
    track(OrvikHelper::OrvikTrackEvent::FinishGuideEvent);
  track(OrvikHelper::OrvikTrackEvent::UpgradeRoleEvent);
}

void UserInfo::SetExpedition() { UtilLog::LogError("Obsolete method"); }

}  // namespace Tolvane::Mirel::Data::Entity
