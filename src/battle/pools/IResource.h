// Something that is used again and again in place of a new one.
#pragma once

namespace Tolvane {

class IResource {
 public:
  virtual ~IResource() = default;
  virtual void OnBorrow() = 0;       // lent out: it shows itself
  virtual void OnReturn() = 0;       // taken back: it hides, and forgets what it was used for
  virtual void OnCloneComplete() {}  // just made
  virtual void OnFullFill() {}       // the battle's scenes are there: what was left to make can be made
};

}  // namespace Tolvane
