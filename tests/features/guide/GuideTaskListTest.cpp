#include <gmock/gmock.h>

#include "core/Edition.h"
#include "engine/app/World.h"
#include "engine/graph/Blackboard.h"
#include "features/guide/GuideLessonTree.h"
#include "features/guide/lesson/GuideTask.h"

namespace Tolvane::Mirel::Guide {
namespace {

using engine::Status;
using testing::ElementsAre;
using Order = GuideTaskList::ActionsExecutionMode;

struct Timed : GuideTask {
  Timed(int steps, bool success, std::string& notes, char name)
      : steps(steps), success(success), notes(notes), name(name) {}
  void OnExecute() override { left = steps; }
  void OnUpdate() override {
    notes += name;
    if (--left <= 0) EndAction(success);
  }
  const int steps;
  const bool success;
  std::string& notes;
  const char name;
  int left = 0;
};

// Tasks a, b, c take these many steps; a negative one fails in its last. Each step of the list gives a word.
std::vector<std::string> StepsOf(Order order, const std::vector<int>& tasks, int steps) {
  std::string notes;
  GuideTaskList list;
  list.executionMode = order;
  for (int each : tasks)
    list.AddAction(std::make_unique<Timed>(std::abs(each), each > 0, notes, char('a' + list.actions.size())));
  engine::Blackboard board;
  std::vector<std::string> words;
  for (int i = 0; i < steps; ++i) {
    const Status status = list.Execute(nullptr, board);
    words.push_back(std::exchange(notes, "") + (status == Status::Running   ? ""
                                                : status == Status::Success ? "!"
                                                                            : "?"));
  }
  return words;
}

TEST(GuideTaskListTest, RunsAsManyTasksInAStepAsEndAtOnce) {
  const engine::World world;
  EXPECT_THAT(StepsOf(Order::ActionsRunInSequence, {}, 1), ElementsAre("!"));
  EXPECT_THAT(StepsOf(Order::ActionsRunInSequence, {1, 1, 3}, 3), ElementsAre("abc", "c", "c!"));
  EXPECT_THAT(StepsOf(Order::ActionsRunInSequence, {1, -2, 1}, 4), ElementsAre("ab", "b?", "ab", "b?"));
}

TEST(GuideTaskListTest, RunsAllTogether) {
  const engine::World world;
  EXPECT_THAT(StepsOf(Order::ActionsRunInParallel, {1, 3}, 3), ElementsAre("ab", "b", "b!"));
  EXPECT_THAT(StepsOf(Order::ActionsRunInParallel, {2, -1, 1}, 1), ElementsAre("ab?"));
}

TEST(GuideTaskListTest, ASentenceIsReadInThePlayersLanguage) {
  const engine::World world;  // in English
  const auto sentence = &GuideLessonTree::CurrentLanguageOrigLine;
  EXPECT_EQ(sentence("1\tnote\tcn\ttw\tjp\tkr\ten"), "en");
  EXPECT_EQ(sentence("1\tnote\tcn\ttw\tjp\tkr\t"), "cn");
  EXPECT_EQ(sentence("1\tnote\tcn"), "cn");
  EXPECT_EQ(sentence("1"), "");
  Edition::SetLanguage(Edition::Language::cn);
  EXPECT_EQ(sentence("1\tnote\tcn\ttw\tjp\tkr\ten"), "cn");
  Edition::SetLanguage(Edition::Language::jp);
  EXPECT_EQ(sentence("1\tnote\tcn\ttw\tjp\tkr\ten"), "en") << "as the captions that it names";
}

}  // namespace
}  // namespace Tolvane::Mirel::Guide
