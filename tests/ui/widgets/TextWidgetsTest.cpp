#include <gmock/gmock.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvUILabelLanguageStyle.h"
#include "engine/content/Resources.h"
#include "engine/render/Texture.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Font.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/UiStage.h"
#include "support/TestScripts.h"
#include "ui/widgets/UIImageChooser.h"
#include "ui/widgets/text/CustomInput.h"
#include "ui/widgets/text/CustomPopList.h"
#include "ui/widgets/text/PlatformHide.h"
#include "ui/widgets/text/TweenLabel.h"
#include "ui/widgets/text/UILabelLanguage.h"

namespace Tolvane {
namespace {

using engine::InputEvent;
using engine::Label;
using testing::ElementsAre;
using Language = ManagerCsv::Language;

class TextWidgetsTest : public engine::UiStage {
 protected:
  Ref<SceneObject> AddPart(const std::string& part, Vec2 position = {}) {
    const Ref<SceneObject> object = engine::AddChild(root_, engine::Resources::Load<SceneObject>("ui/kit/" + part));
    object->SetLocalPosition(Vec3(position, 0));
    Step();
    return object;
  }
  Vec2 PlaceOf(Ref<SceneObject> object) const { return root_->ToLocal(object->Position()); }

  Ref<Label> label_ = AddWidget<Label>(root_, {0, 300}, 200, 40);
};

TEST_F(TextWidgetsTest, ANewLanguageRewritesTextAndStyleAtOnce) {
  ManagerCsv::SetLanguage(Language::en);
  UILabelLanguage::AddDictionary(label_, 0);
  EXPECT_FALSE(label_->Owner()->Get<UILabelLanguage>());
  UILabelLanguage::AddDictionaryStatic(label_, "在线");
  EXPECT_EQ(label_->Text(), "Online");
  UILabelLanguage::AddDictionary(label_, 100011);
  label_->Owner()->Add<UILabelLanguageStyle>()->mStyle = {"bodyDense", "", "", "", "body"};
  Step();
  EXPECT_EQ(label_->Text(), "Ember");
  EXPECT_EQ(label_->FontSize(), 20);
  EXPECT_EQ(label_->Owner()->GetAll<UILabelLanguage>().size(), 1u);

  label_->SetTint({0, 0, 0, 0});
  ManagerCsv::SetLanguage(Language::tw);  // has no style of its own
  EXPECT_EQ(label_->Text(), "燃羽");
  EXPECT_EQ(label_->FontSize(), 22);
  EXPECT_EQ(label_->Style(), engine::FontStyle::Bold);
  EXPECT_EQ(label_->Tint(), (Color{1, 0xF4 / 255.0f, 0xDF / 255.0f, 1}));

  engine::DestroyNow(label_->Owner());
  ManagerCsv::SetLanguage(Language::en);
}

TEST_F(TextWidgetsTest, AScriptBindsALabel) {
  StartScripts(world_);
  ManagerCsv::SetLanguage(Language::en);
  label_->Owner()->SetName("Caption");
  RunScript(R"(UILabelLanguage.AddDictionaryStatic(SceneObject.Find("Caption"):Get("Label"), "在线"))");
  EXPECT_EQ(label_->Text(), "Online");
}

TEST_F(TextWidgetsTest, FontsFollowTheLanguage) {
  const auto element = root_->Add<UILabelLanguageFont>();
  element->mStyle = 0;
  EXPECT_FALSE(element->LanguageFont());
  SceneObject::Create("Fonts")->Add<UILabelLanguageFontCSS>()->mFont2 = {engine::Font::Default()};
  ManagerCsv::SetLanguage(Language::jp);
  EXPECT_EQ(element->LanguageFont(), engine::Font::Default());
  element->mStyle = 3;
  EXPECT_FALSE(element->LanguageFont());
  EXPECT_EQ(element->LanguageFontSize(), 25);
  ManagerCsv::SetLanguage(Language::kr);
  EXPECT_EQ(element->LanguageFontSize(), -1);
  EXPECT_FALSE(UILabelLanguageFontCSS::GetFontByStyle(0));
}

TEST_F(TextWidgetsTest, HidesOnlyInTheChosenEditions) {
  const int64_t platform = int64_t{1} << static_cast<int>(ManagerCsv::sdkPlatform());
  const int64_t language = int64_t{1} << static_cast<int>(ManagerCsv::languageDefault());
  const std::tuple<int64_t, int64_t, bool> cases[] = {
      {platform, 0, false}, {0, language, false}, {~platform, ~language, true}};
  for (const auto& [platforms, languages, shown] : cases) {
    const auto hide = Place(root_, {})->Add<PlatformHide>();
    hide->mHidePlatform = platforms;
    hide->mHideLanguage = languages;
    Step();
    EXPECT_EQ(hide->Owner()->ActiveSelf(), shown);
    EXPECT_FALSE(hide->Enabled());
  }
}

TEST_F(TextWidgetsTest, ANumberRollsOnFromWhereItWasSent) {
  const auto number = root_->Add<TweenLabel>();
  number->uilabel = label_;
  number->prefix = "x";
  number->Change(0, 1000);
  number->Change(500);
  Step(12);
  EXPECT_NEAR(std::stoi(label_->Text().substr(1)), 750, 25);
  number->Change(123'456'789);
  Step(30);
  EXPECT_EQ(label_->Text(), "x123,456,789");
  number->LabelUpdate(-2.9);
  EXPECT_EQ(label_->Text(), "x-2");
  number->SetValue(7);
  EXPECT_EQ(label_->Text(), "7");
}

TEST_F(TextWidgetsTest, ChoosesImagesByIndexAndName) {
  const Ref<SceneObject> sprite = AddPart("sprite");
  const auto chooser = sprite->Add<Mirel::View::Panel::UIImageChooser>();
  chooser->spriteNameList = {"spark", "halo"};
  chooser->SetImage(-3);
  chooser->SetImage(2);
  EXPECT_EQ(sprite->Get<engine::Sprite>()->SpriteName(), "spark");

  const auto picture = AddWidget<engine::TextureWidget>(root_, {}, 8, 8);
  chooser->target = picture;
  chooser->textureList = {nullptr, engine::Texture::White()};
  chooser->SetImage("White");
  chooser->SetImage("Unknown");
  EXPECT_EQ(picture->Picture(), engine::Texture::White());
}

TEST_F(TextWidgetsTest, TheClearButtonShowsWhileItIsUseful) {
  const auto field = AddPart("clearInput")->Get<Mirel::View::Common::CustomInput>();
  const auto type = [this](const char* text) {
    engine::Input::Feed({.kind = InputEvent::Typed, .text = text});
    Step(2);
  };
  Click({0, 0});
  EXPECT_TRUE(field->ActiveBG->Owner()->ActiveSelf());
  EXPECT_FALSE(field->ButtonObj->ActiveSelf());
  type("fox");
  EXPECT_EQ(field->GetText(), "fox");
  ASSERT_TRUE(field->ButtonObj->ActiveSelf());

  Click(PlaceOf(field->ButtonObj));
  EXPECT_EQ(field->GetText(), "");
  EXPECT_TRUE(field->Input->IsSelected());
  EXPECT_FALSE(field->ButtonObj->ActiveSelf());

  type("owl");
  Click({500, 300});
  EXPECT_FALSE(field->ButtonObj->ActiveSelf());
  EXPECT_TRUE(field->DisactiveBG->Owner()->ActiveSelf());
  EXPECT_EQ(field->GetText(), "owl");
}

class PopListTest : public TextWidgetsTest {
 protected:
  PopListTest() {
    list_->SetIconAndText({"fox", "owl", "hare"}, {"glyph_email", "glyph_star"});
    list_->SetValue("fox");
    list_->OnSelectLineDelegate += [this](int line) { events_.push_back(fmt::format("select {}", line)); };
    list_->OnDeleteLineDelegate += [this](int line) { events_.push_back(fmt::format("delete {}", line)); };
  }

