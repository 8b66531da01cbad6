// Components that animate the material of the renderer beside them. Without a material they do nothing.
#pragma once

#include "core/IPausedComponent.h"

namespace Tolvane {

// The base of those that an AniCombiner pauses.
class ShaderAnimator : public engine::Component, public IPausedComponent {
 public:
  void Pause() override { SetEnabled(false); }
  void Resume() override { SetEnabled(true); }
};

// Drives the waves of the water shader. It disables itself on any other.
class WaterAnimator : public ShaderAnimator {
 public:
  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<WaterAnimator>& type);

  float _Alpha = 1;
  float _OffsetX = 0, _OffsetY = 0, _DistanceX = 0, _DistanceY = 0;
  float _WaveTimeX = 0, _WaveTimeY = 0;  // radians
  bool AutoPlayWaveX = false, AutoPlayWaveY = false;
  float AutoPlaySpeedX = 5, AutoPlaySpeedY = 5;
  bool UseSharedMaterial = true;

 private:
  Asset<engine::Material> mat_;
};

// Plays a sprite sheet while the particle system beside it plays, or scrolls the texture downwards.
class MeshAnime : public engine::Component {
 public:
  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<MeshAnime>& type);

  bool offsetAnimeYFlg = false;  // scrolls
  float offsetSpd = 1;           // texture heights a second
  bool onceFlg = false;          // holds the sheet's last cell
  float animeSpeed = 30;         // cells a second, from the top left
  int uvX = 0, uvY = 0;          // columns and rows
  float delay = 0;

 private:
  void Scroll() const;
  void ShowCell() const;
  void Rewind();

  Asset<engine::Material> thisMaterial_;
  float delayBck_ = 0;
  float timer_ = 0;
};

// Scrolls the texture; despite the name, along its x axis.
class AnimationScrollTexture_y : public engine::Component {
 public:
  void FixedUpdate() override;
  static void Describe(engine::TypeInfo<AnimationScrollTexture_y>& type);

  float Speed = 0.25f;
};

// Scrolls the texture from a random start.
class CityBaseEffect : public engine::Component {
 public:
  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<CityBaseEffect>& type);

  float speed = 0.01f;   // in each step
  bool isColor = false;  // takes a random tint
  bool isFlash = false;  // flickers

 private:
  Asset<engine::Material> mat_;
  int index_ = 0;
  Color tintColor_;
};

// Lets a texture grow along a trail, and slide off it after `dying`. It rests during a pause.
class NativeTrailerController : public engine::Component {
 public:
  void dying() { isDying_ = true; }

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<NativeTrailerController>& type);

  float lifeTime = 0;  // 0: the trail's own time

 private:
  Ref<engine::TrailRenderer> trail_;
  float currentTime_ = 0, currentDyingTime_ = 0;
  float delayTime_ = 0;  // after a pause, until the trail's time is restored
  bool isDying_ = false;
};

}  // namespace Tolvane
