#include "engine/types/TypeRegistry.h"
#include "model/PropertyChangeedObservable.h"
#include "model/ServantCore.h"
#include "model/UserInfo.h"

namespace Tolvane {

void RegisterModel(engine::TypeRegistry& types) {
  using namespace Mirel::Data::Entity;
#define RECORD(name) types.Add<name>("Tolvane.Mirel.Data.Entity." #name);
  RECORD(PropertyChangeedObservable)
  RECORD(ServantCore)
  RECORD(UserInfo)
#undef RECORD
}

}  // namespace Tolvane
