#include "net/NetIOErrorCode.h"

#include "model/player/ProtocolConstant.h"

namespace Tolvane::Mirel::Data::NetIO {

std::string NetIOConstant::ACOUNT_KEY() { return ProtocolConstant::GAME_NOTICE_SIGN(); }

}  // namespace Tolvane::Mirel::Data::NetIO
