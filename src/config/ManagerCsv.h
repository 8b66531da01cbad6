// Answers every question about the client's static data.
#pragma once

#include "config/Edition.h"

namespace Tolvane {

class ManagerCsv : public Edition {};

}  // namespace Tolvane
