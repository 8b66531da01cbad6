// Shows what follows an event, such as rewards, one after the other.
// Incomplete: shows nothing; it only records what is queued.
#pragma once

#include <memory>
#include <vector>

namespace Tolvane {

class MngrAntMethod : public engine::Component {
 public:
  static Ref<MngrAntMethod> instance();

  struct IMngrAntMethod {  // one presentation
    virtual ~IMngrAntMethod() = default;
  };
  using Item = std::shared_ptr<IMngrAntMethod>;
  void AddAnt(Item item) { waiting.push_back(std::move(item)); }
  std::vector<Item> waiting;  // nothing shows them yet

  bool Run() const { return isRun_; }
  void SetRun(bool run) { isRun_ = run; }  // false: what is queued waits

 private:
  bool isRun_ = true;
};

}  // namespace Tolvane
