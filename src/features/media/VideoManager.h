// Plays full-screen films with subtitles: the opening before the sign-in, and those of lessons.
#pragma once

#include <map>
#include <optional>
#include <string>

namespace Tolvane {

class FilmPlayer;

// It lives as long as its film. When a film ends that belongs to no lesson, the sign-in goes on.
class VideoManager : public engine::Component {
 public:
  enum class MovieControlMode {
    None,
    Full,           // a tap ends the film
    CancelOnInput,  // a button to skip it is shown
  };

  static Ref<VideoManager> GetInstance();  // made when there is none

  // Films are named without their ending. They lie in "assetbundle/video"; a downloaded one goes before the shipped
  // one.
  void Load(const std::string& str, MovieControlMode mode, bool guide, bool loop, int depth);
  void UnLoad();
  void OnEnd();   // ends the film, if it has not ended yet
  void _OnEnd();  // the same, but the manager of a film that loops stays
  bool IsPlaying() const { return Playing; }

  void LoadSubtitles(std::string fileName);
  void SoundControl();  // silences the game; the next call gives back the volumes that it had

  static void ClosePVToLoginFormal();
  static Value GetOPName();  // the opening film of the voice that the player chose; none without a choice

  static inline Ref<VideoManager> instance;
  static inline bool isGuide = true;  // the latest film belongs to a lesson

  MovieControlMode mode = MovieControlMode::Full;
  bool Playing = false;
  std::map<int, std::string> dicSubtitles;  // by tenths of a second
  bool isLoadSubtitles = false;
  int lastMoiveTime = -1, curMovieTime = 0;  // tenths of a second; the time of the line shown, and of the film

  Ref<FilmPlayer> scrMedia;
  Ref<engine::Camera> camera;
  Ref<SceneObject> skip;
  Ref<engine::Label> textSubtitles;

  void Awake() override;
  void Update() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<VideoManager>& type);

 private:
  void ShowSubtitle();
  void End(bool isDone);

  struct Volumes {
    float sound, music;
  };
  std::optional<Volumes> volumesBefore_;
};

}  // namespace Tolvane
