// What is fetched between the login of a role and the lobby.
#include "assets/AssetsManager.h"
#include "assets/AtlasPool.h"
#include "assets/LoginMsgProxy.h"
#include "audio/AudioManager.h"
#include "battle/requests/ActivityBattleRequests.h"
#include "battle/requests/ExpeditionRequests.h"
#include "config/ManagerCsv.h"
#include "core/UtilLog.h"
#include "model/UserInfo.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/ZoneRoleInfo.h"
#include "net/NetMsgSeq.h"
#include "net/ProtocolManager.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/ActivityPlayRequests.h"
#include "net/requests/ActivityRequests.h"
#include "net/requests/BagRequests.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/MailRequests.h"
#include "net/requests/MercenaryRequests.h"
#include "net/requests/PaymentRequests.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/ProgressRequests.h"
#include "net/requests/RoleRequests.h"
#include "net/requests/ServantRequests.h"
#include "net/requests/ShopRequests.h"
#include "net/requests/StoryRequests.h"
#include "net/requests/TimeRequests.h"
#include "platforms/OrvikHelper.h"
#include "ui/framework/PreLoadingComp.h"

namespace Tolvane {
namespace {

using namespace Mirel;
using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;
using Core::Manager::Audio::AudioManager;
using Requests = std::vector<ProtocolManager::Request>;

// Sends all at once, and goes on when each has succeeded. What goes wrong ends in the restart box.
engine::Routine Fetch(Requests requests) {
  auto sequence = std::make_shared<NetMsgSeq>(true);
  sequence->SetDefaultMode(NetworkAlertUI::ExceptionMode::loadIntoMainUI);
  sequence->AddOneStep(requests);
  sequence->StartSendMsg();
  co_await engine::Until([&] { return sequence->IsComplete(); });
}
engine::Routine Fetch(ProtocolManager::Request request) { return Fetch(Requests{std::move(request)}); }

Requests WhatTheLobbyNeeds() {
  return {
      std::make_shared<GetTimeDatas>(),
      std::make_shared<BackpackGetAllItemsLogic>(),
      std::make_shared<BackpackGetAllEquipsLogic>(),
      std::make_shared<GetServantListLogic>(),
      std::make_shared<UserAllProgressLogic>(),
      std::make_shared<GetAllAchieve>(),
      std::make_shared<MailFatchAll>(),
      std::make_shared<GetAllActivity>(),
      std::make_shared<AllOrderInfo>(),
      std::make_shared<AllShopSet>(),
      std::make_shared<GetUserGuildInfo>(),
      std::make_shared<GetCSCInfo>(false),
      std::make_shared<GetChatInfo>(),
      std::make_shared<GetActivityPlayInfo>(),
      std::make_shared<GetRank>(),
      std::make_shared<GetCSCRank>(),
      std::make_shared<GetStoryInfo>(),
      std::make_shared<VipInfo>(),
      std::make_shared<GetCycleShopInfo>(),
      std::make_shared<CheckRedeemFunction>(),
      std::make_shared<GetRateInfo>(),
  };
}

// What depends on the player's guild and on the activity, which have to be known: of an activity's quests, for one,
// those are kept that come while it runs.
Requests WhatGuildAndActivityAdd() {
  Requests requests{std::make_shared<GetAllQuest>()};
  const std::string guild = UserInfo::GetInstance().GetGuild().GuildID();
  if (!guild.empty()) requests.push_back(std::make_shared<GetAllMercenariesList>(guild));
  if (const auto rule = ProtocolManager::RuleFetch()) requests.push_back(rule);
  return requests;
}

// The publisher of the Korean editions hears of new roles, on iOS also of each login.
void ReportLogin() {
  using Platform = ManagerCsv::SDKPlatform;
  ProtocolConstant& session = ProtocolConstant::Instance();
  const bool isNew = std::exchange(session.NeedTrackCreateRole, false);
  if (ManagerCsv::languageDefault() != ManagerCsv::Language::kr) return;

  const ObservablePlayer& player = UserInfo::GetInstance().GetPlayer();
  const SvrZone* chosen = ZoneRoleInfo::GetInstance().GetCurrZone();
  const SvrZone zone = chosen ? *chosen : SvrZone();
  OrvikHelper& publisher = OrvikHelper::GetInstance();
  const Platform platform = ManagerCsv::sdkPlatform();
  if (platform == Platform::ios_kr || platform == Platform::ios_kr_test) {
    publisher.OrvikRoleLogin(zone.zid, zone.name, session.RoleID, std::to_string(player.Level()), player.Rolename(),
                             std::to_string(player.Vip()));
  }
  if (isNew) {
    publisher.OrvikTrack(zone.zid, zone.name, session.RoleID, player.Rolename(), player.Level(),
                         OrvikHelper::OrvikTrackEvent::CreateRoleEvent);
  }
}

engine::Routine FetchAll() {
  AudioManager::GoToSoundMode("UI");
  co_await engine::Seconds(0.1f);
  co_await engine::Until([] {
    const auto screen = PreLoadingComp::GetInstance();
    return screen && screen->LateUpdateCount() > 0;
  });
  const auto progress = LoginMsgProxy::GetInstance()->preloadingData;
  *progress = {};  // it may still tell of a login that was broken off
  PreLoadingComp::GetInstance()->BindData(progress);
  co_await Fetch(std::make_shared<RoleGetRoleInfoLogic>());
  progress->SetNetMsgRatio(0.4f);

  ProtocolManager::GetInstance().IsExpeditionOpen = false;
  co_await Fetch(WhatTheLobbyNeeds());
  progress->SetNetMsgRatio(0.8f);
  co_await Fetch(WhatGuildAndActivityAdd());
  Guide::GuideLessonProgressRecorder::GetInstance().BuildProgressFromQuest();
  progress->SetNetMsgRatio(1);
  UtilLog::Log("loading 100% progress");

  UserInfo& info = UserInfo::GetInstance();
  info.SetLastTimeUserExp(info.GetPlayer().Exp());
  info.SetLastTimeUserLevel(info.GetPlayer().Level());
  AudioManager::GetInstance().LoadVolumeSettings();
  ReportLogin();
  AssetsManager::LoadScene("MainRework");
}

void Login() {
  Ref<LoginMsgProxy> host = LoginMsgProxy::GetInstance();
  if (!host) host = SceneObject::Create("LoginMsgProxy")->Add<LoginMsgProxy>();
  ProtocolManager::GetInstance().loginCoroutine = host->StartRoutine(FetchAll());
}

void StartRoleLogin() {
  PreLoadingComp::LoadScene();
  AtlasPool::getInstance();
  ProtocolConstant::Instance().finishGetRoleLastLevel = false;
  ProtocolConstant::Instance().isTryingInitItem = false;
  Login();
}

}  // namespace

void ProvideProtocolManagerLogin() {
  ProtocolManager::StartRoleLogin = &StartRoleLogin;
  ProtocolManager::Login = &Login;
}

}  // namespace Tolvane
