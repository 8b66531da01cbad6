/*
 * Fetches a file in fragments over HTTP and collects them in memory until the reply is complete.
 * Download prepares the request and ReDownload sends it. OnDownload then runs as the reply
 * advances and ends in onComplete or in PauseDownload, which either schedules DelayCall to send
 * the same request again or gives up with onError.
 */
#include "assets/AssetsbundleDownloader.h"

#include "assets/AssetsbundleUtil.h"
#include "core/EnumName.h"
#include "core/GUtilListener.h"
#include "engine/http/Http.h"

namespace Tolvane {

using engine::HttpRequest;
using engine::HttpState;

void AssetsbundleDownloader::Download(const std::string& URL, int64_t size) {
  constexpr int kKilobyte = 1024;
  limit_ = static_cast<size_t>(size);
  request_ = HttpRequest::Create("GET", URL);
  request_->bypassCache = true;
  request_->fragmentSize = kKilobyte;
  request_->done = {this, &AssetsbundleDownloader::OnDownload};
  ReDownload();
}

void AssetsbundleDownloader::ReDownload() {
  received_.clear();
  retriesBefore_ = retryCount_;
  request_->Send();
}

void AssetsbundleDownloader::OnDownload(HttpRequest& response) {
  for (const std::string& fragment : response.TakeFragments()) {
    // received_ never exceeds limit_, so the subtraction cannot wrap. With a limit of 1500 and
    // 1024 bytes received, up to 476 more are accepted.
    if (fragment.size() > limit_ - received_.size()) {
      response.Abort();
      // Accepted fragments have set the count to 0, so without this line an overlong reply would
      // be retried forever.
      retryCount_ = retriesBefore_;  // the received data does not count as progress
      return PauseDownload("the reply is longer than the index says: " + response.Url());
    }
    received_ += fragment;
    retryCount_ = 0;
    onProcess();
  }
  if (response.State() == HttpState::Processing) return;
  if (response.State() != HttpState::Finished)
    return PauseDownload(fmt::format("{}: {}", EnumName(response.State()), response.Error()));
  if (received_.empty()) return PauseDownload("Warning: Response no fragments , " + response.Url());
  onComplete(std::exchange(received_, ""));
}

void AssetsbundleDownloader::PauseDownload(const std::string& detail) {
  constexpr int kRetries = 3;
  constexpr double kPause = 1;
  if (retryCount_ < kRetries) {
    AssetsbundleUtil::WriteUpdateLogFile(detail);
    GUtilListener::calledTime({this, &AssetsbundleDownloader::DelayCall}, kPause);
    return;
  }
  // Gives a later ReDownload its full set of retries again.
  retryCount_ = 0;
  onError(detail);
}

void AssetsbundleDownloader::DelayCall() {
  ++retryCount_;
  AssetsbundleUtil::WriteUpdateLogFile(fmt::format("retry: {} retry count :{}", request_->Url(), retryCount_));
  ReDownload();
}

}  // namespace Tolvane
