#include <gmock/gmock.h>

#include "engine/render/Image.h"
#include "engine/scene/Component.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Button.h"
#include "support/TestContent.h"

namespace engine {
namespace {

struct MailButton : Button {
  Ref<SceneObject> badge;
  Ref<SceneObject> glow;
  Ref<SceneObject> Opened() const { return nullptr; }
  void Open() {}
  static void Describe(TypeInfo<MailButton>& type) {
    FIELDS(badge);
    OPTIONALS(glow);
    type.Property("opened", &MailButton::Opened, nullptr);
    METHODS(Open);
  }
};

TEST(TemplateCheckTest, ThePackerRefusesWhatCannotWork) {
  TypeRegistry::Instance().Add<MailButton>("Test.MailButton");
  const std::string box = R"({"type": "BoxCollider", "size": [60, 60, 0]}, )";
  const std::string button = R"({"type": "Test.MailButton", "badge": ".", "onClick": )";
  const struct {
    std::string components;
    std::string fault;
  } cases[] = {
      {box + button + R"([{"target": "open", "method": "Open"}]})", ""},
      {box + R"({"type": "Test.MailButton"})", "Test.MailButton.badge: is not set"},
      {box + button + R"([{"method": "Open"}]})", "Test.MailButton.onClick: the call of Open has no target"},
      {box + button + R"([{"target": ".", "method": "Open"}]})", "Test.MailButton.onClick: no component of mail has"},
      {R"({"type": "Sprite", "spriteName": "seal"})", "Sprite.spriteName: seal is named without a sheet"},
      {R"({"type": "Sprite", "sheet": "seals", "spriteName": "wax"})", ""},
      {R"({"type": "Sprite", "sheet": "seals", "spriteName": "lead"})",
       "Sprite.spriteName: the atlas seals has no sprite"},
      {R"({"type": "Button"})", "Button: a control needs a collider"},
      {R"({"type": "Button"}, {"type": "BoxCollider"})", "Button: its box collider has no size"},
      {R"({"type": "Button"}, {"type": "BoxCollider"}, {"type": "Widget", "resizeCollider": true})", ""},
  };
  for (const auto& [components, fault] : cases) {
    TestContent content;
    content.Write("resources/seals.png", Image::Black(4, 4).Png());
    content.Write("resources/seals.atlas.json",
                  R"({"image": "seals.png", "sprites": {"wax": {"rect": [0, 0, 4, 4]}}})");
    content.Write("resources/mail.template.json",
                  R"({"name": "mail", "children": [{"name": "open", "components": [)" + components + "]}]}");
    if (fault.empty())
      EXPECT_EQ(content.Pack(), "");
    else
      EXPECT_THAT(content.Pack(), testing::HasSubstr("resources/mail.template.json: mail/open: " + fault));
  }
}

}  // namespace
}  // namespace engine
