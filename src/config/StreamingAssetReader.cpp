#include "config/StreamingAssetReader.h"

#include "config/TextFile.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"

namespace Tolvane {

using engine::Files;

StreamingAssetReader& StreamingAssetReader::getInstance() { return engine::Services::Get<StreamingAssetReader>(); }

std::optional<std::string> StreamingAssetReader::LoadFileBySAPath(const std::string& relativePath,
                                                                  const std::string& baseFolder) const {
  const std::string& folder = baseFolder.empty() ? Files::ShippedPath() : baseFolder;
  auto path = Files::Inside(folder, std::string_view(relativePath).substr(relativePath.starts_with('/')));
  auto text = path ? ReadTextFile(*path) : std::nullopt;
  if (!text) UtilLog::LogError("file is not exist:" + folder + relativePath);
  return text;
}

std::optional<std::string> StreamingAssetReader::GetLessonFileAsStringBySAPath(const std::string& name) const {
  return LoadFileBySAPath("/lesson/" + name);
}

std::optional<std::string> StreamingAssetReader::GetLevelFileAsStringBySAPath(const std::string& name) const {
  return LoadFileBySAPath("/level/new/" + name);
}

bool StreamingAssetReader::WritePerfile(const std::string& relativePath, const std::string& target, bool overwrite,
                                        const std::string& baseFolder) const {
  if (!overwrite && Files::Exists(target)) return true;
  return Files::Write(target, LoadFileBySAPath(relativePath, baseFolder).value_or(""));
}

std::optional<std::string> StreamingAssetReader::LoadXML(const std::string& path) const {
  auto text = ReadTextFile(path);
  if (!text) UtilLog::LogError(" WWW LoadXML error:" + path);
  return text;
}

std::optional<std::string> StreamingAssetReader::LoadFileByFullPath(const std::string& path) const {
  auto text = ReadTextFile(path);
  if (!text) UtilLog::LogError(" WWW load LocalFile error:" + path);
  return text;
}

std::optional<std::vector<std::string>> StreamingAssetReader::LoadCSVLines(const std::string& path) const {
  auto text = LoadFileByFullPath(path);
  if (!text) return std::nullopt;
  auto lines = LinesOf(*text);
  std::erase(lines, "");
  return lines;
}

std::string StreamingAssetReader::LevelFilePath() { return Files::ShippedPath() + "/level/new/"; }
std::string StreamingAssetReader::LevelCfgFilePath() { return Files::ShippedPath() + "/leveleditorCSVData/"; }
std::string StreamingAssetReader::CSLEScriptPath() { return Files::ShippedPath() + CSLEScriptRelativePath; }

}  // namespace Tolvane
