// Keeps the texts, styles and fonts of labels in step with the language that the player has chosen.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "config/RowTypes.h"
#include "engine/content/pack/CheckedContent.h"

namespace Tolvane {

struct GUtilListenerEvent;

// Remembers which dictionary entry a label shows. Binding a label again replaces its entry. The kit's labels and inputs
// have one, so that a template can name the entry:
//   { "name": "servants", "template": "ui/kit/dockButton", "keyStatic": "Servants" }
// What else is written into such a label stays there.
class UILabelLanguage : public engine::Component, public engine::CheckedContent {
 public:
  static void AddDictionaryStatic(Ref<engine::Label> label, const std::string& keyText);
  static void AddDictionary(Ref<engine::Label> label, int64_t id);
  void ChangeLanaguage(const GUtilListenerEvent& event);

  std::string keyStatic;  // of the static dictionary, or empty
  int64_t key = -1;       // of the text dictionary, or -1

  void Awake() override;
  void OnDestroy() override;
  std::optional<Fault> ContentFault() const override;  // the static dictionary lacks the key
  static void Describe(engine::TypeInfo<UILabelLanguage>& type);

 private:
  struct KnownKeys;
  static void Bind(Ref<engine::Label> label, const std::string& keyText, int64_t id);
  void Listen();
  bool HasEntry() const { return !keyStatic.empty() || key > 0; }

  Ref<engine::Label> label_;
  Ref<engine::TextInput> input_;  // in place of a label: shows the text while it is empty
  std::string written_;
};

// Gives the label on its object a font size, font style, colour and overflow for each language.
class UILabelLanguageStyle : public engine::Component {
 public:
  using Styles = std::unordered_map<std::string, TypeCsvUILabelLanguageStyle>;
  static const Styles& hashStyle();  // by tag; read on first use
  void ChangeLanaguage(const GUtilListenerEvent& event);

  std::vector<std::string> mStyle;  // a tag for each language; an empty one stands for the first

  void Start() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<UILabelLanguageStyle>& type);

 private:
  Ref<engine::Label> label_;
};

// Holds the fonts of all languages for the whole run.
class UILabelLanguageFontCSS : public engine::Component {
 public:
  using Fonts = std::vector<Asset<engine::Font>>;  // by font style

  static Asset<engine::Font> GetFontByStyle(int style);  // in the current language; null if there is none

  Fonts mFont0, mFont1, mFont2, mFont3, mFont4;  // by the language's number
  Fonts mFont5, mFont6, mFont7, mFont8, mFont9;  // for languages to come

  void Awake() override;
  static void Describe(engine::TypeInfo<UILabelLanguageFontCSS>& type);

 private:
  static inline Ref<UILabelLanguageFontCSS> instance_;
};

// Names the font style of a text element.
class UILabelLanguageFont : public engine::Component {
 public:
  Asset<engine::Font> LanguageFont() const { return UILabelLanguageFontCSS::GetFontByStyle(mStyle); }
  int LanguageFontSize() const;  // -1: the element keeps its own size

  int mStyle = -1;

  static void Describe(engine::TypeInfo<UILabelLanguageFont>& type);
};

}  // namespace Tolvane
