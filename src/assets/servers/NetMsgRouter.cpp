#include "assets/servers/NetMsgRouter.h"

#include <pugixml.hpp>
#include <stdexcept>

#include "assets/AssetsBundle.h"
#include "assets/_Document.h"
#include "assets/servers/InterfaceCollection.h"
#include "assets/servers/NetEnv.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"

namespace Tolvane {
namespace {

struct Holder {
  std::unique_ptr<NetMsgRouter> _instance;
};

std::unique_ptr<NetMsgRouter>& Current() { return engine::Services::Get<Holder>()._instance; }

constexpr std::string Domain::* kAddresses[] = {&Domain::Notice, &Domain::Account, &Domain::Game, &Domain::Version,
                                                &Domain::CDN};  // by kind of server

// The child elements of a category are its routes. The game's are kept as paths below the zone's address.
NetMsgRouter::Routes ReadRoutes(const pugi::xml_document& doc, std::string_view domain, const std::string& base) {
  pugi::xml_node category = doc.find_node([&](const pugi::xml_node& node) {
    return node.name() == std::string_view("category") && node.attribute("domain").value() == domain;
  });
  if (!category) throw std::runtime_error(fmt::format("there are no routes to \"{}\"", domain));

  NetMsgRouter::Routes routes;
  for (const pugi::xml_node& route : category) {
    if (route.type() != pugi::node_element) continue;
    const char* written = route.attribute("code").value();
    auto code = engine::Text::ToInt(written);
    pugi::xml_attribute url = route.attribute("url");
    if (!code || !url || !routes.emplace(*code, base + url.value()).second)
      throw std::runtime_error(fmt::format("the route \"{}\" of \"{}\" is incomplete or repeated", written, domain));
  }
  return routes;
}

}  // namespace

bool NetMsgRouter::IsCreated() { return Current() != nullptr; }

void NetMsgRouter::Create(std::shared_ptr<Domain> domainObj) {
  if (Current()) throw std::logic_error("Cant call this after netmsgrouter has been instatilized");
  std::unique_ptr<NetMsgRouter> router(new NetMsgRouter);
  router->domainConfObj = std::move(domainObj);
  router->maps_ = router->ReadMaps();
  Current() = std::move(router);
}

NetMsgRouter& NetMsgRouter::Instance() {
  if (!Current()) {
    UtilLog::LogError("Wrong call time");
    throw std::logic_error(" cant call instance() before create()");
  }
  auto& bundles = AssetsBundle::GetInstance();
  if (bundles.GetIsDirty() && _Document::isCDNLoad()) {
    bundles.MarkIsDirtyFalse();
    Current()->ReInit();
  }
  return *Current();
}

void NetMsgRouter::ReCreate(std::shared_ptr<Domain> domainObj) {
  if (!Current()) throw std::logic_error("Cant call this before netmsgrouter got instatilized");
  if (domainObj) Current()->domainConfObj = std::move(domainObj);
  Current()->ReInit();
}

void NetMsgRouter::ReInit() {
  try {
    maps_ = ReadMaps();
  } catch (const std::exception& error) {
    engine::Log::Error("the routes stay as they are: {}", error.what());
  }
}

NetMsgRouter::Maps NetMsgRouter::ReadMaps() const {
  auto doc = NetEnv::GetXMLDocByPath("Config/xmlConf/netrouter.xml");
  return {ReadRoutes(*doc, "notice", GetDomain(TYPE_NOTICE) + "/"),
          ReadRoutes(*doc, "acc", GetDomain(TYPE_ACCOUNT) + "/account/"), ReadRoutes(*doc, "game", "/")};
}

void NetMsgRouter::FillDomain(std::shared_ptr<Domain> domain) {
  domainConfObj = std::move(domain);
  UtilLog::LogError("fill domain ...{}", domainConfObj ? domainConfObj->ToString() : "");
}

std::string NetMsgRouter::GetDomain(int type) const {
  if (!domainConfObj) {
    UtilLog::LogError("Error: domainConfObj is not init");
    return "";
  }
  if (type >= TYPE_NOTICE && type <= TYPE_CDN) return (*domainConfObj).*kAddresses[type - TYPE_NOTICE];
  UtilLog::LogError("GetDomain  error:{} server type: {}", domainConfObj->name, type);
  return "";
}

std::string NetMsgRouter::GetURL(int code) const {
  if (auto route = maps_.dic_game.find(code); route != maps_.dic_game.end()) {
    const std::string zone = ZoneAddress();
    return zone.empty() ? "" : zone + route->second;
  }
  for (const Routes* routes : {&maps_.dic_acc, &maps_.dic_notice}) {
    if (auto route = routes->find(code); route != routes->end()) return route->second;
  }
  UtilLog::LogError("has no such code: {}", code);
  return "";
}

std::string NetMsgRouter::ZoneAddress() const {
  auto provider = std::dynamic_pointer_cast<ICurrentIP>(InterfaceCollection::Instance().GetInterface(INTERFACE_ZONE));
  std::string provided = provider ? provider->GetIP() : "";
  return provided.empty() ? GetDomain(TYPE_GAME) : provided;
}

int NetMsgRouter::GetType(int code) const {
  if (maps_.dic_notice.contains(code)) return TYPE_NOTICE;
  if (maps_.dic_acc.contains(code)) return TYPE_ACCOUNT;
  if (maps_.dic_game.contains(code)) return TYPE_GAME;
  UtilLog::LogError("has no such code: {}", code);
  return -1;
}

}  // namespace Tolvane
