#include "engine/types/TypeRegistry.h"
#include "tools/debug/tests/BlockGizmo.h"
#include "tools/debug/tests/GameSocket.h"
#include "tools/debug/tests/MapBoxCollider.h"
#include "tools/debug/tests/QuickDrawPanel.h"
#include "tools/debug/tests/SceneTests.h"
#include "tools/debug/tests/ShowFPS.h"
#include "tools/debug/tests/SmartWatch.h"
#include "tools/debug/tests/Tester.h"

namespace Tolvane {

void RegisterDebugTests(engine::TypeRegistry& types) {
  using Lesson = ChooseLesson2Test::TestLessonNameSet;
  types.AddEnum<Lesson>(
      "Tolvane.ChooseLesson2Test.TestLessonNameSet",
      VALUES(Lesson, prebattle, PlotS1E6a, PlotS2E1b, PlotS2E10a, PlotS3E6a, PlotS3E7b, PlotS3E10a, PlotS4E10a,
             PlotS5E10a, Theatre01, Theatre02, Theatre03, Theatre04, Theatre05, Theatre06));
  types.Add<AppInit>();
  types.Add<testAim>();
  types.Add<TestMain>();
  types.Add<TestServantClick>();
  types.Add<ChooseLesson2Test>();
  types.Add<Robot>();
  types.Add<RobotControl>();
  types.Add<AGMF_Test>();
  types.Add<ttt>();

  types.Add<MapBoxCollider>();
  types.Add<Assets::Script::Mirel::Level::Map::BlockGizmo>();
  types.Add<Assets::Script::Mirel::Level::Map::DynamicColliderView>();
  types.Add<GameSocket>();
  types.Add<ShowFPS>();
  types.Add<Tester>();
  types.Add<TestNewScene>();
  types.Add<Mirel::View::Panel::QuickDrawPanel>();
  types.Add<Mirel::View::Panel::SmartWatch>();
}

}  // namespace Tolvane
