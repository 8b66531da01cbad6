#include "support/TestLessons.h"

#include <gtest/gtest.h>

#include "assets/AssetsManager.h"
#include "engine/app/World.h"
#include "engine/content/Template.h"
#include "engine/content/ZipFile.h"
#include "engine/files/Files.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Widget.h"
#include "features/guide/Stage.h"
#include "features/guide/lesson/GuideTask.h"

namespace Tolvane {
namespace {

using namespace Mirel::Guide;
using engine::Files;

class Say : public GuideTask {
 public:
  void OnExecute() override {
    engine::Log::Info("says {}", text);
    EndAction(true);
  }
  static void Describe(engine::TypeInfo<Say>& type) { FIELDS(text); }

  std::string text;
};

class Fail : public GuideTask {
 public:
  void OnExecute() override { EndAction(false); }
  static void Describe(engine::TypeInfo<Fail>& type) {}
};

class End : public GuideTask {
 public:
  void OnExecute() override { TestLessons::Executor().EndAndClear(action, {argument}); }
  static void Describe(engine::TypeInfo<End>& type) { FIELDS(action, argument); }

  GuideLessonExecutor::ExtraAction action = GuideLessonExecutor::ExtraAction::Empty;
  std::string argument;
};

// As if an update had brought it.
void WriteBundle(const std::string& path, const std::string& asset, const std::string& bytes) {
  const std::string file = Files::PersistentPath() + "/assetbundle/" + path + ".ab";
  Files::MakeFolder(file.substr(0, file.rfind('/')));
  Files::Write(file, engine::ZipFile::Write({{"bundle.json", R"({"assets": [")" + asset + R"("]})"}, {asset, bytes}}));
}

}  // namespace

TestLessons::TestLessons() {
  const auto stage = AssetsManager::LoadResources("UI/Prefab/GuideStage", AssetsManager::AssetsType::UnCare);
  engine::AddChild(engine::Find("/ui"), stage);
  Content::Stage::GetInstance()->Init();
}

void TestLessons::WriteText(const std::string& file, const std::string& text) {
  WriteBundle("config/lesson/" + file.substr(0, file.rfind('.')), file, text);
}

void TestLessons::Write(const std::string& suffix, const std::string& nodes) {
  auto& types = engine::TypeRegistry::Instance();
  types.Add<Say>("Tolvane.Mirel.Guide.GuideLessonTree.Say");
  types.Add<End>("Tolvane.Mirel.Guide.GuideLessonTree.End");
  types.Add<Fail>("Tolvane.Mirel.Guide.GuideLessonTree.Fail");
  WriteText("test.txt", "\t\t\n");
  WriteBundle(
      "assets/resources/guide/lesson/lesson" + suffix, "lesson" + suffix + ".graph.json",
      R"({"graph": "GuideLessonTree", "prime": 1, "data": {"sentenceFName": "test.txt"}, "nodes": [)" + nodes + "]}");
}

void TestLessons::WriteRound(const std::string& suffix, const std::string& fields) {
  Write(suffix, R"({"id": 1, "type": "GuideRoundNode", "round": {"type": "GuideRound", )" + fields + "}}");
}

void TestLessons::WriteBrief(const std::string& suffix) {
  WriteRound(suffix, R"("execMode": "onlyCMDList", "a4cmdList": {"actions": [{"type": "End"}]})");
}

void TestLessons::Await(const std::string& button) {
  WriteRound("await", R"("triggerType": ")" + button + R"(", "a4cmdList": {"actions": [{"type": "End"}]})");
  Executor().StartGuideTaskLesson("await");
}

}  // namespace Tolvane
