#include "TeamTest.h"
#include "battle/levels/expedition/ExpeditionMode.h"
#include "battle/levels/modes/ActivityAcceleratePlayMode.h"
#include "battle/levels/modes/ChallengeModes.h"
#include "battle/levels/modes/DailyModes.h"
#include "config/TypeCsvChallenge.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvConstant.h"
#include "config/TypeCsvFashion.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceSet.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvSpell.h"
#include "core/GlobalConstant.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "features/growth/outfits/FashionSystemManager.h"
#include "features/growth/outfits/HeroClothPanel.h"
#include "features/servants/ServantIcons.h"
#include "features/teams/selection/SelectCardsController.h"
#include "features/teams/selection/SelectingViewControl.h"
#include "features/teams/selection/ServantPrefab.h"
#include "features/teams/selection/WeaponInfos.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/servants/ObservableSingleServant.h"
#include "support/SampleRole.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/widgets/HeroSwitchSkin.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::TeamSteps {
namespace {

using namespace Mirel::Data::Entity;
using namespace Mirel::Playmode;
using Mirel::View::Panel::SelectCardsController;
using namespace Mirel::View::UIFrame;
using testing::ElementsAre;
using Picks = SelectCardsData::Picks;

constexpr int64_t kLender = 77;

SelectCardsController& Screen() { return *SelectCardsController::current; }
IPlayMode& Mode() { return *Modes().GetCurrPlayMode(); }

Picks Cards() {
  Picks cards;
  for (size_t place = 0; place < cards.size(); ++place) cards[place] = Screen().servantBoxs[place]->id;
  return cards;
}

Ref<ServantInfos> Row(int index) { return Screen().selectingView->Owner()->GetAllInChildren<ServantInfos>().at(index); }

class SelectCardsTest : public TeamTest {
 protected:
  void OpenTeam() {
    OpenStory(player);
    player.Tap("Choose team");
  }

