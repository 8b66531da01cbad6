// Tries for tools on the text form of animation clips, which has one key a line.
#pragma once

#include <string>
#include <vector>

namespace Tolvane {

// Measures how fast a clip is read and written by lines, and moves the curves of a sample clip below "__root__".
struct AnimationFileModifyTest {
  static const std::string Document, Document_changed;  // the sample, and what becomes of it

  void TestAll();
  void TestReadSpeed();  // of the clip that the option "animationToMeasure" names; of the sample without one
  void TestReadAndWrite();

  static std::string ReadAllInOneTime(const std::string& path);
  static void ReadAllByLine(const std::string& path) { ReadAllByLineToArray(path); }
  static std::vector<std::string> ReadAllByLineToArray(const std::string& path);
  static void WriteLines(const std::string& fileName, const std::vector<std::string>& lines);
};

struct AnimationFileKeyModifyTest {
  void TestAll() {}
  void TestInit() {}
};

}  // namespace Tolvane
