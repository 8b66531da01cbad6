#include "config/retired/Translater.h"

#include "config/retired/PropertyFile.h"
#include "config/retired/ResFile.h"
#include "engine/core/Services.h"

namespace Tolvane {

Translater& Translater::GetInstance() { return engine::Services::Get<Translater>(); }
void Translater::Init(const std::string& propertyFile) { file = ResFile::ReadPropertyFile(propertyFile, 2); }

std::string Translater::_(const std::string& key) const {
  return file && file->ContainsKey(key) ? file->GetProeprty(key) : key;
}

}  // namespace Tolvane
