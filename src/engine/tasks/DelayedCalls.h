// Calls methods of components by name, after a while or again and again, on game time.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Component;

class DelayedCalls {
 public:
  static DelayedCalls& Instance();

  void Add(Component& target, std::string_view method, float first, float period = -1);  // below 0: once
  void Cancel(const Component& target);
  void Cancel(const Component& target, std::string_view method);
  bool Has(const Component& target, std::string_view method) const;

  void Step();  // the Calls phase

 private:
  struct Call {
    Component* target;  // null: cancelled
    std::string method;
    double due;
    float period;
  };
  struct Due {
    double time;
    size_t call;
  };

  std::vector<Call> calls_;  // in order of making
  std::vector<Due> due_;     // in this step
};

}  // namespace engine
