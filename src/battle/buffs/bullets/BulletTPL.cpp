#include "battle/buffs/bullets/BulletTPL.h"

#include <pugixml.hpp>

#include "battle/buffs/bullets/Words.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"

namespace Tolvane {
namespace {

namespace Text = engine::Text;

constexpr Word<HitListenerTPL::Tag> kBlocks[] = {
    {"block", HitListenerTPL::TAG_BLOCK},
    {"entity", HitListenerTPL::TAG_ENTITY},
    {"ground", HitListenerTPL::TAG_GROUND},
};
constexpr Word<CompleteListenerTPL::Trigger> kTriggers[] = {
    {"LIFE_BY_MOTION_END", CompleteListenerTPL::LIFE_BY_MOTION_END},
    {"LIFE_BY_TIME", CompleteListenerTPL::LIFE_BY_TIME},
    {"LIFE_BY_HIT_COUNT", CompleteListenerTPL::LIFE_BY_HIT_COUNT},
};
constexpr Word<EmitTPL::Type> kEmitTypes[] = {
    {"group", EmitTPL::EMIT_TYPE_GROUP},
    {"3D", EmitTPL::EMIT_TYPE_3D},
    {"3D_TIME", EmitTPL::EMIT_TYPE_TIME_3D},
};
constexpr Word<std::optional<Vec3>> kAxes[] = {
    {"forward", Vec3(0, 0, 1)},
    {"up", Vec3(0, 1, 0)},
    {"right", Vec3(1, 0, 0)},
};

void CheckHeightRestriction(const pugi::xml_node& bullet) {
  constexpr const char* kName = "heightRestriction";
  const std::string text = Text::Trim(bullet.attribute(kName).value());
  if (text.empty()) return;
  const std::vector<std::string> bounds = Text::Split(text, ",");
  if (bounds.size() != 2) return UtilLog::LogError("heightRestriction config error !! please check !!");
  if (!Text::ToInt(bounds[0]) || !Text::ToInt(bounds[1])) throw BaseTPL::FormatError(bullet, kName);
}

}  // namespace

HitListenerTPL::HitListenerTPL(const pugi::xml_node& element)
    : maxHitCount(ParseInt(element, "maxHitCount")),
      colliderRadius(ParseFloat(element, "colliderRadius")),
      tag(FirstMeaningIn(Text::Lower(ParseText(element, "blocks")), kBlocks, TAG_ALL)),
      bone(ParseText(element, "entityBindBone")),
      isBind(ParseBool(element, "isBind")),
      isRayCheck(ParseBool(element, "isRayCheck")) {}

CompleteListenerTPL::CompleteListenerTPL(const pugi::xml_node& element)
    : trigger(MeaningOf(ParseText(element, "trigger"), kTriggers)),
      triggerEvent(ParseText(element, "triggerEvent")),
      destroyDelay(ParseFloat(element, "destroyDelay")) {
  ParseInt(element, "life");
  ParseInt(element, "maxHitCount");
  ParseBool(element, "destroyBlur");
}

BulletTPL::BulletTPL(const pugi::xml_node& element) {
  ParseBool(element, "isTrace");
  ParseBool(element, "lookAtTarget");
  ParseFloat(element, "traceAcc");
  CheckHeightRestriction(element);

  for (const pugi::xml_node& child : element.children()) {
    const std::string_view name = child.name();
    if (name == "hit-listenner") {
      hitTPL.emplace(child);
    } else if (name == "complete-listenner") {
      completeTPL.emplace(child);
    } else if (auto parsed = MotionTPL::Parse(child)) {
      motion = std::move(parsed);
    }
  }
}

EmitTPL::EmitTPL(const pugi::xml_node& element)
    : type(MeaningOf(ParseText(element, "type"), kEmitTypes)),
      baseDir(MeaningOf(ParseText(element, "baseDir"), kAxes)),
      rotateOffset(ParseVector(element, "rotateOffset")),
      count(ParseInt(element, "count")),
      groupBaseDirRotate(ParseVector(element, "groupBaseDirRotate")),
      groupInterval(ParseFloat(element, "groupInterval")) {
  ParseInt(element, "endAt");
  ParseBool(element, "groupReverse");
  ParseInt(element, "groupTimes");
  if (type == EMIT_TYPE_GROUP) data = ParseArray(element, "data");
}

}  // namespace Tolvane
