// Loads the client tables at the start of a scene.
#pragma once

#include "config/ManagerCsv.h"

namespace Tolvane {

// Content refers to it as _DocumentStartLoad.
class DocumentStartLoad : public engine::Component {
  void Start() override { ManagerCsv::GetInstance(); }
};

}  // namespace Tolvane
