#include "assets/servers/NetEnv.h"

#include <pugixml.hpp>
#include <stdexcept>

#include "assets/AssetsManager.h"
#include "engine/data/Xml.h"

namespace Tolvane {
namespace {

[[noreturn]] void Refuse(std::string_view what, std::string_view name) {
  throw std::runtime_error(fmt::format("{} \"{}\"", what, name));
}

std::string Required(const pugi::xml_node& node, const char* attribute) {
  pugi::xml_attribute found = node.attribute(attribute);
  if (!found) Refuse(fmt::format("<{}> lacks the attribute", node.name()), attribute);
  return found.value();
}

std::string UrlOf(const pugi::xml_node& set, const char* service) {
  pugi::xml_node child = set.child(service);
  if (!child) Refuse(fmt::format("the addresses \"{}\" lack", set.attribute("name").value()), service);
  return Required(child, "url");
}

std::shared_ptr<Domain> ReadDomain(const pugi::xml_node& set) {
  auto domain = std::make_shared<Domain>();
  domain->name = Required(set, "name");
  domain->Account = UrlOf(set, "account");
  domain->Notice = UrlOf(set, "notice");
  domain->Talking = UrlOf(set, "talking");
  domain->CDN = UrlOf(set, "cdn");
  domain->Version = UrlOf(set, "asbd");
  if (set.child("apk")) domain->ApkUrl = UrlOf(set, "apk");
  return domain;
}

}  // namespace

NetEnv::Channel NetEnv::FindNodeByID(std::string_view channel) {
  auto doc = GetXMLDocByPath(domainConfig);
  pugi::xml_node entry = doc->find_node([&](const pugi::xml_node& node) {
    return node.name() == std::string_view("channel") && node.attribute("id").value() == channel;
  });
  if (!entry) Refuse("the channel list lacks", channel);
  return {Required(entry, "name"), entry.attribute("url").value()};
}

std::unique_ptr<pugi::xml_document> NetEnv::GetXMLDocByPath(const std::string& path) {
  auto text = AssetsManager::LoadStreamReader(path);
  auto doc = text ? engine::ParseXml(*text) : nullptr;
  if (!doc) Refuse("there is no such configuration file, or it is broken:", path);
  return doc;
}

std::unique_ptr<pugi::xml_document> NetEnv::GetXMLDocByContent(std::string_view text) {
  auto doc = engine::ParseXml(text);
  if (!doc) throw std::runtime_error("it is no XML");
  return doc;
}

NetEnv::Domains NetEnv::ParseEnv(std::string_view content) const {
  auto doc = GetXMLDocByContent(content);
  Domains domains;
  for (const pugi::xpath_node& set : doc->select_nodes("//tag")) domains.push_back(ReadDomain(set.node()));
  return domains;
}

std::shared_ptr<Domain> NetEnv::ParseMapping(std::string_view, std::string_view, const Domains&) const {
  return nullptr;
}

}  // namespace Tolvane
