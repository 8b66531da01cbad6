// Lessons that a test writes for itself, on the shipped stage.
#pragma once

#include <string>

#include "features/guide/GuideLessonExecutor.h"

namespace Tolvane {

// In a scene that has an interface but no lobby.
struct TestLessons {
  TestLessons();

  // The nodes of a lesson, as in its file. The types "Say" and "End" are tasks: one logs its `text`, the other ends the
  // lesson, followed by its `action`.
  static void Write(const std::string& suffix, const std::string& nodes);
  static void WriteRound(const std::string& suffix, const std::string& fields);  // a lesson of one round

  static void WriteText(const std::string& file, const std::string& text);  // below Config/lesson

  static void WriteBrief(const std::string& suffix);  // ends at once

  // Runs a lesson that waits for a click on the button of this type, and lets it get there.
  static void Await(const std::string& button);

  static Mirel::Guide::GuideLessonExecutor& Executor() { return Mirel::Guide::GuideLessonExecutor::GetInstance(); }
};

}  // namespace Tolvane
