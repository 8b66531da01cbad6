#include "features/guide/conversation/ConversationTextUI.h"

#include "config/ManagerCsv.h"
#include "core/DynamicTokenReplacer.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/Typewriter.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/ConversationManager.h"

namespace Tolvane::Mirel::Guide::Content {
namespace {

using engine::TextLayout;

constexpr int kPageWidth = 708, kMarkWidth = 32;
constexpr std::string_view kClosingMarks[] = {"。", "，", "？", "！", "）"};  // none begins a line or a page in Chinese

std::string WithTokens(const std::string& text) { return DynamicTokenReplacer::GetInstance().Replace(text); }

void TickWith(const Ref<engine::Typewriter>& writer) {
  if (const Ref<Stage> stage = Stage::GetExistedInstance()) writer->OnPlaying += {stage, &Stage::onWriterPlaying};
}

size_t SkipTags(std::string_view text, size_t place) {
  while (const size_t tag = TextLayout::TagAt(text, place)) place += tag;
  return place;
}

struct Marks {
  size_t bytes = 0;  // with the tags between them
  int count = 0;
};

Marks MarksAt(std::string_view text) {
  Marks marks;
  if (ManagerCsv::language() != ManagerCsv::Language::cn) return marks;
  while (true) {
    const size_t place = SkipTags(text, marks.bytes);
    const auto isHere = [&](std::string_view mark) { return text.substr(place).starts_with(mark); };
    const auto mark = std::ranges::find_if(kClosingMarks, isHere);
    if (mark == std::end(kClosingMarks)) return marks;
    marks = {place + mark->size(), marks.count + 1};
  }
}

// Also those that stand behind tags, which are kept.
std::string WithoutLeadingBreaks(std::string_view text) {
  std::string tags;
  while (!text.empty()) {
    const size_t tag = TextLayout::TagAt(text, 0);
    if (tag == 0 && text[0] != '\n' && text[0] != ' ') break;
    tags += text.substr(0, tag);
    text.remove_prefix(std::max<size_t>(tag, 1));
  }
  return tags + std::string(text);
}

// Puts marks that begin a line behind the line before. Returns their number.
int HangMarks(std::string& lines) {
  int count = 0;
  for (size_t end = lines.find('\n'); end != lines.npos; end = lines.find('\n', end + 1)) {
    const Marks marks = MarksAt(std::string_view(lines).substr(end + 1));
    if (marks.count == 0) continue;
    const size_t rest = end + 1 + marks.bytes, word = SkipTags(lines, rest);
    if (word < lines.size() && lines[word] != '\n') lines.insert(rest, 1, '\n');
    lines.erase(end, 1);
    end += marks.bytes - 1;  // the next line may begin with marks, too
    count += marks.count;
  }
  return count;
}

}  // namespace

void ConversationTextUI::Awake() {
  TickWith(writerEff);
  writerEff->OnFinished += {this, &ConversationTextUI::showNextSign};
}

void ConversationTextUI::Reset() {
  ClearOnNobodySpeak(false);
  nameBoardContainer->SetActive(false);
  wordBoxContainer->SetActive(false);
}

void ConversationTextUI::ClearOnNobodySpeak(bool isSameRoleSpeakAg) {
  LetInstantFinish();
  if (!isSameRoleSpeakAg) nameBoardLabel->SetText("");
  nextObj->SetActive(false);
  wordBoxLabel->SetText("");
  remainingWordCache_.clear();
}

void ConversationTextUI::ShowName(const std::string& storyRoleName) {
  if (storyRoleName == ConversationManager::HideNameTag) return HideName();
  nameBoardContainer->SetActive(true);
  nameBoardLabel->SetText(WithTokens(storyRoleName));
}

void ConversationTextUI::HideName() { nameBoardContainer->SetActive(false); }

void ConversationTextUI::ShowWord(const std::string& origWord) {
  ShowPage(engine::Text::Replace(WithTokens(origWord), "\\n", "\n"));
}

void ConversationTextUI::ShowRemainingWord() { ShowPage(std::exchange(remainingWordCache_, "")); }

void ConversationTextUI::ShowPage(const std::string& words) {
  wordBoxContainer->SetActive(true);
  nextObj->SetActive(false);
  const std::string page = SplitAndResize(words, remainingWordCache_);
  if (!HasWords(page) && GetHasRemainingWord()) return ShowRemainingWord();
  wordBoxLabel->SetText(page);
  writerEff->Restart();
}

// And not only tags and line breaks.
bool ConversationTextUI::HasWords(std::string_view text) const {
  return TextLayout::Size(text, wordBoxLabel->GetTextStyle()).x > 0;
}

// Returns what fits into the box, and sets the rest.
std::string ConversationTextUI::SplitAndResize(std::string_view text, std::string& rest) {
  wordBoxLabel->SetWidth(kPageWidth);
  const bool hangsMarks = ManagerCsv::language() == ManagerCsv::Language::cn;
  auto [page, fitted, all] =
      (hangsMarks ? TextLayout::WrapLoosely : TextLayout::Wrap)(text, wordBoxLabel->GetTextStyle());
  int marks = HangMarks(page);
  rest.clear();
  if (!all) {
    text.remove_prefix(fitted);
    const Marks carried = MarksAt(text);
    page += text.substr(0, carried.bytes);
    marks += carried.count;
    text.remove_prefix(carried.bytes);
    const std::string next = WithoutLeadingBreaks(text);
    if (HasWords(next)) rest = FindUnclosedBeginSymbols(page) + next;
  }
  wordBoxLabel->SetWidth(kPageWidth + marks * kMarkWidth);
  return page;
}

std::string ConversationTextUI::FindUnclosedBeginSymbols(std::string_view text) {
  std::vector<std::string> open;
  for (size_t at = text.find('['); at != text.npos; at = text.find('[', at + 1)) {
    const std::string_view tag = text.substr(at, TextLayout::TagAt(text, at));
    if (tag.empty()) continue;
    if (tag[1] != '-' && tag[1] != '/') {
      open.emplace_back(tag);
      continue;
    }
    auto ended = open.rbegin();  // by [-], whatever it is; [/b] ends the latest [b]
    if (tag[1] == '/') ended = std::find(ended, open.rend(), "[" + std::string(tag.substr(2)));
    if (ended != open.rend()) open.erase(std::next(ended).base());
  }
  return engine::Text::Join(open, "");
}

bool ConversationTextUI::GetIsRunningAnim() const { return writerEff->IsActive(); }
void ConversationTextUI::LetInstantFinish() { writerEff->Finish(); }

void ConversationTextUI::Describe(engine::TypeInfo<ConversationTextUI>& type) {
  FIELDS(nameBoardContainer, wordBoxContainer, nextObj, nameBoardLabel, wordBoxLabel, writerEff);
}

// The phone

void DialogTextUI::Awake() { TickWith(writerEff); }

void DialogTextUI::Reset() {
  LetInstantFinish();
  dialogLabel->SetText("");
  writerEff->SetStartOnEnable(false);
}

void DialogTextUI::ShowWord(const std::string& origWord) {
  dialogLabel->SetText(WithTokens(origWord));
  writerEff->Restart();
}

bool DialogTextUI::GetIsRunningAnim() const { return writerEff->IsActive(); }
void DialogTextUI::LetInstantFinish() { writerEff->Finish(); }

void DialogTextUI::Describe(engine::TypeInfo<DialogTextUI>& type) { FIELDS(dialogLabel, writerEff); }

}  // namespace Tolvane::Mirel::Guide::Content
