#include "app/Game.h"

#include "app/sample/Counter.h"
#include "app/sample/KeepWidth.h"
#include "app/sample/Patrol.h"
#include "app/sample/SampleScreen.h"
#include "battle/units/MngrData.h"
#include "engine/app/App.h"
#include "engine/files/Files.h"
#include "engine/files/Options.h"
#include "engine/native/Device.h"
#include "engine/scene/Scenes.h"
#include "engine/types/TypeRegistry.h"
#include "net/NetworkAlertUI.h"
#include "tools/InstallTools.h"

namespace Tolvane {

#define FOLDER(name) void Register##name(engine::TypeRegistry& types);
#include "app/Folders.inc"
#undef FOLDER

#define PROVIDE(name) void Provide##name();
#include "app/Provided.inc"
#undef PROVIDE

void RegisterTypes(engine::TypeRegistry& types) {
#define FOLDER(name) Register##name(types);
#include "app/Folders.inc"
#undef FOLDER
  types.Add<CounterView>();
  types.Add<KeepWidth>();
  types.Add<Patrol>();
  types.Add<SampleScreen>();

#define PROVIDE(name) Provide##name();
#include "app/Provided.inc"
#undef PROVIDE
}

void Begin(engine::World&) {
  if (engine::Options::Text("game.errorCheck").empty())
    engine::Log::Warning("the option game.errorCheck is not set: no reply of the game server counts as an error reply");
  if (engine::App::IsDeveloper()) InstallTools();
  MngrData::instance().ApplyPictureSettings();
  engine::Device::NothingOpens() += [] { NetworkAlertUI::TryShowWarningTipByTag("NoBrowser"); };
  if (engine::Scenes::LoadAsync("Start")) return;
  engine::App::Fail("The game cannot start: " + engine::Files::ShippedPath() +
                    "/resources.ab is missing or damaged. Please install it again");
}

}  // namespace Tolvane
