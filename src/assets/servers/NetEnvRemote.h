// The downloaded environment: the version of the local content picks the set of addresses.
#pragma once

#include "assets/servers/IHTTPResponse.h"
#include "assets/servers/NetEnv.h"

namespace Tolvane {

//   env = std::make_shared<NetEnvRemote>();
//   env->OnFinish += {this, &PatchScreen::OnTask1Finish};
//   env->Init(channel);                                     // again after a failure
class NetEnvRemote : public NetEnv, public IHTTPDetailResponse, public std::enable_shared_from_this<NetEnvRemote> {
 public:
  static constexpr int ERROR_TYPE_NO_NETWORK = 1;
  static constexpr int ERROR_TYPE_NETWORK_OTHER = 2;

  using FinishDelegate = Delegate<void(int)>;
  Signal<int> OnFinish;  // 0: the router stands; else one of the ERROR_TYPEs

  void Init(std::string_view channel);
  static bool CheckNetwrokValid();
  static std::string GetLocalVersion();

  std::shared_ptr<Domain> ParseMapping(std::string_view version, std::string_view content,
                                       const Domains& domains) const override;

  void OnInternalError(const std::string& detail) override;
  void OnError(const std::string& detail) override;
  void OnTimeOut(engine::HttpState status) override;
  void OnData(const engine::Bytes& bytes, const std::string& url, const std::string& type,
              const std::string& tag) override;

 private:
  static constexpr int STAGE_GET_ENV = 1;
  static constexpr int STAGE_GET_MAPPING = 2;

  std::optional<int> Take(const std::string& text, const std::string& tag);  // the finish code, once it has ended

  int stage_ = 0;  // idle
  Domains domains_;
  std::string envURL_, mappingURL_;
};

}  // namespace Tolvane
