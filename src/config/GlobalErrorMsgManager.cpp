#include "config/GlobalErrorMsgManager.h"

#include "config/ManagerCsv.h"

namespace Tolvane::Mirel {

GlobalErrorMsgManager& GlobalErrorMsgManager::GetInstance() { return engine::Services::Get<GlobalErrorMsgManager>(); }

std::string GlobalErrorMsgManager::GetItem(const std::string& tag) const {
  return ManagerCsv::GetInstance().GetNameStatic(tag);
}
std::string GlobalErrorMsgManager::GetItem(int code) const { return GetItem(std::to_string(code)); }

}  // namespace Tolvane::Mirel
