/*
 * Reads a motion script and turns it into an animator controller with its clips. MovesBuilder is
 * the visitor of a ScriptReader: Obey sends each statement to a handler, which adds to the figure,
 * the parameters, the poses or the states. A statement can name just what stands before it, so the
 * handlers look names up at once and refuse unknown ones. The clips are written after the whole
 * script is read, because each has a track for all the channels in moved_, and the last statement
 * may still add one.
 */
#include "engine/models/Moves.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimatorController.h"
#include "engine/models/Model.h"

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

constexpr float kFramesPerSecond = 30;
constexpr float kFadeSeconds = 0.1f;  // into the state that follows by itself
constexpr size_t kMaxStates = 256, kMaxKeys = 256;

// The order counts: a Field is the index into kFieldNames and into the array of defaults in
// ValueIn.
enum Field { kRotation, kPosition, kScale, kActive };  // kActive is 1 or 0 in all three numbers
constexpr const char* kFieldNames[] = {"rotation", "position", "scale", "active"};

// One animated property of one joint. The comparison sorts by joint and then by field, which lets
// it be a key of Pose and moved_.
struct Channel {
  int joint;
  Field field;
  auto operator<=>(const Channel&) const = default;
};
using Pose = std::map<Channel, Vec3>;  // what it leaves out stands as in the model

struct Key {
  float frame;
  Pose pose;
};

struct Way {  // is taken at the end of its state while the conditions hold
  std::string to;
  Json conditions = Json::array();
};

// A state either has keys of its own or is `like` another one, and then its keys stay empty and
// its loop 0. `like` refers directly to a state with keys, so one step is enough to find the clip.
struct State {
  std::string name;
  std::vector<Key> keys;
  float loop = 0;    // the length in frames; 0 for a state that plays once
  std::string next;  // follows at its end
  std::vector<Way> ways;
  int like = -1;  // the state whose clip it shares

  // Needs a loop or at least one key, so for a state that is like another, ask the other one. A
  // last key at frame 45 gives 1.5 seconds, a single key at frame 0 gives 0.
  float Seconds() const { return (loop > 0 ? loop : keys.back().frame) / kFramesPerSecond; }
};

// Reads words from the front.
class Cursor {
 public:
  explicit Cursor(Words words) : words_(words) {}

  bool AtEnd() const { return words_.empty(); }
  bool AtNumber() const { return !AtEnd() && ReadNumber(words_[0]); }
  const std::string& Word() {
    if (AtEnd()) Refuse("the statement ends too early");
    // The reference points into the words of the statement and not into the cursor, so it stays
    // good after the cursor has moved on.
    return std::exchange(words_, words_.subspan(1))[0];
  }
  bool Skip(std::string_view word) {
    bool found = !AtEnd() && words_[0] == word;
    if (found) Word();
    return found;
  }
  float Number() {
    if (!AtNumber()) Refuse("a number is missing");
    return *ReadNumber(Word());
  }
  Vec3 Vector() { return Vec3{Number(), Number(), Number()}; }  // braces: read from left to right
  void ExpectEnd() const {
    if (!AtEnd()) Refuse("unknown word \"{}\"", words_[0]);
  }

 private:
  Words words_;
};

struct Sample {
  float time;
  Vec3 value;
};

// The slope of a monotone cubic: a motion runs smoothly through a key that lies on its way, comes to rest at one where
// it turns, and never overshoots.
Vec3 SlopeAt(const Sample& before, const Sample& key, const Sample& after) {
  // The divisions rely on rising times, which AddKey ensures by keeping keys a tenth of a frame
  // apart.
  Vec3 in = (key.value - before.value) / (key.time - before.time);
  Vec3 out = (after.value - key.value) / (after.time - key.time);
  Vec3 slope;
  // The harmonic mean leans to the gentler side: slopes of 2 and 6 give 2 * 2 * 6 / 8 = 3. Where
  // the signs differ or one slope is 0 the result is 0, which also keeps the sum below the line
  // from being 0.
  for (int i = 0; i < 3; ++i) slope[i] = in[i] * out[i] > 0 ? 2 * in[i] * out[i] / (in[i] + out[i]) : 0;
  return slope;
}

