#include "ui/widgets/text/UILabelLanguage.h"

#include <unordered_set>

#include "assets/AssetsManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvDictionaryStatic.h"
#include "config/TypeCsvUILabelLanguageStyle.h"
#include "config/UtilCsvReader.h"
#include "core/GUtilListener.h"
#include "engine/core/Services.h"
#include "engine/ui/Font.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

constexpr const char* kLanguageChanged = ManagerCsv::LISTENER_CHANGE_LANGUAGE;

size_t LanguageNumber() { return static_cast<size_t>(ManagerCsv::language()); }

struct StyleTable {
  std::optional<UILabelLanguageStyle::Styles> styles;
};

UILabelLanguageStyle::Styles ReadStyles() {
  const UtilCsvReader reader(AssetsManager::LoadText("Config/ClientExel/UILabelLanguageStyle.csv").value_or(""));
  UILabelLanguageStyle::Styles styles;
  for (const auto& row : reader.getTableAndNew<TypeCsvUILabelLanguageStyle>()) styles.try_emplace(row.tag, row);
  return styles;
}

Color ColorOfRgba(int64_t rgba) {
  const auto channel = [rgba](int shift) { return static_cast<float>(rgba >> shift & 0xFF) / 255; };
  return {channel(24), channel(16), channel(8), channel(0)};
}

template <class E>
E EnumUpTo(E last, int64_t number, const char* what) {
  if (number < 0 || number > static_cast<int64_t>(last)) throw std::out_of_range(fmt::format("no {} {}", what, number));
  return static_cast<E>(number);
}

// What has been set before an unusable column stays.
void ApplyStyle(engine::Label& label, const TypeCsvUILabelLanguageStyle& style) {
  try {
    label.SetFontSize(static_cast<int>(style.fontSize));
    label.SetStyle(EnumUpTo(engine::FontStyle::BoldItalic, style.fontStyle, "font style"));
    label.SetTint(ColorOfRgba(style.color));
    label.SetOverflowMethod(EnumUpTo(engine::Overflow::ResizeHeight, style.overflowMethod, "overflow method"));
  } catch (const std::out_of_range& error) {
    engine::Log::Error("label style {}: {}", style.tag, error.what());
  }
}

}  // namespace

void UILabelLanguage::AddDictionaryStatic(Ref<engine::Label> label, const std::string& keyText) {
  if (label && !keyText.empty()) Bind(label, keyText, -1);
}

void UILabelLanguage::AddDictionary(Ref<engine::Label> label, int64_t id) {
  if (label && id > 0) Bind(label, "", id);
}

void UILabelLanguage::Bind(Ref<engine::Label> label, const std::string& keyText, int64_t id) {
  const Ref<UILabelLanguage> binding = label->Owner()->GetOrAdd<UILabelLanguage>();
  binding->label_ = label;
  binding->written_ = label->Text();
  binding->keyStatic = keyText;
  binding->key = id;
  binding->Listen();
}

void UILabelLanguage::Listen() {
  ChangeLanaguage({});
  GUtilListener::addEventListener(kLanguageChanged, {this, &UILabelLanguage::ChangeLanaguage});  // never twice
}

void UILabelLanguage::Awake() {
  if (label_ || !HasEntry()) return;
  label_ = Owner()->Get<engine::Label>();
  input_ = Owner()->Get<engine::TextInput>();
  Listen();
}

void UILabelLanguage::ChangeLanaguage(const GUtilListenerEvent&) {
  const std::string before = written_;
  if (!keyStatic.empty()) written_ = GameTables().GetNameStatic(keyStatic);
  if (key > 0) written_ = GameTables().GetName(key);
  if (label_ && label_->Text() == before) label_->SetText(written_);
  if (input_ && input_->DefaultText() == before) input_->SetDefaultText(written_);
}

void UILabelLanguage::OnDestroy() {
  if (HasEntry()) GUtilListener::removeListener(kLanguageChanged, {this, &UILabelLanguage::ChangeLanaguage});
}

// What the static dictionary answers to. Empty if the content has none.
struct UILabelLanguage::KnownKeys {
  KnownKeys() {
    const UtilCsvReader table(ReadContent("Config/ClientExel/DictionaryStatic").value_or(""));
    for (const auto& row : table.getTableAndNew<TypeCsvDictionaryStatic>()) keys.insert({row.tag, row.content_chinese});
  }
  std::unordered_set<std::string> keys;
};

std::optional<engine::CheckedContent::Fault> UILabelLanguage::ContentFault() const {
  const auto& known = engine::Services::Get<KnownKeys>().keys;
  if (keyStatic.empty() || known.empty() || known.contains(keyStatic)) return std::nullopt;
  return Fault{"keyStatic", "DictionaryStatic has no text for " + keyStatic};
}

void UILabelLanguage::Describe(engine::TypeInfo<UILabelLanguage>& type) {
  FIELDS(keyStatic, key);
  STATICS(AddDictionaryStatic, AddDictionary);
}

const UILabelLanguageStyle::Styles& UILabelLanguageStyle::hashStyle() {
  auto& styles = engine::Services::Get<StyleTable>().styles;
  if (!styles) styles = ReadStyles();
  return *styles;
}

void UILabelLanguageStyle::ChangeLanaguage(const GUtilListenerEvent&) {
  const size_t language = LanguageNumber();
  if (!label_ || language >= mStyle.size()) return;
  const std::string& tag = mStyle[language].empty() ? mStyle.front() : mStyle[language];
  if (tag.empty()) return;
  if (const auto style = hashStyle().find(tag); style != hashStyle().end()) ApplyStyle(*label_, style->second);
}

void UILabelLanguageStyle::Start() {
  label_ = Owner()->Get<engine::Label>();
  if (!label_) return;
  ChangeLanaguage({});
  GUtilListener::addEventListener(kLanguageChanged, {this, &UILabelLanguageStyle::ChangeLanaguage});
}

void UILabelLanguageStyle::OnDestroy() {
  GUtilListener::removeListener(kLanguageChanged, {this, &UILabelLanguageStyle::ChangeLanaguage});
}

void UILabelLanguageStyle::Describe(engine::TypeInfo<UILabelLanguageStyle>& type) { FIELDS(mStyle); }

Asset<engine::Font> UILabelLanguageFontCSS::GetFontByStyle(int style) {
  using Self = UILabelLanguageFontCSS;
  constexpr std::array kLists{&Self::mFont0, &Self::mFont1, &Self::mFont2, &Self::mFont3, &Self::mFont4};
  if (style < 0 || !instance_ || LanguageNumber() >= kLists.size()) return nullptr;
  const Fonts& fonts = *instance_.*kLists[LanguageNumber()];
  return style < std::ssize(fonts) ? fonts[style] : nullptr;
}

void UILabelLanguageFontCSS::Awake() {
  instance_ = this;
  Owner()->KeepAcrossScenes();
}

void UILabelLanguageFontCSS::Describe(engine::TypeInfo<UILabelLanguageFontCSS>& type) {
  FIELDS(mFont0, mFont1, mFont2, mFont3, mFont4, mFont5, mFont6, mFont7, mFont8, mFont9);
}

int UILabelLanguageFont::LanguageFontSize() const {
  constexpr int kResizedStyle = 3;
  constexpr int kJapaneseSize = 25;
  return mStyle == kResizedStyle && ManagerCsv::language() == ManagerCsv::Language::jp ? kJapaneseSize : -1;
}

void UILabelLanguageFont::Describe(engine::TypeInfo<UILabelLanguageFont>& type) { FIELDS(mStyle); }

}  // namespace Tolvane
