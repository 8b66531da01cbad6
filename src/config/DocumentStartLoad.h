// Reads the client tables before anybody asks for them.
#pragma once

#include "config/ManagerCsv.h"

namespace Tolvane {

// Content knows it as _DocumentStartLoad.
class DocumentStartLoad : public engine::Component {
  void Start() override { ManagerCsv::GetInstance(); }
};

}  // namespace Tolvane
