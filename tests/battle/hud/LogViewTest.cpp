#include "battle/hud/LogView.h"

#include <gmock/gmock.h>
#include <imgui/imgui.h>
#include <imgui/imgui_internal.h>

#include "engine/app/World.h"
#include "engine/files/Files.h"
#include "engine/scene/Scenes.h"

namespace Tolvane {
namespace {

using testing::StartsWith;

class LogViewTest : public testing::Test {
 protected:
  std::string Mirrored() {
    world_.Step(1 / 30.0, true);
    const std::string file = LogView::outpath();
    return engine::Files::Exists(file) ? engine::Files::Read(file).value() : "no file";
  }
  static bool IsDrawn() {
    ImGuiWindow* window = ImGui::GetCurrentContext() ? ImGui::FindWindowByName("LogView") : nullptr;
    return window && window->Active;
  }

  engine::World world_;
};

TEST_F(LogViewTest, AnErrorGivesItsMessageAndItsStackTrace) {
  engine::Files::Write(LogView::outpath(), "of an earlier overlay");
  const Ref<LogView> view = SceneObject::Create("holder")->Add<LogView>();
  EXPECT_EQ(Mirrored(), "no file");
  view->HandleLog("broken", "in Update", engine::LogLevel::Error);
  view->HandleLog("odd", "in Update", engine::LogLevel::Warning);
  EXPECT_EQ(Mirrored(), "broken\nin Update\nodd\n");
}

TEST_F(LogViewTest, LongMessagesAreCut) {
  const Ref<LogView> view = SceneObject::Create("holder")->Add<LogView>();
  for (const size_t length : {2048, 2049}) view->HandleLog(std::string(length, 'a'), "", engine::LogLevel::Info);
  EXPECT_EQ(Mirrored().size(), 2 * (2048 + sizeof("\n") - 1));
}

TEST_F(LogViewTest, AnOverlayThatIsOffCatchesAndWritesLater) {
  const Ref<LogView> view = SceneObject::Create("holder")->Add<LogView>();
  view->SetEnabled(false);
  engine::Log::Info("first");
  EXPECT_EQ(Mirrored(), "no file");
  view->SetEnabled(true);
  EXPECT_EQ(Mirrored(), "first\n");
}

TEST_F(LogViewTest, TheKeptOverlayServesEverywhere) {
  const Ref<LogView> kept = LogView::Keep();
  const Ref<SceneObject> root = SceneObject::Create("UI Root");
  const Ref<LogView> second = root->Add<LogView>();
  EXPECT_FALSE(second);
  world_.Step(1 / 30.0, true);
  EXPECT_TRUE(root) << "it removes itself and not its object";
  EXPECT_FALSE(IsDrawn());

  LogView::ToggleExistedView();
  EXPECT_FALSE(kept->Enabled());
  LogView::ToggleExistedView();
  world_.Step(1 / 30.0, true);
  EXPECT_TRUE(IsDrawn());
  LogView::TryHideExistedView();
  EXPECT_FALSE(kept->Enabled());

  LogView::ToggleInMainUI();
  EXPECT_TRUE(kept->Enabled());
  LogView::ToggleInMainUI();
  EXPECT_FALSE(kept->Enabled());
}

TEST_F(LogViewTest, TheLobbyHasItsOwn) {
  LogView::ToggleInMainUI();  // without an interface
  const Ref<SceneObject> root = SceneObject::Create("UI Root (3D)");
  LogView::ToggleInMainUI();
  world_.Step(1 / 30.0, true);
  EXPECT_TRUE(IsDrawn());
  LogView::ToggleInMainUI();
  EXPECT_FALSE(root->Get<LogView>()->Enabled());
}

}  // namespace
}  // namespace Tolvane
