// A battle in which a test writes its own skills.
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/skills/Skill.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/script/ScriptFile.h"
#include "battle/skills/script/SkillEffectTPL.h"
#include "battle/units/SelectorUtil.h"
#include "support/TestField.h"
#include "support/TestLog.h"

namespace Tolvane {

// <FuncDef> elements.
inline std::string On(std::string_view point, std::string_view tags, std::string_view attributes = "") {
  return fmt::format("<FuncDef PointType='On{}' {}>{}</FuncDef>", point, attributes, tags);
}
inline std::string OnRelease(std::string_view tags) { return On("ReleasePoint", tags); }

// Tags that append a text, or a variable's value, to the cast's marks.
inline std::string Mark(std::string_view text) {
  return fmt::format("<Declare ID='marks'/><LinkString Variable='$marks' String1='$marks' String2='{}'/>", text);
}
inline std::string Marks(const Skill& cast) {
  std::string marks = cast.fileds.GetVaiable("marks").ToString();
  return marks.empty() ? marks : marks.substr(1);  // "Declare" starts it as 0
}

// The caster stands at (1, 0, 1) and faces +z; its target is a hostile unit 2 m ahead.
class SkillField : public TestField {
 public:
  explicit SkillField(TestFieldOptions options = {}) : TestField(std::move(options)) {
    caster = AddUnit({1, 0, 1});
    target = AddUnit({1, 0, 3}, kMonsterGroup);
    caster->currentTarget = target;
    Steps(1);
  }

  // Unless the property says otherwise: a passive skill of id 1 that is aimed at the caster's current target. It is
  // never driven by animation; set that on the template.
  SkillTPL& Define(const std::string& functions, SkillProperty property = {}) {
    if (property.id == 0) property.id = 1;
    if (property.SpellType == 0) property.SpellType = SkillProperty::TYPE_PASSIVE;
    if (property.targetTypeNominal == 0) property.targetTypeNominal = SelectorUtil::TYPE_TARGET_CURRENT;
    property.isDriveByAnimation = false;
    property.effectTemplateID = std::to_string(property.id);
    Dorn00TagParser::File().LoadText(
        fmt::format("<SpellEffect TempletID='{}'>{}</SpellEffect>", property.id, functions));
    auto tpl = std::make_shared<SkillTPL>(std::move(property));
    SkillTPLManager::GetInstance().AddSkillTPL(tpl);
    return *tpl;
  }

  // Casts a new skill that runs these tags at once.
  std::shared_ptr<Skill> Run(std::string_view tags, SkillProperty property = {}) {
    property.id = ++lastID_;
    return Define(OnRelease(tags), std::move(property)).CreateSkillInstance(caster);
  }

  // The marks of each step from now (0) to the cast's end, which is a full stop: "0:start 6:hit 31:end."
  std::string Play(const std::shared_ptr<Skill>& cast, int mostSteps = 200) {
    std::string story;
    size_t told = 0;
    for (int step = 0; step <= mostSteps; ++step, Steps(1)) {
      std::string news = Marks(*cast).substr(told);
      told += news.size();
      if (cast->isDestroy()) news += ".";
      if (!news.empty()) story += fmt::format("{}{}:{}", story.empty() ? "" : " ", step, news);
      if (cast->isDestroy()) break;
    }
    return story;
  }

  Ref<TestUnit> caster, target;

 private:
  int64_t lastID_ = 1000;
};

}  // namespace Tolvane
