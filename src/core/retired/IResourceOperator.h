// What is done with a resource once it has arrived.
#pragma once

#include <string>

namespace Tolvane {

class IResourceOperator {
 public:
  virtual ~IResourceOperator() = default;
  virtual void Oprate(const std::string& url, const Value& data, const std::string& tag) = 0;
};

class DefaultResourceOperator : public IResourceOperator {
 public:
  void Oprate(const std::string& url, const Value& data, const std::string& tag) override {}
};

}  // namespace Tolvane
