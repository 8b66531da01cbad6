#include "support/Player.h"

#include <gmock/gmock.h>
#include <gtest/gtest-spi.h>

#include "core/UtilLog.h"
#include "engine/content/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Widget.h"
#include "support/LayoutCheck.h"

namespace Tolvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class PlayerTest : public testing::Test {
 protected:
  PlayerTest() { engine::DestroyNow(engine::Find("/ui/panel")); }

  Ref<SceneObject> Show(const std::string& children) {
    const std::string json = R"({"name": "screen", "layer": "UI", "components": [{"type": "Panel"}], "children": [)";
    Ref<SceneObject> screen = engine::AddChild(engine::Find("/ui"), engine::ParseTemplate(json + children + "]}"));
    player.world.Steps(2);
    return screen;
  }

  Player player{{.scene = "Kit"}};
};

TEST_F(PlayerTest, TheLayoutCheckNamesEachFault) {
  const std::string text = R"({"name": "a", "template": "ui/kit/text", "height": 24, )";
  const std::string kBox = R"({"name": "a", )";
  const std::string kCaption =
      R"(, "children": [{"name": "b", "template": "ui/kit/text", "text": "Lantern", "width": 80}]})";
  player.Expect("there is no asset \"ui/lost\"");
  const struct {
    std::string children;
    std::string fault;
  } cases[] = {
      {text + R"("text": "Far too long for it", "width": 60, "overflowMethod": "Clamp"})", "is cut"},
      {text + R"("text": "Far too long for it", "width": 60, "overflowMethod": "Shrink"})", "fits only at size"},
      {text + R"("text": "CE40601"})", "is still a key"},
      {text + R"("text": "确定"})", "is still a key"},
      {text + R"("text": "ShopTitle", "width": 200})", "is still a key"},
      {text + R"("text": "{0} left", "width": 200})", "is still a key"},
      {text + R"("text": "Away", "position": [900, 0, 0]})", "screen/a: is outside the screen"},
      {kBox + R"("template": "ui/kit/plate")" + kCaption, "screen/a: is a bare box with the caption \"Lantern\""},
      {kBox + R"("components": [{"type": "TextureWidget", "picture": "ui/lost"}])" + kCaption, "a: is a bare box"},
      {R"({"name": "a", "template": "ui/kit/button"})", "screen/a: leads nowhere"},
      {R"({"name": "a", "template": "ui/kit/toggle"}, {"name": "b", "template": "ui/kit/dimmer"})", "a: is covered by"},
  };
  for (const auto& [children, fault] : cases) {
    Ref<SceneObject> screen = Show(children);
    EXPECT_THAT(CheckLayout(), ElementsAre(HasSubstr(fault))) << children;
    engine::DestroyNow(screen);
  }
}

TEST_F(PlayerTest, TapsByCaptionAndNamesWhatIsInTheWay) {
  int clicks = 0;
  Ref<SceneObject> screen = Show(R"({"name": "take", "template": "ui/kit/button", "text": "Take all"})");
  screen->GetInChildren<engine::Button>()->onClick.Add([&] { ++clicks; });
  player.Tap("Take all");
  player.Tap("screen/take");
  EXPECT_EQ(clicks, 2);

  Show(R"({"name": "shade", "template": "ui/kit/dimmer"})");
  EXPECT_NONFATAL_FAILURE(player.Tap("Take all"), "screen/shade is in the way");
  EXPECT_NONFATAL_FAILURE(player.Tap("Take none"), "no enabled control");
  EXPECT_EQ(clicks, 2);
}

TEST_F(PlayerTest, ScrollsAControlIntoView) {
  Ref<SceneObject> screen = Show(R"({"name": "list", "template": "ui/kit/list", "perLine": 1})");
  Ref<SceneObject> cell = engine::ParseTemplate(R"({"name": "cell", "template": "ui/kit/toggle"})");
  Ref<SceneObject> last;
  for (int i = 0; i < 12; ++i) {
    last = engine::AddChild(screen->FindChild("list/view/grid"), cell);
    last->SetLocalPosition({0, -100 * i, 0});
  }
  const bool before = last->Get<engine::Toggle>()->Value();
  player.Tap("grid/cell#12");
  EXPECT_NE(last->Get<engine::Toggle>()->Value(), before);
}

TEST_F(PlayerTest, FailsOnWhatIsLoggedAsWrongUnlessItIsExpected) {
  UtilLog::Log("all is well");
  EXPECT_NONFATAL_FAILURE(UtilLog::LogWarning("the bag is torn"), "the bag is torn");
  player.Expect("the * is torn");
  UtilLog::LogError("the bag is torn");
}

TEST_F(PlayerTest, AHandlerThatThrowsIsLoggedWithItsObject) {
  Ref<SceneObject> screen = Show(R"({"name": "take", "template": "ui/kit/area"})");
  engine::EventListener::Get(screen->Child(0))->onClick += [](Ref<SceneObject>) { Ref<SceneObject>()->Name(); };
  EXPECT_NONFATAL_FAILURE(player.Tap("take"), "screen(Clone)/take");
}

TEST_F(PlayerTest, TheTabsOfAHiddenScreenAreLeftAlone) {
  const std::string tab = R"({"name": "tab", "template": "ui/kit/tab", "group": 1, "value": true})";
  Ref<SceneObject> hidden = Show(tab);
  hidden->SetActive(false);
  Show(tab);
  EXPECT_TRUE(hidden->Child(0)->Get<engine::Toggle>()->Value());
}

}  // namespace
}  // namespace Tolvane
