// Loads one downloaded bundle at a time.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/tasks/Routine.h"

namespace Tolvane {

class FileLoader {
 public:
  // Start them as routines. Afterwards there is a bundle, or isError returns true.
  engine::Routine LoadBinary(std::string data);
  engine::Routine LoadLocal(std::string path);
  std::shared_ptr<engine::HttpRequest> wwwLoader;  // alternatively, a request whose reply is the file

  bool onLoad = true;  // until the load has finished
  bool isDone() const;
  bool isError() const;
  std::shared_ptr<engine::Bundle> GetAssetBundle();  // null until it is loaded
  std::optional<std::string> GetByte() const;        // the request's reply
  std::optional<std::string> GetText() const { return GetByte(); }

  void UnloadFile(bool unloadAllLoadedObjects);
  void ClearError() { isFileCorrupt_ = false; }
  std::string cache;  // path of the file that ClearCache deletes
  void ClearCache();

  static const std::string& GetDocumentsPath();
  // Paths from lists and requests may begin with "/". Nullopt if the path leads out of the folder.
  static std::optional<std::string> Below(const std::string& folder, std::string_view path);
  static int64_t GetDirectorySize(const std::string& folder);  // bytes of all files in it

 private:
  void init();

  std::shared_ptr<engine::Bundle> assetBundle_;
  bool isFileCorrupt_ = false;
};

// A file that may have to be downloaded.
class PartialDownloadFileInfo {
 public:
  PartialDownloadFileInfo(std::string dir, std::string path) : dir(std::move(dir)), path(std::move(path)) {}
  void Mark() { needToDownload_ = true; }
  bool isMarked() const { return needToDownload_; }
  const std::string dir, path;

 private:
  bool needToDownload_ = false;
};

}  // namespace Tolvane
