// Downloads one file at a time.
#pragma once

#include <memory>
#include <string>

namespace Tolvane {

class AssetsbundleDownloader : public engine::Object {
 public:
  Delegate<void()> onProcess;                         // another kilobyte was received
  Delegate<void(const std::string&)> onComplete;      // with the file's content
  Delegate<void(const std::string& detail)> onError;  // after four attempts, one second apart

  void Download(const std::string& URL, int64_t size);  // a reply of more than `size` bytes counts as an error
  void ReDownload();                                    // retries the same file

 private:
  void OnDownload(engine::HttpRequest& response);
  void PauseDownload(const std::string& detail);
  void DelayCall();

  std::shared_ptr<engine::HttpRequest> request_;
  std::string received_;
  size_t limit_ = 0;
  int retriesBefore_ = 0;  // retryCount_ when this attempt began
  int retryCount_ = 0;     // since the last data was received
};

}  // namespace Tolvane
