// The side windows of the team screen: the team's attributes, and what helps in the activity.
#include "TeamTest.h"
#include "assets/AtlasPool.h"
#include "battle/units/records/BattleDataStore.h"
#include "config/TypeCsvFashion.h"
#include "config/TypeCsvSpell.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "features/teams/selection/SelectActivityAdvance.h"
#include "features/teams/selection/SelectCardsController.h"
#include "features/teams/selection/SelectProperty.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::TeamSteps {
namespace {

using namespace Mirel::View::Panel;
using testing::ElementsAre;

class TeamPanelsTest : public TeamTest {
 protected:
  template <class T>
  static Ref<T> Panel() {
    return engine::FindAll<T>().at(0);
  }
  // In the order of their places.
  static std::vector<std::string> TextsOf(const std::vector<Ref<engine::Label>>& labels) {
    std::vector<std::string> texts;
    for (const auto& label : labels) texts.push_back(label->Text());
    return texts;
  }

  // Of a team with a servant in her festival outfit.
  Ref<SelectActivityAdvance> OpenBonuses() {
    CurrentUser().getActivityPlay().SetIsOpen(true);
    CurrentUser().GetServantInfo().GetObservableServantsByID(1001)->SetCurrentImage(2);
    OpenActivity();
    player.Tap("Choose team");
    Road::PickTeam(player);
    player.Tap("left/bonuses");
    return Panel<SelectActivityAdvance>();
  }
};

TEST_F(TeamPanelsTest, AnEmptyTeamShowsTheHerosValues) {
  const Edited outfit(GameTables().GetFashion(CurrentUser().FashionID()));
  outfit->spell = 0;
  OpenStory(player);
  player.Tap("Choose team");
  player.Tap("left/stats");
  const auto panel = Panel<SelectProperty>();
  EXPECT_THAT(TextsOf({panel->foundation_0, panel->foundation_2, panel->foundation_3, panel->foundation_3_1,
                       panel->foundation_4_1, panel->physics_1, panel->physics_3_1, panel->physics_4}),
              ElementsAre("12", "612", "0", "(95.0%)", "(0.0%)", "42", "(5.0%)", "150"));
  EXPECT_THAT(TextsOf(panel->weaponPhysics), testing::Each("0"));
  for (const auto& place : panel->bgIcon) EXPECT_TRUE(place->ActiveSelf());
  player.Tap("box/close");
  EXPECT_FALSE(panel->Owner()->ActiveInHierarchy());
}

TEST_F(TeamPanelsTest, TheSumsFollowTheTeamAndTheOutfit) {
  const Edited outfit(GameTables().GetFashion(CurrentUser().FashionID()));
  const Edited spell(GameTables().GetSpell(outfit->spell));
  spell->is_attribute_type = 1;
  spell->attribute_type1 = 6;
  spell->attribute_init_value1 = 10;
  spell->attribute_grow_value1 = 2;
  OpenStory(player);
  player.Tap("Choose team");
  Road::PickTeam(player);
  player.Tap("left/stats");
  const auto panel = Panel<SelectProperty>();
  const auto one = SelectProperty::GetProperty(1001, 2001), other = SelectProperty::GetProperty(1002, 2201);
  EXPECT_EQ(panel->PATK, one.SSVPATK + other.SSVPATK);
  EXPECT_EQ(panel->HV, one.SSVHV + other.SSVHV + 10 + 2 * CurrentPlayer().Level());
  EXPECT_FALSE(panel->bgIcon[1]->ActiveSelf());
  EXPECT_TRUE(panel->bgIcon[2]->ActiveSelf());
  EXPECT_EQ(panel->weaponIcon[0]->SpriteName().empty(), false);
}

TEST_F(TeamPanelsTest, TheBattleBeginsWithWhatThePanelPromises) {
  OpenStory(player);
  player.Tap("Choose team");
  Road::PickTeam(player);
  player.Tap("left/stats");
  const auto panel = Panel<SelectProperty>();
  const std::vector<std::string> promised =
      TextsOf({panel->foundation_2, panel->physics_1, panel->magic_1, panel->physics_2, panel->magic_2});
  player.Tap("box/close");
  Road::StartFight(player);
  const PropertiesVO& hero = BattleDataStore::GetInstance().heroProperty;
  std::vector<std::string> kept;
  for (const PropertyValue* value : {&hero.BHP, &hero.BPATK, &hero.BMATK, &hero.BPDEF, &hero.BMDEF})
    kept.push_back(ScreenTools::Grouped(std::lround(value->GetValue())));
  EXPECT_EQ(kept, promised);
}

TEST_F(TeamPanelsTest, TheActivitysBonusesFollowBagVipAndOutfits) {
  auto& bag = CurrentUser().GetPackage();
  for (int64_t item : {3091, 3092, 3093, 3094, 3095, 3096}) bag.ChangeItemCount(item, -bag.GetItemNum(item));
  bag.ChangeItemCount(3091, 1);
  bag.ChangeItemCount(3093, 4);
  CurrentPlayer().SetVip(2);
  const auto panel = OpenBonuses();
  EXPECT_EQ(panel->buffAdvanceNumber->SpriteName(), "Icon_Multiple_2");
  std::vector<bool> locked;
  for (const auto& lock : panel->lockIcons->Children()) locked.push_back(lock->ActiveSelf());
  EXPECT_THAT(locked, ElementsAre(false, true, false, true, true, true));
  EXPECT_TRUE(panel->vipLock->ActiveSelf());
  std::vector<bool> cards;
  for (const auto& card : panel->mode1Servants->Children()) cards.push_back(card->ActiveSelf());
  EXPECT_THAT(cards, ElementsAre(true, false, false, false));
  const auto portrait = panel->mode1Servants->Child(0)->Get<ServantFashionAdvance>()->icon;
  EXPECT_EQ(portrait->Sheet(), AtlasPool::getInstance().getAtlast(portrait->SpriteName(), 2)) << "in her outfit";
  CurrentPlayer().SetVip(3);
  CurrentUser().getActivityPlay().SetIsOpen(false);
  panel->Init();
  EXPECT_FALSE(panel->vipLock->ActiveSelf());
  EXPECT_FALSE(panel->IsAction(1001, 0));
}

TEST_F(TeamPanelsTest, NoArrowPointsBelowOutfitsThatAllFit) {
  const auto panel = OpenBonuses();
  for (const auto& card : panel->mode1Servants->Children()) card->SetActive(true);  // a larger team than the next one
  panel->scroll->SetDragAmount(0, 1, true);
  EXPECT_TRUE(panel->remind1->ActiveSelf());
  player.Tap("box/close");
  player.Tap("left/bonuses");
  EXPECT_FALSE(panel->remind1->ActiveSelf());
  EXPECT_FALSE(panel->remind2->ActiveSelf());
}

}  // namespace
}  // namespace Tolvane::TeamSteps
