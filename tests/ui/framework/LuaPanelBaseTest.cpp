#include "ui/framework/panels/LuaPanelBase.h"

#include <gtest/gtest.h>

#include "scripting/LuaBehaviour.h"
#include "support/TestScripts.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

TEST(LuaPanelBase, AScriptCreatesAndRemovesItsPanels) {
  engine::World world;
  StartScripts(world);
  const Ref<SceneObject> parent = SceneObject::Create("Panels");
  LuaPanelBase::GetInstance()->Parent = parent;
  const auto isScripted = [&](const char* name) { return bool{parent->FindChild(name)->Get<Lunvale::LuaBehaviour>()}; };

  EXPECT_EQ(RunScript(R"(
    local calls = ""
    ShopPanel = { Awake = function() calls = calls .. "awake " end }
    manager = Tolvane.Mirel.View.Panel.LuaPanelBase.GetInstance()
    manager:CreatePanel("ShopPanel", function(panel) calls = calls .. panel.name end)
    manager:CreatePanel("MailPanel")
    manager:ClosePanel("ShopPanel")
    return calls)"),
            "awake ShopPanel");
  EXPECT_TRUE(isScripted("ShopPanel"));
  EXPECT_FALSE(isScripted("MailPanel"));

  RunScript(R"(manager:ClosePanel("Shop") manager:CreatePanel("BagPanel"))");
  world.Steps(1);
  EXPECT_FALSE(parent->FindChild("ShopPanel"));
  EXPECT_TRUE(isScripted("BagPanel"));
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
