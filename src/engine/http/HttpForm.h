// How a form looks on its way to the server.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace engine {

struct HttpPart {
  std::string name, text;
  std::optional<std::string> fileName;  // nullopt: a plain field
  std::string contentType;              // of a file
};

struct HttpForm {
  std::string contentType, bytes;

  static HttpForm Of(const std::vector<HttpPart>& parts);
};

}  // namespace engine
