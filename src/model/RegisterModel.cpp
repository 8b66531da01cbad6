#include "engine/types/TypeRegistry.h"
#include "model/Achievement.h"
#include "model/Activity.h"
#include "model/ActivityPlay.h"
#include "model/ExpDevelopInfo.h"
#include "model/Expedition.h"
#include "model/LootList.h"
#include "model/Mail.h"
#include "model/MercenaryServant.h"
#include "model/ObservableJob.h"
#include "model/ObservablePlayer.h"
#include "model/ObservablePlayerGuild.h"
#include "model/ObservableServantWeapon.h"
#include "model/ObservableSingleChapter.h"
#include "model/ObservableSingleItem.h"
#include "model/ObservableSingleServant.h"
#include "model/Package.h"
#include "model/Progress.h"
#include "model/Quest.h"
#include "model/RecycleShop.h"
#include "model/ServantCore.h"
#include "model/ServantTable.h"
#include "model/ShopAllSets.h"
#include "model/Story.h"
#include "model/UserInfo.h"
#include "model/WeaponDevelopInfo.h"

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
