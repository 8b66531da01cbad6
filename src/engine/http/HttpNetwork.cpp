#include "engine/http/HttpNetwork.h"

#include <curl/curl.h>
#include <signal.h>

#include <algorithm>

#include "engine/core/Arrivals.h"

namespace engine {
namespace {

constexpr size_t kLongestBody = 32 << 20;  // longer replies are streamed

CURLM* MakeMulti() {
  [[maybe_unused]] static const CURLcode once = curl_global_init(CURL_GLOBAL_DEFAULT);
  CURLM* multi = curl_multi_init();
  // A request that went into a connection which the server had ended is sent again, but no more than five times: with
  // more connections at rest it would be lost.
  curl_multi_setopt(multi, CURLMOPT_MAXCONNECTS, 5L);
  return multi;
}

// The address as servers want it: with a scheme, and with blanks and letters beyond ASCII escaped.
std::string FullUrl(const std::string& url) {
  constexpr std::string_view kScheme = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+-.";
  size_t end = url.find_first_not_of(kScheme);
  bool hasScheme = end != url.npos && end == url.find("://");
  std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), &curl_url_cleanup);
  char* full = nullptr;
  if (curl_url_set(parts.get(), CURLUPART_URL, (hasScheme ? url : "http://" + url).c_str(),
                   CURLU_URLENCODE | CURLU_ALLOW_SPACE | CURLU_NON_SUPPORT_SCHEME) != CURLUE_OK) {
    return "";
  }
  curl_url_get(parts.get(), CURLUPART_URL, &full, 0);
  std::string text = full ? full : "";
  curl_free(full);
  return text;
}

}  // namespace

struct HttpNetwork::Job {
  explicit Job(std::shared_ptr<HttpTransfer> transfer);
  ~Job();

  bool Write(std::string_view bytes);
  void End(CURLcode result);

  const std::shared_ptr<HttpTransfer> transfer;
  const Errand errand;
  CURL* const easy = curl_easy_init();
  curl_slist* headers = nullptr;
  char reason[CURL_ERROR_SIZE] = "";
  HttpNews news;
  Bytes fragment;  // not full yet
};

HttpNetwork::Job::Job(std::shared_ptr<HttpTransfer> started) : transfer(std::move(started)) {
  for (const std::string& header : transfer->headers) headers = curl_slist_append(headers, header.c_str());
  auto milliseconds = [](double seconds) { return static_cast<long>(std::max(seconds, 0.0) * 1000); };

  curl_easy_setopt(easy, CURLOPT_PRIVATE, this);
  curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, reason);
  curl_easy_setopt(easy, CURLOPT_URL, FullUrl(transfer->url).c_str());
  curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 10L);
  curl_easy_setopt(easy, CURLOPT_HTTPHEADER, headers);
  if (!transfer->body.empty() || transfer->method == "POST") {
    curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer->body.size()));
    curl_easy_setopt(easy, CURLOPT_POSTFIELDS, transfer->body.data());
  }
  if (transfer->method == "HEAD")
    curl_easy_setopt(easy, CURLOPT_NOBODY, 1L);
  else if (transfer->method != "POST")
    curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, transfer->method.c_str());

  // The time-outs count on Time::Real, which stands still while a fast run waits for this very reply: so the device's
  // clock has to end it as well.
  curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT_MS, milliseconds(transfer->connectTimeout));
  if (transfer->fragmentSize <= 0) {
    curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, milliseconds(transfer->timeout));
  } else if (transfer->timeout > 0) {
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, milliseconds(transfer->timeout) / 1000 + 1);
  }
  curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);  // never waits for a name server that does not answer
  // Some servers end a connection after 5 seconds of rest. The library counts whole seconds: it reuses one that has
  // rested for less than 4.
  curl_easy_setopt(easy, CURLOPT_MAXAGE_CONN, 3L);

  curl_easy_setopt(easy, CURLOPT_PREREQDATA, this);
  curl_easy_setopt(
      easy, CURLOPT_PREREQFUNCTION, +[](void* job, char*, char*, int, int) {
        static_cast<Job*>(job)->transfer->connected = true;
        return CURL_PREREQFUNC_OK;
      });
  curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
  curl_easy_setopt(
      easy, CURLOPT_WRITEFUNCTION, +[](char* bytes, size_t, size_t count, void* job) -> size_t {
        return static_cast<Job*>(job)->Write({bytes, count}) ? count : 0;
      });
}

