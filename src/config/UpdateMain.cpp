#include "config/UpdateMain.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {

void UpdateMain::Describe(engine::TypeInfo<UpdateMain>& type) {
  type.Field("slider", &UpdateMain::slider).Field("thumb", &UpdateMain::thumb);
  type.Field("MessageBox", &UpdateMain::MessageBox).Field("sliderBox", &UpdateMain::sliderBox);
  type.Field("Step1", &UpdateMain::Step1).Field("Step2", &UpdateMain::Step2);
  type.Field("Step3", &UpdateMain::Step3).Field("Step4", &UpdateMain::Step4);
}

}  // namespace Tolvane
