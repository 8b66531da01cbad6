/*
 * Tells the type registry what scripts can call, read and set on the engine's services. Each
 * Describe names the static functions, methods, fields and properties of one class, and
 * RegisterServices adds classes and two enums under the names that scripts use. Loading by type
 * name goes through one table: Resources and Bundle look up a Loadable, hand its kind to their
 * Find, and let its take turn the result into a Value.
 */
#include "engine/lua/LuaServices.h"

#include "engine/animation/AnimationClip.h"
#include "engine/app/App.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/http/Http.h"
#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "engine/native/Device.h"
#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Font.h"

namespace engine {

// --- the program and its device

void App::Describe(TypeInfo<App>& type) {
  // Static entries are functions that need no object. A property is given a getter and a setter,
  // and the nullptr in the setter's place leaves it without one.
  type.Static("Quit", &Quit).Static("Restart", &Restart).Property("IsDeveloper", &IsDeveloper, nullptr);
}

void Device::Describe(TypeInfo<Device>& type) {
  type.Property("UniqueId", &UniqueId, nullptr).Property("Model", &Model, nullptr).Property("Name", &Name, nullptr);
  type.Property("Kind", &Kind, nullptr).Property("System", &System, nullptr).Property("Online", &Online, nullptr);
  type.Property("PackageId", &PackageId, nullptr).Property("Version", &Version, nullptr);
  type.Property("MemoryMegabytes", &MemoryMegabytes, nullptr);
  type.Static("OpenUrl", &OpenUrl).Static("SetClipboard", &SetClipboard).Static("KeepAwake", &KeepAwake);
}

void Settings::Describe(TypeInfo<Settings>& type) {
  type.Static("Has", &Has).Static("Remove", &Remove).Static("Save", &Save);
  // Int, float and text each have their own names, since a plain Lua number does not tell whether
  // it is meant as an int or a float.
  type.Static("GetInt", &GetInt).Static("GetFloat", &GetFloat).Static("GetText", &GetText);
  type.Static("SetInt", &SetInt).Static("SetFloat", &SetFloat).Static("SetText", &SetText);
}

// --- screen and input

void Screen::Describe(TypeInfo<Screen>& type) {
  type.Property("Width", &Width, nullptr).Property("Height", &Height, nullptr);
}

void Graphics::Describe(TypeInfo<Graphics>& type) {
  // The members of Graphics need an object, so these lambdas stand in as plain functions; the +
  // turns each into a function pointer. Instance() is called at each access and not while the type
  // is described.
  constexpr auto quality = +[] { return Instance().Quality(); };
  constexpr auto setQuality = +[](int value) { Instance().SetQuality(value); };
  constexpr auto deviceName = +[] { return Instance().DeviceName(); };
  constexpr auto memory = +[] { return Instance().MemoryMegabytes(); };
  type.Property("Quality", quality, setQuality);
  type.Property("DeviceName", deviceName, nullptr).Property("MemoryMegabytes", memory, nullptr);
}

void Touch::Describe(TypeInfo<Touch>& type) { FIELDS(finger, phase, position, delta); }

void Input::Describe(TypeInfo<Input>& type) {
  type.Property("Touches", &Touches, nullptr).Property("Pointer", &Pointer, nullptr).Property("Wheel", &Wheel, nullptr);
  type.Property("TypedText", &TypedText, nullptr);
  type.Static("Button", &Button).Static("ButtonDown", &ButtonDown).Static("ButtonUp", &ButtonUp);
  type.Static("Key", &Key).Static("KeyDown", &KeyDown).Static("KeyUp", &KeyUp);
}

// --- content

namespace {

// What scripts can load by the name of its type.
struct Loadable {
  const char* name;
  const char* (*kind)();
  Value (*take)(const AnyLoaded& loaded);
};

// Must meet an AnyLoaded that was found with the kind of the same type, which is why both come
// from one Loadable.
template <class T>
Value Take(const AnyLoaded& loaded) {
  return ScriptArgument(loaded.As<T>());
}

// Makes kind and take from one type argument, so that the two cannot come to disagree. Only the
// name is written by hand.
template <class T>
constexpr Loadable Of(const char* name) {
  return {name, &AnyLoaded::Kind<T>, &Take<T>};
}

// The first entry is what is loaded when a script names no type, so SceneObject must stay in
// front. A new loadable type needs only a line here.
constexpr Loadable kLoadables[] = {Of<SceneObject>("SceneObject"),
                                   Of<Texture>("Texture"),
                                   Of<Atlas>("Atlas"),
                                   Of<Material>("Material"),
                                   Of<Shader>("Shader"),
                                   Of<Mesh>("Mesh"),
                                   Of<AudioClip>("AudioClip"),
                                   Of<AnimationClip>("AnimationClip"),
                                   Of<Font>("Font")};

// The name must match exactly, capitals included: "Texture" is found, "texture" throws, and an
// empty name gives SceneObject.
const Loadable& FindLoadable(const std::string& type) {
  if (type.empty()) return kLoadables[0];
  for (const Loadable& each : kLoadables) {
    if (type == each.name) return each;
  }
  throw std::invalid_argument("nothing is loaded as a " + type);
}

}  // namespace

void Resources::Describe(TypeInfo<Resources>& type) {
  // Load(path, "Texture") finds the Texture entry, asks Find for that kind and gives the result to
  // Take<Texture>. An unknown type throws before anything is searched for.
  constexpr auto load = +[](const std::string& path, const std::string& kind) {
    const Loadable& loadable = FindLoadable(kind);
    return loadable.take(Find(path, loadable.kind()));
  };
  type.Static("Load", load).Static("ReclaimUnused", &ReclaimUnused);
}

void Bundle::Describe(TypeInfo<Bundle>& type) {
  // The name a script gives is first resolved by InOwnFolders, and the path that comes back is
  // what is opened. If there is none, the call throws and Open is not reached.
  constexpr auto open = +[](const std::string& file) {
    const auto own = Files::InOwnFolders(file);
    if (!own) throw std::invalid_argument(file + " is no file of the game");
    return Open(*own);
  };
  // The bundle comes as the first parameter, which makes this a method on a bundle, whereas Load
  // of Resources is static. Both share the same table of types and the same default.
  constexpr auto load = +[](Bundle& bundle, const std::string& name, const std::string& kind) {
    const Loadable& loadable = FindLoadable(kind);
    return loadable.take(bundle.Find(name, loadable.kind()));
  };
  type.Static("Open", open).Method("Load", load);
  METHODS(Close);
  type.Property("AssetNames", &Bundle::AssetNames, nullptr);
}

void AudioClip::Describe(TypeInfo<AudioClip>& type) {
  type.Property("name", &AudioClip::Name, nullptr).Property("length", &AudioClip::Length, nullptr);
}

void Font::Describe(TypeInfo<Font>& type) {
  type.Property("name", &Font::Name, nullptr).Property("size", &Font::Size, nullptr);
}

void Shader::Describe(TypeInfo<Shader>& type) {
  // Find is static because it needs no shader to start from; the name and the queue are read from
  // a shader and have no setter.
  type.Static("Find", &Find).Property("name", &Shader::Name, nullptr).Property("queue", &Shader::Queue, nullptr);
}

// --- servers

void HttpRequest::Describe(TypeInfo<HttpRequest>& type) {
  using Request = HttpRequest;
  // Create is the static entry, and the methods work on a request. Only done and timeout are
  // described as fields; the state, the answer and the address are properties without a setter.
  type.Static("Create", &Create);
  METHODS(Send, Abort, AddField, AddFile, SetBody, AddHeader);
  FIELDS(done, timeout);
  type.Property("State", &Request::State, nullptr).Property("Status", &Request::Status, nullptr);
  type.Property("Body", &Request::Body, nullptr).Property("Error", &Request::Error, nullptr);
  type.Property("Url", &Request::Url, nullptr);
}

// The strings are the names that scripts use, so changing one breaks the scripts that use it, even
// if the C++ class keeps its name.
void RegisterServices(TypeRegistry& types) {
  types.Add<App>("App");
  types.Add<AudioClip>("AudioClip");
  types.Add<Bundle>("Bundle");
  types.Add<Device>("Device");
  types.Add<Font>("Font");
  types.Add<Graphics>("Graphics");
  types.Add<HttpRequest>("HttpRequest");
  types.Add<Input>("Input");
  types.Add<Resources>("Resources");
  types.Add<Screen>("Screen");
  types.Add<Settings>("Settings");
  types.Add<Shader>("Shader");
  types.AddEnum<TouchPhase>("TouchPhase", VALUES(TouchPhase, Began, Moved, Stationary, Ended, Canceled));
// Writes each key once for both its name and its value: KEY(Tab) becomes {"Tab", KeyCode::Tab}.
// Each name must therefore be an enumerator of KeyCode, and a digit needs a prefix, as in Key0 and
// Kp0, because no C++ name starts with one.
#define KEY(name) {#name, KeyCode::name}
  types.AddEnum<KeyCode>("KeyCode", {KEY(Backspace),  KEY(Tab),         KEY(Return),      KEY(Escape),
                                     KEY(Space),      KEY(Delete),      KEY(Quote),       KEY(Comma),
                                     KEY(Minus),      KEY(Period),      KEY(Slash),       KEY(Semicolon),
                                     KEY(Equals),     KEY(LeftBracket), KEY(Backslash),   KEY(RightBracket),
                                     KEY(Backquote),  KEY(Key0),        KEY(Key1),        KEY(Key2),
                                     KEY(Key3),       KEY(Key4),        KEY(Key5),        KEY(Key6),
                                     KEY(Key7),       KEY(Key8),        KEY(Key9),        KEY(A),
                                     KEY(B),          KEY(C),           KEY(D),           KEY(E),
                                     KEY(F),          KEY(G),           KEY(H),           KEY(I),
                                     KEY(J),          KEY(K),           KEY(L),           KEY(M),
                                     KEY(N),          KEY(O),           KEY(P),           KEY(Q),
                                     KEY(R),          KEY(S),           KEY(T),           KEY(U),
                                     KEY(V),          KEY(W),           KEY(X),           KEY(Y),
                                     KEY(Z),          KEY(CapsLock),    KEY(F1),          KEY(F2),
                                     KEY(F3),         KEY(F4),          KEY(F5),          KEY(F6),
                                     KEY(F7),         KEY(F8),          KEY(F9),          KEY(F10),
                                     KEY(F11),        KEY(F12),         KEY(PrintScreen), KEY(ScrollLock),
                                     KEY(Pause),      KEY(Insert),      KEY(Home),        KEY(PageUp),
                                     KEY(End),        KEY(PageDown),    KEY(Right),       KEY(Left),
                                     KEY(Down),       KEY(Up),          KEY(NumLock),     KEY(KpDivide),
                                     KEY(KpMultiply), KEY(KpMinus),     KEY(KpPlus),      KEY(KpEnter),
                                     KEY(Kp0),        KEY(Kp1),         KEY(Kp2),         KEY(Kp3),
                                     KEY(Kp4),        KEY(Kp5),         KEY(Kp6),         KEY(Kp7),
                                     KEY(Kp8),        KEY(Kp9),         KEY(KpPeriod),    KEY(Application),
                                     KEY(LCtrl),      KEY(LShift),      KEY(LAlt),        KEY(LGui),
                                     KEY(RCtrl),      KEY(RShift),      KEY(RAlt),        KEY(RGui)});
#undef KEY
}

}  // namespace engine
