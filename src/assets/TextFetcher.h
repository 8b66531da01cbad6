// Requests a text from a server.
#pragma once

#include <memory>
#include <string>

#include "assets/servers/IHTTPResponse.h"

namespace Tolvane {

class TextFetcher : public IHTTPDetailResponse, public std::enable_shared_from_this<TextFetcher> {
 protected:
  void Fetch(const std::string& url);

  virtual void OnText(const std::string& text) = 0;       // trimmed; "" for an error page
  virtual void OnFailure(const std::string& detail) = 0;  // no reply was received

  void OnTimeOut(engine::HttpState status) override;

 private:
  void OnData(const engine::Bytes& bytes, const std::string& url, const std::string& type,
              const std::string& tag) override;
  void OnInternalError(const std::string& detail) override { OnFailure(detail); }
  void OnError(const std::string& detail) override { OnFailure(detail); }
};

}  // namespace Tolvane
