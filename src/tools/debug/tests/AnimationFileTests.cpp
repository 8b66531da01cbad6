#include "tools/debug/tests/AnimationFileTests.h"

#include <chrono>
#include <stdexcept>

#include "battle/skills/targets/Utils.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "engine/files/Options.h"

namespace Tolvane {
namespace {

using engine::Files;

std::string TemporaryFile(const char* name) { return Files::TemporaryPath() + "/" + name; }

void NeedWritten(bool isWritten, const std::string& path) {
  if (!isWritten) throw std::runtime_error("Cannot write " + path);
}

// Stops while results are logged, and runs on afterwards.
class RunningWatch {
 public:
  double Stop() {
    passed_ += std::chrono::steady_clock::now() - begin_;
    return std::chrono::duration<double, std::milli>(passed_).count();
  }
  void Start() { begin_ = std::chrono::steady_clock::now(); }

 private:
  std::chrono::steady_clock::time_point begin_ = std::chrono::steady_clock::now();
  std::chrono::steady_clock::duration passed_{};
};

}  // namespace

const std::string AnimationFileModifyTest::Document = R"(# A clip in YAML 1.1
name: 102_p_a_run
length: .666666687
loop: true
tracks:
- field: rotation
  keys:
  - time: 0
    value: {x: .564759433, y: .56475991, z: .425496101, w: -.425495088}
    inSlope: {x: 0, y: 0, z: 0, w: 0}
    outSlope: {x: 0, y: 0, z: 0, w: 0}
    tangents: 0
  - time: .666666687
    value: {x: .564759433, y: .56475991, z: .425496101, w: -.425495088}
    inSlope: {x: 0, y: 0, z: 0, w: 0}
    outSlope: {x: 0, y: 0, z: 0, w: 0}
    tangents: 0
  before: 2
  after: 2
  path: player_101/Bip001
)";
const std::string AnimationFileModifyTest::Document_changed =
    engine::Text::Replace(Document, "path: ", "path: __root__/");

void AnimationFileModifyTest::TestAll() {
  TestReadSpeed();
  TestReadAndWrite();
}

void AnimationFileModifyTest::TestReadSpeed() {
  const std::string copy = TemporaryFile("test1.anim");
  std::string clip = engine::Options::Text("animationToMeasure");
  if (clip.empty()) {
    clip = TemporaryFile("sample.anim");
    NeedWritten(Files::Write(clip, Document), clip);
  }

  RunningWatch watch;
  ReadAllInOneTime(clip);
  UtilLog::LogError("read to end time passed: {}", watch.Stop());
  watch.Start();
  ReadAllByLine(clip);
  UtilLog::LogError("read line by line time passed: {}", watch.Stop());
  watch.Start();
  const std::vector<std::string> lines = ReadAllByLineToArray(clip);
  UtilLog::LogError("read line by line to arraylist time passed: {}:: list count {}", watch.Stop(), lines.size());
  watch.Start();
  WriteLines(copy, lines);
  UtilLog::LogError("write line by line time passed: {}:: list count {}", watch.Stop(), lines.size());
  Files::Delete(copy);
}

void AnimationFileModifyTest::TestReadAndWrite() {
  const std::string file = TemporaryFile("test.anim"), changed = file + ".tmp";
  NeedWritten(Files::Write(file, Document), file);
  std::vector<std::string> lines = Utils::ReadAll(file);
  Utils::CombinList(Utils::ConvertAll(lines));
  Utils::WriteAll(changed, lines);
  Utils::CombinList(Utils::ReadAll(changed));
  NeedWritten(Files::Copy(changed, file), file);
  Files::Delete(changed);
  Files::Delete(file);
}

std::string AnimationFileModifyTest::ReadAllInOneTime(const std::string& path) {
  std::optional<std::string> text = Files::Read(path);
  if (!text) throw std::runtime_error("Cannot read " + path);
  return *std::move(text);
}

std::vector<std::string> AnimationFileModifyTest::ReadAllByLineToArray(const std::string& path) {
  std::vector<std::string> lines = engine::Text::Split(ReadAllInOneTime(path), "\n");
  if (lines.back().empty()) lines.pop_back();  // behind the last line end
  for (std::string& line : lines) {
    if (line.ends_with('\r')) line.pop_back();
  }
  return lines;
}

void AnimationFileModifyTest::WriteLines(const std::string& fileName, const std::vector<std::string>& lines) {
  NeedWritten(Files::Write(fileName, Utils::CombinList(lines)), fileName);
}

}  // namespace Tolvane
