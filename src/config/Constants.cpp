#include "config/Constants.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "core/UtilLog.h"

namespace Tolvane {
namespace {

const TypeCsvConstant& Row(std::string_view id) {
  static const TypeCsvConstant none;
  if (const TypeCsvConstant* row = ManagerCsv::GetInstance().GetConstant(id)) return *row;
  UtilLog::LogError("there is no constant {}", id);
  return none;
}

}  // namespace

int Constants::Number(std::string_view id) { return Row(id).value3; }
int64_t Constants::Id(std::string_view id) { return Row(id).value2; }
double Constants::Percent(std::string_view id) { return Row(id).value4 / 100.0; }

}  // namespace Tolvane
