// The base of all requests.
#pragma once

#include "net/NetMsgBase.h"

namespace Tolvane::Mirel::Data::NetIO {

// Posts what its constructor was given, in that order. Values are written as ArgumentText has them.
class PlainRequest : public NetMsgBase {
 public:
  void AddArgumentsBeforeSend() override;  // a class that needs values of the moment of sending overrides it

 protected:
  struct Argument {
    template <class T>
    Argument(const char* name, const T& value) : name(name), text(ArgumentText(value)) {}
    const char* name;
    std::string text;
  };
  using Arguments = std::initializer_list<Argument>;
  PlainRequest(Arguments arguments) : arguments_(arguments) {}
  bool Posts(std::string_view name) const { return std::ranges::count(arguments_, name, &Argument::name) > 0; }

 private:
  std::vector<Argument> arguments_;
};

}  // namespace Tolvane::Mirel::Data::NetIO
