#include <gtest/gtest.h>

#include <filesystem>

#include "engine/app/World.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "support/TestContent.h"

namespace engine {
namespace {

// The build links the folders that this test reads beside the test programs.
std::string ReadLinked(const std::string& file) {
  World world;
  return Files::Read(std::filesystem::path(Files::DataPath()).parent_path() / file).value_or("");
}

// An example is a code block whose first line names its file: ```json resources/ui/door.template.json
TEST(DocumentsTest, TheExamplesOfTheContentPagePack) {
  TestContent content;
  content.Write("stencils/button.svg", ReadLinked("stencils/button.svg"));
  int examples = 0;
  std::string file;
  std::string text;
  for (const std::string& line : Text::Split(ReadLinked("docs/content.md"), "\n")) {
    if (!line.starts_with("```")) {
      text += line + "\n";
      continue;
    }
    if (!file.empty()) {
      content.Write(file, text);
      ++examples;
    }
    file = line.find(' ') == line.npos ? "" : line.substr(line.find(' ') + 1);
    text.clear();
  }
  ASSERT_GT(examples, 0);
  EXPECT_EQ(content.Pack(), "");
}

}  // namespace
}  // namespace engine
