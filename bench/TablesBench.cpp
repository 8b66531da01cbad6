// What the client tables cost: to read them, to turn them into rows, to ask for one.
#include "Allocations.h"
#include "config/ClientTables.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"

namespace Tolvane {
namespace {

// A table with all its columns, numbered rows and cells as long as they usually are. Together they have 10 MB, half of
// it in the texts, which become rows at once.
std::string Text(const TableInfo& table) {
  size_t bytes = (5 << 20) / (table.name == std::string_view("Dictionary") ? 1 : kTables.size() - 1);
  std::string text;
  for (const engine::TypeMember& field : table.rowType().Members()) text += field.name + ",";
  text += "\n-\n-\n";
  for (int row = 1; text.size() < bytes; ++row) {
    for (const engine::TypeMember& field : table.rowType().Members()) {
      if (field.name == table.key)
        text += std::to_string(row);
      else if (field.name == "channel_group")
        text += "0";
      else if (field.type == &engine::KindOf<std::string>())
        text += "a text of usual length " + std::to_string(row);
      else
        text += std::to_string(row % 7 ? 0 : row);
      text += ",";
    }
    text += "\n";
  }
  return text;
}

struct Tables {
  Tables() {
    std::map<std::string, std::string> texts;
    for (const TableInfo& table : kTables) texts[fmt::format("Config/ClientExel/{}.csv", table.name)] = Text(table);
    ManagerCsv::ReadFrom([texts](const std::string& path) { return texts.at(path); });
  }
  engine::World world;
};

void Load(benchmark::State& state) {
  Tables tables;
  ManagerCsv::GetInstance();
  for (auto _ : state) ManagerCsv::Reload();
}
BENCHMARK(Load)->Unit(benchmark::kMillisecond)->Iterations(10);

void FindById(benchmark::State& state) {
  Tables tables;
  ManagerCsv::GetInstance().GetItem(1);
  int64_t id = 0;
  CountAllocations count(state);
  for (auto _ : state) benchmark::DoNotOptimize(ManagerCsv::GetInstance().GetItem(id = id % 100 + 1));
}
BENCHMARK(FindById);

void FindByText(benchmark::State& state) {
  Tables tables;
  ManagerCsv::GetInstance().GetConstant("1");
  CountAllocations count(state);
  for (auto _ : state) benchmark::DoNotOptimize(ManagerCsv::GetInstance().GetConstant("STAMINA_TIME_GAIN"));
}
BENCHMARK(FindByText);

}  // namespace
}  // namespace Tolvane
