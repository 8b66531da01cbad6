// The growth screen's parts "Skill", "Star" and "Property", played from the lobby.
#include <gmock/gmock.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "features/growth/development/PropertyController.h"
#include "features/growth/development/SingleServantEvent.h"
#include "features/growth/development/SpellPanelController.h"
#include "features/growth/development/StarPanelController.h"
#include "features/growth/development/VGU_CvItem.h"
#include "features/growth/favour/StarUpSuccPanel.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/Player.h"
#include "support/SampleRole.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;
using ScreenTools::IsShown;

class ServantPartsTest : public testing::Test {
 protected:
  ServantPartsTest() { player.EnterLobby(); }

  void Open(const char* part) {
    player.Tap("dock/servants");
    player.Tap("Ember");
    player.Tap(part);
  }

  Player player;
};

TEST_F(ServantPartsTest, ASpellBelowItsRankShowsLockAndRank) {
  auto& unlock = const_cast<TypeCsvConstant&>(*GameTables().GetConstant("SPELL_UNLOCK_ACTIVE"));
  unlock.value3 = 3;  // she has the second rank
  Open("Skills");
  const SpellPanelController& page = *SpellPanelController::current;
  EXPECT_TRUE(IsShown(page.imageLock1) && IsShown(page._nameLock) && IsShown(page._rank));
  EXPECT_EQ(page.RANK, 3);
  unlock.value3 = 1;
  SingleServantEvent::GetInstance().Rebind();
  player.Wait(0.1f);
  EXPECT_FALSE(IsShown(page.imageLock1) || IsShown(page._nameLock));
  EXPECT_THAT(page._spellText->Text(), testing::HasSubstr("180%"));
  page._spellText->SetText(std::string(20, '\n') + "The end of a long text");
  player.Drag("body/view/text", {0, 300});
  player.Tap("Accord");
  EXPECT_EQ(page.textScroll->Owner()->LocalPosition().y, 0) << "it begins at its beginning";
  EXPECT_TRUE(IsShown(page.imageSelectBg2));
  EXPECT_EQ(page._name->Text(), "Accord");
  player.Tap("stand/facts/next");
  player.Wait(0.3f);
  EXPECT_NE(page._name->Text(), "Veiled Cut") << "the page follows the servant";
}

TEST_F(ServantPartsTest, ThePreviewTellsWhatSkillsDoOnTheFirstLevel) {
  player.Tap("dock/servants");
  player.Tap("Red Kite");
  player.Tap("Skills");
  for (const char* spell : {"spells/spell1", "spells/spell2"}) {
    player.Tap(spell);
    const std::string text = SpellShowView::current->_spellText->Text();
    EXPECT_THAT(text, testing::HasSubstr("At level 1 ")) << spell;
    EXPECT_THAT(text, testing::Not(testing::HasSubstr("##"))) << spell;
  }
}

TEST_F(ServantPartsTest, AttributesAndVoicesFollowTheServant) {
  Open("Stats");
  const PropertyController& page = *PropertyController::current;
  const auto shown = [&] {
    const auto& lines = page.soundItems->Children();
    return page.cvNameLabel->Text() + ", " + page.foundation_2->Text() + ", " +
           std::to_string(lines.empty() ? 0 : lines[0].As<VGU_CvItem>()->cvItemData->cvItem.ServantId);
  };
  EXPECT_EQ(shown(), "cv.Ira Vale, 300, 1001");
  player.Tap("stand/facts/next");
  player.Wait(0.3f);
  EXPECT_EQ(shown(), "cv.Soren Hay, 112, 1002");
}

TEST_F(ServantPartsTest, AStarTakesPiecesAndGoldOnce) {
  Open("Stars");
  const StarPanelController& page = *StarPanelController::current;
  const int64_t gold = CurrentPlayer().Gold();
  const int pieces = Bag().GetItemNum(kEmbersShard);
  EXPECT_EQ(page.hp->Text(), "5");
  EXPECT_EQ(page.wf->Text(), "0.3");
  player.Tap("Add a star");
  player.Tap("Confirm");
  EXPECT_EQ(Servant(kEmber).Star(), 2);
  EXPECT_EQ(CurrentPlayer().Gold(), gold - 10000);
  EXPECT_EQ(Bag().GetItemNum(kEmbersShard), pieces - 25);
  player.WaitFor("Splendid");
  const auto panel = engine::FindFirst<StarUpSuccPanel>();
  EXPECT_EQ(panel->hp_b->Text() + " " + panel->hp_f->Text(), "5 6");
  EXPECT_EQ(panel->mg_b->Text() + " " + panel->mg_f->Text(), "0.3 0.4");
  EXPECT_EQ(panel->currentStars[1]->Get<engine::Widget>()->Alpha(), 1);
  EXPECT_EQ(panel->currentStars[2]->Get<engine::Widget>()->Alpha(), 0);
  player.Tap("Splendid");
  player.Wait(0.2f);
  EXPECT_EQ(page.hp->Text(), "6");
}

TEST_F(ServantPartsTest, TheStarPageTellsWhatIsMissing) {
  Bag().ChangeItemCount(kEmbersShard, -20);
  Open("Stars");
  const StarPanelController& page = *StarPanelController::current;
  EXPECT_THAT(page.itemNum->Text(), testing::HasSubstr("5"));
  EXPECT_EQ(page.itemLimit->Text(), "25");
  EXPECT_FLOAT_EQ(page.slider->Value(), 0.2f);
  Bag().ChangeItemCount(kEmbersShard, 5);  // as by a sweep
  EXPECT_FLOAT_EQ(page.slider->Value(), 0.4f);
  player.Tap("bottom/upOff");
  EXPECT_TRUE(player.WaitFor("You need more shards for the next star."));
  Servant(kEmber).SetStar(5);
  SingleServantEvent::GetInstance().Rebind();
  player.Wait(0.1f);
  EXPECT_EQ(page.itemLimit->Text(), "MAX");
  EXPECT_FALSE(IsShown(page.bottom));
  EXPECT_TRUE(IsShown(page.goRecoveryButton));
}

TEST_F(ServantPartsTest, OneVoiceRowRunsAtATime) {
  Open("Stats");
  const PropertyController& page = *PropertyController::current;
  EXPECT_EQ(page.foundation_2->Text(), "300");
  EXPECT_EQ(page.cvButton->GetState(), ButtonEx::Disabled);
  player.Tap("Voice");
  EXPECT_EQ(page.cvButton->GetState(), ButtonEx::Normal);
  const auto& rows = page.soundItems->Children();
  const auto first = rows[0].As<VGU_CvItem>(), second = rows[1].As<VGU_CvItem>();
  player.Tap(first->Owner());
  player.Wait(0.2f);
  EXPECT_LT(ScreenTools::PositionOf(first->nameLabel).x, 0);
  player.Tap(second->Owner());
  EXPECT_FALSE(first->isPlay);
  EXPECT_EQ(ScreenTools::PositionOf(first->nameLabel).x, 0);
  player.Wait(4);
  EXPECT_FALSE(second->isPlay) << "its text has left the row";

  const auto locked =
      std::ranges::find_if(rows, [](const auto& row) { return row.template As<VGU_CvItem>()->cvItemData->isLock; });
  ASSERT_NE(locked, rows.end());
  locked->As<VGU_CvItem>()->PlaySound();
  EXPECT_FALSE(locked->As<VGU_CvItem>()->isPlay);
}

}  // namespace
}  // namespace Tolvane
