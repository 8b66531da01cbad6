// Stands where films would be decoded: it knows how long a film is, and the screen stays black meanwhile.
#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Signal.h"

namespace Tolvane {

// A film file holds its length in seconds. Position, end and errors are told as a decoder tells them.
class FilmPlayer : public engine::Component {
 public:
  void Load(const std::string& file);  // starts at once; whether it can be played shows in the next frame
  void UnLoad();
  int64_t GetSeekPosition() const;  // milliseconds

  bool isLoop = false;  // begins again, and never ends by itself
  Signal<> OnEnd, OnVideoError;

  void Update() override;
  static void Describe(engine::TypeInfo<FilmPlayer>& type);

 private:
  bool isLoaded_ = false;
  double seconds_ = 0, length_ = 0;
};

}  // namespace Tolvane
