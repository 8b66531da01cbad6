#include "app/sample/SampleScreen.h"

#include "app/sample/Counter.h"
#include "engine/audio/AudioMixer.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/TextLayout.h"

namespace Tolvane {

void SampleScreen::Awake() {
  auto& set = engine::ViewModelContainer::Begin();
  set.Add<CounterController>(CounterViewModel::kName);
  set.Setup();
}

void SampleScreen::Start() {
  for (int number = 1; number <= cellCount; ++number) AddCell(number);
  engine::AudioMixer::Instance().PlayMusic(song, true);
  OnVolume();
}

void SampleScreen::AddCell(int number) {
  constexpr const char* kIcons[] = {"star", "heart", "gem", "drop", "leaf", "bolt"};
  Ref<SceneObject> added = engine::AddChild(list->Owner(), cell);
  added->FindChild("icon")->Get<engine::Sprite>()->SetSpriteName(kIcons[number % std::size(kIcons)]);
  added->FindChild("number")->Get<engine::Label>()->SetText(engine::Text::Of(number));
}

void SampleScreen::OnVolume() { engine::AudioMixer::Instance().SetMusicVolume(volume->Value()); }

void SampleScreen::OnName() {
  const std::string& typed = name->Value();
  greeting->SetText(typed.empty() ? "Hello!  你好！" : "Hello, " + engine::TextLayout::Escape(typed) + "!");
}

void SampleScreen::Describe(engine::TypeInfo<SampleScreen>& type) {
  FIELDS(list, cell, cellCount, song, volume, name, greeting);
  METHODS(OnVolume, OnName);
}

}  // namespace Tolvane
