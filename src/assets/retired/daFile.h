// Keeps the hashes that downloaded files should have, and those of the files found intact on this device.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace Tolvane {

// Files are named "folder/name", hashes are SHA-1 in hex. Until the server's list is set, every file counts as expired.
class daFile {
 public:
  using Hashes = OrderedMap<std::string, std::string>;
  enum class SHA1SUM { SUM_OK, SUM_ERROR, NOT_INLIST };

  // The server's list: {"files": {"folder": {"name": "hash"}}}, and the hash of the whole list. An invalid list changes
  // nothing.
  bool processServerBundleFileList(const nlohmann::ordered_json& filelist, const std::string& hash);
  bool checkServerHash(const std::string& hash);  // returns whether the list with that hash has to be fetched
  bool needFileListUpdate() const { return needListUpdate_; }
  void SetNeedFileListUpdate(bool need) { needListUpdate_ = need; }
  int serverBundleFiles() const { return static_cast<int>(serverHash_.size()); }
  bool isServerFileExists(const std::string& path, const std::string& name) const;

  // Files on this device.
  SHA1SUM checkSHA1(const std::string& path, const std::string& name, const std::string& srcSHA1);
  bool isFileHashValid(const std::string& path, std::string_view data);
  bool isLocalHashExpired(const std::string& path) const;
  // Missing or damaged files of the list, or of the server's list if it is null. Ignored folders are skipped.
  std::vector<std::string> getNonExistFileList(const Hashes* filelist, const std::vector<std::string>& ignorePath);

  void updateDataFilePath();  // sets the file that the next two use for the local hashes
  void updateHashData();      // saves the local hashes
  void loadLocalHash();

 private:
  void SetLocalHash(const std::string& path, const std::string& hash);

  Hashes serverHash_, localHash_;
  std::string localHashCache_;  // the file that stores localHash_
  bool needListUpdate_ = true;
  int needToFlush_ = 0;  // unsaved changes
  std::string serverMasterHash_;
};

}  // namespace Tolvane
