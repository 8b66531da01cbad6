// Hiring servants of the guild, and putting the expedition's team together.
#include "TeamTest.h"
#include "config/TypeCsvConstant.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Toggle.h"
#include "features/guild/mercenaries/GuildMercenaryManager.h"
#include "features/guild/mercenaries/GuildMercenaryServantInfo.h"
#include "features/teams/hired/MercenaryOrder.h"
#include "features/teams/hired/MyServantsInfoExpedition.h"
#include "features/teams/hired/SelectActivityViewControl.h"
#include "features/teams/hired/SelectExpeditionViewControl.h"
#include "features/teams/hired/SelectedTeamItemInfo.h"
#include "features/teams/hired/ServantSpecialInfo.h"
#include "features/teams/hired/SetTeamPanelControl.h"
#include "features/teams/retired/MazeTeamControl.h"
#include "features/teams/retired/ReadyFightingControl.h"
#include "features/teams/selection/SelectCardsController.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "net/ProtocolManager.h"
#include "support/SampleRole.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::TeamSteps {
namespace {

using namespace Mirel::View::Panel;
using Mirel::Data::Entity::MercenaryServant;
using Mirel::Data::Entity::ObservablePlayerGuild;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int64_t kJonas = 7000002, kTilda = 7000007;

std::vector<int64_t> Ids(std::span<const MercenaryServant> servants) {
  std::vector<int64_t> ids;
  for (const MercenaryServant& each : servants) ids.push_back(each.ServantCardID);
  return ids;
}

class HiredServantsTest : public TeamTest {
 protected:
  static ObservablePlayerGuild& Guild() { return CurrentUser().GetGuild(); }
  static std::vector<int64_t>& SavedTeam() { return CurrentUser().GetExpedition().ServantCardIDGroup; }
  static SetTeamPanelControl& Team() { return *SetTeamPanelControl::current; }
  static SelectCardsController& Screen() { return *SelectCardsController::current; }

