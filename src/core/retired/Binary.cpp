#include "core/retired/Binary.h"

#include "engine/files/Files.h"

namespace Tolvane {

std::string Binary::StreamToBytes(std::istream& stream) {
  std::string bytes(std::istreambuf_iterator<char>(stream), {});
  stream.clear();
  stream.seekg(0);
  return bytes;
}

bool Binary::StreamToFile(std::istream& stream, const std::string& fileName) {
  return engine::Files::Write(fileName, StreamToBytes(stream));
}

std::stringstream Binary::FileToStream(const std::string& fileName) {
  return BytesToStream(engine::Files::Read(fileName).value_or(""));
}

std::stringstream Binary::BytesToStream(std::string bytes) { return std::stringstream(std::move(bytes)); }

}  // namespace Tolvane
