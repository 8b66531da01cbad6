// A player raises a servant in all ways that there are: by touches alone, from the main screen and back.
#include <gmock/gmock.h>

#include "engine/base/Text.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/Player.h"
#include "support/TestLog.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::UIFrame;

// Tells what each step has sent, paid and gained: "ServantAddStar gold-5000 3011-20".
class Ledger {
 public:
  std::string Next() {
    std::string entry = Requests();
    const std::map<std::string, int64_t> now = Holdings();
    for (const auto& [thing, count] : now) {
      if (const int64_t change = count - std::exchange(last_[thing], count))
        entry += fmt::format(" {}{:+}", thing, change);
    }
    return entry;
  }

 private:
  static std::map<std::string, int64_t> Holdings() {
    std::map<std::string, int64_t> all = {{"gold", CurrentPlayer().Gold()}};
    for (int64_t item : {3001, 3002, 3011, 3021, 3022, 3042, 7001, 7002, 7003, 7004, 7005, 7006})
      all[std::to_string(item)] = CurrentUser().GetPackage().GetItemOrEquipNum(item);
    return all;
  }

  std::string Requests() {
    std::vector<std::string> names;
    for (const std::string& line : engine::Text::Split(log_.All(), "\n")) {
      const size_t end = line.find(" >> send2");
      if (end != std::string::npos) names.push_back(line.substr(0, end).substr(line.rfind('.', end) + 1));
    }
    log_.Clear();
    return fmt::format("{}", fmt::join(names, " "));
  }

  std::map<std::string, int64_t> last_ = Holdings();
  engine::TestLog log_;
};

TEST(GrowthRoadTest, EachStepSendsOneRequestAndCostsWhatItShows) {
  Player player;
  player.EnterLobby();
  Ledger ledger;
  const auto step = [&](std::initializer_list<const char*> taps) {
    for (const char* control : taps) player.Tap(control);
    return ledger.Next();
  };
  EXPECT_EQ(step({"dock/servants", "Lumi", "Level up"}), "");
  player.Hold("+500", 2);
  EXPECT_EQ(step({"popup/close"}), "ServantAddExp 3002-12");

  EXPECT_EQ(step({"Gear", "EquipSlots/3", "info/way", "LevelButtonItem/once", "Collect", "way/back"}),
            "LevelSweep 3001+2 3042+2 7003+1 gold+300");
  EXPECT_EQ(step({"info/use"}), "ServantUseEquip 7003-1") << "found by now";
  EXPECT_EQ(step({"EquipSlots/5", "info/formula", "forge/forge"}), "ServantComposeEquip 7001-1 7004-1 7005+1");
  EXPECT_EQ(step({"info/use"}), "ServantUseEquip 7005-1");
  EXPECT_EQ(step({"EquipSlots/6", "info/formula", "forge/forge"}), "ServantComposeEquip 3042-3 7006+1");
  EXPECT_EQ(step({"info/use"}), "ServantUseEquip 7006-1");
  EXPECT_EQ(step({"Equip all"}), "ServantUseEquip 7001-1 7002-1 7004-1");
  EXPECT_EQ(step({"Rank up", "Splendid"}), "ServantAddRank");
  EXPECT_EQ(step({"Stars", "Add a star", "Confirm", "Splendid"}), "ServantAddStar 3011-20 gold-5000");

  EXPECT_EQ(step({"Stars", "Strengthen", "Container/0", "Button_Intensify", "Continue", "Button_Close"}),
            "ServantWeaponAddExp 3022-1 gold-300");
  EXPECT_EQ(step({"WeaponButtonItem#1", "Awaken", "window/awake", "Confirm", "Continue"}),
            "ServantWeaponSpellPromote 3022-3 gold-2000");
  player.WaitFor("Awakened");
  EXPECT_EQ(step({"home"}), "");
  EXPECT_EQ(UISceneManager::getInstance().GetCurrentUISceneState()->SceneID, UISceneID::MAIN_SCENE_NEW);

  const auto& mia = *CurrentUser().GetServantInfo().GetObservableServantsByID(1002);
  EXPECT_EQ(mia.Level(), 11);
  EXPECT_EQ(mia.Rank(), 2);
  EXPECT_EQ(mia.Star(), 1);
  EXPECT_EQ(mia.WeaponLevel(), 2);
}

}  // namespace
}  // namespace Tolvane
