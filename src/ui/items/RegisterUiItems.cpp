#include "engine/types/TypeRegistry.h"
#include "ui/items/Article.h"
#include "ui/items/ChapterLevelUpPanel.h"
#include "ui/items/GetAwardsPanel.h"
#include "ui/items/GetLootsPanel.h"
#include "ui/items/GetSoleItemPanel.h"
#include "ui/items/GuildImg.h"
#include "ui/items/KindTips.h"
#include "ui/items/LootPanels.h"
#include "ui/items/LotteryLoot.h"
#include "ui/items/PlayerIcons.h"
#include "ui/items/ResTips.h"
#include "ui/items/RoleExpTips.h"
#include "ui/items/SmallComponents.h"
#include "ui/items/UIResSpriteExGrid.h"
#include "ui/items/retired/FakeCube.h"
#include "ui/items/retired/GetLootsPanelTest.h"
#include "ui/items/retired/ResourceDetail.h"
#include "ui/widgets/HelpPanelControl.h"
#include "ui/widgets/SceneDecor.h"

namespace Tolvane {

void RegisterUiItems(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<Article>();
  types.Add<ArticlesBase>();
  types.Add<ArticlesDetailPanelBase>();
  types.Add<AttributeItem>();
  types.Add<AwakenLootItem>();
  types.Add<BMChapter>();
  types.Add<BMLevelPos>();
  types.Add<BoxController>();
  types.Add<BoxText>();
  types.Add<BuffIcon>();
  types.Add<ChapterLevelUpPanel>();
  types.Add<ClothUIData>();
  types.Add<CommonArticles>();
  types.Add<CommonEquipment>();
  types.Add<CommonEquipmentContainer>();
  types.Add<CommonLove>();
  types.Add<CommonMoney>();
  types.Add<CommonPower>();
  types.Add<CommonRank>();
  types.Add<DHCUISprite>();
  types.Add<FakeCube>();
  types.Add<FallPanelControl>();
  types.Add<FashionTips>();
  types.Add<GetLootsPanelTest>();
  types.Add<MonthCardTips>();
  types.Add<VipExpTips>();
  types.Add<GuildImg>();
  types.Add<HelpPanelControl>();
  types.Add<LootPanel>();
  types.Add<LotteryLoot>();
  types.Add<OpenBigLibraryComponent>();
  types.Add<ParticleSimpleControl>();
  types.Add<PositionSync>();
  types.Add<RESP_Detail>();
  types.Add<RESP_PropItem>();
  types.Add<ResTips>();
  types.Add<RoleExpTips>();
  types.Add<RoadLoop>();
  types.Add<SelectAtlas>();
  types.Add<SellConfirmPanel>();
  types.Add<UILootItemSpriteEx>();
  types.Add<UIResButtonEx>();
  types.Add<UIResSpriteEx>();
  types.Add<UIResSpriteExGrid>();
  types.Add<UserIconPrefab>();
  types.Add<WeaponAndServantIcon>();
  types.Add<ServantFavorTips>();
  types.Add<WeaponAndSvTips>();
  types.Add<WeaponTips>();

  using Arrangement = UIResSpriteExGrid::Arrangement;
  types.AddEnum<Arrangement>("Tolvane.UIResSpriteExGrid.Arrangement", VALUES(Arrangement, Horizontal, Vertical));
  types.Add<Mirel::View::Panel::GetAwardsPanel>();
  types.Add<Mirel::View::Panel::GetLootsPanel>();
  types.Add<Mirel::View::Panel::GetSoleItemPanel>();
}

}  // namespace Tolvane