  void OpenPlaces() {
    OpenExpedition(player);
    player.Tap("Choose team");
    player.Tap("team/servant1");
  }
  void OpenTeamPanel() {
    OpenPlaces();
    player.Tap("own/view/grid/servantSpecialItem/empty");
  }
};

// The festival

TEST_F(HiredServantsTest, AHiredServantStandsInTheServantList) {
  OpenActivity();
  player.Tap("Choose team");
  player.Tap("team/servant1");
  player.Tap("servantItem/empty");
  player.Tap("foot/hireOff");
  EXPECT_TRUE(SeesText("CE41114"));
  player.Tap("Tilda");
  player.Tap("Jonas");
  EXPECT_TRUE(SeesText("CE41616")) << "one is enough";
  player.Tap("Tilda");
  EXPECT_TRUE(player.Sees("foot/hireOff")) << "she is not marked any more";
  player.Tap("Jonas");

  auto& guild = *engine::ViewModelContainer::Current().Find<GuildMercenaryManagerViewModel>();
  guild.OpResult = -1;
  guild.FinishFreshCanHireList();  // the reply names no guild
  EXPECT_TRUE(SeesText("CE41157"));
  guild.FinishHireMercenary();  // refused
  EXPECT_THAT(Ids(SelectActivityViewControl::current->mercenaryServants), ElementsAre(kToven));
  EXPECT_TRUE(player.Sees("Hire a servant"));

  player.Tap("foot/hire");
  player.Wait(0.5f);
  EXPECT_FALSE(player.Sees("Hire a servant"));
  const int power = Screen().currentData->GetFightingvalue();
  player.Tap("Red Kite");
  EXPECT_GT(Screen().currentData->GetFightingvalue(), power);
  player.Tap("Continue");
  EXPECT_EQ(Screen().currentData->rids[0], kJonas);
}

TEST_F(HiredServantsTest, WhoHasGoneBackToTheTeamStaysThere) {
  OpenActivity();
  player.Tap("Choose team");
  player.Tap("team/servant1");
  player.Tap("corner/cancel");
  auto& guild = *engine::ViewModelContainer::Current().Find<GuildMercenaryManagerViewModel>();
  guild.OpResult = 0;
  guild.FinishFreshCanHireList();  // these replies come late
  EXPECT_FALSE(player.Sees("Jonas"));
  guild.FinishHireMercenary();
  EXPECT_FALSE(player.Sees("Lumi"));
}

TEST_F(HiredServantsTest, InBattleTheyWearTheirLendersOutfit) {
  MercenaryServant hired;
  hired.ServantCardID = kToven;
  hired.RID = kJonas;
  const auto outfit = [] { return UITool::GetServantImageSerial(kToven, kJonas); };
  for (const int list : {ObservablePlayerGuild::kExpedition, ObservablePlayerGuild::kActivityPlay}) {
    hired.CurrentFashion = 2 + list;
    Guild().HiredMercenaryList()[list] = {hired};
  }
  Modes().GetNewExpedition();
  EXPECT_EQ(outfit(), 2);
  Modes().GetNewActivityPlayMode();
  EXPECT_EQ(outfit(), 3);
}

TEST_F(HiredServantsTest, OnlyTheStrongAreForHireInTheChosenOrder) {
  const Edited least(GameTables().GetConstant("CORE_INSTANCE_SERVANT_MIN_LEVEL"));
  OpenActivity();
  player.Tap("Choose team");
  player.Tap("team/servant1");
  player.Tap("servantItem/empty");
  const SelectActivityViewControl& list = *SelectActivityViewControl::current;
  const auto& lent = Guild().GuildMercenaryList();
  EXPECT_THAT(Ids(list.IsSelectList(lent)), ElementsAre(kToven, kEmber, kLumi));
  player.Tap("foot/servant");
  EXPECT_THAT(Ids(list.IsSelectList(lent)), ElementsAre(kEmber, kLumi, kToven));
  least->value3 = 13;
  EXPECT_THAT(Ids(list.IsSelectList(lent)), ElementsAre(kEmber, kToven));
}

// The expedition

TEST_F(HiredServantsTest, TheTeamIsPutTogetherFromBothTabsAndSentOnce) {
  SavedTeam().clear();
  Guild().HiredMercenaryList()[ObservablePlayerGuild::kExpedition].clear();
  OpenTeamPanel();
  player.Tap("window/confirmOff");
  EXPECT_TRUE(SeesText("CE44101"));
  player.Tap("servants/view/grid/selectServantITEM");
  player.Tap("tabs/guild");
  player.Tap("Jonas");
  player.Tap("Tilda");
  EXPECT_TRUE(player.Sees("New companions: 3"));

  auto& guild = *engine::ViewModelContainer::Current().Find<GuildMercenaryManagerViewModel>();
  guild.OpResult = -1;
  guild.FinishSelectBattleGroup();  // refused
  EXPECT_TRUE(player.Sees("New companions: 3"));
  EXPECT_THAT(SavedTeam(), IsEmpty());

  int sent = 0;
  const auto watch = guild.SelectBattleGroup.OnPublish([&] { ++sent; });
  Team().confirmBtn->InvokeOnClickEvent();
  Team().confirmBtn->InvokeOnClickEvent();  // while the first request is under way
  player.Wait(0.5f);
  EXPECT_EQ(sent, 1);
  EXPECT_THAT(SavedTeam(), ElementsAre(kEmber));
  EXPECT_THAT(Ids(SelectExpeditionViewControl::GetMercenaryServantIDs()), ElementsAre(kToven, kLumi));
  EXPECT_TRUE(player.Sees("1/12") && player.Sees("2/3"));

  player.Tap("Red Kite");
  player.Tap("Lumi");
  EXPECT_TRUE(SeesText("CE41156")) << "one hired servant goes into a battle";
  player.Tap("Ember");
  EXPECT_THAT(Screen().currentData->servants, ElementsAre(kToven, kEmber, 0, 0));
  player.Tap("Red Kite");
  player.Tap("Lumi");
  EXPECT_THAT(Screen().currentData->servants, ElementsAre(kLumi, kEmber, 0, 0)) << "in the first free place";
  EXPECT_EQ(Screen().currentData->rids[0], kTilda);

  const auto scrolled = [] {
    return SelectExpeditionViewControl::current->isGuildMyScroll->Owner()->LocalPosition().y;
  };
  const float top = scrolled();
  player.Tap("Continue");
  player.Tap("team/servant1");
  EXPECT_EQ(scrolled(), top) << "frames around the chosen ones are no content";
}

TEST_F(HiredServantsTest, ALateReplyLeavesTheExpeditionsPlacesClosed) {
  OpenPlaces();
  player.Tap("corner/cancel");
  auto& guild = *engine::ViewModelContainer::Current().Find<GuildMercenaryManagerViewModel>();
  guild.OpResult = 0;
  guild.FinishSelectBattleGroup();
  EXPECT_FALSE(player.Sees("Red Kite"));
}

TEST_F(HiredServantsTest, ThePanelKeepsToItsLimits) {
  OpenTeamPanel();
  const auto* lumi = SelectExpeditionViewControl::GetMyServantData(kLumi);
  const auto card = engine::FindAll<MyServantsInfoExpedition>().at(0);
  while (Team().myServants.size() < 12) Team().ReSetSelected({2000 + std::ssize(Team().myServants), 0, 0, lumi, false});
  card->ServantOnClick();
  EXPECT_TRUE(SeesText("CE44103"));
  MercenaryServant lent;
  lent.ServantCardID = kLumi;
  while (Team().mercenaryServants.size() < 3)
    Team().ReSetSelected({kLumi, std::ssize(Team().mercenaryServants), 0, lent, false});
  Team().SetSelectedViewUI();
  EXPECT_EQ(engine::FindAll<SelectedTeamItemInfo>().size(), 15u);
  card->SetInfo(*lumi);
  card->ServantOnClick();
  EXPECT_TRUE(SeesText("CE44102")) << "a hired one of the same kind is chosen";

  Team().ReSetSelected({kLumi, 2, 0, lent, false});
  EXPECT_EQ(Team().mercenaryServants.size(), 2u) << "of the same owner";
  Team().ReSetSelected({kLumi, 0, 0, lumi, false});
  EXPECT_EQ(Team().mercenaryServants.size(), 2u);
  EXPECT_EQ(Team().myServants.size(), 13u);
}

TEST_F(HiredServantsTest, WithoutAGuildThereAreTwelvePlaces) {
  Guild().SetGuildState(0);
  Guild().HiredMercenaryList().clear();
  SavedTeam() = {kEmber, 1009};  // the second is gone
  OpenPlaces();
  EXPECT_TRUE(player.Sees("alone/ownCount") && player.Sees("2/12"));
  EXPECT_FALSE(player.Sees("Hired"));
  player.Tap("alone/own/view/grid/servantSpecialItem/empty");
  EXPECT_EQ(Team().MaxCount(), 12);
  EXPECT_FALSE(player.Sees("tabs/guild"));
  player.Tap("window/slots/slot2/button");
  EXPECT_FALSE(Team().IsExsitServant(kEmber));
  player.Back();
  EXPECT_TRUE(player.Sees("alone/ownCount"));
}

TEST_F(HiredServantsTest, AHiredServantIsShownAtHisCap) {
  const Edited cap(GameTables().GetConstant("CSC_MERCENARY_LEVEL_UPPER"));
  OpenTeamPanel();
  const auto slot = engine::FindAll<SelectedTeamItemInfo>().at(0);
  EXPECT_EQ(slot->level->Text(), "Lv.15");
  EXPECT_TRUE(slot->mercenaryIconLock->ActiveSelf());
  cap->value3 = 1;
  Team().SetSelectedViewUI();
  EXPECT_EQ(slot->level->Text(), "Lv.13");
}

TEST_F(HiredServantsTest, WhoHasFoughtShowsHisEnergy) {
  CurrentUser().GetExpedition().SetExpeditionServantInfo({{kEmber, 500, 0}});
  OpenPlaces();
  const auto cells = engine::FindAll<ServantSpecialInfo>();
  const auto hired = std::ranges::find(cells, kToven, [](const auto& cell) { return cell->id; });
  EXPECT_EQ(cells[0]->energySlider->FillAmount(), 0.5f);
  EXPECT_FALSE(cells[0]->hp->Owner()->ActiveSelf());
  EXPECT_TRUE(cells[0]->useIcon->ActiveSelf());
  EXPECT_TRUE((*hired)->hp->Owner()->ActiveSelf());
  EXPECT_EQ(ServantSpecialInfo::GetEnergy(kToven), 0);
}

// The older row of slots: S stored, p picked, H hired, h picked for hire, and a dot for an empty slot.
TEST_F(HiredServantsTest, HiredServantsStandBehindTheOwnOnes) {
  ReadyFightingControl::current = SceneObject::Create("panel")->Add<ReadyFightingControl>();
  const auto row = SceneObject::Create("row")->Add<MazeTeamControl>();
  for (int i = 0; i < 12; ++i) {
    const auto slot = SceneObject::Create("slot");
    const auto mark = SceneObject::Create("mark");
    mark->SetParent(slot);
    mark->Add<engine::Sprite>();
    mark->Add<engine::Animator>();
    row->items.push_back(slot->Add<engine::Sprite>());
  }
  struct Case {
    int stored, picked, hired, pickedForHire;
    const char* row;
  };
  for (const Case& each :
       {Case{3, 2, 2, 0, "SSSpp....HH."}, {8, 0, 2, 1, "SSSSSSSS.HHh"}, {10, 0, 2, 0, "SSSSSSSSSSHH"}}) {
    SavedTeam().assign(each.stored, kEmber);
    Guild().HiredMercenaryList()[ObservablePlayerGuild::kExpedition].resize(each.hired);
    auto& picks = ReadyFightingControl::current->Rids;
    picks.assign(each.picked, 0);
    picks.insert(picks.end(), each.pickedForHire, kJonas);
    row->Init();
    std::string shown;
    for (const auto& slot : row->items) {
      const auto mark = slot->Owner()->Child(0)->Get<engine::Sprite>();
      const std::string name = mark->SpriteName();
      const bool isHired = name.find("Mercenary") != std::string::npos, isNew = name.find("Not") != std::string::npos;
      shown += !mark->Owner()->ActiveSelf() ? '.' : isHired ? (isNew ? 'h' : 'H') : (isNew ? 'p' : 'S');
    }
    EXPECT_EQ(shown, each.row);
  }
}

}  // namespace
}  // namespace Tolvane::TeamSteps
