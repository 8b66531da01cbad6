// Holds the list of the hashes of all downloaded files.
#pragma once

#include "assets/retired/daFile.h"
#include "engine/core/Services.h"

namespace Tolvane {

class DataManager {
 public:
  static void Init() { File(); }
  static daFile& File() { return engine::Services::Get<DataManager>().dataFile_; }  // created on first use

 private:
  daFile dataFile_;
};

struct DataPool {};  // for content that names it; it holds nothing

}  // namespace Tolvane
