#include "battle/hud/AndroidBattleActionBack.h"

#include <gtest/gtest.h>

#include "support/Stagehand.h"

namespace Tolvane {
namespace {

struct Window : engine::Object {
  explicit Window(std::string& notes) : notes(notes) {}
  void Close() { notes += "close "; }

  std::string& notes;
};

TEST(AndroidBattleActionBackTest, SkipsActionsThatAreGoneOrFail) {
  Stagehand player;
  std::string notes;
  Window window(notes);
  auto gone = std::make_unique<Window>(notes);
  const Function withdrawn = [&] { notes += "withdrawn "; };
  AndroidBattleActionBack::AddAction([&] { notes += "oldest "; });
  AndroidBattleActionBack::AddAction({&window, &Window::Close});
  AndroidBattleActionBack::AddAction(withdrawn);
  AndroidBattleActionBack::AddAction([] { throw std::runtime_error("torn"); });
  AndroidBattleActionBack::AddAction({gone.get(), &Window::Close});
  AndroidBattleActionBack::RemoveAction(withdrawn);
  gone.reset();
  player.Expect("torn");
  AndroidBattleActionBack::CallAction();
  EXPECT_EQ(notes, "close ");
  AndroidBattleActionBack::CallAction();
  EXPECT_EQ(notes, "close oldest ");
}

}  // namespace
}  // namespace Tolvane
