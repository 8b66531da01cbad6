// State of the content update; there is one record per run.
#pragma once

#include <deque>
#include <string>
#include <vector>

#include "assets/AssetsbundleUtil.h"

namespace Tolvane {

struct VersionUpdateInfo {
  static VersionUpdateInfo& GetInstance();

  enum class STATE {
    NO_NEWEST,       // up to date
    SHOULD_UPDATE,   // there is a newer index
    MUST_UPDATE,     // there are files to download
    SHOULD_REPLACE,  // a new application package has to be installed
    SHOULD_DOWNLOAD,
    DOWNLOAD_ERROR,
    UNKNOW_CONN_ERROR,
    SHOULD_UPDATE_RETRY  // the index could not be fetched
  };
  STATE infoState = STATE::NO_NEWEST;

  static constexpr int STATE_CONNECTING = 0, STATE_DOWNLOADING = 1;
  int state = STATE_CONNECTING;

  void ClearChange();  // clears the files to download and to remove
  void Reset();        // also clears the index and the state

  std::string localVersion, remoteVersion;  // "" while unknown
  std::string apkUrl;                       // the page with new packages

  // The version that the update leads to, and its index.
  std::string remoteIndexVersion;
  BundleIndex remoteIndexDictionary;

  struct File {
    std::string md5, path;
    int64_t size = 0;  // bytes
  };
  std::deque<File> Added;            // still to be downloaded, in order
  std::vector<std::string> Removed;  // paths of the files to delete
  int count = 0;                     // files downloaded
  int64_t curentKB = 0, allKB = 0;   // received and total
};

}  // namespace Tolvane
