#include "engine/types/TypeRegistry.h"
#include "model/UserInfo.h"
#include "model/activities/Activity.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/Expedition.h"
#include "model/bag/LootList.h"
#include "model/bag/LotteryLootData.h"
#include "model/bag/ObservableSingleItem.h"
#include "model/bag/Package.h"
#include "model/guild/MercenaryServant.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Achievement.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "model/progress/Quest.h"
#include "model/progress/Story.h"
#include "model/retired/UISimpleInput.h"
#include "model/servants/ObservableServantWeapon.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "model/servants/ServantTable.h"
#include "model/shop/RecycleShop.h"
#include "model/shop/ShopAllSets.h"

namespace Tolvane {

void RegisterModel(engine::TypeRegistry& types) {
  using namespace Mirel::Data::Entity;
  types.Add<Achievement>();
  types.Add<AchievementJob>();
  types.Add<AchievementMeta>();
  types.Add<Activity>();
  types.Add<ActivityPlay>();
  types.Add<BordAction>();
  types.Add<CharactorInteraction>();
  types.Add<DayVipExp>();
  types.Add<Expedition>();
  types.Add<FavQuest>();
  types.Add<GuildBuff>();
  types.Add<GuildInfo>();
  types.Add<GuildLog>();
  types.Add<GuildMemberInfo>();
  types.Add<HeadIcon>();
  types.Add<HeadIconBox>();
  types.Add<LootList>();
  types.Add<LotteryLootData>();
  types.Add<Mail>();
  types.Add<MercenaryServant>();
  types.Add<ObservableJob>();
  types.Add<ObservableMetaInfo>();
  types.Add<ObservablePlayer>();
  types.Add<ObservablePlayerGuild>();
  types.Add<ObservableServantWeapon>();
  types.Add<ObservableSingleChapter>();
  types.Add<ObservableSingleFashion>();
  types.Add<ObservableSingleItem>();
  types.Add<ObservableSingleLevel>();
  types.Add<ObservableSingleMail>();
  types.Add<ObservableSingleRune>();
  types.Add<ObservableSingleServant>();
  types.Add<Package>();
  types.Add<Progress>();
  types.Add<PropertyChangeedObservable>();
  types.Add<Quest>();
  types.Add<RecycleShop>();
  types.Add<ServantCore>();
  types.Add<ServantImage>();
  types.Add<Shop>();
  types.Add<ShopAllSets>();
  types.Add<ShopGood>();
  types.Add<ShopSetInfo>();
  types.Add<SingleProgress>();
  types.Add<SingleServant>();
  types.Add<Story>();
  types.Add<TimedRmb>();
  types.Add<Mirel::View::Panel::UILootItemData>();
  types.Add<Mirel::View::Panel::UIRawResData>();
  types.Add<UISimpleInput>();
  types.Add<UserInfo>();
  types.Add<UserTitle>();
  types.Add<VipExp>();
  types.Add<SingleProgress::Level>();
  types.Add<ServantTable>();
}

}  // namespace Tolvane
