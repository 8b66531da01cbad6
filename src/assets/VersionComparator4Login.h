// Checks again that the content is up to date, just before a role enters the game.
#pragma once

#include "assets/TextFetcher.h"

namespace Tolvane {

//   auto check = std::make_shared<VersionComparator4Login>();
//   check->OnVersionComplete = {this, &RoleLogin::FinishCheckVersion};
//   check->CheckVersion();
class VersionComparator4Login : public TextFetcher {
 public:
  Delegate<void(int)> OnVersionComplete;  // 0: up to date; 1: the client has to be restarted
  Delegate<void()> OnVersionError, OnCheckVersionTimeOut;

  void CheckVersion();
  void Cancel();  // its end tells nobody

 private:
  void OnText(const std::string& text) override;
  void OnFailure(const std::string& detail) override;
  void OnTimeOut(engine::HttpState status) override;
};

}  // namespace Tolvane
