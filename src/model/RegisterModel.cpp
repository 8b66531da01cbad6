#include "engine/types/TypeRegistry.h"
#include "model/progress/Achievement.h"
#include "model/activities/Activity.h"
#include "model/activities/ActivityPlay.h"
#include "model/servants/ExpDevelopInfo.h"
#include "model/activities/Expedition.h"
#include "model/bag/LootList.h"
#include "model/player/Mail.h"
#include "model/guild/MercenaryServant.h"
#include "model/progress/ObservableJob.h"
#include "model/player/ObservablePlayer.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/servants/ObservableServantWeapon.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/bag/ObservableSingleItem.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/bag/Package.h"
#include "model/progress/Progress.h"
#include "model/progress/Quest.h"
#include "model/shop/RecycleShop.h"
#include "model/servants/ServantCore.h"
#include "model/servants/ServantTable.h"
#include "model/shop/ShopAllSets.h"
#include "model/progress/Story.h"
#include "model/UserInfo.h"
#include "model/servants/WeaponDevelopInfo.h"

namespace Tolvane {

void RegisterModel(engine::TypeRegistry& types) {
  using namespace Mirel::Data::Entity;
#define RECORD(name) types.Add<name>("Tolvane.Mirel.Data.Entity." #name);
  RECORD(Achievement)
  RECORD(AchievementJob)
  RECORD(AchievementMeta)
  RECORD(Activity)
  RECORD(ActivityPlay)
  RECORD(BordAction)
  RECORD(CharactorInteraction)
  RECORD(DayVipExp)
  RECORD(ExpDevelopInfo)
  RECORD(Expedition)
  RECORD(FavQuest)
  RECORD(GuildBuff)
  RECORD(GuildInfo)
  RECORD(GuildLog)
  RECORD(GuildMemberInfo)
  RECORD(HeadIcon)
  RECORD(HeadIconBox)
  RECORD(LootList)
  RECORD(Mail)
  RECORD(MercenaryServant)
  RECORD(ObservableJob)
  RECORD(ObservableMetaInfo)
  RECORD(ObservablePlayer)
  RECORD(ObservablePlayerGuild)
  RECORD(ObservableServantWeapon)
  RECORD(ObservableSingleChapter)
  RECORD(ObservableSingleFashion)
  RECORD(ObservableSingleItem)
  RECORD(ObservableSingleLevel)
  RECORD(ObservableSingleMail)
  RECORD(ObservableSingleRune)
  RECORD(ObservableSingleServant)
  RECORD(Package)
  RECORD(Progress)
  RECORD(PropertyChangeedObservable)
  RECORD(Quest)
  RECORD(RecycleShop)
  RECORD(ServantCore)
  RECORD(ServantImage)
  RECORD(Shop)
  RECORD(ShopAllSets)
  RECORD(ShopGood)
  RECORD(ShopSetInfo)
  RECORD(SingleProgress)
  RECORD(SingleServant)
  RECORD(Story)
  RECORD(SvExpItemInfo)
  RECORD(TimedRmb)
  RECORD(UserInfo)
  RECORD(UserTitle)
  RECORD(VipExp)
  RECORD(WeaponDevelopInfo)
  RECORD(WeaponExpItemInfo)
#undef RECORD
  types.Add<SingleProgress::Level>("Tolvane.Mirel.Data.Entity.SingleProgress.Level");
  types.Add<ServantTable>("Tolvane.ServantTable");
}

}  // namespace Tolvane
