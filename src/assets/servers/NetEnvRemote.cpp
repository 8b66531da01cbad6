#include "assets/servers/NetEnvRemote.h"

#include <pugixml.hpp>

#include "assets/AssetsBundle.h"
#include "assets/servers/HTTP.h"
#include "assets/servers/NetMsgRouter.h"
#include "config/ManagerOfflineIO.h"
#include "config/StreamingAssetReader.h"
#include "config/TextFile.h"
#include "core/EnumName.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "engine/http/Http.h"
#include "engine/native/Device.h"

namespace Tolvane {
namespace {

using engine::Log::Error;

// The name of the first set whose list has a beginning of this version in it.
std::optional<std::string> SetFor(const std::string& version, const pugi::xml_document& mapping) {
  for (const pugi::xpath_node& item : mapping.select_nodes("//mapping/item")) {
    for (const pugi::xpath_node& known : item.node().select_nodes("versions/version")) {
      if (version.starts_with(engine::Text::Trim(known.node().attribute("code").value())))
        return item.node().attribute("name").value();
    }
  }
  return {};
}

}  // namespace

void NetEnvRemote::Init(std::string_view channel) {
  Channel files;
  try {
    files = FindNodeByID(channel);
  } catch (const std::exception& error) {
    Error("{}", error.what());
    return OnFinish(ERROR_TYPE_CONTENT_ERROR_ACCCONF);
  }
  envURL_ = files.url + "/" + files.name + nameEnv;
  mappingURL_ = files.url + "/" + files.name + nameMapping;
  if (files.url.empty()) {
    Error("URL not config !! url is {}", envURL_);
    return OnFinish(ERROR_TYPE_CONTENT_ERROR_ACCCONF);
  }
  if (!CheckNetwrokValid()) {
    Error("Net work not valid");
    return OnFinish(ERROR_TYPE_NO_NETWORK);
  }
  stage_ = STAGE_GET_ENV;
  HTTP::GET(envURL_, shared_from_this(), "env", true);
}

bool NetEnvRemote::CheckNetwrokValid() { return engine::Device::Online() || ManagerOfflineIO::isRead(); }

namespace {

std::string ShippedVersion() {
  return engine::Text::Trim(StreamingAssetReader::getInstance().LoadFileBySAPath("/m.version").value_or(""));
}

// Otherwise a damaged version file would stop every start here, before the player can repair the content.
void DropUnknownContent(const pugi::xml_document& mapping) {
  const std::string version = NetEnvRemote::GetLocalVersion();
  if (SetFor(version, mapping) || !SetFor(ShippedVersion(), mapping)) return;
  Error("No servers are known for the content {}: the shipped content replaces it", version);
  AssetsBundle::DropSandbox();
}

}  // namespace

std::string NetEnvRemote::GetLocalVersion() {
  if (auto downloaded = ReadTextFile(engine::Files::PersistentPath() + "/assetbundle/m.version")) {
    return engine::Text::Trim(downloaded->substr(0, downloaded->find_first_of("\r\n")));
  }
  return ShippedVersion();
}

void NetEnvRemote::OnData(const engine::Bytes& bytes, const std::string& url, const std::string&,
                          const std::string& tag) {
  if (HTTP::ReplyStatus() >= 400) return OnError(fmt::format("status {} from {}", HTTP::ReplyStatus(), url));
  if (bytes.empty()) {
    Error("No content !!! from url{}", url);
    return OnFinish(ERROR_TYPE_CONTENT_ERROR_ENV);
  }
  std::optional<int> code;
  try {
    code = Take(bytes, tag);
  } catch (const std::exception& error) {
    Error("{} is of no use: {}", url, error.what());
    code = ERROR_TYPE_NETWORK_OTHER;
  }
  if (code) OnFinish(*code);
}

std::optional<int> NetEnvRemote::Take(const std::string& text, const std::string& tag) {
  if (tag == "env") {
    domains_ = ParseEnv(text);
    stage_ = STAGE_GET_MAPPING;
    UtilLog::Log("url::{}", mappingURL_);
    HTTP::GET(mappingURL_, shared_from_this(), "mapping", true);
  }
  if (tag != "mapping") return {};

  std::ranges::copy(ParseEnv(text), std::back_inserter(domains_));
  DropUnknownContent(*GetXMLDocByContent(text));
  domain = ParseMapping(GetLocalVersion(), text, domains_);
  if (!domain) return ERROR_TYPE_NETWORK_OTHER;
  NetMsgRouter::Create(domain);
  UtilLog::Log("Find domain env:{}", domain->ToString());
  stage_ = 0;
  return 0;
}

std::shared_ptr<Domain> NetEnvRemote::ParseMapping(std::string_view version, std::string_view content,
                                                   const Domains& domains) const {
  auto name = SetFor(engine::Text::Trim(version), *GetXMLDocByContent(content));
  if (!name) {
    Error("Error !! No find config ");
    return nullptr;
  }
  auto chosen = std::ranges::find(domains, *name, &Domain::name);
  if (chosen != domains.end()) return *chosen;
  Error("Error !! No find config -");
  return nullptr;
}

void NetEnvRemote::OnInternalError(const std::string& detail) {
  Error("On Interna Error {}", detail);
  OnFinish(ERROR_TYPE_NETWORK_OTHER);
}

void NetEnvRemote::OnError(const std::string& detail) {
  Error("On Error {}", detail);
  OnFinish(ERROR_TYPE_NETWORK_OTHER);
}

void NetEnvRemote::OnTimeOut(engine::HttpState status) {
  Error("On TimeOut  {}", EnumName(status));
  OnFinish(ERROR_TYPE_NETWORK_OTHER);
}

}  // namespace Tolvane
