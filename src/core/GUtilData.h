// Numbers for local ids, and a clock that begins with its first use.
#pragma once

namespace Tolvane {

class GUtilData : public engine::Component {
 public:
  static int64_t IDSign();  // 1, 2, 3 ... for the whole run

  static Ref<GUtilData> valueObject();  // the one that there is
  static float time();                  // game time since it was made

  void Update() override { time_ += engine::Time::Delta(); }

 private:
  float time_ = 0;
};

}  // namespace Tolvane