HttpNetwork::Job::~Job() {
  curl_easy_cleanup(easy);
  curl_slist_free_all(headers);
}

bool HttpNetwork::Job::Write(std::string_view bytes) {
  transfer->received += bytes.size();
  if (transfer->fragmentSize <= 0) {
    news.body += bytes;
    return news.body.size() <= kLongestBody;
  }
  while (!bytes.empty()) {
    size_t taken = std::min(bytes.size(), transfer->fragmentSize - fragment.size());
    fragment += bytes.substr(0, taken);
    bytes.remove_prefix(taken);
    if (fragment.size() == static_cast<size_t>(transfer->fragmentSize))
      news.fragments.push_back(std::exchange(fragment, {}));
  }
  return true;
}

void HttpNetwork::Job::End(CURLcode result) {
  if (!fragment.empty()) news.fragments.push_back(std::move(fragment));
  if (result == CURLE_OK) {
    news.state = HttpState::Finished;
  } else if (result == CURLE_OPERATION_TIMEDOUT) {
    news.state = transfer->TimedOut();
  } else {
    news.state = HttpState::Error;
    if (news.body.size() > kLongestBody)
      news.error = "the reply is too long";
    else
      news.error = *reason ? reason : curl_easy_strerror(result);
  }
  if (result != CURLE_OK) news.body.clear();
}

HttpNetwork::HttpNetwork(Receiver receiver)
    : receiver_(std::move(receiver)), multi_(MakeMulti()), thread_([this] { Run(); }) {}

HttpNetwork::~HttpNetwork() {
  ending_ = true;
  curl_multi_wakeup(multi_);
  thread_.join();
  for (auto& job : jobs_) curl_multi_remove_handle(multi_, job->easy);
  jobs_.clear();
  curl_multi_cleanup(multi_);
}

void HttpNetwork::Start(std::shared_ptr<HttpTransfer> transfer) {
  auto job = std::make_unique<Job>(std::move(transfer));
  {
    std::lock_guard lock(mutex_);
    new_.push_back(std::move(job));
  }
  curl_multi_wakeup(multi_);
}

void HttpNetwork::Cancel(HttpTransfer& transfer) {
  transfer.cancelled = true;
  curl_multi_wakeup(multi_);
}

void HttpNetwork::Run() {
  sigset_t brokenPipe;  // a server that hangs up is no reason to end
  sigemptyset(&brokenPipe);
  sigaddset(&brokenPipe, SIGPIPE);
  pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);

  while (!ending_) {
    TakeNewJobs();
    DropCancelledJobs();
    int running = 0;
    curl_multi_perform(multi_, &running);
    TellFragments();
    TellEnds();
    curl_multi_poll(multi_, nullptr, 0, 60'000, nullptr);
  }
}

void HttpNetwork::TakeNewJobs() {
  std::lock_guard lock(mutex_);
  for (auto& job : new_) {
    curl_multi_add_handle(multi_, job->easy);
    jobs_.push_back(std::move(job));
  }
  new_.clear();
}

void HttpNetwork::DropCancelledJobs() {
  std::erase_if(jobs_, [this](const auto& job) {
    if (!job->transfer->cancelled) return false;
    curl_multi_remove_handle(multi_, job->easy);
    return true;
  });
}

void HttpNetwork::TellFragments() {
  for (auto& job : jobs_) {
    if (!job->news.fragments.empty()) Tell(*job);
  }
}

void HttpNetwork::TellEnds() {
  int left = 0;
  while (CURLMsg* message = curl_multi_info_read(multi_, &left)) {
    CURLcode result = message->data.result;
    Job* job = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &job);
    curl_multi_remove_handle(multi_, job->easy);
    job->End(result);
    Tell(*job);
    std::erase_if(jobs_, [&](const auto& each) { return each.get() == job; });
  }
}

void HttpNetwork::Tell(Job& job) {
  long status = 0;
  curl_easy_getinfo(job.easy, CURLINFO_RESPONSE_CODE, &status);
  job.news.status = static_cast<int>(status);
  job.errand.Add([this, transfer = job.transfer, news = std::exchange(job.news, {})]() mutable {
    receiver_(transfer, std::move(news));
  });
}

}  // namespace engine
