#include "engine/devgui/DevGui.h"

#include <SDL_clipboard.h>
#include <SDL_events.h>
#include <SDL_keyboard.h>
#include <SDL_video.h>
#include <backends/imgui_impl_opengl3.h>
#include <imgui.h>
#include <imgui_internal.h>

#include "engine/core/Services.h"
#include "engine/devgui/DevGuiSystem.h"
#include "engine/input/Screen.h"
#include "engine/render/Graphics.h"
#include "engine/time/Time.h"
#include "engine/ui/SystemFonts.h"

namespace engine {
namespace {

constexpr int kButtons = 3;

// The library's context, from the first picture with a handler on.
class Windows {
 public:
  Windows();
  ~Windows();

  bool Take(const SDL_Event& event);
  void Run(const Signal<>& draw);
  void Paint();
  void LetGo();  // of the mouse: nobody watches it any more

 private:
  bool TakeButton(int button, bool down, Vec2 place);

  ImGuiContext* context_;
  bool canPaint_ = false, painted_ = true;
  bool owned_[kButtons] = {};    // pressed on a window: the release belongs to it, wherever it comes
  bool release_[kButtons] = {};  // let go since the last picture, which must still see the press
  bool finger_ = false;          // one rests on a window; the library knows it as the mouse
  bool typing_ = false;
};

constexpr std::pair<int, SDL_Scancode> kKeys[] = {{ImGuiKey_Tab, SDL_SCANCODE_TAB},
                                                  {ImGuiKey_LeftArrow, SDL_SCANCODE_LEFT},
                                                  {ImGuiKey_RightArrow, SDL_SCANCODE_RIGHT},
                                                  {ImGuiKey_UpArrow, SDL_SCANCODE_UP},
                                                  {ImGuiKey_DownArrow, SDL_SCANCODE_DOWN},
                                                  {ImGuiKey_PageUp, SDL_SCANCODE_PAGEUP},
                                                  {ImGuiKey_PageDown, SDL_SCANCODE_PAGEDOWN},
                                                  {ImGuiKey_Home, SDL_SCANCODE_HOME},
                                                  {ImGuiKey_End, SDL_SCANCODE_END},
                                                  {ImGuiKey_Insert, SDL_SCANCODE_INSERT},
                                                  {ImGuiKey_Delete, SDL_SCANCODE_DELETE},
                                                  {ImGuiKey_Backspace, SDL_SCANCODE_BACKSPACE},
                                                  {ImGuiKey_Space, SDL_SCANCODE_SPACE},
                                                  {ImGuiKey_Enter, SDL_SCANCODE_RETURN},
                                                  {ImGuiKey_Escape, SDL_SCANCODE_ESCAPE},
                                                  {ImGuiKey_A, SDL_SCANCODE_A},
                                                  {ImGuiKey_C, SDL_SCANCODE_C},
                                                  {ImGuiKey_V, SDL_SCANCODE_V},
                                                  {ImGuiKey_X, SDL_SCANCODE_X},
                                                  {ImGuiKey_Y, SDL_SCANCODE_Y},
                                                  {ImGuiKey_Z, SDL_SCANCODE_Z}};

// Names and messages of the game have such letters. Without the font they show as question marks.
void AddChinese(ImFontAtlas& fonts) {
  std::string file = ReadSystemFont({"wqy-microhei.ttc", "NotoSansCJK-Regular.ttc", "DroidSansFallbackFull.ttf"});
  if (file.empty()) return;
  void* bytes = ImGui::MemAlloc(file.size());  // the atlas frees it
  std::copy(file.begin(), file.end(), static_cast<char*>(bytes));
  ImFontConfig config;
  config.MergeMode = true;
  fonts.AddFontFromMemoryTTF(bytes, static_cast<int>(file.size()), 15, &config,
                             fonts.GetGlyphRangesChineseSimplifiedCommon());
}

Windows::Windows() {
  Graphics::Instance();  // must outlive what is made in its context
  context_ = ImGui::CreateContext();
  ImGuiIO& io = ImGui::GetIO();
  io.IniFilename = nullptr;
  for (auto [key, code] : kKeys) io.KeyMap[key] = code;
  io.SetClipboardTextFn = [](void*, const char* text) { SDL_SetClipboardText(text); };
  io.GetClipboardTextFn = [](void*) -> const char* {
    static std::string kept;
    char* text = SDL_GetClipboardText();
    kept = text ? text : "";
    SDL_free(text);
    return kept.c_str();
  };
  io.Fonts->AddFontDefault();
  if (Graphics::Instance().HasContext()) AddChinese(*io.Fonts);
  io.Fonts->Build();
  ImGui::StyleColorsDark();
}

Windows::~Windows() {
  if (canPaint_) ImGui_ImplOpenGL3_Shutdown();
  ImGui::DestroyContext(context_);
}

// Asked before the next picture: the library's own answer would still be about the last place of the mouse.
bool IsOverWindow(Vec2 place) {
  ImVec2 point(place.x, place.y);
  for (ImGuiWindow* window : ImGui::GetCurrentContext()->Windows) {
    bool open = window->WasActive && !window->Hidden && !(window->Flags & ImGuiWindowFlags_NoMouseInputs);
    if (open && window->OuterRectClipped.Contains(point)) return true;
  }
  return false;
}

// Pixels from the top left.
Vec2 PlaceOf(int x, int y, uint32_t windowId) {
  int width = Screen::Width();
  if (SDL_Window* window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSize(window, &width, nullptr);
  return Vec2(float(x), float(y)) * (float(Screen::Width()) / float(std::max(width, 1)));
}

bool Windows::Take(const SDL_Event& event) {
  ImGuiIO& io = ImGui::GetIO();
  switch (event.type) {
    case SDL_MOUSEMOTION: {
      Vec2 place = PlaceOf(event.motion.x, event.motion.y, event.motion.windowID);
      io.MousePos = ImVec2(place.x, place.y);
      bool held = event.motion.state != 0;
      return held ? std::ranges::count(owned_, true) > 0 : IsOverWindow(place);
    }
    case SDL_FINGERDOWN:
      finger_ = IsOverWindow({event.tfinger.x * float(Screen::Width()), event.tfinger.y * float(Screen::Height())});
      return finger_;
    case SDL_FINGERMOTION:
      return finger_;
    case SDL_FINGERUP:
      return std::exchange(finger_, false);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
      constexpr int kOrder[] = {-1, 0, 2, 1};  // SDL counts left, middle, right; the library left, right, middle
      int button = event.button.button < std::size(kOrder) ? kOrder[event.button.button] : -1;
      return button >= 0 && TakeButton(button, event.type == SDL_MOUSEBUTTONDOWN,
                                       PlaceOf(event.button.x, event.button.y, event.button.windowID));
    }
    case SDL_MOUSEWHEEL:
      if (!IsOverWindow({io.MousePos.x, io.MousePos.y})) return false;
      io.MouseWheel += float(event.wheel.y);
      return true;
    case SDL_TEXTINPUT:
      if (io.WantTextInput) io.AddInputCharactersUTF8(event.text.text);
      return io.WantTextInput;
    case SDL_KEYDOWN:
    case SDL_KEYUP: {
      auto code = size_t(event.key.keysym.scancode);
      if (code == SDL_SCANCODE_KP_ENTER) code = SDL_SCANCODE_RETURN;
      bool taken = io.WantCaptureKeyboard || io.WantTextInput;
      if (code < std::size(io.KeysDown)) io.KeysDown[code] = taken && event.type == SDL_KEYDOWN;
      int with = event.key.keysym.mod;
      io.KeyCtrl = with & KMOD_CTRL;
      io.KeyShift = with & KMOD_SHIFT;
      io.KeyAlt = with & KMOD_ALT;
      return taken && event.type == SDL_KEYDOWN;
    }
    default:
      return false;
  }
}

bool Windows::TakeButton(int button, bool down, Vec2 place) {
  ImGuiIO& io = ImGui::GetIO();
  io.MousePos = ImVec2(place.x, place.y);
  if (!down) {
    release_[button] = true;
    return std::exchange(owned_[button], false);
  }
  // A press beside the windows is told as well: it closes menus and ends typing.
  io.MouseDown[button] = true;
  release_[button] = false;
  return owned_[button] = IsOverWindow(place);
}

void Windows::Run(const Signal<>& draw) {
  ImGuiIO& io = ImGui::GetIO();
  io.DisplaySize = ImVec2(float(Screen::Width()), float(Screen::Height()));
  io.DeltaTime = std::max(Time::UnscaledDelta(), 1e-4f);
  if (!canPaint_ && Graphics::Instance().HasContext()) canPaint_ = ImGui_ImplOpenGL3_Init("#version 330");
  if (canPaint_) ImGui_ImplOpenGL3_NewFrame();

  ImGui::NewFrame();
  draw.CallGuarded();
  ImGui::ErrorCheckEndFrameRecover(nullptr);  // what a handler that threw has left open
  ImGui::Render();
  painted_ = false;
  if (std::exchange(typing_, io.WantTextInput) != typing_) typing_ ? SDL_StartTextInput() : SDL_StopTextInput();
  for (int i = 0; i < kButtons; ++i) {
    if (std::exchange(release_[i], false)) io.MouseDown[i] = false;
  }
}

void Windows::Paint() {
  if (canPaint_ && !std::exchange(painted_, true)) ImGui_ImplOpenGL3_RenderDrawData(ImGui::GetDrawData());
}

void Windows::LetGo() {
  std::ranges::fill(ImGui::GetIO().MouseDown, false);
  std::ranges::fill(owned_, false);
}

struct Handlers {
  Signal<> draw;
};

}  // namespace

Signal<>& DevGui::OnDraw() { return Services::Get<Handlers>().draw; }

bool DevGui::Take(const SDL_Event& event) { return OnDraw().Count() > 0 && Services::Get<Windows>().Take(event); }

void DevGuiSystem::Run() {
  if (DevGui::OnDraw().Count() > 0) {
    Services::Get<Windows>().Run(DevGui::OnDraw());
  } else if (Services::Has<Windows>()) {
    Services::Get<Windows>().LetGo();
  }
}

void DevGuiSystem::Paint() {
  if (Services::Has<Windows>()) Services::Get<Windows>().Paint();
}

}  // namespace engine
