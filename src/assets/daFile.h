// Knows what each downloaded file should be, and which of them were found whole on this device.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace Tolvane {

// Files go by "folder/name", hashes are SHA-1 in hex. Until the server's list is there every file counts as expired.
class daFile {
 public:
  using Hashes = OrderedMap<std::string, std::string>;
  enum class SHA1SUM { SUM_OK, SUM_ERROR, NOT_INLIST };

  // The server's list: {"files": {"folder": {"name": "hash"}}}, and the hash of it all. One that cannot be read changes
  // nothing.
  bool processServerBundleFileList(const nlohmann::ordered_json& filelist, const std::string& hash);
  bool checkServerHash(const std::string& hash);  // whether the list of that hash is still to be fetched
  bool needFileListUpdate() const { return needListUpdate_; }
  void SetNeedFileListUpdate(bool need) { needListUpdate_ = need; }
  int serverBundleFiles() const { return static_cast<int>(serverHash_.size()); }
  bool isServerFileExists(const std::string& path, const std::string& name) const;

  // What is on this device.
  SHA1SUM checkSHA1(const std::string& path, const std::string& name, const std::string& srcSHA1);
  bool isFileHashValid(const std::string& path, std::string_view data);
  bool isLocalHashExpired(const std::string& path) const;
  // Those of the list, or of the server's one, that are missing or damaged; without those in the ignored folders.
  std::vector<std::string> getNonExistFileList(const Hashes* filelist, const std::vector<std::string>& ignorePath);

  void updateDataFilePath();  // where the next two find what this device knows
  void updateHashData();      // saves it
  void loadLocalHash();

 private:
  void SetLocalHash(const std::string& path, const std::string& hash);

  Hashes serverHash_, localHash_;
  std::string localHashCache_;  // the file of the latter
  bool needListUpdate_ = true;
  int needToFlush_ = 0;  // changes that are not saved
  std::string serverMasterHash_;
};

}  // namespace Tolvane
