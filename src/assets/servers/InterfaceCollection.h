// Services that are known by a name.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>

namespace Tolvane {

struct IInterface {
  virtual ~IInterface() = default;
};

struct ICurrentIP : IInterface {
  virtual std::string GetIP() const = 0;  // of the present zone's server
};

class InterfaceCollection {
 public:
  static InterfaceCollection& Instance();

  void AddInterface(const std::string& name, std::shared_ptr<IInterface> inter);  // the first of a name stays
  std::shared_ptr<IInterface> GetInterface(const std::string& name) const;

 private:
  std::unordered_map<std::string, std::shared_ptr<IInterface>> dic_;
};

}  // namespace Tolvane
