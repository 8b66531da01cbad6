// What is fetched and told when a reply has opened something.
#include "battle/requests/ExpeditionRequests.h"
#include "config/GlobalErrorMsgManager.h"
#include "features/lobby/MngrAntMethodData.h"
#include "features/lobby/PlayerTimeWithVit.h"
#include "model/GameDataHelper.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/ProtocolConstant.h"
#include "model/progress/Story.h"
#include "net/NetMsgSeq.h"
#include "net/ProtocolManager.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/ActivityPlayRequests.h"
#include "net/requests/ShopRequests.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;

void SendFollowUps(Delegate<void(const std::string&)> onShopSets) {
  ProtocolConstant& session = ProtocolConstant::Instance();
  if (!session.NeedGetCsc && !session.NeedGetShopSet && session.NeedGetApInfo == 0) return;

  auto fetches = std::make_shared<NetMsgSeq>(true);
  if (std::exchange(session.NeedGetCsc, false)) fetches->AddOneStep(std::make_shared<GetCSCInfo>(false));
  if (std::exchange(session.NeedGetShopSet, false)) {
    auto shops = std::make_shared<GetSetData>(NetMsgBase::ArgumentText(std::exchange(session.NeedGetShopSetIds, {})));
    shops->DealResult += std::move(onShopSets);
    fetches->AddOneStep(shops);
  }
  if (std::exchange(session.NeedGetApInfo, 0) != 0) {
    UserInfo::GetInstance().getActivityPlay().SetIsOpen(true);
    UserInfo::GetInstance().getStory().WhenApOpenCheckAllApStory();
    fetches->AddOneStep(std::make_shared<GetActivityPlayInfo>(),
                        [] { PlayerTimeWithVit::GetInstance().FinishGetGamePlayInfo(); });
    fetches->AddOneStep(std::make_shared<GetAllQuest>());  // those of an activity were left out until it ran
  }
  fetches->StartSendMsg();
}

void TellOfMainChapter(int64_t chapter) {
  const auto& main = GameDataHelper::GetMainChapters();
  const auto place = std::ranges::find(main, chapter);
  if (place == main.end()) return;
  const auto& texts = Mirel::GlobalErrorMsgManager::GetInstance();
  const std::string text = fmt::format("{}{}{}", texts.GetItem("UnlockMainChapterPrefix"), place - main.begin() + 1,
                                       texts.GetItem("UnlockMainChapterSuffix"));
  using Notice = MngrAntMethodData::IMngrAntMethod_ShowUnlockNotificationPanel;
  MngrAntMethod::instance()->AddAnt(
      std::make_shared<Notice>(UnlockNotificationPanelData{text, UnlockNotificationPanelData::EffectColor::Blue}));
}

}  // namespace

void ProvideFollowUps() {
  NetMsgSeq::SendFollowUps = &SendFollowUps;
  ProtocolManager::TellOfMainChapter = &TellOfMainChapter;
}

}  // namespace Tolvane
