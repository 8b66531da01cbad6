// What the player's records, and the rules over them, ask the server for.
#include "model/bag/Package.h"
#include "model/progress/Story.h"
#include "model/shop/OrderInfo.h"
#include "net/ProtocolManager.h"
#include "net/requests/BagRequests.h"
#include "net/requests/MailRequests.h"
#include "net/requests/PaymentRequests.h"
#include "net/requests/StoryRequests.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane {

void ProvideAskedByRecords() {
  using namespace Mirel::Data::Entity;
  using namespace Mirel::Data::NetIO;

  Package::TellSold = [](const std::vector<int64_t>& ids, const std::vector<int>& counts) {
    ProtocolManager::GetInstance().SendNormalMassage(
        std::make_shared<SellItemOrEquip>(NetMsgBase::ArgumentText(ids), NetMsgBase::ArgumentText(counts), "", ""));
  };
  OrderInfo::FetchAll = [] { ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<AllOrderInfo>()); };
  Story::Buy = [](Story& asking, int64_t story, int64_t activity) {
    const auto request = std::make_shared<BuyStory>(std::to_string(story), false, activity);
    request->DealBuyStoryResult += {&asking, &Story::dealResult};
    request->OnSuccessfulDelegate += {&asking, &Story::AfterBuyStory};
    ProtocolManager::GetInstance().SendNormalMassage(request);
  };
  UserInfoHelper::RequstFakeMail = [](Delegate<void()> onEnd) {
    ProtocolManager::GetInstance().SendNormalMessageSeq(
        {std::make_shared<MailDrawFake>(), std::make_shared<MailFatchAll>()}, std::move(onEnd));
  };
}

}  // namespace Tolvane
