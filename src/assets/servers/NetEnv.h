// Finds out which servers the game talks to.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "assets/servers/Domain.h"

namespace pugi {
class xml_document;
}

namespace Tolvane {

// The channel list names an environment file for each edition and channel, such as "android_en:62". That file lists
// sets of addresses, of which one is chosen. What cannot be read throws std::runtime_error.
class NetEnv {
 public:
  static constexpr int ERROR_TYPE_CONTENT_ERROR_ACCCONF = 3;
  static constexpr int ERROR_TYPE_CONTENT_ERROR_ENV = 4;
  static constexpr int ERROR_TYPE_CONTENT_ERROR_MAPPING = 5;
  static constexpr const char* domainConfig = "Config/xmlConf/accConf.xml";
  static constexpr const char* netPath = "/Config/xmlConf/net/";
  static constexpr const char* nameEnv = ".env";
  static constexpr const char* nameMapping = ".mapping";

  using Domains = std::vector<std::shared_ptr<Domain>>;

  virtual ~NetEnv() = default;
  std::shared_ptr<Domain> GetDomain() const { return domain; }  // the chosen one, or none

  struct Channel {
    std::string name;  // of its files
    std::string url;   // the folder of their downloadable copies
  };
  static Channel FindNodeByID(std::string_view channel);
  static std::string GetConfigFileName(std::string_view channel) { return FindNodeByID(channel).name; }
  static std::string GetConfigFileURL(std::string_view channel) { return FindNodeByID(channel).url; }
  static std::unique_ptr<pugi::xml_document> GetXMLDocByPath(const std::string& path);  // of the configuration
  static std::unique_ptr<pugi::xml_document> GetXMLDocByContent(std::string_view text);

  virtual Domains ParseEnv(std::string_view content) const;
  virtual std::shared_ptr<Domain> ParseMapping(std::string_view version, std::string_view content,
                                               const Domains& domains) const;

 protected:
  std::shared_ptr<Domain> domain;
};

}  // namespace Tolvane
