#include "net/requests/ExpeditionPathRequests.h"

#include "net/ProtocolManager.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, ExpeditionPath) {
  const auto isOpen = [](bool open) {
    return [open] { EXPECT_EQ(ProtocolManager::GetInstance().IsExpeditionOpen, open); };
  };
  Check({
      {Make<CheckExpedition>(), "rid=7", "{\"content\": \"True\"}", "success", isOpen(false)},
      {Make<CheckExpedition>(), "rid=7", "[]", "success", isOpen(false)},
      {Make<CheckExpedition>(), "rid=7", "true?", "", isOpen(false)},
      {Make<CheckExpedition>(), "rid=7", "{\"content\": \"true\"}", "success", isOpen(true)},
      {Make<NotifyUpdateExpedition>(), "rid=7", "whatever", "success"},
      {Make<GetExpeditionProgress>(), "rid=7", "whatever", "success"},
      {Make<CommitExpeditionProgress>(std::vector<int64_t>{1001, 1002}, std::vector<int>{50, 60, 70, 80, 90}, 400, 1,
                                      "x"),
       "rid=7&sid1=1001&sid2=1002&sid3=&sid4=&energy1=50&energy2=60&energy3=70&energy4=80&hp=400&data=x&state=1",
       "whatever", "success"},
      {Make<ResetExpeditionProgress>(), "rid=7", "whatever", "success"},
      {Make<ReceiveChest>(), "rid=7", "whatever", "success"},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
