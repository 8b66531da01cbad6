// Correctors bend the step or the position of something that moves.
#pragma once

namespace Tolvane {

class ICorrector;

class ICorrectable {
 public:
  virtual void SetCorrector(Ref<ICorrector> corrector) = 0;

 protected:
  ~ICorrectable() = default;
};

class ICorrector {
 public:
  virtual ~ICorrector() = default;
  virtual void SetCorrectable(ICorrectable& correctable) = 0;
  virtual Vec3 Restrict(Vec3 vector) = 0;
};

// The base of all correctors. A correction lasts as long as its corrector does.
class BridgeCorrector : public engine::Object, public ICorrector {
 public:
  void SetCorrectable(ICorrectable& correctable) override { correctable.SetCorrector(this); }
  Vec3 Restrict(Vec3 vector) override;  // warns and returns the vector unchanged
};

}  // namespace Tolvane
