#include "battle/units/hero/HeroVoice.h"

#include "audio/SoundTest.h"
#include "battle/units/hero/HeroEntity.h"

namespace Tolvane {
namespace {

using Mirel::Core::Manager::Audio::CharacterVoice;
using Mirel::Core::Manager::Audio::SoundTest;
using testing::ElementsAre;
using testing::IsEmpty;

struct HeroVoiceTest : SoundTest {
  HeroVoiceTest()
      : SoundTest({{"Sound", "ID,sound_name,type,tag\n1,a,3,Sounds_CharVoice"},
                   {"MainRoleCharVoice", "ID,main_cv_hp_low\n101,1|"}}) {}
};

TEST_F(HeroVoiceTest, WhoLooksLikeSomebodyElseIsSilent) {
  const Ref<HeroEntity> hero = SceneObject::Create("hero")->Add<HeroEntity>();
  const auto speak = [] { SayAsHero(CharacterVoice::CVMainRoleEventType::MAIN_CV_HP_LOW); };
  speak();
  hero->isGirlBattleModel = false;
  EXPECT_THAT(Heard(), ElementsAre("a")) << "what was begun is heard out";
  Seconds(1);
  speak();
  EXPECT_THAT(Heard(), IsEmpty());
}

}  // namespace
}  // namespace Tolvane