  bool StartsBattle() {
    return player.WaitUntil([] { return Mode().GetState() == PlayModeState::CoreCombat; }, "the battle", 30);
  }
};

TEST_F(SelectCardsTest, WithoutAServantFightAndContinueAreGreyed) {
  OpenTeam();
  EXPECT_FALSE(player.Sees("right/fight"));
  player.Tap("fightOff");
  EXPECT_TRUE(SeesText("CE41114"));
  player.Tap("team/servant3");
  EXPECT_TRUE(player.Sees("continueOff"));
  EXPECT_FALSE(player.Sees("right/continue"));

  for (const char* control : {"middle/outfit", "SgcClothItem#2", "outfits/wear", "bar/left/back"}) player.Tap(control);
  EXPECT_TRUE(player.Sees("continueOff"));
  EXPECT_FALSE(player.Sees("fightOff"));
}

TEST_F(SelectCardsTest, WithoutAPlayModeOnlyTheWayBackIsLeft) {
  using namespace Mirel::View::UIFrame;
  player.Expect("without a play mode");
  UISceneManager& screens = UISceneManager::getInstance();
  screens.Goto(screens.GetCurrentUISceneState(), StateOf(UISceneID::SELECT_HERO_SCENE));
  player.Settle();
  for (const char* control : {"right/fight", "fightOff", "continueOff", "team/servant1", "team/weapon1"})
    EXPECT_FALSE(player.Sees(control)) << control;
  player.Tap("corner/back");
  EXPECT_TRUE(player.WaitFor("Adventure"));
}

TEST_F(SelectCardsTest, WithOneOfTwoServantsItAsksFirst) {
  OpenTeam();
  Pick(player, {"Ember"});
  player.Tap("Fight!");
  EXPECT_TRUE(SeesText("CE41158"));
  player.Tap("Cancel");
  EXPECT_EQ(Mode().GetState(), PlayModeState::SelectCard);
  player.Tap("Fight!");
  player.Tap("Confirm");
  StartsBattle();
}

TEST_F(SelectCardsTest, WithBothServantsAndAnotherWeaponItStartsAtOnce) {
  const Edited stronger(GameTables().GetServantWeapon(2102));
  stronger->weapon_physical_attack1 = 500;
  OpenTeam();
  Pick(player, {"Lumi", "Ember"});
  EXPECT_EQ(Cards(), (Picks{kLumi, kEmber}));
  const int64_t score = CurrentUser().CurrentCombatScoreBeforeBattle;
  player.Tap("team/weapon2");
  player.Tap("choice2");
  EXPECT_FALSE(player.Sees("chooser"));
  EXPECT_EQ(Mode().GetSelectedWpCardIDArr(), (Picks{2201, 2102}));
  EXPECT_NE(CurrentUser().CurrentCombatScoreBeforeBattle, score);
  EXPECT_EQ(Screen().fightingText->Text(), ScreenTools::Grouped(CurrentUser().CurrentCombatScoreBeforeBattle));
  player.Tap("Fight!");
  StartsBattle();
}

TEST_F(SelectCardsTest, NobodyLeavesWhileTheBattleStarts) {
  OpenTeam();
  Pick(player, {"Lumi", "Ember"});
  player.Touch("Fight!");
  EXPECT_EQ(Mode().GetState(), PlayModeState::TryStart);
  Screen().BackAction()();
  player.Touch("left/home");
  player.Touch("corner/back");
  EXPECT_EQ(UISceneManager::getInstance().GetCurrentUISceneState()->SceneID, UISceneID::SELECT_HERO_SCENE);
  StartsBattle();
}

TEST_F(SelectCardsTest, PicksWithoutContinueAreGone) {
  OpenTeam();
  Pick(player, {"Ember"});
  const std::string score = Screen().fightingText->Text();
  player.Tap("team/servant2");
  player.Tap("Lumi");
  player.Tap("Ember");
  EXPECT_EQ(Screen().currentData->servants, (Picks{0, kLumi}));
  EXPECT_NE(Screen().fightingText->Text(), score);
  player.Tap("corner/cancel");
  EXPECT_EQ(Cards(), (Picks{kEmber}));
  EXPECT_EQ(Screen().fightingText->Text(), score);
  player.Tap("corner/back");
  player.WaitFor("Choose team");

  // The closed screen lives on, and must not judge the team when the outfit changes elsewhere.
  engine::ViewModelContainer::Current().Find<FashionSystemManagerViewModel>()->SelectFashion(CurrentUser().FashionID());
}

TEST_F(SelectCardsTest, TheBackKeyLeavesOneViewAfterTheOther) {
  OpenTeam();
  Pick(player, {"Lumi"});
  player.Tap("team/weapon1");
  player.Back();
  EXPECT_FALSE(player.Sees("chooser"));
  player.Tap("team/servant2");
  player.Back();
  EXPECT_TRUE(player.Sees("corner/back"));
  player.Back();
  EXPECT_TRUE(player.WaitFor("Choose team"));
}

TEST_F(SelectCardsTest, AnEmptyPlaceAndALockedWeaponRefuse) {
  OpenTeam();
  Pick(player, {"Lumi"});
  player.Tap("team/weapon2");
  EXPECT_TRUE(SeesText("CE41114"));
  player.Tap("team/weapon1");
  player.Tap("choice2");
  EXPECT_TRUE(SeesText("CE44106"));
  EXPECT_TRUE(player.Sees("chooser"));
  EXPECT_EQ(Mode().GetSelectedWpCardIDArr(), (Picks{2201}));
}

TEST_F(SelectCardsTest, ATrialServantShiftsThePicksPastLockedPlaces) {
  const Edited level(GameTables().GetInstance(kOpenLevel));
  const Edited trial(GameTables().GetChallenge(1));
  level->instance_restrict = 1;
  trial->servant_id1 = kToven;
  trial->servant_weapon_id1 = 2301;
  trial->servant_id2 = trial->servant_id4 = -1;
  trial->servant_id3 = 0;
  trial->servant_star = trial->servant_weapon = 1;
  OpenTeam();
  EXPECT_TRUE(player.Sees("servant2/lock"));
  player.Tap("team/weapon1");
  EXPECT_TRUE(SeesText("CE44104"));
  EXPECT_FALSE(player.Sees("chooser"));

  player.Tap("team/servant3");
  EXPECT_EQ(Row(0)->id, kToven);
  player.Tap("Ember");
  EXPECT_EQ(Row(1)->go->Child(0)->Get<engine::Sprite>()->SpriteName(), "Prepare_Standby_Number_3");
  player.Tap("Lumi");
  EXPECT_TRUE(SeesText("CE41123"));
  player.Tap("Continue");
  EXPECT_EQ(Cards(), (Picks{kToven, 0, kEmber}));
  EXPECT_TRUE(Screen().currentData->IsFull());

  player.Tap("team/weapon3");
  player.Tap("choice2");
  EXPECT_EQ(Mode().GetSelectedWpCardIDArr(), (Picks{0, 2102}));
  player.Tap("Fight!");
  StartsBattle();
}

TEST_F(SelectCardsTest, AListThatHasGrownShorterBeginsWithItsFirstRow) {
  const auto openList = [this] {
    OpenTeam();
    player.Tap("team/servant1");
    return Screen().selectingView->scroll->Owner();
  };
  const Edited level(GameTables().GetInstance(kOpenLevel));
  const Edited trial(GameTables().GetChallenge(1));
  level->instance_restrict = 1;
  trial->servant_id2 = trial->servant_id4 = kToven;
  const Ref<SceneObject> list = openList();
  const Vec3 top = list->LocalPosition();
  player.Drag("filled/trial", {0, 300});
  EXPECT_GT(list->LocalPosition().y, top.y + 100);
  player.Tap("corner/cancel");
  level->instance_restrict = 0;
  openList();
  EXPECT_NEAR(list->LocalPosition().y, top.y, 20);
}

TEST_F(SelectCardsTest, AChallengeShowsItsTeamWhichCannotBeChanged) {
  const Edited trial(GameTables().GetChallenge(1));
  trial->servant_id2 = -1;  // locked
  OpenDetail(player, Modes().GetNewChallenge(kChallengeLevel));
  player.Tap("Choose team");
  EXPECT_EQ(Cards(), (Picks{kEmber, kToven}));
  EXPECT_GT(CurrentUser().CurrentCombatScoreBeforeBattle, 292) << "the hero alone";
  player.Tap("team/servant1");
  EXPECT_TRUE(SeesText("CE44104"));
  player.Tap("Fight!");
  StartsBattle();
}

TEST_F(SelectCardsTest, AMercenaryCoversThePlayersOwnCopyAndKeepsItsWeapon) {
  MercenaryServant hired;
  hired.ServantCardID = kEmber;
  hired.RID = kLender;
  hired.Level = hired.Rank = hired.WeaponLevel = hired.CurrentFashion = hired.FavorabilityLevel = 1;
  hired.ServantWeapons = std::make_shared<ObservableServantWeapon>(2001, 0, true, 1, 1, 1);
  CurrentUser().GetGuild().HiredMercenaryList()[ObservablePlayerGuild::kActivityPlay] = {hired};
  OpenActivity();
  player.Tap("Choose team");
  player.Tap("team/servant1");
  player.Tap(Row(0)->isExsit);
  player.Tap(Row(1)->DisClickObj->Owner());
  EXPECT_TRUE(SeesText("CE44102"));
  player.Tap("Continue");
  EXPECT_EQ(Mode().GetSelectedSvBelongToRoleArr(), (Picks{kLender}));
  player.Tap("team/weapon1");
  EXPECT_TRUE(SeesText("CE44105"));

  CurrentUser().getActivityPlay().SetActOpen(false);
  player.Tap("Fight!");
  EXPECT_TRUE(SeesText("CE41901"));

  player.Expect("mercenary=null");
  CurrentUser().GetGuild().HiredMercenaryList().clear();
  Screen().InitSelectedView();
  EXPECT_EQ(Cards(), Picks{});
  EXPECT_FALSE(player.Sees("right/fight")) << "who is not shown does not fight";
  EXPECT_EQ(Mode().GetSelectedSvBelongToRoleArr(), Picks{});
}

TEST_F(SelectCardsTest, ADailyLevelChecksItsChapterAgainAtTheStart) {
  OpenDetail(player, Modes().GetNewDaily(kDailyLevel));
  player.Tap("Choose team");
  Pick(player, {"Ember"});
  const Edited chapter(GameTables().GetInstanceSet(Mode().GetChapterID()));
  chapter->instance_set_enter_limit = 0;
  player.Tap("Fight!");
  EXPECT_TRUE(SeesText("CE41127"));
  EXPECT_EQ(Mode().GetState(), PlayModeState::SelectCard);
}

TEST_F(SelectCardsTest, OnlyTheServantsOfThePlayersCampAreMarked) {
  const Edited level(GameTables().GetInstance(kOpenLevel));
  level->camp_combat_type = 1;
  const_cast<OrderedMap<int, int>&>(CurrentPlayer().UserGameCamp()).Set(1, 2);
  OpenTeam();
  Pick(player, {"Ember", "Lumi"});
  EXPECT_FALSE(player.Sees("servant1/servant/up"));
  EXPECT_TRUE(player.Sees("servant2/servant/up"));
}

TEST_F(SelectCardsTest, AnOutfitAddsAllItsAttributesToTheScoreAndOnlyItsHealthToThePool) {
  OpenTeam();
  CurrentUser().GetExpedition().FashionCardIDs.clear();
  const SelectCardsData& team = *Screen().currentData;
  const int score = team.GetFightingvalue(), hp = team.GetSelectsHp();
  const Edited outfit(GameTables().GetFashion(CurrentUser().FashionID()));
  const Edited spell(GameTables().GetSpell(4001));
  outfit->spell = 4001;
  spell->is_attribute_type = 1;
  spell->attribute_type1 = 1;
  spell->attribute_grow_value1 = 10;
  spell->attribute_type2 = 2;
  spell->attribute_init_value2 = 7;
  EXPECT_EQ(team.GetFightingvalue(), score + 127);
  EXPECT_EQ(team.GetSelectsHp(), hp + 120);
  CurrentUser().GetExpedition().FashionCardIDs = {outfit->ID};
  EXPECT_EQ(team.GetSelectsHp(), hp);
}

TEST_F(SelectCardsTest, TheOutfitIconLeadsToTheOutfits) {
  constexpr int64_t kWorn = 70000001, kOther = 70000002;
  OpenTeam();
  const int64_t score = CurrentUser().CurrentCombatScoreBeforeBattle;
  player.Tap("middle/outfit");
  player.WaitFor("Traveller's Dress");
  EXPECT_EQ(Mirel::View::Panel::HeroClothPanel::current->confirmButton->GetState(), ButtonEx::Disabled);
  player.Tap("SgcClothItem#2");
  player.Tap("Wear");
  EXPECT_EQ(CurrentUser().FashionID(), kOther);
  EXPECT_EQ(CurrentUser().CurrentCombatScoreBeforeBattle, score + 40);
  player.Back();
  player.WaitFor("Add a servant");
  EXPECT_EQ(Screen().heroFashion->SpriteName(), "player_icon_102");
  Mirel::View::UIFrame::UISceneManager::getInstance().GoBackMainScene();
  player.WaitFor("Adventure");
  EXPECT_EQ(HeroSwitchSkin::current->Model()->Name(), "player_102(Clone)") << "she wears it at home";
  CurrentUser().SetFashionID(kWorn);
}

TEST_F(SelectCardsTest, AnOutfitIsBoughtWithCouponsOnceThereAreEnough) {
  constexpr int64_t kCoupon = Mirel::GlobalConstant::FASHION_EXCHANGE_CERTIFICATE, kOutfit = 70000002;
  CurrentPlayer().Fashions().Clear();
  engine::ViewModelContainer::Current().Find<FashionSystemManagerViewModel>()->Fashions.Clear();
  OpenTeam();
  player.Tap("middle/outfit");
  player.Tap("SgcClothItem#2");
  player.Tap("Buy");
  player.WaitFor(GameTables().GetNameStatic("ConfirmContentBuyClothCoupons"));
  player.Tap("Confirm");
  player.WaitUntil([] { return UISceneManager::getInstance().CheckSceneIsShow(UISceneID::SHOP_SCENE); }, "the shop");
  player.Settle();
  const auto shop = std::dynamic_pointer_cast<Mirel::View::Panel::ShopData>(
      Mirel::View::UIFrame::UISceneManager::getInstance().GetCurrentUISceneState()->SceneArgs);
  ASSERT_TRUE(shop && shop->arug);
  EXPECT_EQ(GameTables().GetGoods(shop->arug->goodsID)->goods_id, kCoupon);
  player.Back();  // from the coupons' own window
  player.Back();
  EXPECT_TRUE(player.Sees("Choose your team"));
  Bag().ChangeItemCount(kCoupon, 12);
  player.Tap("Buy");
  player.Tap("Confirm");
  EXPECT_EQ(Bag().GetItemNum(kCoupon), 2);
  EXPECT_TRUE(CurrentPlayer().GetFashionByID(kOutfit));
  EXPECT_TRUE(player.Sees("Wear"));
}

TEST_F(SelectCardsTest, WithTwoTicketsThePlayerChoosesHowManyToUse) {
  OwnTickets(2);
  auto& mode = Modes().GetNewActivityAcceleratePlayMode(kTicketLevel);
  OpenDetail(player, mode);
  player.Tap("Choose team");
  Pick(player, {"Ember"});
  player.Tap("Fight!");
  EXPECT_TRUE(SeesText("SpeedUpInstance"));
  player.Tap("Confirm");
  EXPECT_EQ(mode.GetTicketUseNum(), 2);
  EXPECT_NE(mode.GetState(), PlayModeState::SelectCard);
}

TEST_F(SelectCardsTest, TheExpeditionDropsOutsidersAndCapsItsHitPoints) {
  const Edited level(GameTables().GetCharacterLevelInfo(CurrentPlayer().Level()));
  player.Expect("CoreInstanceLootInfo");  // the sample has none
  level->core_instance_hp_cap = 500;
  Expedition& expedition = CurrentUser().GetExpedition();
  expedition.UpdateExpedition({{50501}}, {{kEmber, 120, 0}}, 1, 1, 700, {kEmber}, {}, {});
  auto& mode = Modes().GetNewExpedition();
  mode.SetInstanceID(50501);
  mode.SelectCards(Picks{kEmber, kLumi}, Picks{});
  OpenDetail(player, mode);
  player.Tap("Choose team");
  EXPECT_EQ(Cards(), (Picks{kEmber}));
  EXPECT_EQ(Screen().totalHp, 700);
  EXPECT_EQ(Screen().hpText->Text(), "500");
  std::vector<float> cells;
  for (const auto& cell : Screen().servantBoxs[0]->energy->GetAllInChildren<engine::Sprite>())
    cells.push_back(cell->Alpha());
  EXPECT_THAT(cells, ElementsAre(1, 0.5, 0, 0, 0));
}

TEST_F(SelectCardsTest, AServantIconArrangesItsStripsAndStars) {
  const Edited mostStars(GameTables().GetConstant("CHARACTER_MAX_STAR"));
  mostStars->value3 = 5;
  OpenTeam();
  const auto icon = UIUtil::InitPrefab(ServantIconInfo::kTemplate, Screen().Owner(), 1)->Get<ServantIconInfo>();
  icon->SetIconInfo(kEmber, 10, 3, 1);
  EXPECT_EQ(icon->rank->GetAllInChildren<engine::Sprite>().size(), 3u);
  EXPECT_EQ(icon->star->GetAllInChildren<engine::Sprite>().size(), 3u);
  EXPECT_EQ(icon->star->Child(2)->LocalPosition(), Vec3(-23, 7, 0));
  icon->SetRank(11);
  EXPECT_FALSE(icon->rank->ActiveSelf());
}

TEST_F(SelectCardsTest, ALockedWeaponIconReportsNoWeapon) {
  OpenTeam();
  const auto icon = UIUtil::InitPrefab(ServantWpIconInfo::kTemplate, Screen().Owner(), 1)->Get<ServantWpIconInfo>();
  std::vector<int64_t> reported;
  icon->delegateBtnClick += [&](int64_t weapon) { reported.push_back(weapon); };
  for (bool isUnlocked : {true, false}) {
    icon->SetWpIconInfo(2001, 2, 1, isUnlocked);
    icon->btn->onClick.Execute();
  }
  EXPECT_THAT(reported, ElementsAre(2001, 0));
  EXPECT_EQ(icon->WPType->SpriteName(), "Weapon_Icon_Two_Handed_S");
}

}  // namespace
}  // namespace Tolvane::TeamSteps
