#include "support/TestContent.h"

#include <filesystem>
#include <fstream>

#include "engine/app/World.h"
#include "engine/content/pack/Packer.h"

namespace engine {

namespace fs = std::filesystem;

TestContent::TestContent() : folder_(fs::temp_directory_path() / "content-XXXXXX") {
  if (!mkdtemp(folder_.data())) throw std::runtime_error("cannot make " + folder_);
}

TestContent::~TestContent() {
  std::error_code ignored;
  fs::remove_all(folder_, ignored);
}

void TestContent::Write(const std::string& file, std::string_view bytes) const {
  fs::path path = fs::path(folder_) / "content" / file;
  fs::create_directories(path.parent_path());
  std::ofstream(path, std::ios::binary) << bytes;
}

std::string TestContent::Pack() const {
  World world({.data = folder_ + "/none"});
  std::string all;
  for (const std::string& fault : Packer::Pack(folder_ + "/content", Data() + "!assets")) all += fault + "\n";
  return all;
}

}  // namespace engine
