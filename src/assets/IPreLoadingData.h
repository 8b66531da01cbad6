// What the bar of the loading screen follows.
#pragma once

namespace Tolvane {

class IPreLoadingData {
 public:
  virtual ~IPreLoadingData() = default;
  virtual float GetProgress() const = 0;  // 0 to 1
};

}  // namespace Tolvane
