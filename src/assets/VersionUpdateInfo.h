// How far the update of the content is: one record for the whole run.
#pragma once

#include <deque>
#include <string>
#include <vector>

#include "assets/AssetsbundleUtil.h"

namespace Tolvane {

struct VersionUpdateInfo {
  static VersionUpdateInfo& GetInstance();

  enum class STATE {
    NO_NEWEST,       // nothing to do
    SHOULD_UPDATE,   // there is a newer index
    MUST_UPDATE,     // files are to be downloaded
    SHOULD_REPLACE,  // only a new package of the application goes on
    SHOULD_DOWNLOAD,
    DOWNLOAD_ERROR,
    UNKNOW_CONN_ERROR,
    SHOULD_UPDATE_RETRY  // the index could not be fetched
  };
  STATE infoState = STATE::NO_NEWEST;

  static constexpr int STATE_CONNECTING = 0, STATE_DOWNLOADING = 1;
  int state = STATE_CONNECTING;

  void ClearChange();  // nothing is to be downloaded or removed
  void Reset();        // nor is an index or a verdict known

  std::string localVersion, remoteVersion;  // "" until they are known
  std::string apkUrl;                       // the page with new packages

  // What the update goes to.
  std::string remoteIndexVersion;
  BundleIndex remoteIndexDictionary;

  struct File {
    std::string md5, path;
  };
  std::deque<File> Added;            // still to be downloaded, in this order
  std::vector<std::string> Removed;  // paths that go
  int count = 0;                     // files that have come
  int64_t curentKB = 0, allKB = 0;   // received, of all
};

}  // namespace Tolvane
