#include "config/FileUtils.h"

#include <stdexcept>

#include "config/TextFile.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/content/Resources.h"
#include "engine/files/Files.h"

namespace Tolvane {
namespace {

using engine::Files;

std::string FileOf(const std::string& path, const std::string& name) { return path + "//" + name; }

std::string TextOf(const FileUtils::Lines& lines) {
  std::string text;
  for (const std::string& line : lines) text += line + "\n";
  return text;
}

}  // namespace

const std::string& FileUtils::APPLICATION_PERSIST_DATA_PATH() { return Files::PersistentPath(); }

std::optional<std::string> FileUtils::LoadFile2String(const std::string& path, const std::string& name) {
  auto text = ReadTextFile(FileOf(path, name));
  if (!text) UtilLog::LogError("error:cannot open " + FileOf(path, name));
  return text;
}

std::optional<FileUtils::Lines> FileUtils::LoadFile(const std::string& path, const std::string& name) {
  auto text = LoadFile2String(path, name);
  if (!text) return std::nullopt;
  return LinesOf(*text);
}

bool FileUtils::WriteToFile(const std::string& path, const std::string& name, const std::string& info) {
  return WriteToFile(path, name, Lines{info});
}

bool FileUtils::WriteToFile(const std::string& path, const std::string& name, const Lines& lines) {
  return Files::Append(FileOf(path, name), TextOf(lines));
}

bool FileUtils::CreateOrAppendFile(const std::string& path, const std::string& name, const Lines& lines) {
  bool done = WriteToFile(path, name, lines);
  if (!done) UtilLog::LogError("cannot write " + FileOf(path, name));
  return done;
}

bool FileUtils::CreateAndWriteFile(const std::string& path, const std::string& name, const Lines& lines) {
  return Files::Write(FileOf(path, name), TextOf(lines));
}

bool FileUtils::CreateAndWriteUTF8File(const std::string& path, const std::string& name, const Lines& lines) {
  return CreateAndWriteFile(path, name, lines);
}

bool FileUtils::CreateAndWriteFile(const std::string& path, const std::string& name, const KeyValues& dict) {
  Lines lines;
  for (const auto& [key, value] : dict) lines.push_back(key + "=" + value);
  return CreateAndWriteFile(path, name, lines);
}

void FileUtils::DeleteFile(const std::string& path, const std::string& name) {
  if (Files::Exists(FileOf(path, name))) Files::Delete(FileOf(path, name));
}

std::optional<std::string> FileUtils::ReadFileToString(const std::string& path) {
  auto text = engine::Resources::Load<engine::RawAsset>(path);
  if (!text) return std::nullopt;
  return text->bytes;
}

std::optional<FileUtils::KeyValues> FileUtils::ReadFileToKeyValues(const std::string& path) {
  auto text = ReadTextFile(path);
  if (!text) return std::nullopt;
  KeyValues values;
  for (const std::string& line : LinesOf(*text)) {
    auto parts = engine::Text::Split(line, "=");
    if (parts.size() < 2) continue;
    if (values.Contains(parts[0])) throw std::invalid_argument("\"" + parts[0] + "\" is given twice in " + path);
    values.Set(parts[0], parts[1]);
  }
  return values;
}

}  // namespace Tolvane
