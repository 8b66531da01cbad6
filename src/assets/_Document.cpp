#include "assets/_Document.h"

#include <stdexcept>

#include "assets/AssetsBundle.h"
#include "assets/AssetsManager.h"
#include "assets/UtilStringDFA.h"
#include "assets/servers/NetEnvLocal.h"
#include "assets/servers/NetMsgRouter.h"
#include "config/ManagerCsv.h"
#include "config/StreamingAssetReader.h"
#include "core/EnumName.h"
#include "core/UtilLog.h"
#include "engine/app/App.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"
#include "engine/native/Device.h"

namespace Tolvane {
namespace {

using Language = ManagerCsv::Language;

struct Content {
  std::optional<bool> isCDNLoad;  // nullopt until it is read
};

// The server addresses shipped with this edition.
std::shared_ptr<Domain> ShippedServers() {
  NetEnvLocal env;
  env.Init(_Document::Channel());
  if (!env.GetDomain()) throw std::runtime_error("no servers are listed for " + _Document::Channel());
  return env.GetDomain();
}

void Fail(const std::string& reason) { engine::App::Fail("The game cannot start: " + reason); }

void Enter(const std::string& scene) {
  if (!AssetsManager::LoadSceneAsync(scene))
    Fail("a part of it, " + scene + ", is missing or damaged. Please install it again");
}

}  // namespace

void _Document::Awake() {
  engine::Device::KeepAwake(true);
  AssetsBundle::DropOldSandbox();
}

void _Document::Start() {
  if (engine::Files::Exists(engine::Files::PersistentPath() + "/-")) {  // created by a user who wants a log
    UtilLog::SetOutFile(true);
    UtilLog::SetLogOpen(true);
  }
  UtilLog::Log("Network: {}", engine::Device::Online() ? "online" : "offline");
  UtilLog::Log("Default language: {}", EnumName(ManagerCsv::languageDefault()));
  UtilLog::Log("Language: {}", EnumName(ManagerCsv::language()));
  AssetsManager::LoadAndInstantiate("UI/_FONT_STYLE", AssetsManager::AssetsType::UnCare);
  UtilStringDFA::Init();
  UtilLog::Log("CID = {}", ManagerCsv::CID());
  UtilLog::Log("Platform = {}", EnumName(ManagerCsv::sdkPlatform()));

  Language language = ManagerCsv::languageDefault();
  if (language == Language::jp || language == Language::kr)
    Enter("_DocumentFlow");
  else
    AssetBundleLoadingCheck();
}

void _Document::AssetBundleLoadingCheck() {
  JudgeIsCDNLoad();
  if (isCDNLoad()) return Enter("LoadingAssetBundle");
  try {
    NetMsgRouter::Create(ShippedServers());
  } catch (const std::exception& error) {
    return Fail(error.what());
  }
  Enter("LoginFromal");
}

bool _Document::isCDNLoad() {
  if (!engine::Services::Get<Content>().isCDNLoad) JudgeIsCDNLoad();
  return *engine::Services::Get<Content>().isCDNLoad;
}

void _Document::JudgeIsCDNLoad() {
  auto list = StreamingAssetReader::getInstance().LoadFileBySAPath("/m.assets_list.txt");
  engine::Services::Get<Content>().isCDNLoad = list && !list->empty();
}

std::string _Document::Channel() {
  return fmt::format("{}:{}", EnumName(ManagerCsv::sdkPlatform()), ManagerCsv::CID());
}

}  // namespace Tolvane
