// The texts that are typed: the conversation's speech, page by page, and the phone's line.
#pragma once

#include <string>

namespace engine {
class Typewriter;
}

namespace Tolvane::Mirel::Guide::Content {

// Texts may hold the dynamic tokens, such as the player's name.
class ConversationTextUI : public engine::Component {
 public:
  void Reset();  // hides it all
  void ClearOnNobodySpeak(bool isSameRoleSpeakAg);
  void ShowName(const std::string& storyRoleName);  // ConversationManager::HideNameTag hides the board
  void HideName();

  void ShowWord(const std::string& origWord);  // its first page
  void ShowRemainingWord();                    // the next one
  bool GetHasRemainingWord() const { return !remainingWordCache_.empty(); }
  bool GetIsRunningAnim() const;
  void LetInstantFinish();

  // The tags whose colour or style goes on behind the text.
  static std::string FindUnclosedBeginSymbols(std::string_view text);

  // Set by the template
  Ref<SceneObject> nameBoardContainer, wordBoxContainer, nextObj;
  Ref<engine::Label> nameBoardLabel, wordBoxLabel;
  Ref<engine::Typewriter> writerEff;  // of the words

  void Awake() override;
  static void Describe(engine::TypeInfo<ConversationTextUI>& type);

 private:
  void ShowPage(const std::string& words);
  std::string SplitAndResize(std::string_view text, std::string& rest);
  bool HasWords(std::string_view text) const;
  void showNextSign() { nextObj->SetActive(true); }

  std::string remainingWordCache_;
};

class DialogTextUI : public engine::Component {
 public:
  void Reset();
  void ShowWord(const std::string& origWord);
  bool GetIsRunningAnim() const;
  void LetInstantFinish();

  Ref<engine::Label> dialogLabel;
  Ref<engine::Typewriter> writerEff;

  void Awake() override;
  static void Describe(engine::TypeInfo<DialogTextUI>& type);
};

}  // namespace Tolvane::Mirel::Guide::Content
