#include "net/NetworkAlertUI.h"

#include <gtest/gtest.h>

#include "audio/AudioManager.h"
#include "core/EnumName.h"
#include "engine/http/Http.h"
#include "engine/ui/Label.h"
#include "net/Probe.h"
#include "net/ProtocolManager.h"
#include "support/TestScripts.h"
#include "support/TestSession.h"
#include "support/TestTables.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/framework/PreLoadingComp.h"
#include "ui/framework/UISceneManager.h"
#include "ui/widgets/CommonBoxes.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane {
namespace {

using Mirel::Core::Manager::Audio::AudioManager;
using Mirel::Data::NetIO::Probe;
using Mirel::Data::NetIO::ProtocolManager;
using Mode = NetworkAlertUI::ExceptionMode;
using Box = Mirel::View::Panel::NetworkWatingBoxBase;

// What the player sees: "none", "retry", "restart: title, text" or "tip: text".
std::string Shown() {
  Ref<Box> box = NetworkAlertUI::GetBox();
  if (box->TipsBox->IsOpen()) return "tip: " + box->TipsBox->tipsLabel->Text();
  if (box->TimeOutBox->ActiveSelf()) return "retry";
  if (box->ReStartBox->ActiveSelf())
    return "restart: " + box->ReStartTitle->Text() + ", " + box->ReStartContant->Text();
  return "none";
}

TEST(NetworkAlertUITest, EachFailureShowsItsBox) {
  struct Case {
    Mode mode;
    const char *error, *refusal;  // neither: the last attempt timed out
    const char* shown;
    int back = 0;  // to the main screen
  };
  constexpr Mode kMain = Mode::loadIntoMainUI, kBattle = Mode::loadIntoBattle, kNormal = Mode::sendNormalMsg,
                 kSilent = Mode::backGroundNoWarning;
  const Case cases[] = {
      {kMain, nullptr, nullptr, "restart: sorry, CE10007:timeout"},
      {kMain, "F10", nullptr, "retry"},
      {kMain, nullptr, "E21202", "restart: sorry, CE10007:E21202"},
      {kBattle, nullptr, nullptr, "retry"},
      {kBattle, "A3", nullptr, "restart: sorry, CE10009:A3"},
      {kBattle, nullptr, "-100", "restart: sorry, CE10007:-100"},
      {kSilent, nullptr, nullptr, "none"},
      {kSilent, "A0", nullptr, "none"},
      {kSilent, nullptr, "E21202", "none"},
      {kNormal, nullptr, nullptr, "retry"},
      {kNormal, "F10", nullptr, "retry"},
      {kNormal, "A0", nullptr, "restart: sorry, CE10005:A0"},
      {kNormal, "A1", nullptr, "restart: sorry, CE10005:A1"},
      {kNormal, "A2", nullptr, "restart: sorry, CE10005:A2"},
      {kNormal, "A4", nullptr, "restart: sorry, CE10008:A4"},
      {kNormal, "A5", nullptr, "restart: sorry, CE10005:A5"},
      {kNormal, "", nullptr, "restart: sorry, CE10007"},
      {kNormal, "longer than it should", nullptr, "restart: sorry, CE10007:longer t"},
      {kNormal, nullptr, "E21202", "tip: too little gold"},
      {kNormal, nullptr, "E1", "restart: sorry, CE10007:unknown"},
      {kNormal, nullptr, "-100", "restart: sorry, CE10007:-100"},
      {kNormal, nullptr, "E37002", "tip: closed", 1},
      {kNormal, nullptr, "E24003", "restart: sorry, CE10007:unknown", 1},
  };
  TestSession session;
  UseTables(
      {{"DictionaryStatic", "ID,tag,content_chinese\n1,CE10001,sorry\n2,E21202,too little gold\n3,E37002,closed"}});
  for (const Case& each : cases) {
    SCOPED_TRACE(fmt::format("{} {} {}", static_cast<int>(each.mode), each.error ? each.error : "-",
                             each.refusal ? each.refusal : "-"));
    auto& screens = Mirel::View::UIFrame::UISceneManager::getInstance();
    screens.backLua = "forgotten on the way home";
    std::string told;
    auto probe = std::make_shared<Probe>(told);
    NetworkAlertUI::BindDelegate(*probe, each.mode);
    EXPECT_EQ(probe->needShowConnect, each.mode != kMain);
    if (each.error)
      probe->OnError(each.error);
    else if (each.refusal)
      probe->OnInternalError(each.refusal);
    else
      probe->OnTimeOut(engine::HttpState::TimedOut);
    EXPECT_EQ(Shown(), each.shown);
    EXPECT_EQ(NetworkAlertUI::CheckIsBlockIngUser(), std::string(each.shown).starts_with("re"));
    EXPECT_EQ(screens.backLua.empty(), each.back > 0);
    NetworkAlertUI::Dispose();
    EXPECT_FALSE(NetworkAlertUI::CheckIsBlockIngUser());
  }
}

TEST(NetworkAlertUITest, AWindowWithOneButtonAsks) {
  engine::World world;
  bool agreed = false;
  NetworkAlertUI::ShowMsgAlert("Rules", "Agree", {{.size = 20, .info = "Be kind."}}, [&] { agreed = true; });
  engine::FindFirst<UIAlert>()->btnYes();
  EXPECT_TRUE(agreed);
  EXPECT_FALSE(GUtilUISuper::getUI<UIAlert>());
}

TEST(NetworkAlertUITest, AForgottenSignOfWaitingClosesItselfButNoLaterOne) {
  engine::World world;
  const auto sign = NetworkAlertUI::GetBox()->WaitBox;
  for (const float seconds : {600, 600, 1000}) {
    sign->OpenPanel(nullptr);
    world.Step(seconds);
    EXPECT_EQ(sign->IsOpen(), seconds < 999);
    sign->ClosePanel({});
  }
}

TEST(NetworkAlertUITest, TheBoxWaitsThenAsksAndGivesWayToNothingLess) {
  TestSession session;
  session.server.Answer("/x", {.body = "wait"});
  std::string told;
  const auto send = [&] {
    auto probe = std::make_shared<Probe>(told);
    probe->url = session.server.Url("/x");
    ProtocolManager::GetInstance().SendNormalMassage(probe);
    session.Arrive();
    return probe;
  };
  auto probe = send();
  session.world.Steps(74);
  EXPECT_EQ(NetworkAlertUI::GetBox()->GetBoxState(), Box::BoxState::none);
  session.world.Steps(2);
  Ref<Box> box = NetworkAlertUI::GetBox();
  EXPECT_TRUE(box->WaitBox->IsOpen());
  session.world.Steps(898);
  EXPECT_EQ(Shown(), "none");
  session.world.Steps(4);
  EXPECT_EQ(Shown(), "retry");
  NetworkAlertUI::ShowConnecting(true);
  EXPECT_EQ(Shown(), "retry");

  session.server.Answer("/x", {.body = "x"});
  box->OnClickResendMsg();
  EXPECT_TRUE(box->WaitBox->IsOpen());
  session.Arrive();
  session.world.Step(0);
  EXPECT_EQ(box->GetBoxState(), Box::BoxState::none);
  EXPECT_EQ(told, "reply wait\nreply x\nsuccess\n");

  NetworkAlertUI::ShowRestart("the end", "of it");
  NetworkAlertUI::ShowRetry();
  EXPECT_EQ(Shown(), "restart: the end, of it");
  session.server.Answer("/x", {.body = "wait"});
  send();
  ProtocolManager::GetInstance().addSvExpItemDic.Set(5, 2);
  AudioManager::GetInstance();
  SceneObject::Create("Loading")->Add<PreLoadingComp>();
  StartScripts(session.world);
  box->OnClickRestartGame();
  EXPECT_EQ(RunScript("return Utils.page"), "999");
  session.world.Step(0);
  EXPECT_EQ(Shown(), "none");
  EXPECT_EQ(ProtocolManager::GetInstance().addSvExpItemDic.size(), 0);
  EXPECT_EQ(ProtocolManager::GetInstance().getNormalMsgCount(), 1) << "only the login scene's own, for its notices";
  EXPECT_FALSE(engine::Find("AudioManager")) << "the music plays on";
  EXPECT_FALSE(PreLoadingComp::GetInstance()) << "it covers the login scene";
}

}  // namespace
}  // namespace Tolvane
