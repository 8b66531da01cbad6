#include "UiStage.h"
#include "engine/audio/AudioSource.h"
#include "engine/content/Template.h"
#include "engine/render/Texture.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Places.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiSound.h"
#include "support/Silence.h"
#include "support/TestLog.h"

namespace engine {
namespace {

// What a template's button calls by name.
class Seller : public Component {
 public:
  std::vector<std::string> bought;
  void Buy(const std::string& what) { bought.push_back(what); }
  void Fail() { throw std::runtime_error("sold out"); }
  static void Describe(TypeInfo<Seller>& type) { METHODS(Buy, Fail); }
};

class ControlsTest : public UiStage {
 protected:
  ControlsTest() { TypeRegistry::Instance().Add<Seller>("ControlsTest.Seller"); }
  void Type(std::string text) {
    Input::Feed({.kind = InputEvent::Typed, .text = std::move(text)});
    Step();
  }
  void Press(KeyCode key) {
    Input::Feed({.kind = InputEvent::KeyDown, .key = key});
    Input::Feed({.kind = InputEvent::KeyUp, .key = key});
    Step(2);
  }
  int changes_ = 0;
  Delegate<void()> count_ = [this] { ++changes_; };
};

TEST_F(ControlsTest, AListCallsItsTemplatesMethodsThenItsHandlers) {
  TestLog log;
  Ref<Seller> shop = root_->Add<Seller>();
  EventList list;
  EXPECT_FALSE(list.IsValid());
  list.calls = {{root_, "Fail"}, {root_, "Buy", {"sword"}}, {root_, "Steal"}};
  EXPECT_TRUE(list.IsValid());
  std::string order;
  Delegate<void()> first = [&] { order += std::to_string(shop->bought.size()) + "a"; };
  list.Add(first);
  list.Add([&] { order += "b", list.Clear(); });
  list.Add(first);
  list.Execute();
  EXPECT_EQ(shop->bought, std::vector<std::string>{"sword"}) << "in spite of the one before, which fails";
  EXPECT_EQ(order, "1ab") << "an equal handler is there once";
  EXPECT_EQ(log.Count("sold out"), 1);
  EXPECT_EQ(log.Count("Steal"), 1);
  EXPECT_FALSE(list.IsValid());
}

TEST_F(ControlsTest, AButtonLooksAsItStands) {
  Ref<Widget> area = AddArea(root_, {0, 0}, 100, 50);
  area->SetTint({1, 0, 0, 1});
  Ref<Button> button = area->Owner()->Add<Button>();
  button->duration = 0;
  Ref<Button> current;
  button->onClick.Add([&] { ++changes_, current = Button::Current(); });
  Step();
  Touch(InputEvent::Down, {0, 0});
  EXPECT_EQ(button->GetState(), Button::Pressed);
  EXPECT_EQ(area->Tint(), button->pressed);
  Touch(InputEvent::Up, {0, 0});
  EXPECT_EQ(area->Tint(), (Color{1, 0, 0, 1})) << "as it was";
  EXPECT_EQ(changes_, 1);
  EXPECT_EQ(current, button);
  EXPECT_FALSE(Button::Current());

  button->SetState(Button::Disabled, true);
  EXPECT_EQ(area->Tint(), button->disabled);
  Click({0, 0});
  EXPECT_EQ(changes_, 2) << "the look alone does not stop it";
  button->SetIsEnabled(false);
  Click({0, 0});
  button->OnClick();
  EXPECT_EQ(changes_, 2);
  button->SetIsEnabled(true);
  Click({0, 0});
  EXPECT_EQ(changes_, 3);
}

TEST_F(ControlsTest, AButtonKeepsItsColourUnderTheMouse) {
  Ref<Widget> area = AddArea(root_, {0, 0}, 100, 50);
  area->SetTint({1, 0, 0, 1});
  area->Owner()->Add<Button>()->SetState(Button::Hover, true);
  EXPECT_EQ(area->Tint(), (Color{1, 0, 0, 1}));
}

TEST_F(ControlsTest, AButtonThatComesSwitchedOffLooksSo) {
  Ref<SceneObject> first = AddChild(root_, ParseTemplate(R"({"name": "buy", "components": [
      {"type": "Widget"}, {"type": "Button", "isEnabled": false, "duration": 0}, {"type": "BoxCollider"}]})"));
  for (const Ref<SceneObject>& each : {first, AddChild(root_, first)}) {
    Ref<Button> button = each->Get<Button>();
    EXPECT_FALSE(each->Get<BoxCollider>()->Enabled());
    EXPECT_EQ(button->GetState(), Button::Disabled);
    EXPECT_EQ(each->Get<Widget>()->Tint(), button->disabled);
    button->SetIsEnabled(true);
    Step();
    EXPECT_EQ(each->Get<Widget>()->Tint(), (Color{1, 1, 1, 1}));
  }
}

TEST_F(ControlsTest, OfAGroupOneIsOn) {
  std::vector<Ref<Toggle>> toggles;
  std::string heard;
  for (int i = 0; i < 3; ++i) {
    Ref<Widget> area = AddArea(root_, {i * 100, 0}, 90, 90);
    toggles.push_back(area->Owner()->Add<Toggle>());
    toggles[i]->group = 7;
    toggles[i]->mark = AddWidget(area->Owner(), {0, 0}, 10, 10);
    toggles[i]->onChange.Add([&, i] { heard += std::to_string(i) + (toggles[i]->Value() ? "+" : "-"); });
  }
  Step();
  Click({0, 0});
  Click({100, 0});
  Click({100, 0});
  EXPECT_EQ(heard, "0+0-1+") << "the old one first; the one that is on stays so";
  EXPECT_EQ(toggles[1]->mark->Alpha(), 1);
  EXPECT_EQ(toggles[0]->mark->Alpha(), 0);
  toggles[1]->canBeNone = true;
  Click({100, 0});
  EXPECT_FALSE(toggles[1]->Value());
}

TEST_F(ControlsTest, ASliderFollowsTheFinger) {
  Ref<Widget> area = AddArea(root_, {0, 0}, 200, 20);
  Ref<Slider> slider = area->Owner()->Add<Slider>();
  Ref<TextureWidget> bar = AddWidget<TextureWidget>(area->Owner(), {-100, 0}, 200, 20);
  bar->SetPivot(Side::Left);
  slider->foreground = bar;
  slider->thumb = AddWidget(area->Owner(), {0, 0}, 20, 20);
  slider->onChange.Add(count_);
  slider->SetValue(0);
  EXPECT_EQ(changes_, 0) << "its own value is no change";
  Step();
  EXPECT_EQ(bar->Width(), 0);
  Touch(InputEvent::Down, {-50, 0});
  EXPECT_NEAR(slider->Value(), 0.25f, 0.01f);
  Touch(InputEvent::Move, {500, 0});
  EXPECT_EQ(slider->Value(), 1);
  EXPECT_EQ(bar->Width(), 200);
  EXPECT_EQ(slider->thumb->Owner()->LocalPosition().x, 100);
  EXPECT_EQ(changes_, 2);
  slider->SetSteps(5);
  slider->SetValue(0.6f);
  EXPECT_EQ(slider->Value(), 0.5f);
  slider->SetValue(std::nanf(""));
  EXPECT_EQ(slider->Value(), 0);

  bar->SetKind(FillKind::Filled);
  slider->SetValue(0.75f);
  EXPECT_EQ(bar->FillAmount(), 0.75f);
}

TEST_F(ControlsTest, ATextInputTakesWhatIsTyped) {
  Ref<Widget> area = AddArea(root_, {0, 0}, 200, 40);
  Ref<TextInput> input = area->Owner()->Add<TextInput>();
  input->label = AddWidget<Label>(area->Owner(), {0, 0}, 200, 30);
  input->SetDefaultText("Your name");
  input->limit = 8;
  int submitted = 0;
  input->onChange.Add(count_);
  input->onSubmit.Add([&] { submitted += TextInput::Current() == input; });
  Step();
  EXPECT_EQ(input->label->Text(), "Your name");
  Type("ignored");
  Click({0, 0});
  EXPECT_TRUE(input->IsSelected());
  Type("[b]ä");
  Type("\n中文字more");
  EXPECT_EQ(input->Value(), "[b]ä中文字m") << "eight characters";
  EXPECT_EQ(changes_, 2);
  Press(KeyCode::Backspace);
  Press(KeyCode::Backspace);
  EXPECT_EQ(input->Value(), "[b]ä中文");
  Press(KeyCode::Return);
  EXPECT_EQ(submitted, 1);

  Click({300, 300});
  EXPECT_FALSE(input->IsSelected());
  TextStyle plain = input->label->GetTextStyle();
  plain.markup = false;
  EXPECT_FLOAT_EQ(input->label->PrintedSize().x, TextLayout::Size(input->Value(), plain).x)
      << "typed markup shows as it is";
  input->password = true;
  input->SetValue("abc");
  EXPECT_EQ(input->label->Text(), "•••");
}

TEST_F(ControlsTest, EnterSubmitsWhatWasTypedInItsFrameToo) {
  Ref<TextInput> input = Place(root_, {0, 0})->Add<TextInput>();
  std::string submitted;
  input->onSubmit.Add([&] { submitted = input->Value(), input->SetValue(""); });
  input->SetIsSelected(true);
  Type("hell");
  Input::Feed({.kind = InputEvent::Typed, .text = "o"});
  Press(KeyCode::Return);
  EXPECT_EQ(submitted, "hello");
  EXPECT_EQ(input->Value(), "");
}

TEST_F(ControlsTest, AChosenFieldAsksForTheKeyboardAgain) {
  AddArea(root_, {0, 0}, 200, 40)->Owner()->Add<TextInput>();
  Step();
  Click({0, 0});
  Input::EndText();  // the player has put it away
  Click({0, 0});
  Input::Feed({.kind = InputEvent::KeyDown, .key = KeyCode::Space});
  Step();
  EXPECT_FALSE(Input::KeyDown(KeyCode::Space)) << "it is typed into the field";
}

TEST_F(ControlsTest, LettersTypedIntoAFieldAreNoShortcuts) {
  Ref<TextInput> input = Place(root_, {0, 0})->Add<TextInput>();
  for (const bool isTyping : {true, false}) {
    input->SetIsSelected(isTyping);
    Input::Feed({.kind = InputEvent::KeyDown, .key = KeyCode::Space});
    Step();
    EXPECT_EQ(Input::KeyDown(KeyCode::Space), !isTyping);
    input->SetIsSelected(false);
    Input::Feed({.kind = InputEvent::KeyUp, .key = KeyCode::Space});
    Step();
    EXPECT_EQ(Input::KeyUp(KeyCode::Space), !isTyping);
  }
}

TEST_F(ControlsTest, ALongPopupListStaysOnTheScreen) {
  Ref<PopupList> list = AddArea(root_, {200, 100}, 200, 40)->Owner()->Add<PopupList>();
  for (int i = 0; i < 40; ++i) list->Add(std::to_string(i));
  Step();
  list->Show();
  const Ref<SceneObject> lines = root_->FindChild("Popup list");
  const Box2 screen = ScreenOf(*root_);
  for (const Ref<SceneObject>& line : lines->Children()) {
    const Vec3 corner = lines->LocalPosition() + line->LocalPosition();
    EXPECT_TRUE(corner.x >= screen.min.x && corner.x < screen.max.x && corner.y > screen.min.y &&
                corner.y <= screen.max.y)
        << line->Name();
  }
}

TEST_F(ControlsTest, APopupListOffersItsItems) {
  Ref<Widget> area = AddArea(root_, {0, 0}, 200, 40);
  Ref<PopupList> list = area->Owner()->Add<PopupList>();
  list->Add("one", 1);
  list->Add("two", 2);
  list->Add("two", 3);
  list->onChange.Add(count_);
  Step();
  auto isOpen = [&] { return static_cast<bool>(root_->FindChild("Popup list")); };
  Click({0, 0});
  Step();
  ASSERT_TRUE(isOpen());
  EXPECT_EQ(root_->FindChild("Popup list")->Get<Panel>()->Depth(), 1000000);
  Vec3 third =
      root_->FindChild("Popup list")->LocalPosition() + root_->FindChild("Popup list")->Child(2)->LocalPosition();
  Click(Vec2(third) + Vec2(20, -10));
  EXPECT_EQ(list->Value(), "two");
  EXPECT_EQ(list->Data().As<int>(), 3) << "of equal texts the one that was chosen";
  EXPECT_EQ(changes_, 1);
  EXPECT_FALSE(isOpen());

  list->Show();
  Step();
  EXPECT_TRUE(isOpen());
  Click({400, 300});
  EXPECT_FALSE(isOpen()) << "something else was selected";

  list->SetValue("one");
  list->Show();
  Step();
  Click(Vec2(root_->FindChild("Popup list")->LocalPosition()) + Vec2(20, -10));
  EXPECT_FALSE(isOpen());
  EXPECT_EQ(changes_, 3) << "choosing what stands there already is a choice, too";

  list->Choose(2);
  EXPECT_EQ(list->Data().As<int>(), 3);
  list->Choose(2);
  EXPECT_EQ(changes_, 5) << "a program that chooses wants its handlers to run";
  list->SetValue("three");
  EXPECT_EQ(list->Chosen(), -1);
}

TEST_F(ControlsTest, AClickSoundsOnWhenItsWindowCloses) {
  Ref<Widget> area = AddArea(root_, {0, 0}, 100, 100);
  Ref<UiSound> sound = area->Owner()->Add<UiSound>();
  sound->clip = Silence(0.5);
  Step();
  auto isHeard = [] {
    Ref<AudioSource> source = FindFirst<AudioSource>();
    return source && source->IsPlaying();
  };
  Touch(InputEvent::Down, {0, 0});
  EXPECT_FALSE(isHeard());
  Touch(InputEvent::Up, {0, 0});
  area->Owner()->SetActive(false);
  Step();
  EXPECT_TRUE(isHeard());
  Step(20);
  EXPECT_FALSE(isHeard());
}

}  // namespace
}  // namespace engine
