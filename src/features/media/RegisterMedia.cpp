#include "engine/types/TypeRegistry.h"
#include "features/media/UIStoreScore.h"
#include "features/media/UtilLocalMessage.h"
#include "features/media/VideoManager.h"

namespace Tolvane {

void RegisterMedia(engine::TypeRegistry& types) {
  types.Add<UIStoreScore>();
  types.Add<UtilLocalMessage>();
  types.Add<VideoManager>();

  using Mode = VideoManager::MovieControlMode;
  types.AddEnum<Mode>("Tolvane.VideoManager.MovieControlMode", VALUES(Mode, None, Full, CancelOnInput));
}

}  // namespace Tolvane
