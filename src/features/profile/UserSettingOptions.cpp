// The options tab of UserSettingControl. Each value belongs to its owner, which applies and keeps it.
#include "assets/AssetsManager.h"
#include "audio/AudioManager.h"
#include "battle/units/MngrData.h"
#include "config/ManagerCsv.h"
#include "config/TextLanguage.h"
#include "config/TypeCsvDictionaryStatic.h"
#include "config/TypeCsvOP.h"
#include "core/EnumName.h"
#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Label.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Toggle.h"
#include "features/profile/UserSettingControl.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/Mail.h"
#include "model/player/ProtocolConstant.h"
#include "net/ProtocolManager.h"
#include "net/requests/MailRequests.h"
#include "proto/mail.pb.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane::Mirel::View::Panel {

namespace {

using Core::Manager::Audio::AudioManager;
using Data::NetIO::ProtocolConstant;
using Data::NetIO::ProtocolManager;
using Quality = MngrData::QualityTypeEnum;

constexpr int kVSync = 2;
constexpr int64_t kAnyFilm = 8000;  // its text

// A toggle that is switched off stores nothing: another one of its group is switched on.
void OnChosen(const Ref<engine::Toggle>& toggle, Function store) {
  toggle->onChange.Add([toggle, store = std::move(store)] {
    if (toggle->Value()) store();
  });
}

// SaveCvID() offers each new film once to a player who wants none. That is for the next start, not for this screen.
std::string ChosenFilm() {
  const int id = ProtocolConstant::LastID() == 0 ? 0 : ProtocolConstant::SaveCvID();
  const TypeCsvOP* film = GameTables().GetOP(id);
  return GameTables().GetName(film ? film->name : kAnyFilm);
}

// Those that the player has keep the language in which they came.
void FetchLetters() {
  CurrentUser().GetMails().UpdateMail({}, {});
  ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<Data::NetIO::MailFatchAll>());
}

// Its elements hold texts in the language in which they were made. The current screen opens again.
void ReopenLobby() {
  UIFrame::UISceneManager& screens = UIFrame::UISceneManager::getInstance();
  screens.PushUiSceneStacks(screens.GetCurrentUISceneState());
  screens.Dispose();
  UIWindowsManager::GetInstance().ClearActions();
  AssetsManager::LoadScene("MainRework");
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
    // When the panel is hidden it may be too late: signing out ends the audio manager first.
    engine::EventListener::Get(slider->Owner())->onPress += [](Ref<SceneObject>, bool isPressed) {
      if (!isPressed) AudioManager::GetInstance().SaveVolumeSettings();
    };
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
  using enum Edition::Language;
  for (const Edition::Language each : {cn, tw, jp, kr, en}) {
    const bool isShown = each == Edition::language();
    const TypeCsvDictionaryStatic* names = GameTables().GetDictionaryStatic(EnumName(each));
    const std::string name = names ? names->content_chinese : EnumName(each);  // the column where each names itself
    if (isShown || TextLanguage(each) == each) language->Add(name, static_cast<int>(each));
    if (isShown) language->SetValue(name);
  }
}

void UserSettingControl::SelectLanguage() {
  const auto chosen = static_cast<Edition::Language>(language->Data().As<int>());
  if (chosen == Edition::language()) return;
  if (ScreenTools::IsBusy()) return InitLanguage();
  const bool hasOtherTexts = TextLanguage(chosen) != TextLanguage(Edition::language());
  Edition::SetLanguage(chosen);
  if (hasOtherTexts) FetchLetters();
  ReopenLobby();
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
  const int id = GetSelectedID();
  ProtocolConstant::SetSaveCvID(id);
  if (id == 0) ProtocolConstant::SetLastNewID(ProtocolConstant::NewOpID());  // what runs now is not offered again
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
