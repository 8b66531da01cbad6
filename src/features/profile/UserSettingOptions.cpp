// The options tab of UserSettingControl. Each value belongs to its owner, which applies and keeps it.
#include "audio/AudioManager.h"
#include "battle/units/MngrData.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvDictionaryStatic.h"
#include "config/TypeCsvOP.h"
#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/ui/Label.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Toggle.h"
#include "features/profile/UserSettingControl.h"
#include "model/GameState.h"
#include "net/ProtocolConstant.h"

namespace Tolvane::Mirel::View::Panel {

namespace {

using Core::Manager::Audio::AudioManager;
using Data::NetIO::ProtocolConstant;
using Quality = MngrData::QualityTypeEnum;

constexpr int kVSync = 2;
constexpr int64_t kAnyFilm = 8000;  // its text

// By their numbers: the key of their name, and their column.
constexpr struct {
  const char* key;
  std::string TypeCsvDictionaryStatic::* column;
} kLanguages[] = {{"cn", &TypeCsvDictionaryStatic::content_chinese},
                  {"tw", &TypeCsvDictionaryStatic::content_tw},
                  {"jp", &TypeCsvDictionaryStatic::content_jp},
                  {"kr", &TypeCsvDictionaryStatic::content_kr},
                  {"en", &TypeCsvDictionaryStatic::content_en}};

// A language without texts has none for its own name either, or repeats the English one.
bool HasTexts(Edition::Language language) {
  const auto& [key, column] = kLanguages[static_cast<size_t>(language)];
  const TypeCsvDictionaryStatic* name = GameTables().GetDictionaryStatic(key);
  return name && !(name->*column).empty() && (language == Edition::Language::en || name->*column != name->content_en);
}

// A toggle that is switched off stores nothing: another one of its group is switched on.
void OnChosen(const Ref<engine::Toggle>& toggle, Function store) {
  toggle->onChange.Add([toggle, store = std::move(store)] {
    if (toggle->Value()) store();
  });
}

std::string ChosenFilm() {
  const TypeCsvOP* film = GameTables().GetOP(ProtocolConstant::SaveCvID());
  return GameTables().GetName(film ? film->name : kAnyFilm);
}

void ShowPercent(engine::ProgressBar& slider, engine::Label& label, float volume) {
  slider.SetValue(volume);
  label.SetText(fmt::format("{}%", static_cast<int>(volume * 100)));
}

}  // namespace

void UserSettingControl::WireOptions() {
  const std::pair<Ref<engine::ProgressBar>, void (AudioManager::*)(float)> volumes[] = {
      {musicSlider, &AudioManager::SetMusicVolume},
      {soundSlider, &AudioManager::SetSoundVolume},
      {cvSlider, &AudioManager::SetCharacterVoiceVolume}};
  for (const auto& [slider, set] : volumes) {
    const auto apply = [this, slider, set] {
      (AudioManager::GetInstance().*set)(slider->Value());
      InitMusicSlider();
    };
    slider->onChange.Add({this, apply});
  }

  OnChosen(high, [] { MngrData::instance().SetQuality(Quality::Good); });
  OnChosen(mid, [] { MngrData::instance().SetQuality(Quality::Mid); });
  OnChosen(low, [] { MngrData::instance().SetQuality(Quality::Fastest); });
  OnChosen(animOpen, [] { MngrData::instance().SetIsSkillAnimShow(true); });
  OnChosen(animClose, [] { MngrData::instance().SetIsSkillAnimShow(false); });
  OnChosen(vsOpen, [] { MngrData::instance().SetQualityVSyncCount(kVSync); });
  OnChosen(vsClose, [] { MngrData::instance().SetQualityVSyncCount(0); });

  popupList->onChange.Add({this, &UserSettingControl::SelectPopupListItem});
  language->onChange.Add({this, &UserSettingControl::SelectLanguage});
}

void UserSettingControl::ShowOptions() {
  const MngrData& settings = MngrData::instance();
  InitMusicSlider();
  const std::pair<Ref<engine::Toggle>, bool> choices[] = {
      {high, settings.Quality() == Quality::Good},      {mid, settings.Quality() == Quality::Mid},
      {low, settings.Quality() == Quality::Fastest},    {animOpen, settings.IsSkillAnimShow()},
      {animClose, !settings.IsSkillAnimShow()},         {vsOpen, settings.QualityVSyncCount() == kVSync},
      {vsClose, settings.QualityVSyncCount() != kVSync}};
  for (const auto& [toggle, isOn] : choices) {
    if (isOn) toggle->SetValue(true);
  }
  InitStartGameCV();
  InitLanguage();
}

void UserSettingControl::InitLanguage() {
  language->Clear();
  for (int i = 0; i < std::ssize(kLanguages); ++i) {
    const auto each = static_cast<Edition::Language>(i);
    const bool isShown = each == Edition::language();
    const std::string name = GameTables().GetNameStatic(kLanguages[i].key);
    if (isShown || HasTexts(each)) language->Add(name, i);
    if (isShown) language->SetValue(name);
  }
}

void UserSettingControl::SelectLanguage() {
  const auto chosen = static_cast<Edition::Language>(language->Data().As<int>());
  if (chosen == Edition::language()) return;
  Edition::SetLanguage(chosen);
  SetInfo();  // for the texts that the labels do not translate by themselves
}

// The film that plays when the game starts. The first entry leaves the choice to the game.
void UserSettingControl::InitStartGameCV() {
  popupList->Clear();
  popupList->Add(GameTables().GetName(kAnyFilm));
  for (const TypeCsvOP* film : ProtocolConstant::GetRealList()) popupList->Add(GameTables().GetName(film->name));
  popupList->SetValue(ChosenFilm());
  popupList->Owner()->SetActive(popupList->Items().size() > 1);
}

void UserSettingControl::SelectPopupListItem() {
  if (popupList->Value() == ChosenFilm()) return;
  UtilLog::Log(popupList->Value());
  ProtocolConstant::SetSaveCvID(GetSelectedID());
}

int UserSettingControl::GetSelectedID() {
  if (popupList->Value() == GameTables().GetName(kAnyFilm)) return 0;
  for (const TypeCsvOP* film : ProtocolConstant::GetRealList()) {
    if (popupList->Value() != GameTables().GetName(film->name)) continue;
    ProtocolConstant::SetSaveTime(static_cast<int>(GUtilTime::toUtcTimestamp()));
    return static_cast<int>(film->ID);
  }
  return 0;
}

void UserSettingControl::InitMusicSlider() {
  const AudioManager& audio = AudioManager::GetInstance();
  ShowPercent(*musicSlider, *musicValue, audio.MusicVolume());
  ShowPercent(*soundSlider, *soundValue, audio.SoundVolume());
  ShowPercent(*cvSlider, *cvValue, audio.CharacterVoiceVolume());
}

void UserSettingControl::OnDisable() {
  UIPanelSingle::OnDisable();
  UtilLog::Log("保存音量设置");
  AudioManager::GetInstance().SaveVolumeSettings();
}

}  // namespace Tolvane::Mirel::View::Panel
