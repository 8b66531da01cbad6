// Bytes between streams and files.
#pragma once

#include <iosfwd>
#include <sstream>
#include <string>

namespace Tolvane {

struct Binary {
  static std::string StreamToBytes(std::istream& stream);  // all from its place on; then it stands at its start
  static bool StreamToFile(std::istream& stream, const std::string& fileName);
  static std::stringstream FileToStream(const std::string& fileName);  // a missing file is an empty stream
  static std::stringstream BytesToStream(std::string bytes);

  // No object has a form in bytes.
  static std::string ObjectToBytes(const Value& object) { return {}; }
  static Value BytesToObject(const std::string& bytes) { return {}; }
};

}  // namespace Tolvane