  void Open() {
    Step(20);  // neither a double click, nor a list that still fades
    Click(PlaceOf(list_->Owner()));
  }
  Ref<SceneObject> Line(int index) const { return root_->FindChild("Drop-down List")->Child(index + 1); }

  Ref<CustomPopList> list_ = AddPart("popList", {0, 100})->Get<CustomPopList>();
  std::vector<std::string> events_;
};

TEST_F(PopListTest, ReportsAPressedLineAndKeepsItsValue) {
  Open();
  ASSERT_TRUE(CustomPopList::isOpen());
  EXPECT_NEAR(PlaceOf(Line(0)).x, -196, 0.5);
  EXPECT_NEAR(PlaceOf(Line(0)).y - PlaceOf(Line(2)).y, 2 * 56, 0.5);
  Click(PlaceOf(Line(2)) + Vec2(150, -28));
  EXPECT_THAT(events_, ElementsAre("select 2"));
  EXPECT_FALSE(CustomPopList::isOpen());
  EXPECT_EQ(list_->value(), "fox");
  Step(10);
  EXPECT_FALSE(root_->FindChild("Drop-down List"));
}

TEST_F(PopListTest, DeletesALineWithItsIcon) {
  Open();
  Click(PlaceOf(Line(0)->FindChild("icon_close_1")) + Vec2(12, -12));
  EXPECT_THAT(events_, ElementsAre("delete 0"));
  Open();
  EXPECT_EQ(Line(0)->GetInChildren<Label>()->Text(), "owl");
  EXPECT_TRUE(Line(0)->FindChild("glyph_star"));
  EXPECT_EQ(Line(1)->GetAllInChildren<engine::Sprite>().size(), 2u);  // it has no icon
  EXPECT_EQ(list_->value(), "");
}

TEST_F(PopListTest, AnOwnerThatRefillsTheListOnDeleteLosesNoSecondLine) {
  list_->OnDeleteLineDelegate += [this](int) { list_->SetIconAndText({"owl", "hare"}, {}); };
  Open();
  Click(PlaceOf(Line(0)->FindChild("icon_close_1")) + Vec2(12, -12));
  EXPECT_THAT(list_->items, ElementsAre("owl", "hare"));
}

TEST_F(PopListTest, StaysAloneUntilSomethingElseIsTouched) {
  const auto other = AddPart("popList", {0, 300})->Get<CustomPopList>();
  other->items = {"bear"};
  Open();
  Open();
  other->Show();
  EXPECT_EQ(CustomPopList::current(), list_);
  Click({500, -300});
  EXPECT_FALSE(CustomPopList::isOpen());
  other->Show();  // while the first still fades
  EXPECT_EQ(CustomPopList::current(), other);
  EXPECT_TRUE(events_.empty());
}

TEST_F(PopListTest, CutsALongTextOnItsOneLine) {
  list_->items = {std::string(100, 'w') + " and more"};
  Open();
  const Ref<Label> caption = Line(0)->GetInChildren<Label>();
  EXPECT_FALSE(caption->ShowsAll());
  EXPECT_LT(caption->PrintedSize().y, 40);
}

TEST_F(PopListTest, OpensTowardsTheMiddleOfTheScreen) {
  Open();
  EXPECT_LT(PlaceOf(Line(0)).y, 100 - 28);
  CustomPopList::Close();
  list_->Owner()->SetLocalPosition({0, -200, 0});
  Open();
  EXPECT_NEAR(PlaceOf(Line(2)).y - 56, -200 + 28, 0.5);
}

}  // namespace
}  // namespace Tolvane
