#include "config/retired/UpdateMain.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {

void UpdateMain::Describe(engine::TypeInfo<UpdateMain>& type) {
  FIELDS(slider, thumb, MessageBox, sliderBox, Step1, Step2, Step3, Step4);
}

}  // namespace Tolvane
