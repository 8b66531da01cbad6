#include "ui/widgets/UtilWebViewHelp.h"

#include <gmock/gmock.h>

#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "ui/widgets/WebView.h"

namespace Tolvane {
namespace {

using engine::Input, engine::InputEvent;
using testing::HasSubstr, testing::Not;

TEST(UtilWebViewHelpTest, AViewCallsBackWhenItCloses) {
  engine::World world;
  std::string closed;
  Ref<WebView> one = UtilWebViewHelp::ShowWeb("http://a.example/one page", true, [&] { closed += "one "; });
  Ref<WebView> two = UtilWebViewHelp::ShowWeb("https://b.example", true, [&] { closed += "two "; });
  ASSERT_TRUE(one && two);
  EXPECT_EQ(one->Url(), "http://a.example/one%20page");
  one->OnMessageReceived(one, {.path = "done"});
  EXPECT_EQ(closed, "one ");
  EXPECT_TRUE(!one && two);

  world.Steps(2);
  Vec2 button = engine::Find("/Web View/camera")
                    ->Get<engine::Camera>()
                    ->WorldToScreen(engine::Find("/Web View/page/window/no")->Position());
  Input::Feed({.kind = InputEvent::Down, .position = button});
  world.Step(0.1);
  Input::Feed({.kind = InputEvent::Up, .position = button});
  world.Step(0.1);
  EXPECT_EQ(closed, "one two ");
  EXPECT_FALSE(two);
}

TEST(UtilWebViewHelpTest, AFocusChangeClosesViewsSilently) {
  engine::World world;
  bool called = false;
  Ref<WebView> view = UtilWebViewHelp::ShowWeb("http://a.example", true, [&] { called = true; });
  view->OnFocus(false);
  EXPECT_FALSE(view);
  EXPECT_FALSE(called);
}

TEST(UtilWebViewHelpTest, TheLogHoldsNoQueries) {
  engine::World world;
  const Ref<WebView> view = UtilWebViewHelp::ShowWeb("https://a.example/ticket?mail=m@b.example", true);
  ASSERT_TRUE(view);
  EXPECT_EQ(view->Url(), "https://a.example/ticket?mail=m@b.example");
  std::string log;
  for (const auto& line : UtilLog::Logs()) log += line.myValue + "\n";
  EXPECT_THAT(log, HasSubstr("https://a.example/ticket"));
  EXPECT_THAT(log, Not(HasSubstr("m@b")));
}

TEST(UtilWebViewHelpTest, OpensNothingButWebPages) {
  engine::World world;
  for (const char* address : {"", "a.example", "file:///etc/passwd", "javascript:alert(1)", "mailto:a@b.example"}) {
    EXPECT_FALSE(UtilWebViewHelp::ShowWeb(address, true)) << address;
    EXPECT_FALSE(UtilWebViewHelp::ShowWeb(address, false)) << address;
    if (!*address) continue;
    EXPECT_EQ(UtilLog::Logs().back().myValue, std::string("no web address: ") + address);
  }
}

}  // namespace
}  // namespace Tolvane
