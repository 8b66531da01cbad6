// All that the client knows of the player who is signed in.
#pragma once

#include "engine/viewmodel/Subscription.h"
#include "model/player/PlayerRise.h"
#include "model/servants/InfoServantBattlePower.h"

namespace ratemod {
class RateInfos;
}
namespace timermod {
class TimeData;
class TimeDatas;
}  // namespace timermod

namespace Tolvane::Mirel::Data::Entity {

class Achievement;
struct AchievementJob;
struct AchievementMeta;
class Activity;
class ActivityPlay;
class Expedition;
class Mail;
class ObservablePlayer;
class ObservablePlayerGuild;
class OrderInfo;
class Package;
class Progress;
class PropertyChangeedObservable;
class Quest;
class RecycleShop;
class ServantCore;
class ShopAllSets;
struct SingleProgress;
struct SingleServant;
class Story;

// The root of the player's records. Replies write to it, and screens subscribe to it:
//
//   UserInfo& info = UserInfo::GetInstance();
//   info.AddBinding(info.GetPlayer().Subscribe({this, &MoneyBar::Refresh}));
//
// Its records keep their identity until the game restarts, so a subscriber never has to look one up again.
// Subscriptions added with AddBinding end with it.
class UserInfo : public engine::Object, public engine::BindingOwner {
 public:
  static UserInfo& GetInstance();  // Created on first use, and again after Dispose.
  ~UserInfo() override;
  static void Dispose();  // For the restart: ends all timers, the records and their subscriptions.

  ObservablePlayer& GetPlayer() const { return *observablePlayer_; }
  ServantCore& GetServantInfo() const { return *servantInfo_; }
  Package& GetPackage() const { return *packageInfo_; }
  Progress& GetProgress() const { return *progressInfo_; }
  Mail& GetMails() const { return *mail_; }
  Expedition& GetExpedition() const { return *expedition_; }
  Achievement& GetAchievement() const { return *achievement_; }
  Quest& GetQuest() const { return *quest_; }
  ShopAllSets& GetShopAllSets() const { return *shopAllSets_; }
  RecycleShop& GetRecycleShop() const { return *recycleShop_; }
  OrderInfo& GetOrderInfo() const { return *orderInfo_; }
  Activity& getActivity() const { return *activity_; }
  ObservablePlayerGuild& GetGuild() const { return *guild_; }
  ActivityPlay& getActivityPlay() const { return *activityPlay_; }
  Story& getStory() const { return *story_; }

  // Called by replies. The new state is copied into the existing record.
  void SetObservablePlayer(const ObservablePlayer& player);
  void SetPlayerGuild(const ObservablePlayerGuild& guild);
  void SetActivity(const Activity& act);
  void SetActivityPlay(const ActivityPlay& act);
  void SetServantInfo(const std::vector<SingleServant>& servants);  // all that the player owns
  void SetProgress(const std::vector<SingleProgress>& chapters, int MaterialLootTimes);
  void SetAchievement(const std::vector<AchievementJob>& finished, const std::vector<AchievementMeta>& progressing);

  const timermod::TimeDatas* TimeDatas() const { return timeDatas_.get(); }  // Null until the server has sent them.
  void SetTimeDatas(const timermod::TimeDatas& datas);
  ratemod::RateInfos& RateInfos() const { return *rateInfos_; }  // how far the player is with the draws, by rate
  void SetRateInfos(const ratemod::RateInfos& infos);

  // The outfit of the player's own character: the chosen one if it is owned, else the default.
  int64_t FashionID() const;
  void SetFashionID(int64_t id);

  // As they were at the end of the login; before it, as they are when first asked for.
  int LastTimeUserLevel();
  void SetLastTimeUserLevel(int level) { lastTimeUserLevel_ = level; }
  int64_t LastTimeUserExp();
  void SetLastTimeUserExp(int64_t exp) { lastTimeUserExp_ = exp; }

  int64_t CurrentCombatScoreBeforeBattle = 0;  // of the team, as its selection last showed it
  std::vector<Ref<engine::ViewModel>> VmList;  // The lobby's view models; a restart ends their subscriptions.

  // For scripts
  bool UnLockChallenge = false, UnLockChapter = false, IsFirstRestrict = false;
  std::string BattleSaveData;
  InfoServantBattlePower<float> servantPower;
  int test_code = 20000;
  std::string GetTestCode() const { return std::to_string(test_code); }
  void SetExpedition();  // these three have no effect any more
  void SetMailHaveReaded(int) {}
  void RemoveMailHasAttach(int64_t) {}

  void UpdatePlayer(PropertyChangeedObservable& target);  // the player's record has changed

  static void Describe(engine::TypeInfo<UserInfo>& type);

 private:
  UserInfo();
  void Init();

  std::unique_ptr<ObservablePlayer> observablePlayer_;
  std::unique_ptr<ServantCore> servantInfo_;
  std::unique_ptr<Package> packageInfo_;
  std::unique_ptr<Progress> progressInfo_;
  std::unique_ptr<Mail> mail_;
  std::unique_ptr<Expedition> expedition_;
  std::unique_ptr<Achievement> achievement_;
  std::unique_ptr<Quest> quest_;
  std::unique_ptr<ShopAllSets> shopAllSets_;
  std::unique_ptr<RecycleShop> recycleShop_;
  std::unique_ptr<OrderInfo> orderInfo_;
  std::unique_ptr<Activity> activity_;
  std::unique_ptr<ObservablePlayerGuild> guild_;
  std::unique_ptr<ActivityPlay> activityPlay_;
  std::unique_ptr<Story> story_;

  std::unique_ptr<timermod::TimeDatas> timeDatas_;
  std::unique_ptr<ratemod::RateInfos> rateInfos_;
  int64_t DEFAUT_FASHION_ = 0;
  int lastTimeUserLevel_ = -1;  // -1: not recorded
  int64_t lastTimeUserExp_ = -1;
  PlayerRise rise_;
};

// Time windows of the server, which table rows name by their id.
struct TimeInfoHelper {
  static const timermod::TimeData* GetTimeDatas(int64_t timeid);  // Returns null for an unknown id.
};

}  // namespace Tolvane::Mirel::Data::Entity
