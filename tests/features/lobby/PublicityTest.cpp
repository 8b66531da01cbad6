#include <gmock/gmock.h>

#include "engine/ui/Label.h"
#include "features/lobby/UIPublicity.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "support/SampleSession.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

class PublicityTest : public testing::Test {
 protected:
  void Open(int page, const char* rows) {
    UseTables({{"Publicity", std::string("ID,channel_group,arg0,arg1,arg2,arg10\n") + rows}});
    UIPublicity::ShowPublicty(page, {1, 2}, {"Stars", "Harbour"});
    session_.world.Steps(10);
    board_ = GUtilUISuper::getUI<UIPublicity>();
  }
  Ref<SceneObject> Table() const { return board_->Owner()->FindChild("Center/scrollIconView"); }

  // The texts on show with the widths of their cells in columns.
  std::string Texts(int columns) const {
    std::string texts;
    for (const Ref<engine::Label>& label : Table()->GetAllInChildren<engine::Label>()) {
      const int width = Table()->FindChild("line")->Get<engine::Widget>()->Width() / columns;
      texts += fmt::format("{} {}, ", label->Text(), (label->Width() + width / 2) / width);
    }
    return texts;
  }
  float HeightOf(std::string_view text) const {
    for (const Ref<engine::Label>& label : Table()->GetAllInChildren<engine::Label>())
      if (label->Text() == text) return label->Owner()->LocalPosition().y;
    return 0;
  }

  SampleSession session_;
  Ref<UIPublicity> board_;
};

TEST_F(PublicityTest, ElevenColumnsJoinTheirCells) {
  Open(1, "1,0,all,,,\n1,0,a,b,c,d\n1,0,&-,e,,f");
  EXPECT_EQ(Texts(11), "all 11, a 1, b 1, c 8, d 1, e 9, f 1, ");
  EXPECT_FLOAT_EQ(HeightOf("a"), (HeightOf("b") + HeightOf("e")) / 2);
}

TEST_F(PublicityTest, AnotherPageUsesWhatIsThere) {
  Open(1, "1,0,a,b,,\n1,0,,,,\n1,0,c,,,\n2,0,d,,,\n2,0,e,,,");
  EXPECT_EQ(Texts(2), "a 1, b 1, c 2, ");
  const int parts = Table()->ChildCount();
  board_->btnMenu({"2"});
  session_.world.Steps(10);
  EXPECT_EQ(Texts(1), "d 1, e 1, ");
  EXPECT_EQ(Table()->ChildCount(), parts);
}

TEST(PublicityTabsTest, EightPagesAreInReach) {
  Player player;
  player.EnterLobby();
  UIPublicity::ShowPublicty(8, {1, 2, 3, 4, 5, 6, 7, 8}, std::vector<std::string>(8, "Stars"));
  player.Wait(1);
  EXPECT_TRUE(OnScreen::IsReachable(OnScreen::FindControl("btnMenu_7"))) << "the board opens at the chosen one";
  player.Tap("btnMenu_1");
}

}  // namespace
}  // namespace Tolvane