Json ToJson(Vec3 vector) { return {vector.x, vector.y, vector.z}; }

Json SwitchKeysOf(const std::vector<Sample>& samples) {
  Json keys = Json::array();
  for (const Sample& sample : samples) keys.push_back({sample.time, sample.value.x > 0});
  return keys;
}

// `period` is 0 for samples that play once.
Json CurveKeysOf(const std::vector<Sample>& samples, float period) {
  bool still = std::ranges::all_of(samples, [&](const Sample& each) { return each.value == samples[0].value; });
  // Common, as a clip also has tracks for joints that only other states move. A single sample ends
  // here too, so the code below can count on two or more.
  if (still) return Json::array({{0, ToJson(samples[0].value)}});
  Json keys = Json::array();
  size_t last = samples.size() - 1;
  for (size_t i = 0; i <= last; ++i) {
    Vec3 slope{};
    if (i > 0 && i < last) {
      slope = SlopeAt(samples[i - 1], samples[i], samples[i + 1]);
    } else if (period > 0) {  // a loop may end a full turn from where it began
      // The neighbour before the start is the last sample but one, moved back by a period and by
      // what the value gains in it. With 0, 180 and 360 at 0, 1 and 2 seconds it is -180 at -1, so
      // both ends get the slope 180 and the turn goes on evenly across the seam.
      Sample before{samples[last - 1].time - period, samples[last - 1].value - samples[last].value + samples[0].value};
      slope = SlopeAt(before, samples[0], samples[1]);
    }
    keys.push_back({samples[i].time, ToJson(samples[i].value), ToJson(slope), ToJson(slope)});
  }
  return keys;
}

// The reader's visitor holds `this`, so a builder must stay where it was made. It also keeps a
// reference to `models`, which has to outlive it.
class MovesBuilder {
 public:
  MovesBuilder(const ScriptFinder& moves, const ScriptFinder& models)
      : models_(models), reader_(moves, [this](const std::string& command, Words words) { Obey(command, words); }) {}

  Asset<AnimatorController> Build(std::string name, const ModelScript& script) {
    reader_.Read(script);
    // AddState checks the state before the new one; nothing follows the last, so it is checked
    // here.
    ExpectKeys();
    auto controller = std::make_shared<AnimatorController>(std::move(name), ControllerFile());
    std::vector<Asset<AnimationClip>> clips;
    for (const State& state : states_) {
      // A state can be like an earlier one only, so the shared clip is in the list by now.
      clips.push_back(state.like < 0 ? std::make_shared<AnimationClip>(state.name, ClipFile(state))
                                     : clips[state.like]);
      controller = controller->WithClip(state.name, clips.back());
    }
    return controller;
  }

 private:
  void Obey(const std::string& command, Words words) {
    static constexpr std::pair<std::string_view, void (MovesBuilder::*)(Cursor&)> kCommands[] = {
        {"figure", &MovesBuilder::SetFigure}, {"parameter", &MovesBuilder::AddParameter},
        {"pose", &MovesBuilder::AddPose},     {"state", &MovesBuilder::AddState},
        {"key", &MovesBuilder::AddKey},       {"start", &MovesBuilder::SetStart},
        {"way", &MovesBuilder::AddWay}};
    Cursor cursor(words);
    if (command == "use") {
      const std::string& name = cursor.Word();
      // Use comes back to Obey for the statements of the other script, so its poses and states
      // land in this same builder.
      return reader_.Use(name, ReadValues(words.subspan(1)));
    }
    auto found = std::ranges::find(kCommands, command, [](const auto& each) { return each.first; });
    if (found == std::end(kCommands)) Refuse("unknown word \"{}\"", command);
    (this->*found->second)(cursor);
    // Words that a handler left unread are refused here, not passed over.
    cursor.ExpectEnd();
  }

  void SetFigure(Cursor& cursor) {
    if (!figure_.joints.empty()) Refuse("the figure is named already");
    figure_ = Model::BuildNamed(cursor.Word(), models_, {.shapes = false});
    if (cursor.Skip("named")) rootPath_ = cursor.Word() + "/";
  }

