// Plays a film full screen, until its end or a touch.
#pragma once

#include <string>

namespace Tolvane {

class VideoScreen : public engine::Component {
 public:
  static Ref<VideoScreen> Play(const std::string& file);

  void OnEnable() override;
  void Update() override;
  void OnDisable() override;

 private:
  void Close();
  void Draw() const;
};

}  // namespace Tolvane
