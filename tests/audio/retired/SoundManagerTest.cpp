#include "audio/retired/SoundManager.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "support/Silence.h"
#include "support/TestContent.h"

namespace Tolvane {
namespace {

using engine::AudioMixer, engine::AudioSource;

TEST(SoundManagerTest, PlaysOneSongAndEffectsBesideIt) {
  engine::TestContent content;
  for (const char* each : {"MainUI/mainBgm", "MainFight/Fight1", "MainFight/Fight2", "MainFight/Fight3", "click"}) {
    content.Write("assetbundle/assets/resources/sounds/" + std::string(each) + ".wav", engine::SilentFile(2));
  }
  ASSERT_EQ(content.Pack(), "");
  engine::World world({.data = content.Data()});

  SoundManager::SetMusicVolume(0.5f);
  SoundManager::PlayMainUIBgm();
  auto sources = engine::Find("GlobalSoundManager")->GetAll<AudioSource>();
  Ref<AudioSource> effects = sources[0], music = sources[1];
  EXPECT_TRUE(music->IsPlaying() && music->Loop());
  EXPECT_EQ(music->Volume(), 0.5f);
  SoundManager::PauseMusic();
  SoundManager::PlayMainUIBgm();
  EXPECT_FALSE(music->IsPlaying()) << "the same song goes on from where it is";

  SoundManager::PlayMainFightBgm(false);
  auto song = music->Clip();
  for (int i = 0; i < 10; ++i) SoundManager::PlayMainFightBgm(false);
  EXPECT_EQ(music->Clip(), song);
  EXPECT_EQ(music->Volume(), 0.25f);

  SoundManager::PlaySound("Sounds/none");
  EXPECT_FALSE(effects->IsPlaying());
  SoundManager::PlaySound("Sounds/click");
  EXPECT_TRUE(effects->IsPlaying());

  AudioMixer::Instance().SetListenerVolume(1);
  SoundManager::SetMuted(true);
  EXPECT_EQ(AudioMixer::Instance().ListenerVolume(), 0);
  SoundManager::SetMuted(false);
  EXPECT_EQ(AudioMixer::Instance().ListenerVolume(), 1);

  DestroyNow(music->Owner());  // as a change of scenes does
  SoundManager::PlayMainFightBgm(false);
  EXPECT_TRUE(engine::Find("GlobalSoundManager")->GetAll<AudioSource>()[1]->IsPlaying());
}

}  // namespace
}  // namespace Tolvane
