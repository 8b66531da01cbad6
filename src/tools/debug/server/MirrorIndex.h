// The catalogue of public mirrors: copies of test roles that the server keeps.
#pragma once

#include <array>
#include <string>
#include <vector>

namespace rolemod {
class RoleMirror;
}

namespace Tolvane::LevelDesign {

enum class MirrorType { speical, guide, achieve, uiTest, combatTest, notassign };

// The designers' table names the mirrors, and the server tells which of them it has. Until it has told, the queries
// find nothing.
class MirrorIndex {
 public:
  struct MirrorInfo {
    std::string intro;
    MirrorType type{};
    int64_t id = 0;          // of a role; its thousands digit is the type
    bool isExisted = false;  // on the server
  };
  using MirrorList = std::vector<MirrorInfo>;

  static MirrorIndex& GetInstance();

  void InitParseCsv();  // reads the table again, unless the server has told already
  void ParseMirror();
  void ClearMirror();
  void ParseMirrorProtobufData(const rolemod::RoleMirror& mrr);  // only the first time
  void MarkMirrorInfoAsExisted(int64_t mID);
  bool GetIsRemoteDataLoaded() const { return isRemoteDataLoaded_; }

  MirrorInfo* SearchMirrorInfoByID(int64_t mID);
  const MirrorList* GetMirrorList(int mTypeIdx) const;
  const MirrorInfo* GetMirrorInfo(int mTypeIdx, int innerIdx) const;
  static int ExtraMirrorTypeIntFromID(int64_t mirrorID) { return static_cast<int>(mirrorID / 1000 % 10); }
  static int CompareByMirrorID(const MirrorInfo* x, const MirrorInfo* y);  // -1, 0 or 1; null comes first

 private:
  static constexpr int kTypes = 6;

  std::array<MirrorList, kTypes> lists_;
  bool isRemoteDataLoaded_ = false;
};

}  // namespace Tolvane::LevelDesign
