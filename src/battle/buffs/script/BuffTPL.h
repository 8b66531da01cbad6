// The scripts of buffs, by buff id.
#pragma once

#include <memory>
#include <unordered_map>

namespace Tolvane {

class BuffEffectTPL;
struct BuffProperty;

struct BuffTPL {
  explicit BuffTPL(const BuffProperty& property);  // builds the functions that `buffTempletId` names
  ~BuffTPL();

  const int64_t ID;
  const std::unique_ptr<const BuffEffectTPL> effectTPL;  // never null
};

// Templates hold nothing of a battle, so they stay for the whole run.
class BuffTPLManager {
 public:
  static BuffTPLManager& GetInstance();

  void AddTPL(const BuffProperty& property);  // does nothing for a buff without a script, or a known id
  const BuffTPL* GetTPL(int64_t ID) const;    // null if there is none

 private:
  std::unordered_map<int64_t, BuffTPL> collection_;
};

}  // namespace Tolvane
