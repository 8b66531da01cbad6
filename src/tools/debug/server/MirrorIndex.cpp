#include "tools/debug/server/MirrorIndex.h"

#include "core/UtilLog.h"
#include "engine/core/Services.h"
#include "proto/mirror.pb.h"
#include "tools/leveleditor/tables/DesignerTable.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"

namespace Tolvane::LevelDesign {

MirrorIndex& MirrorIndex::GetInstance() { return engine::Services::Get<MirrorIndex>(); }

void MirrorIndex::InitParseCsv() {
  if (isRemoteDataLoaded_) return;
  ClearMirror();
  ParseMirror();
}

void MirrorIndex::ClearMirror() { lists_.fill({}); }

void MirrorIndex::ParseMirror() {
  const std::string file = LevelDesignConfig::MirrorIndexCfgFile();
  const DesignerTable table(file);
  if (table.IsMissing()) return UtilLog::LogError("{} is missing or has no rows: there are no mirrors", file);
  table.ForEach([this](const DesignerRow& row) {
    const int id = row.Int(0), type = row.Int(1);
    if (type < 0 || type >= kTypes) return UtilLog::LogError("mirror csv存在 无法解析的type，请核对");
    lists_[type].push_back({.intro = row.Cell(2), .type = static_cast<MirrorType>(type), .id = id});
  });
}

void MirrorIndex::ParseMirrorProtobufData(const rolemod::RoleMirror& mrr) {
  if (std::exchange(isRemoteDataLoaded_, true)) return;
  UtilLog::Log("mirror remote record count:{}", mrr.rolemirrorids_size());
  for (const int64_t id : mrr.rolemirrorids()) MarkMirrorInfoAsExisted(id);
}

void MirrorIndex::MarkMirrorInfoAsExisted(int64_t mID) {
  if (MirrorInfo* mirror = SearchMirrorInfoByID(mID))
    mirror->isExisted = true;
  else
    UtilLog::Log("mirror 错误的id");
}

MirrorIndex::MirrorInfo* MirrorIndex::SearchMirrorInfoByID(int64_t mID) {
  const int type = ExtraMirrorTypeIntFromID(mID);
  if (!isRemoteDataLoaded_ || type < 0 || type >= kTypes) return nullptr;
  const auto found = std::ranges::find(lists_[type], mID, &MirrorInfo::id);
  return found == lists_[type].end() ? nullptr : &*found;
}

const MirrorIndex::MirrorList* MirrorIndex::GetMirrorList(int mTypeIdx) const {
  if (isRemoteDataLoaded_ && mTypeIdx >= 0 && mTypeIdx < kTypes) return &lists_[mTypeIdx];
  UtilLog::LogError("错误的入参");
  return nullptr;
}

const MirrorIndex::MirrorInfo* MirrorIndex::GetMirrorInfo(int mTypeIdx, int innerIdx) const {
  if (!isRemoteDataLoaded_ || mTypeIdx < 0 || mTypeIdx >= kTypes) return nullptr;
  const MirrorList& list = lists_[mTypeIdx];
  return innerIdx >= 0 && innerIdx < std::ssize(list) ? &list[innerIdx] : nullptr;
}

int MirrorIndex::CompareByMirrorID(const MirrorInfo* x, const MirrorInfo* y) {
  if (!x || !y) return (x != nullptr) - (y != nullptr);
  return (x->id > y->id) - (x->id < y->id);
}

}  // namespace Tolvane::LevelDesign
