#include "tools/debug/server/GUtilScreenShot.h"

#include "assets/AssetsBundle.h"
#include "battle/hud/LogView.h"
#include "core/GUtilListener.h"
#include "core/UtilLog.h"
#include "engine/files/Files.h"
#include "engine/files/Options.h"
#include "engine/http/Http.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Image.h"
#include "engine/render/Texture.h"
#include "model/player/ProtocolConstant.h"

namespace Tolvane {
namespace {

using engine::Files;
using engine::Graphics;
using Mirel::Data::NetIO::ProtocolConstant;

constexpr double kSecondsUntilSent = 3;
constexpr int kRawQuality = 100, kSentQuality = 50;

// The last report's pictures, for the tester to look at.
std::string KeptFile(const char* name) { return Files::PersistentPath() + "/" + name; }

std::string LogText() {
  LogView::WriteLines();
  const std::string file = LogView::outpath();
  return Files::Exists(file) ? Files::Read(file).value_or("") : "";
}

}  // namespace

void GUtilScreenShot::SendErrorScreenAndLog(int sTitle, const std::string& sInfo) {
  const auto screen = std::make_shared<const engine::Image>(Graphics::Instance().Capture());
  Files::Write(KeptFile("temp.jpg"), screen->Jpeg(kRawQuality));
  GUtilListener::calledTime(&ZipErrorData, kSecondsUntilSent, {},
                            SendErrorScreenAndLogEvent{.title = sTitle, .info = sInfo, .screen = screen});
}

void GUtilScreenShot::ZipErrorData(const GUtilListenerEvent& sEvent) {
  auto report = sEvent.GetEventArgs<SendErrorScreenAndLogEvent>();
  if (!report.screen) return UtilLog::LogError("a problem report has no picture");
  report.picture = report.screen->Jpeg(kSentQuality);
  Files::Write(KeptFile("screen.jpg"), report.picture);

  GUtilListenerEvent next = sEvent.clone();
  next.eventArgs = std::move(report);
  SendErrorData(next);
}

void GUtilScreenShot::SendErrorData(const GUtilListenerEvent& sEvent) {
  const auto report = sEvent.GetEventArgs<SendErrorScreenAndLogEvent>();
  const std::string server = engine::Options::Text("report.server");
  if (server.empty()) return UtilLog::LogError("no server takes problem reports: the option report.server is not set");

  const std::string log = LogText();
  const std::string account = ProtocolConstant::Instance().Account;
  const std::string date = engine::Time::ToLocal(engine::Time::Utc()).Format("yyyy/MM/dd HH:mm:ss");
  const auto request = engine::HttpRequest::Create("POST", server + "/commit_bug.php");
  request->AddField("version", AssetsBundle::GetInstance().GetVersion());
  request->AddField("title", std::to_string(report.title));
  request->AddField("account", account.empty() ? "UnAccount" : account);
  request->AddField("other", report.info);
  request->AddField("log", log);
  request->AddField("date", date);
  request->AddField("sign", ProtocolConstant::GetMD5(date + engine::Options::Text("report.salt")));
  request->AddFile("picture", "", report.picture, ".ipeg,.jpg image/jpeg");
  UtilLog::LogError("buffLog:{}\ntime:{}\nbuffJPG:{}\nother:{}", log.size(), date.size(), report.picture.size(),
                    report.info.size());
  request->done = [](engine::HttpRequest& reply) {
    UtilLog::LogError(reply.State() == engine::HttpState::Finished ? reply.Body() : reply.Error());
  };
  request->Send();
}

void GUtilScreenShot::Capture(const std::string& mFileName) {
  Files::Write(mFileName, Graphics::Instance().Capture().Png());
}

engine::Routine GUtilScreenShot::CaptureByRect(engine::Rect mRect, std::string mFileName) {
  co_await engine::EndOfFrame();
  Files::Write(mFileName, Graphics::Instance().Capture(mRect).Png());
}

engine::Routine GUtilScreenShot::CaptureByCamera(Ref<engine::Camera> mCamera, engine::Rect mRect,
                                                 std::string mFileName) {
  co_await engine::EndOfFrame();
  if (!mCamera) co_return;
  constexpr int kDepthBits = 24;
  const auto picture =
      engine::RenderTexture::Temporary(engine::RoundEven(mRect.width), engine::RoundEven(mRect.height), kDepthBits);
  const Asset<engine::RenderTexture> target = mCamera->Target();
  mCamera->SetTarget(picture);
  mCamera->Render();
  mCamera->SetTarget(target);
  Files::Write(mFileName, picture->Read().Png());
}

}  // namespace Tolvane
