// Reads the file of a client table by itself, without the others and without a type for its rows.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Tolvane::Mirel::Data::Entity {

//   GameDataGenerator reader;
//   const DataTable table = reader.OpenCSV(reader.GetFilePath("Item"));
struct DataTable {
  using Row = std::vector<std::string>;  // a cell for each column

  std::vector<std::string> Columns;
  std::vector<Row> Rows;         // as in the file
  std::vector<Row> DefaultView;  // by the text in the first column
};

// What cannot be done throws.
struct GameDataGenerator {
  std::string GetFilePath(const std::string& name) const;  // in the persistent folder; copied there when it is missing
  DataTable OpenCSV(const std::string& filePath) const;    // up to a row that is empty or too short

  // Cells. One of blanks is 0 or "".
  int64_t ToLong(std::string_view value) const;
  int ToInt(std::string_view value) const;
  std::string ToString(std::string_view value) const;  // with the blanks around it
  bool ToBoolean(std::string_view value) const;        // "True" or "False", and nothing else

  template <class T>  // a row type, named like its table with nine letters more
  std::string GetTableName() const {
    return TableOf(engine::TypeName<T>());
  }

 private:
  static std::string TableOf(const char* rowType);
};

struct GameDataManager {};  // for content that names it; it holds nothing

}  // namespace Tolvane::Mirel::Data::Entity