  void AddParameter(Cursor& cursor) {
    const std::string& name = cursor.Word();
    // Without a number the parameter starts at 0; a fraction is cut off, so 2.7 becomes 2.
    parameters_[name] = cursor.AtEnd() ? 0 : static_cast<int>(cursor.Number());
  }

  void AddWay(Cursor& cursor) {
    ExpectKeys();
    State& from = states_[KnownState(cursor.Word())];
    Way way{.to = states_[KnownState(cursor.Word())].name};
    // With nothing more on the line the conditions stay empty.
    while (!cursor.AtEnd()) {
      const std::string& parameter = cursor.Word();
      if (!parameters_.contains(parameter)) Refuse("there is no parameter \"{}\" before this line", parameter);
      way.conditions.push_back({parameter, "==", static_cast<int>(cursor.Number())});
    }
    from.ways.push_back(std::move(way));
  }

  void SetStart(Cursor& cursor) { start_ = states_[KnownState(cursor.Word())].name; }

  void AddPose(Cursor& cursor) {
    const std::string& name = cursor.Word();
    // Poses and joints share one set of names, because ReadPose tells them apart by name alone.
    if (poses_.contains(name) || figure_.FindJoint(name) >= 0) Refuse("the name \"{}\" is taken", name);
    poses_.emplace(name, ReadPose(cursor));
  }

  void AddState(Cursor& cursor) {
    ExpectKeys();
    State state{.name = cursor.Word()};
    if (FindState(state.name) >= 0) Refuse("there is a state \"{}\" already", state.name);
    if (states_.size() >= kMaxStates) Refuse("more than {} states", kMaxStates);
    if (cursor.Skip("like")) {
      int original = KnownState(cursor.Word());
      // Follows the chain at once: if b is like a and c is like b, c gets the index of a. What
      // follows at the end is still taken from b, and `then` below can replace it. Ways are not
      // taken over.
      state.like = states_[original].like < 0 ? original : states_[original].like;
      state.next = states_[original].next;
    } else if (cursor.Skip("loop")) {
      state.loop = cursor.Number();
      // A length of 0 would mean a state that plays once.
      if (state.loop < 1) Refuse("a loop lasts at least one frame");
    }
    // The new state is not in the list yet, so `then` can name neither itself nor a later one. A
    // `way` further down can do both.
    if (cursor.Skip("then")) state.next = states_[KnownState(cursor.Word())].name;
    states_.push_back(std::move(state));
  }

  void AddKey(Cursor& cursor) {
    if (states_.empty() || states_.back().like >= 0) Refuse("a key follows a state with a clip of its own");
    State& state = states_.back();
    float frame = cursor.Number();
    // The first key stands at exactly 0. After a key at 10 the next may come at 11 but not at
    // 10.05.
    bool inOrder = state.keys.empty() ? frame == 0 : frame >= state.keys.back().frame + 0.1f;
    if (!inOrder || (state.loop > 0 && frame > state.loop)) Refuse("keys rise from frame 0 to the state's end");
    if (state.keys.size() >= kMaxKeys) Refuse("more than {} keys", kMaxKeys);
    state.keys.push_back({frame, ReadPose(cursor)});
  }

  // Earlier poses and single joints; what comes later holds.
  Pose ReadPose(Cursor& cursor) {
    Pose pose;
    while (!cursor.AtEnd()) {
      const std::string& name = cursor.Word();
      if (auto known = poses_.find(name); known != poses_.end()) {
        for (const auto& [channel, value] : known->second) pose[channel] = value;
      } else {
        ReadJoint(name, cursor, pose);
      }
    }
    // A channel counts as moved even if its pose is never used in a key.
    for (const auto& [channel, value] : pose) moved_.insert(channel);
    return pose;
  }

  void ReadJoint(const std::string& name, Cursor& cursor, Pose& pose) const {
    int joint = figure_.FindJoint(name);
    // Joint 0 is refused like an unknown name.
    if (joint <= 0) Refuse("there is no joint or pose \"{}\"", name);
    // The parts are optional but come in this order; a word out of place goes back to ReadPose,
    // which takes it for a name. The rotation and the scale replace those of the model, while "at"
    // is an offset from the joint's place in the model.
    if (cursor.AtNumber()) pose[{joint, kRotation}] = cursor.Vector();
    if (cursor.Skip("at")) pose[{joint, kPosition}] = figure_.joints[joint].position + cursor.Vector();
    if (cursor.Skip("scale")) pose[{joint, kScale}] = cursor.Vector();
    if (cursor.Skip("shown")) pose[{joint, kActive}] = Vec3(1);
  }

