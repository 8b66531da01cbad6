#include "config/ManagerCsv.h"

#include "config/ClientTables.h"
#include "config/TextLanguage.h"
#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"

namespace Tolvane {

// Loading

namespace {

std::string ReadContent(const std::string& path) {
  auto text = ManagerCsv::LoadText(path);
  if (!text) throw std::runtime_error("it is not in the content");
  return *text;
}

struct Source {
  std::function<std::string(const std::string& path)> read = ReadContent;
};

}  // namespace

void ManagerCsv::ReadFrom(std::function<std::string(const std::string& path)> source) {
  engine::Services::Get<Source>().read = std::move(source);
}

ManagerCsv::ManagerCsv() = default;
ManagerCsv::~ManagerCsv() = default;

ManagerCsv& ManagerCsv::GetInstance() {
  ManagerCsv& manager = engine::Services::Get<ManagerCsv>();
  if (!manager.tables_) manager.init();
  return manager;
}

bool ManagerCsv::IsInit() { return engine::Services::Has<ManagerCsv>() && engine::Services::Get<ManagerCsv>().tables_; }

void ManagerCsv::Reload() {
  UtilLog::Log("=== ManagerCsv static Reload() begin");
  if (!IsInit()) return;
  ManagerCsv& manager = GetInstance();
  manager.tables_->ForgetTexts();
  manager.earlier_.push_back(std::move(manager.tables_));
  manager.init();
  UtilLog::Log("=== ManagerCsv static Reload() end");
}

void ManagerCsv::init() {
  tables_ = std::make_unique<Tables>();
  GetDailyInstanceSet();  // must be first: it reads the text of a cell, which is released when the rows are created
  // Always needed, so created now.
  GetDictionaryStatic("");
  GetName(0);
  GetInstanceTable();
  GetAchievementDictionary();
}

ManagerCsv::Tables::Tables() : readers_(kTables.size()), tables_(kTables.size()) {
  for (size_t i = 0; i < kTables.size(); ++i) {
    const char* name = kTables[i].name;
    try {
      std::string text = engine::Services::Get<Source>().read(fmt::format("Config/ClientExel/{}.csv", name));
      readers_[i] = std::make_unique<UtilCsvReader>(std::move(text));
      if (!readers_[i]->IsTable()) throw std::runtime_error("its text is no table");
    } catch (const std::exception& error) {
      readers_[i].reset();
      engine::Log::Error("the table {} cannot be read: {}", name, error.what());
      UtilLog::LogError(name);
      UtilLog::LogError(error);
    }
  }
}

// Texts

namespace {

template <class Row>
const std::string& InLanguage(const Row& row) {
  const std::string& text = row.*TextColumn<Row>(ManagerCsv::language());
  return text.empty() ? row.content_chinese : text;
}

}  // namespace

const std::string& ManagerCsv::GetName(int64_t id) {
  static const std::string none;
  const TypeCsvDictionary* row = tables_->Row(id);
  return row ? InLanguage(*row) : none;
}

std::string ManagerCsv::GetNameByCN(std::string_view text) {
  const RowIndex& names = tables_->Once([this] {
    RowIndex index;
    Rows<TypeCsvDictionary> rows = tables_->All();
    for (const TypeCsvDictionary* row : rows) index.Add(row->content_chinese, row);
    return index;
  });
  auto row = static_cast<const TypeCsvDictionary*>(names.Find(text));
  if (!row) row = tables_->Row(text);
  return row ? InLanguage(*row) : std::string(text);
}

std::string ManagerCsv::GetNameStatic(std::string_view key) {
  if (const TypeCsvDictionaryStatic* row = GetDictionaryStatic(key)) return InLanguage(*row);
  if (!key.ends_with(':')) return std::string(key);
  // The tables use the full-width colon.
  std::string wide = std::string(key.substr(0, key.find_last_not_of(':') + 1)) + "：";
  const TypeCsvDictionaryStatic* row = GetDictionaryStatic(wide);
  return row ? InLanguage(*row) : wide;
}

// Tags and Chinese texts share one index.
const TypeCsvDictionaryStatic* ManagerCsv::GetDictionaryStatic(std::string_view key) {
  const RowIndex& texts = tables_->Once([this] {
    RowIndex index;
    Rows<TypeCsvDictionaryStatic> rows = tables_->All();
    for (const TypeCsvDictionaryStatic* row : rows) {
      index.Add(row->tag, row);
      index.Add(row->content_chinese, row);
    }
    return index;
  });
  return static_cast<const TypeCsvDictionaryStatic*>(texts.Find(key));
}

std::string ManagerCsv::GetClientPlatformConstant(std::string_view id) {
  const TypeCsvClientPlatformConstant* row = tables_->Row(id);
  return row ? engine::Text::Trim(row->value) : "";
}

// Groups of rows

namespace {

template <class Row>
using Groups = ByKey<RowList<Row>>;

template <class Row, class Key>
Groups<Row> GroupBy(Key Row::* column, Rows<Row> rows) {
  Groups<Row> groups;
  for (const Row* row : rows) groups[row->*column].push_back(row);
  return groups;
}

template <class Row, class Key>
Rows<Row> Group(const Groups<Row>& groups, Key key) {
  const RowList<Row>* rows = groups.Find(key);
  return rows ? *rows : Rows<Row>();
}

}  // namespace

Rows<TypeCsvInstance> ManagerCsv::GetInstanceAll(int64_t chapter) {
  const auto& levels =
      tables_->Once([this] { return GroupBy(&TypeCsvInstance::instance_set_attached, GetInstanceTable()); });
  return Group(levels, chapter);
}

Rows<TypeCsvInstanceSet> ManagerCsv::GetDailyInstanceSet() {
  return tables_->Once([this] {
    std::vector<bool> isDaily;
    if (const UtilCsvReader* texts = tables_->Reader(TypeCsvInstanceSet::kTable)) {
      for (std::string_view line : texts->All()) isDaily.push_back(texts->CellOf(line, "instance_set_type") == "2");
    }
    const Rows<TypeCsvInstanceSet> chapters = GetAllInstanceSet();
    RowList<TypeCsvInstanceSet> daily;
    for (size_t i = 0; i < chapters.size(); ++i) {
      if (isDaily[i]) daily.push_back(chapters[i]);
    }
    return daily;
  });
}

Rows<TypeCsvActivity> ManagerCsv::GetActivitys(int64_t base) {
  const auto& activities =
      tables_->Once([this] { return GroupBy<TypeCsvActivity>(&TypeCsvActivity::base_id, tables_->All()); });
  return Group(activities, base);
}

const TypeCsvMobPointSound* ManagerCsv::GetMobPointSound(std::string_view model, std::string_view point) {
  const auto& sounds =
      tables_->Once([this] { return GroupBy<TypeCsvMobPointSound>(&TypeCsvMobPointSound::ID, tables_->All()); });
  for (const TypeCsvMobPointSound* sound : Group(sounds, model)) {
    if (sound->point == point) return sound;
  }
  return nullptr;
}

Rows<TypeCsvViewFI> ManagerCsv::GetViewFI4Animator(std::string_view animator) {
  const auto& events =
      tables_->Once([this] { return GroupBy<TypeCsvViewFI>(&TypeCsvViewFI::animator, tables_->All()); });
  return Group(events, animator);
}

Rows<TypeCsvViewFI> ManagerCsv::GetViewFI(std::string_view animator, std::string_view state) {
  static std::string key;  // avoids allocations
  auto join = [](std::string_view animator, std::string_view state) -> const std::string& {
    return key.assign(animator).append("\n").append(state);
  };
  const auto& events = tables_->Once([&] {
    Groups<TypeCsvViewFI> groups;
    Rows<TypeCsvViewFI> rows = tables_->All();
    for (const TypeCsvViewFI* row : rows) groups[join(row->animator, row->state)].push_back(row);
    return groups;
  });
  return Group(events, std::string_view(join(animator, state)));
}

// The first text of a group is its name, the others are its big sets.
const TypeCsvShopStructure* ManagerCsv::GetShopStructureIDByShopBigSetID(int64_t bigSet) {
  const RowIndex& structures = tables_->Once([this] {
    RowIndex index;
    Rows<TypeCsvShopStructure> rows = tables_->All();
    for (const TypeCsvShopStructure* row : rows) {
      if (row->ID.empty()) continue;
      for (const std::vector<std::string>& group : row->structure) {
        for (size_t i = 1; i < group.size(); ++i) index.Add(group[i], row);
      }
    }
    return index;
  });
  return static_cast<const TypeCsvShopStructure*>(structures.Find(bigSet));
}

// Tables with special queries

const TypeCsvEffect* ManagerCsv::GetEffect(int64_t id, std::string_view tail) {
  const auto* effects = tables_->effects.Find(tail);
  if (!effects) {
    UtilCsvReader* reader = tables_->Reader(TypeCsvEffect::kTable);
    if (reader) reader->fieldNameEndStr = tail;
    effects =
        &tables_->effects.Set(std::string(tail), std::make_unique<ClientTable>(kTables[TypeCsvEffect::kTable], reader));
  }
  return static_cast<const TypeCsvEffect*>((*effects)->byKey.Find(id));
}

std::vector<ManagerCsv::PublicityRow> ManagerCsv::GetPublicity(int id) {
  UtilCsvReader* reader = tables_->Reader(TypeCsvPublicity::kTable);
  if (!reader) return {};
  auto rows = reader->searchs({{"ID", id}, {"channel_group", channel_group()}});
  return rows.empty() ? reader->searchs({{"ID", id}, {"channel_group", 0}}) : rows;
}

std::vector<ManagerCsv::PublicityRow> ManagerCsv::GetPublicityMath(int id) {
  engine::DateTime now = GUtilTime::serverTimeFormatLocal();
  // Times are written as yyyyMMddHHmm; anything else means no limit on that side.
  auto moment = [&](const std::string& text) {
    return engine::DateTime::Parse(std::string_view(text).substr(0, 12), "yyyyMMddHHmm").value_or(now);
  };
  std::vector<PublicityRow> rows = GetPublicity(id);
  std::erase_if(rows, [&](const PublicityRow& row) {
    const std::string *start = row.Find("start_time"), *end = row.Find("end_time");
    return start && end && (moment(*start) > now || moment(*end) < now);
  });
  return rows;
}

}  // namespace Tolvane
