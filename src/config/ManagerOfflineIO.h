// Answers requests without a server, from replies that ship with the program.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Tolvane {

// The table offline/Offline.csv names a reply for each request that has one.
struct ManagerOfflineIO {
  enum class OfflineType { none, save, read };
  static OfflineType type();  // at first what the option `offline.mode` says: "read", "save", or none
  static void SetType(OfflineType type);
  static bool isSave() { return type() == OfflineType::save; }
  static bool isRead() { return type() == OfflineType::read; }

  struct TypeOffline {
    std::string id;   // what asks: a request's full type name
    std::string val;  // what it asks for
    std::string tag;  // how the reply is decoded
    std::string url;  // the reply's file, below the offline folder

    static void Describe(engine::TypeInfo<TypeOffline>& type);
  };

  // The first reply to `id` for this value counts; an empty value fits all of them. None without one, and without its
  // file: no bytes at all are a valid reply.
  static std::optional<std::string> readData(const std::string& id, std::string_view value);
  // Once the table is read:
  static std::optional<std::string> readTag(const std::string& id, std::string_view value);
  static std::string readFile(const std::string& id, std::string_view value);  // its name; "" without one

  // Keep what a server answered: they do nothing yet.
  static void saveData(const std::string& id, std::string_view value, std::string_view tag, std::string_view bytes);
  static void save();

  // the offline folder and its table
  static std::string url();
  static std::string urlCsv();
  static void initCache();  // reads the table, once
};

}  // namespace Tolvane