  int FindState(std::string_view name) const {
    auto found = std::ranges::find(states_, name, &State::name);
    return found == states_.end() ? -1 : static_cast<int>(found - states_.begin());
  }

  int KnownState(std::string_view name) const {
    int index = FindState(name);
    if (index < 0) Refuse("there is no state \"{}\" before this line", name);
    return index;
  }

  void ExpectKeys() const {
    if (states_.empty() || states_.back().like >= 0) return;
    if (states_.back().keys.empty()) Refuse("the state \"{}\" has no keys", states_.back().name);
  }

  Vec3 ValueIn(const Pose& pose, Channel channel) const {
    if (auto found = pose.find(channel); found != pose.end()) return found->second;
    const Model::Joint& joint = figure_.joints[channel.joint];
    // The order is that of Field.
    return std::array{joint.angles, joint.position, Vec3(1), Vec3(joint.hidden ? 0 : 1)}[channel.field];
  }

  // A loop that has no key at its end returns to its first.
  std::vector<Sample> SamplesOf(const State& state, Channel channel) const {
    std::vector<Sample> samples;
    for (const Key& key : state.keys) samples.push_back({key.frame / kFramesPerSecond, ValueIn(key.pose, channel)});
    // With a loop of 30 and the last key at 20, the first value comes again at 1 second. A key at
    // frame 30 itself is kept, which allows a loop to end a full turn further on.
    if (state.loop > state.keys.back().frame) samples.push_back({state.Seconds(), samples[0].value});
    return samples;
  }

  Json ClipFile(const State& state) const {
    Json tracks = Json::array();
    for (Channel channel : moved_) {
      std::vector<Sample> samples = SamplesOf(state, channel);
      float period = state.loop / kFramesPerSecond;
      tracks.push_back({{"at", rootPath_ + figure_.PathOf(channel.joint)},
                        {"field", kFieldNames[channel.field]},
                        {"keys", channel.field == kActive ? SwitchKeysOf(samples) : CurveKeysOf(samples, period)}});
    }
    return {{"length", state.Seconds()}, {"loop", state.loop > 0}, {"tracks", std::move(tracks)}};
  }

  Json TransitionTo(const std::string& name, const Json& conditions = Json::array()) const {
    // The name went through KnownState when it was read and states are not removed, so it is
    // found.
    const State& next = states_[FindState(name)];
    float seconds = (next.like < 0 ? next : states_[next.like]).Seconds();
    // The fade is a share of the next clip: 0.1 of 0.5 seconds is 0.2. The max caps it at 1 and
    // avoids a division by 0 for a clip with a single key.
    return {{"to", name}, {"after", 1}, {"fade", kFadeSeconds / std::max(seconds, kFadeSeconds)}, {"when", conditions}};
  }

  Json ControllerFile() const {
    // Json keeps the order of insertion, which an empty start_ depends on, as it stands for the
    // first state.
    Json states = Json::object();
    for (const State& state : states_) {
      Json next = Json::array();
      for (const Way& way : state.ways) next.push_back(TransitionTo(way.to, way.conditions));
      // The follower without conditions is listed after the ways that have them.
      if (!state.next.empty()) next.push_back(TransitionTo(state.next));
      states[state.name] = {{"next", next}};
    }
    return {{"parameters", parameters_}, {"start", start_}, {"states", std::move(states)}};
  }

  const ScriptFinder& models_;
  ScriptReader reader_;

  Model figure_;
  std::string rootPath_;  // from the animator to the figure
  std::map<std::string, Pose> poses_;
  std::vector<State> states_;
  std::set<Channel> moved_;
  Json parameters_ = Json::object();
  std::string start_;  // empty: the first state
};

}  // namespace

Asset<AnimatorController> BuildMoves(std::string name, const ModelScript& script, const ScriptFinder& moves,
                                     const ScriptFinder& models) {
  return MovesBuilder(moves, models).Build(std::move(name), script);
}

}  // namespace engine
