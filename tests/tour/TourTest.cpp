// The tour's own checks, held against panels with the faults that they must find, and against changed records.
#include "tour/Tour.h"

#include <gtest/gtest-spi.h>

#include "engine/content/Template.h"
#include "engine/ui/Widget.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/Records.h"
#include "support/SampleSession.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Touring {
namespace {

// Its close button calls Close or, wired wrongly, Redraw.
struct FaultyPanel : Mirel::View::Panel::UIPanelSingle {
  void Close() { ClosePanel({}); }
  void Redraw() { UpdatePanel(); }
  Function BackAction() override { return {this, &FaultyPanel::Close}; }
  static void Describe(engine::TypeInfo<FaultyPanel>& type) { METHODS(Close, Redraw); }
};

struct DeafPanel : FaultyPanel {
  Function BackAction() override { return {}; }
};

TEST(TourTest, NamesTheScreenThatDoesNotCloseCleanly) {
  engine::TypeRegistry& types = engine::TypeRegistry::Instance();
  types.Add<FaultyPanel>("Test.FaultyPanel");
  types.Add<DeafPanel>("Test.DeafPanel");
  Player player{{.scene = "Kit"}};
  engine::DestroyNow(engine::Find("/ui/panel"));
  UIWindowsManager& windows = UIWindowsManager::GetInstance();
  const auto leave = [&](const std::string& type, const std::string& method, bool forgets) {
    const Ref<SceneObject> screen = engine::AddChild(
        engine::Find("/ui"),
        engine::ParseTemplate(fmt::format(
            R"({{"name": "mail", "template": "ui/kit/popup", "text": "Mail", "components": [{{"type": "{}"}}],
                "close/onClick": [{{"target": ".", "method": "{}"}}]}})",
            type, method)));
    if (forgets) windows.AddCloseAction([] {});
    screen->Get<FaultyPanel>()->OpenPanel(nullptr);
    player.Settle();
    Leave(player, type, {Close()}, 0);
    engine::DestroyNow(screen);
    windows.ClearActions();
  };
  leave("FaultyPanel", "Close", false);
  EXPECT_NONFATAL_FAILURE(leave("FaultyPanel", "Redraw", false), "in vain for FaultyPanel to close");
  EXPECT_NONFATAL_FAILURE(leave("FaultyPanel", "Close", true), "in vain for FaultyPanel to leave 0 close actions");
  EXPECT_NONFATAL_FAILURE(leave("DeafPanel", "Close", false), "the back key closes something else than ui/mail/close");
}

TEST(TourTest, SeesWhatARowHasChangedInTheRecords) {
  SampleSession session;
  CurrentUser().SetServantInfo({{.ServantCardID = 1001, .IsExist = true}});
  std::string before = ReadRecords();
  EXPECT_EQ(ReadRecords(), before);
  void (*const changes[])() = {
      [] { CurrentPlayer().SetGold(CurrentPlayer().Gold() + 1); },
      [] { CurrentUser().GetPackage().ChangeItemCount(3081, 2); },
      [] { CurrentUser().GetServantInfo().GetObservableServantsByID(1001)->SetStar(5); },
      [] { CurrentUser().GetExpedition().SetIndex(16); },
  };
  for (const auto& change : changes) {
    change();
    const std::string after = ReadRecords();
    EXPECT_NE(after, before) << "change " << &change - changes;
    before = after;
  }
}

}  // namespace
}  // namespace Tolvane::Touring
