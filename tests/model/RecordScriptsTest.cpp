// What scripted panels see of the player's records.
#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "engine/lua/Lua.h"
#include "model/UserInfo.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "proto/mail.pb.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

class RecordScriptsTest : public testing::Test {
 protected:
  RecordScriptsTest() {
    UseTables({{"Item", "ID,max_stack\n31,99\n32,99"}});
    Run("info = Tolvane.Mirel.Data.Entity.UserInfo.GetInstance()");
  }
  std::vector<Value> Run(std::string_view text) { return lua_.DoText(text, "test"); }

  engine::World world_;
  engine::Lua lua_;
  UserInfo& info = UserInfo::GetInstance();
};

TEST_F(RecordScriptsTest, AScriptWatchesARecordUntilItSaysOtherwise) {
  Run(R"(
      seen = ""
      watch = info:GetPlayer():Subscribe(function(player) seen = seen .. " " .. player.Gold end)
      info:GetPlayer():Subscribe(function() seen = seen .. "!" end))");
  lua_.Collect();
  info.GetPlayer().SetGold(5);
  Run("watch:Dispose()");
  info.GetPlayer().SetGold(6);
  EXPECT_THAT(Run("return seen"), ElementsAre(Value(" 5!!")));
}

TEST_F(RecordScriptsTest, AScriptListsBagMailsAndOutfits) {
  Mail::Details mails;
  mails.Add()->set_title("Welcome");
  info.GetMails().UpdateMail({}, mails);
  info.GetPlayer().AddFashion(61);
  EXPECT_THAT(Run(R"(
      local bag, mails = info:GetPackage(), info:GetMails()
      bag:AddItem(31, 2)
      bag:AddItem(32, 4)
      return bag.ObservableItems[2].Num, #bag.ObservableEquips, #bag.ObservableRunes, #mails:getCommonMails(),
             mails:getSpecialMails()[1].Title, info:GetPlayer().Fashions[1].Id)"),
              ElementsAre(Value(4.0), Value(0.0), Value(25.0), Value(0.0), Value("Welcome"), Value(61.0)));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
