#include "features/media/VideoManager.h"

#include "assets/AssetsManager.h"
#include "audio/AudioManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvOP.h"
#include "core/EnumName.h"
#include "core/FilmPlayer.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "features/guide/GuideLessonTree.h"
#include "features/guide/lesson/LessonNames.h"
#include "features/login/LoginFormal.h"
#include "model/GameState.h"
#include "model/player/ProtocolConstant.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/widgets/text/UILabelLanguage.h"

namespace Tolvane {

using engine::Files;
using engine::Text::Replace, engine::Text::Split, engine::Text::ToInt;
using Mirel::Core::Manager::Audio::AudioManager;
using Mirel::View::Panel::LoginFormal;

namespace {

// An empty path for a name that leads out of the folder: such a film cannot be played.
std::string FileOf(const std::string& film) {
  constexpr const char* kFolder = "/assetbundle/video";
  const auto downloaded = Files::Inside(Files::PersistentPath() + kFolder, film + ".mp4");
  if (downloaded && Files::Exists(*downloaded)) return *downloaded;
  return Files::Inside(Files::ShippedPath() + kFolder, film + ".mp4").value_or("");
}

// "1:02.5" is 625 tenths of a second.
std::optional<int> TenthsOf(const std::string& time) {
  const std::vector<std::string> parts = Split(Replace(time, ".", ":"), ":");
  if (parts.size() != 3) return std::nullopt;
  const auto minutes = ToInt(parts[0]), seconds = ToInt(parts[1]), tenths = ToInt(parts[2]);
  if (!minutes || !seconds || !tenths) return std::nullopt;
  return *minutes * 600 + *seconds * 10 + *tenths;
}

// One file has the lines of all languages.
std::string WithoutLanguage(const std::string& subtitles, std::string_view language) {
  const std::string ending = fmt::format("_{}.txt", language);
  return subtitles.ends_with(ending) ? Replace(subtitles, ending, ".txt") : subtitles;
}

}  // namespace

Ref<VideoManager> VideoManager::GetInstance() {
  if (instance) return instance;
  const Ref<SceneObject> object =
      AssetsManager::LoadAndInstantiate("UI/Prefab/VideoManager", AssetsManager::AssetsType::UnCare);
  return object ? object->Get<VideoManager>() : nullptr;
}

void VideoManager::Awake() {
  instance = this;
  scrMedia->OnEnd += {this, &VideoManager::OnEnd};
  scrMedia->OnVideoError += {this, &VideoManager::OnEnd};
}

// The scene may go before the film has ended.
void VideoManager::OnDestroy() {
  if (volumesBefore_) SoundControl();
}

// Playing

void VideoManager::Load(const std::string& str, MovieControlMode newMode, bool guide, bool loop, int depth) {
  textSubtitles->SetText("");
  LoadSubtitles("subtitles_" + str + ".txt");
  camera->SetDepth(static_cast<float>(depth));
  if (!volumesBefore_) SoundControl();
  scrMedia->isLoop = loop;
  scrMedia->Load(FileOf(str));
  mode = newMode;
  Playing = true;
  skip->SetActive(mode == MovieControlMode::CancelOnInput);
  isGuide = guide;
  if (!guide) UIWindowsManager::GetInstance().Open(this, {this, &VideoManager::OnEnd});  // a lesson holds the back key
}

void VideoManager::UnLoad() { scrMedia->UnLoad(); }

void VideoManager::OnEnd() { End(true); }
void VideoManager::_OnEnd() { End(!scrMedia->isLoop); }

void VideoManager::End(bool isDone) {
  if (!std::exchange(Playing, false)) return;
  UnLoad();
  SoundControl();
  if (isDone) {
    instance = nullptr;
    engine::Destroy(Owner());
  }
  if (!isGuide) ClosePVToLoginFormal();
}

void VideoManager::SoundControl() {
  AudioManager& audio = AudioManager::GetInstance();
  const Volumes volumes = volumesBefore_.value_or(Volumes{0, 0});
  if (volumesBefore_)
    volumesBefore_.reset();
  else
    volumesBefore_ = {audio.SoundVolume(), audio.MusicVolume()};
  audio.SetSoundVolume(volumes.sound);
  audio.SetMusicVolume(volumes.music);
}

void VideoManager::Update() {
  if (!Playing) return;
  if (isLoadSubtitles) ShowSubtitle();
  if (mode != MovieControlMode::Full) return;
  const auto isLifted = [](const engine::Touch& touch) { return touch.phase == engine::TouchPhase::Ended; };
  if (std::ranges::any_of(engine::Input::Touches(), isLifted)) OnEnd();
}

// Subtitles

void VideoManager::LoadSubtitles(std::string fileName) {
  fileName = WithoutLanguage(WithoutLanguage(fileName, EnumName(ManagerCsv::language())), "cn");
  isLoadSubtitles = false;
  dicSubtitles.clear();
  const auto text = Mirel::Guide::IsAssetName(fileName) ? AssetsManager::LoadText("Config/lesson/" + fileName) : "";
  const int shift = fileName == "subtitles_10005_3.txt" ? 260 : 0;  // that film was cut after its lines were timed
  for (const std::string& line : Split(Replace(text.value_or(""), "\r", ""), "\n")) {
    if (line.empty()) break;
    const std::vector<std::string> columns = Split(line, "\t");
    if (const auto time = columns.size() > 1 ? TenthsOf(columns[1]) : std::nullopt)
      dicSubtitles[*time - shift] = Mirel::Guide::GuideLessonTree::CurrentLanguageOrigLine(line);
    else
      UtilLog::LogError(fileName + " has a line without a time: " + line);
  }
  if (dicSubtitles.empty()) return;

  lastMoiveTime = -1;
  curMovieTime = 0;
  const auto ownFont = textSubtitles->Owner()->Get<UILabelLanguageFont>();
  if (const auto font = ownFont ? ownFont->LanguageFont() : UILabelLanguageFontCSS::GetFontByStyle(0))
    textSubtitles->SetTextFont(font);
  isLoadSubtitles = true;
}

// The latest line that is due: a slow frame may pass over a line's own tenth of a second.
void VideoManager::ShowSubtitle() {
  curMovieTime = static_cast<int>(scrMedia->GetSeekPosition() / 100);
  const auto next = dicSubtitles.upper_bound(curMovieTime);
  if (next == dicSubtitles.begin()) return;
  const auto& [time, line] = *std::prev(next);
  if (time == std::exchange(lastMoiveTime, time)) return;
  textSubtitles->SetText(Replace(line, "/n", "\n"));
}

// The sign-in

void VideoManager::ClosePVToLoginFormal() {
  if (LoginFormal::Exists()) LoginFormal::GetInstance()->CloseBlockWhenOP();
}

Value VideoManager::GetOPName() {
  const int voice = Mirel::Data::NetIO::ProtocolConstant::SaveCvID();
  const TypeCsvOP* film = voice == 0 ? nullptr : GameTables().GetOP(voice);
  return film ? Value(film->file) : Value();
}

void VideoManager::Describe(engine::TypeInfo<VideoManager>& type) {
  FIELDS(mode, Playing, dicSubtitles, isLoadSubtitles, lastMoiveTime, curMovieTime);
  FIELDS(scrMedia, camera, skip, textSubtitles);
  type.Property("isGuide", +[]() -> bool& { return isGuide; }, nullptr);
  METHODS(Load, UnLoad, OnEnd, _OnEnd, IsPlaying, LoadSubtitles, SoundControl);
  STATICS(GetInstance, ClosePVToLoginFormal, GetOPName);
}

}  // namespace Tolvane
