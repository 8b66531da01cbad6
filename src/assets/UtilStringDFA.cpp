#include "assets/UtilStringDFA.h"

#include "assets/AssetsManager.h"
#include "config/TextFile.h"
#include "core/Edition.h"
#include "core/EnumName.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"

namespace Tolvane {
namespace {

using Language = Edition::Language;

struct UtilStringDFAData {
  bool isEnd = false;  // a word ends here
  std::unordered_map<char32_t, std::unique_ptr<UtilStringDFAData>> next;
};

struct Filter {
  Ref<UtilStringDFA> _current;
  UtilStringDFAData _data;  // where all words begin
};
Filter& TheFilter() { return engine::Services::Get<Filter>(); }

// A text as it is searched.
class Letters {
 public:
  explicit Letters(std::string_view text) : letters_(engine::Text::Points(text)) {}

  size_t size() const { return letters_.size(); }
  std::string Slice(size_t from, size_t count) const {
    return engine::Text::FromPoints(std::u32string_view(letters_).substr(from, count));
  }

  // How far the shortest word reaches that begins here; 0: none does.
  size_t WordAt(size_t start) const {
    if (IsSkipped(letters_[start])) return 0;
    const UtilStringDFAData* at = &TheFilter()._data;
    for (size_t i = start; i < letters_.size(); ++i) {
      if (IsSkipped(letters_[i])) continue;
      auto next = at->next.find(letters_[i]);
      if (next == at->next.end()) return 0;
      at = next->second.get();
      if (at->isEnd) return i + 1 - start;
    }
    return 0;
  }

 private:
  bool IsSkipped(char32_t letter) const {
    return letter == '\n' || letter == '\r' || (letter == ' ' && blanksAreSkipped_);
  }

  std::u32string letters_;
  bool blanksAreSkipped_ = Edition::languageDefault() != Language::kr;
};

}  // namespace

void UtilStringDFA::Init() {
  if (!TheFilter()._current) SceneObject::Create("___________UtilStringDFA")->Add<UtilStringDFA>();
}

void UtilStringDFA::Awake() {
  TheFilter()._current = this;
  Owner()->KeepAcrossScenes();
}

void UtilStringDFA::Start() {
  std::string path = "Config/UI/Shielding-" + EnumName(Edition::languageDefault()) + ".txt";
  if (auto words = AssetsManager::LoadStreamReader(path)) {
    AddFuck(*words);
    UtilLog::Log("init Shielding file >> " + path);
  } else {
    engine::Log::Error("Error : Unfind Shielding file >> {}", path);
  }
  SetEnabled(false);
}

void UtilStringDFA::AddFuck(std::string_view sData) {
  for (const std::string& word : LinesOf(sData)) {
    UtilStringDFAData* at = &TheFilter()._data;
    for (char32_t letter : engine::Text::Points(word)) {
      auto& next = at->next[letter];
      if (!next) next = std::make_unique<UtilStringDFAData>();
      at = next.get();
    }
    at->isEnd = !word.empty();
  }
}

bool UtilStringDFA::IsHasFuck(std::string_view sData) {
  Letters letters(sData);
  for (size_t i = 0; i < letters.size(); ++i) {
    if (letters.WordAt(i) > 0) return true;
  }
  return false;
}

// Where a stretch is masked once, it is masked all over the text.
std::string UtilStringDFA::RepaceFuck(const std::string& sData, std::string_view sReapce) {
  std::string result = sData;
  Letters letters(sData);
  for (size_t i = 0; i < letters.size();) {
    size_t length = letters.WordAt(i);
    if (length > 0) {
      std::string stretch = letters.Slice(i, length), mask;
      for (int n = engine::Text::Length16(stretch); n > 0; --n) mask += sReapce;
      for (size_t at = 0; (at = result.find(stretch, at)) != result.npos; at += mask.size())
        result.replace(at, stretch.size(), mask);
    }
    i += std::max<size_t>(length, 1);
  }
  return result;
}

}  // namespace Tolvane
