#include "model/servants/NewMarks.h"

#include "engine/files/Settings.h"
#include "model/player/ProtocolConstant.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

std::string SeenKey(const char* what, int64_t svId) {
  return fmt::format("com.brevandor.{}_{}_{}", what, NetIO::ProtocolConstant::Instance().RoleID, svId);
}
std::string ServantKey(int64_t svId) { return SeenKey("servant", svId); }
std::string ImageKey(int64_t svId, int serial) { return fmt::format("{}_{}", SeenKey("servantImage", svId), serial); }

void MarkSeen(const std::string& key, int64_t svId) {
  if (!engine::Settings::Has(key)) engine::Settings::SetText(key, std::to_string(svId));
}

}  // namespace

bool NewMarks::IsNewServant(int64_t svId) { return !engine::Settings::Has(ServantKey(svId)); }

void NewMarks::SetServantNotNew(int64_t svId) { MarkSeen(ServantKey(svId), svId); }

bool NewMarks::IsNewServantImage(int64_t svId, int serial) {
  return serial > 1 && !engine::Settings::Has(ImageKey(svId, serial));
}

void NewMarks::SetServantImageNotNew(int64_t svId, int serial) { MarkSeen(ImageKey(svId, serial), svId); }

}  // namespace Tolvane::Mirel::Data::Entity
