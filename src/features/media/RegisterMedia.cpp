#include "engine/types/TypeRegistry.h"
#include "features/media/FilmPlayer.h"
#include "features/media/UIStoreScore.h"
#include "features/media/UtilLocalMessage.h"
#include "features/media/VideoManager.h"

namespace Tolvane {

void RegisterMedia(engine::TypeRegistry& types) {
  types.AddEnum<MovieControlMode>("Tolvane.MovieControlMode", VALUES(MovieControlMode, None, Full, CancelOnInput));
  types.Add<FilmPlayer>();
  types.Add<UIStoreScore>();
  types.Add<UtilLocalMessage>();
  types.Add<VideoManager>();
}

}  // namespace Tolvane
