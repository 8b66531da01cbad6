#include "features/chat/ChatConnection.h"

#include "config/ManagerOfflineIO.h"
#include "core/Edition.h"
#include "engine/files/Options.h"
#include "features/chat/OfflineChat.h"

namespace Tolvane::Mirel::Core::Manager {
namespace {

std::string NameOfSet() {
  switch (Edition::sdkPlatform()) {
    using enum Edition::SDKPlatform;
    case android_taptap:
    case ios_taptap:
    case android_en:
    case ios_en:
      return "mainland";
    case android_jp:
    case android_jp_test:
    case ios_jp:
    case ios_jp_test:
      return "japan";
    default:
      return "international";
  }
}

}  // namespace

ChatCredentials ChatCredentials::OfEdition() {
  const std::string set = "chat." + NameOfSet();
  return {engine::Options::Text(set + ".id"), engine::Options::Text(set + ".key"),
          engine::Options::Text(set + ".region")};
}

// The service itself has no client for this system.
ChatConnection* ChatConnection::Open(const ChatCredentials&) {
  return ManagerOfflineIO::isRead() ? &OfflineChat::GetInstance() : nullptr;
}

}  // namespace Tolvane::Mirel::Core::Manager
