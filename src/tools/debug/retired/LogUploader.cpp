#include "tools/debug/retired/LogUploader.h"

#include "battle/hud/LogView.h"
#include "engine/files/Files.h"

namespace Tolvane {
namespace {

using engine::Files;

std::string PathOf(const char* name) { return Files::PersistentPath() + "/" + name; }

}  // namespace

void LogUploader::CreateLockFileIfNotExist() {
  if (!HasErrorLog()) Files::Write(PathOf(lockFile), "");
}

void LogUploader::DeleteLockFile() {
  if (!HasErrorLog()) return;
  Files::Delete(PathOf(lockFile));
  if (Files::Exists(PathOf(backFile))) Files::Delete(PathOf(backFile));
}

void LogUploader::CopyLogFile() {
  if (Files::Exists(LogView::outpath())) Files::Copy(LogView::outpath(), PathOf(backFile));
}

bool LogUploader::HasErrorLog() { return Files::Exists(PathOf(lockFile)); }

}  // namespace Tolvane
