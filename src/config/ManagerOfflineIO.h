// Replays stored replies in place of a server.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Tolvane {

// The table offline/Offline.csv names a reply for each request that has one.
struct ManagerOfflineIO {
  enum class OfflineType { none, save, read };
  static OfflineType type();  // initially from the option `offline.mode`: "read", "save" or none
  static void SetType(OfflineType type);
  static bool isSave() { return type() == OfflineType::save; }
  static bool isRead() { return type() == OfflineType::read; }

  struct TypeOffline {
    std::string id;   // the request's full type name, or "GET"
    std::string val;  // the request's offline value
    std::string tag;  // how the reply is decoded
    std::string url;  // the reply's files, below the offline folder: "a.pb|b.pb" are one message; "": see isKnown
    bool once = false;

    static void Describe(engine::TypeInfo<TypeOffline>& type);
  };

  // The first reply of `id` for this value; an empty value matches all. Nullopt if there is no entry, or a file is
  // missing; an empty reply is valid.
  static std::optional<std::string> readData(const std::string& id, std::string_view value);
  // Valid after the first readData:
  static std::optional<std::string> readTag(const std::string& id, std::string_view value);
  static std::string readFile(const std::string& id, std::string_view value);  // its file names; "" if there is none

  // Whether the player's records have what this request asks for, so that no reply may replace it: its row names no
  // file, or says `once`, and its reply has been read in his language since he signed in.
  static bool isKnown(const std::string& id);
  static void Forget();  // he signs in anew

  // From now on all requests of this type get this reply, whatever the table says.
  static void Answer(const std::string& id, std::string reply);

  // Called with each reply in save mode. They do nothing.
  static void saveData(const std::string& id, std::string_view value, std::string_view tag, std::string_view bytes);
  static void save();

  // The joined files of a `url`, each in the player's language if it has a copy in that; nullopt if one is missing.
  static std::optional<std::string> Read(const std::string& names);

  // The offline folder and its table.
  static std::string url();
  static std::string urlCsv();
  static void initCache();  // loads the table once
};

}  // namespace Tolvane
