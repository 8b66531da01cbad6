/*
 * Answers lookups from one shared set of values, filled from up to two option files when the
 * service is made. Set changes only that set in memory and writes no file, so what it puts there
 * lasts as long as the service does.
 */
#include "engine/files/Options.h"

#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"
#include "engine/files/NamedValues.h"

namespace engine {
namespace {

struct Chosen : NamedValues {
  Chosen() {
    // The order matters: Read overrides present values, so the persistent folder wins over the
    // shipped one. Either file may be absent.
    for (const std::string& folder : {Files::ShippedPath(), Files::PersistentPath()}) {
      std::string file = folder + "/options.json";
      if (Files::Exists(file)) Read(file);
    }
  }
};

}  // namespace

std::string Options::Text(std::string_view key, std::string_view fallback) {
  auto text = Services::Get<Chosen>().Text(key);
  return text ? *text : std::string(fallback);
}

double Options::Number(std::string_view key, double fallback) {
  return Services::Get<Chosen>().Number(key).value_or(fallback);
}

// JSON true reads as the number 1 and the text "2" as 2, so both pass the first test; only the
// word "true", in either case, needs the second. A missing key gives 0 and an empty text, hence
// false.
bool Options::Flag(std::string_view key) { return Number(key) != 0 || Text::Lower(Text(key)) == "true"; }

void Options::Set(std::string_view key, std::string_view value) {
  Services::Get<Chosen>().Set(key, std::string(value));
}

}  // namespace engine
