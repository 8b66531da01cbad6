#include "net/NetMsgErrorCodeManager.h"

#include "config/ManagerCsv.h"
#include "engine/base/Text.h"
#include "net/NetIOErrorCode.h"

namespace Tolvane::Mirel::Data::NetIO {

NetMsgErrorCodeManager& NetMsgErrorCodeManager::GetInstance() {
  return engine::Services::Get<NetMsgErrorCodeManager>();
}

std::optional<std::string> NetMsgErrorCodeManager::GetItem(const std::string& code) const {
  const std::string key = engine::Text::Length16(code) > 10 ? NetIOErrorCode::E999999 : code;
  ManagerCsv& tables = ManagerCsv::GetInstance();
  if (!tables.GetDictionaryStatic(key)) return std::nullopt;
  return tables.GetNameStatic(key);
}

}  // namespace Tolvane::Mirel::Data::NetIO
