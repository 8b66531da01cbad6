// A set of levels, as listed by the level editor.
#pragma once

#include <cstdint>
#include <string>

namespace Tolvane {

class CustomDataRow {  // a row of one of its lists
 public:
  virtual ~CustomDataRow() = default;
  virtual std::string get(int i) const = 0;  // the text in column i
};

enum class LevelSetCatagory { main = 1, daily = 2 };

struct LevelSetDataRow : CustomDataRow {
  LevelSetDataRow(int64_t id, int typeCode, std::string name)
      : id(id), type(static_cast<LevelSetCatagory>(typeCode)), name(std::move(name)) {}
  std::string get(int i) const override {
    switch (i) {
      case 0:
        return name;
      case 1:
        return type == LevelSetCatagory::main ? "main" : type == LevelSetCatagory::daily ? "daily" : "";
      case 2:
        return std::to_string(id);
      default:
        return "";
    }
  }

  int64_t id;
  LevelSetCatagory type;
  std::string name;
};

}  // namespace Tolvane
