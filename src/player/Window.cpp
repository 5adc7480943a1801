#include "player/Window.h"

#include <SDL.h>
#include <SDL_opengl.h>
#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <string_view>
#include <vector>

#include "base/Errors.h"
#include "base/Utf.h"
#include "engine/audio/Audio.h"
#include "engine/core/Camera.h"
#include "engine/core/Engine.h"
#include "engine/core/Screen.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Surroundings.h"
#include "engine/graphics/Texture.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "engine/ui/controls/TextInput.h"

namespace tansy {

namespace {

constexpr int MouseFinger = 0;
constexpr int MirroredFinger = 1;
constexpr int FirstTouchFinger = 2;
constexpr int MostTouchFingers = 8;
/// The largest width in pixels at which the game is painted. In a larger window, the picture is stretched:
/// finer details would hardly be visible, and every pixel takes time to paint.
constexpr int MostColumns = 1440;

/// Milliseconds without input and without a large change of the picture after which the window counts as calm
/// (see `Window::IsCalm`).
constexpr uint64_t UntilCalm = 3000;
/// A frame that changes more than this fraction of the picture counts as a large change.
constexpr float MostCalmChange = 0.5f;

/// Milliseconds for which typed text is ignored after the player has composed text with an input method,
/// since the input method may send this text a second time.
constexpr uint64_t LateTyping = 200;
/// The most UTF-16 units that can be pasted. Far longer texts would block the game for a while.
constexpr size_t LongestPaste = 2000;

/// Returns false if the renderer uses OpenGL on a machine without a graphics chip, where a slow program
/// emulates the chip. Otherwise returns true.
bool HasChip() {
  if (!SDL_GL_GetCurrentContext()) return true;
  const auto getText = reinterpret_cast<const char* (*)(unsigned)>(SDL_GL_GetProcAddress("glGetString"));
  const char* const text = getText ? getText(GL_RENDERER) : nullptr;
  const std::string_view name = text ? text : "";
  return name.find("llvmpipe") == name.npos && name.find("softpipe") == name.npos;
}

/// Creates the renderer. On a machine without a graphics chip, uses SDL's software renderer, which is several
/// times faster there.
SDL_Renderer* MakeRenderer(SDL_Window* window) {
  SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_PRESENTVSYNC);
  if (renderer && HasChip()) return renderer;
  if (renderer) SDL_DestroyRenderer(renderer);
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE);
  // On Wayland, the software renderer can't draw to a window.
  return renderer ? renderer : SDL_CreateRenderer(window, -1, SDL_RENDERER_PRESENTVSYNC);
}

/// Sets the icon that the desktop shows for the window.
void ShowIcon(SDL_Window* window) {
  const std::shared_ptr<Texture> icon = Texture::Load(Engine::Options().contentFolder + "/shipped/icon.png");
  if (!icon) return;
  SDL_Surface* const surface =
      SDL_CreateRGBSurfaceWithFormat(0, icon->Width(), icon->Height(), 32, SDL_PIXELFORMAT_RGBA32);
  if (!surface) return;
  for (int y = 0; y < icon->Height(); ++y)
    std::copy_n(icon->Row(icon->Height() - 1 - y), icon->Width(),
                reinterpret_cast<Pixel*>(static_cast<char*>(surface->pixels) + y * surface->pitch));
  SDL_SetWindowIcon(window, surface);
  SDL_FreeSurface(surface);
}

/// Makes the game save and quit when the desktop session ends, for example when the user logs out. The
/// connection to the X server is then lost, and the X11 library calls the handler that is set here. When the
/// handler returns, the library ends the program.
void QuitWithDesktop() {
  using Handler = int (*)(void* display);
  if (std::string_view(SDL_GetCurrentVideoDriver()) != "x11") return;
  void* const library = SDL_LoadObject("libX11.so.6");
  void* const setHandler = library ? SDL_LoadFunction(library, "XSetIOErrorHandler") : nullptr;
  if (!setHandler) return;
  reinterpret_cast<Handler (*)(Handler)>(setHandler)([](void*) {
    Engine::Quit();
    return 0;
  });
}

}  // namespace

struct Window::Work {
  SDL_Window* window = nullptr;
  SDL_Renderer* renderer = nullptr;
  /// The picture that the engine painted.
  SDL_Texture* texture = nullptr;
  /// The background around the game's picture: the colours of the picture's edges, blurred and darkened.
  /// nullptr if the picture fills the window.
  SDL_Texture* beside = nullptr;
  SDL_PixelFormatEnum pictureFormat = SDL_PIXELFORMAT_ARGB8888;
  /// Whether the renderer keeps the pixels of the last frame, so that only changed parts have to be drawn.
  /// SDL's software renderer does, until the window changes its size.
  bool keepsPixels = false;
  std::optional<Surroundings> surroundings;
  /// The area of the window that the game's picture fills, in pixels.
  SDL_Rect view{0, 0, 0, 0};
  float pixelsPerPoint = 1;
  bool mirrored = false;
  /// When the last input or large change of the picture occurred, in SDL's milliseconds.
  uint64_t stirred = 0;

  /// The text input that receives the text from the input method.
  Ref<TextInput> input;
  /// The area of `input` that was last reported to the input method, in SDL's window coordinates.
  SDL_Rect inputArea{0, 0, 0, 0};
  /// Typed text is ignored until this time, in SDL's milliseconds (see `DropComposition`).
  uint64_t typingFrom = 0;

  void Fit() {
    int width = 0, height = 0, points = 1;
    SDL_GetRendererOutputSize(renderer, &width, &height);
    SDL_GetWindowSize(window, &points, nullptr);
    pixelsPerPoint = static_cast<float>(width) / static_cast<float>(std::max(points, 1));
    const Screen::Size seen = Screen::Fit(width, height);
    view = {(width - seen.width) / 2, (height - seen.height) / 2, seen.width, seen.height};
    const int columns = std::min(view.w, MostColumns);
    Screen::SetSize(columns, view.h * columns / view.w);
    // Without a texture, the next frame is drawn completely.
    Forget(texture);
    Forget(beside);
    surroundings.reset();
    if (seen != Screen::Size{width, height})
      surroundings.emplace(width, height, PixelArea{view.x, view.y, view.x + view.w, view.y + view.h});
  }
  static void Forget(SDL_Texture*& texture) {
    if (texture) SDL_DestroyTexture(std::exchange(texture, nullptr));
  }
  /// Creates the texture if it doesn't have this size yet. Returns true if a new, still empty texture was
  /// created.
  bool Make(SDL_Texture*& texture, SDL_PixelFormatEnum format, int width, int height) const {
    Screen::Size before{0, 0};
    if (texture) SDL_QueryTexture(texture, nullptr, nullptr, &before.width, &before.height);
    if (before == Screen::Size{width, height}) return false;
    Forget(texture);
    texture = SDL_CreateTexture(renderer, format, SDL_TEXTUREACCESS_STREAMING, width, height);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_NONE);
    return true;
  }

  /// Converts a mouse position to pixels of the game's picture. The y axis of the result points up.
  Vec2 ToView(int x, int y) const {
    const Vec2 seen(static_cast<float>(x) * pixelsPerPoint - static_cast<float>(view.x),
                    static_cast<float>(view.y + view.h) - static_cast<float>(y) * pixelsPerPoint);
    return seen * (static_cast<float>(Screen::Height()) / static_cast<float>(view.h));
  }
  /// Converts an area of the game's picture, given by its lower-left and upper-right corner, to SDL's window
  /// coordinates. They start at the top left and are in points, which can be larger than pixels.
  SDL_Rect ToWindow(Vec2 low, Vec2 high) const {
    const float points = static_cast<float>(view.h) / static_cast<float>(Screen::Height()) / pixelsPerPoint;
    const auto toPoints = [points](float pixels) { return static_cast<int>(std::lround(pixels * points)); };
    const Vec2 corner(low.x, static_cast<float>(Screen::Height()) - high.y);
    return {static_cast<int>(static_cast<float>(view.x) / pixelsPerPoint) + toPoints(corner.x),
            static_cast<int>(static_cast<float>(view.y) / pixelsPerPoint) + toPoints(corner.y),
            toPoints(high.x - low.x), toPoints(high.y - low.y)};
  }
  static Vec2 Mirror(Vec2 point) { return Vec2(Screen::Width(), Screen::Height()) - point; }
  Vec2 ToView(const SDL_TouchFingerEvent& touch) const {
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    return ToView(static_cast<int>(touch.x * static_cast<float>(width)),
                  static_cast<int>(touch.y * static_cast<float>(height)));
  }
  static int Finger(const SDL_TouchFingerEvent& touch) {
    return FirstTouchFinger + static_cast<int>(touch.fingerId % MostTouchFingers);
  }

  /// Copies the changed parts of the painted picture to `texture`, and returns them.
  std::vector<SDL_Rect> TakePicture();
  void TakeSurroundings();
  void Handle(const SDL_Event& event);
  void KeyDown(const SDL_Keysym& pressed, bool isRepeat);

  void Paste();
  /// Adds the text that the player is still composing with an input method, such as Japanese text, to the
  /// text input. Called before a tap or Enter is handled, so that the tap or Enter applies to the whole text.
  void EndComposition();
  void DropComposition();
  /// Tells the input method where the focused text input lies, so that it shows its suggestions there. If no
  /// text input has the focus, switches the input method off, and keys only go to the game.
  void FollowTextInput();
};

Window::Window() : work_(std::make_unique<Work>()) {
  // SDL would otherwise report each touch as a mouse event, too, and each mouse event as a touch.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  // Lets the desktop blank the screen and keep its visual effects. SDL would prevent both by default.
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  // Makes SDL deliver the text of a composition in one piece, even if it is longer than 31 bytes.
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
    throw UsageError(std::string("No window can be opened: ") + SDL_GetError());
  // On a machine without a screen, SDL opens an invisible window. Report an error, so that the game doesn't
  // run unseen.
  if (std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen")
    throw UsageError("There is no screen to open a window on. A run without one needs --headless.");
  QuitWithDesktop();
  SDL_DisplayMode screen{};
  // The window's width is 9/16 of its height. The height is a multiple of 16, so that the width is a whole
  // number and the game's picture fills the window exactly.
  const int height = SDL_GetDesktopDisplayMode(0, &screen) == 0 ? screen.h * 85 / 100 / 16 * 16 : 960;
  work_->window = SDL_CreateWindow("Tansy Brae", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                   height * 9 / 16, height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!work_->window) throw UsageError(std::string("No window can be opened: ") + SDL_GetError());
  ShowIcon(work_->window);
  work_->renderer = MakeRenderer(work_->window);
  if (!work_->renderer) throw UsageError(std::string("The window can't be drawn to: ") + SDL_GetError());
  // The software renderer is fastest if the texture has the format of the window, because it then copies the
  // pixels without converting them.
  SDL_RendererInfo renderer;
  if (SDL_GetRendererInfo(work_->renderer, &renderer) == 0 && renderer.flags & SDL_RENDERER_SOFTWARE) {
    work_->pictureFormat = SDL_PIXELFORMAT_RGB888;
    work_->keepsPixels = true;
  }
  work_->Fit();
}

Window::~Window() {
  Work::Forget(work_->texture);
  Work::Forget(work_->beside);
  if (work_->renderer) SDL_DestroyRenderer(work_->renderer);
  if (work_->window) SDL_DestroyWindow(work_->window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::HandleEvents() {
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    if (event.type == SDL_QUIT) return false;
    work_->Handle(event);
  }
  work_->FollowTextInput();
  return true;
}

void Window::WaitForEvents(double seconds) {
  const long milliseconds = std::lround(seconds * 1000);
  if (milliseconds > 0) SDL_WaitEventTimeout(nullptr, static_cast<int>(milliseconds));
}
bool Window::IsCalm() const { return SDL_GetTicks64() - work_->stirred > UntilCalm; }

void Window::Work::Handle(const SDL_Event& event) {
  stirred = SDL_GetTicks64();
  switch (event.type) {
    case SDL_WINDOWEVENT:
      switch (event.window.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
          Fit();
          break;
        case SDL_WINDOWEVENT_MINIMIZED:
          Engine::Pause();
          break;
        case SDL_WINDOWEVENT_RESTORED:
          Engine::Resume();
          break;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
          // Some graphics drivers lose all textures while the computer sleeps.
          Forget(texture);
          Engine::SetFocused(true);
          break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
          EndComposition();
          // While another window has the focus, the game may not learn that the mouse button or a finger is
          // released. So all touches are cancelled.
          for (int finger = 0; finger < FirstTouchFinger + MostTouchFingers; ++finger) Input::Cancel(finger);
          mirrored = false;
          Engine::SetFocused(false);
          break;
        default:
          break;
      }
      break;
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button != SDL_BUTTON_LEFT) break;
      EndComposition();
      Input::Press(MouseFinger, ToView(event.button.x, event.button.y));
      mirrored = SDL_GetModState() & KMOD_CTRL;
      if (mirrored) Input::Press(MirroredFinger, Mirror(ToView(event.button.x, event.button.y)));
      break;
    case SDL_MOUSEMOTION:
      Input::Move(MouseFinger, ToView(event.motion.x, event.motion.y));
      if (mirrored) Input::Move(MirroredFinger, Mirror(ToView(event.motion.x, event.motion.y)));
      break;
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) break;
      Input::Release(MouseFinger, ToView(event.button.x, event.button.y));
      if (std::exchange(mirrored, false))
        Input::Release(MirroredFinger, Mirror(ToView(event.button.x, event.button.y)));
      break;
    case SDL_MOUSEWHEEL: {
      int x = 0, y = 0;
      SDL_GetMouseState(&x, &y);
      Input::TurnWheel(ToView(x, y), event.wheel.preciseY);
      break;
    }
    case SDL_FINGERDOWN:
      EndComposition();
      Input::Press(Finger(event.tfinger), ToView(event.tfinger));
      break;
    case SDL_FINGERMOTION:
      Input::Move(Finger(event.tfinger), ToView(event.tfinger));
      break;
    case SDL_FINGERUP:
      Input::Release(Finger(event.tfinger), ToView(event.tfinger));
      break;
    case SDL_TEXTINPUT:
      if (SDL_GetTicks64() >= typingFrom) Input::Type(event.text.text);
      break;
    case SDL_TEXTEDITING:
      if (SDL_GetTicks64() >= typingFrom) Input::Compose(event.edit.text);
      break;
    case SDL_TEXTEDITING_EXT:
      if (SDL_GetTicks64() >= typingFrom) Input::Compose(event.editExt.text);
      SDL_free(event.editExt.text);
      break;
    case SDL_KEYDOWN:
      KeyDown(event.key.keysym, event.key.repeat);
      break;
    case SDL_KEYUP:
      Input::ReportKey(SDL_GetKeyName(event.key.keysym.sym), false);
      break;
    case SDL_AUDIODEVICEREMOVED:
      // 0 stands for a device that the game doesn't use.
      if (!event.adevice.iscapture && event.adevice.which != 0) Audio::ChangeDevice();
      break;
    case SDL_RENDER_TARGETS_RESET:
    case SDL_RENDER_DEVICE_RESET:
      Forget(texture);
      Forget(beside);
      break;
    default:
      break;
  }
}

void Window::Work::KeyDown(const SDL_Keysym& pressed, bool isRepeat) {
  const SDL_Keycode key = pressed.sym;
  // Backspace and Enter change the text, but SDL only reports them as keys and not as typed text.
  if (key == SDLK_BACKSPACE) Input::Type("\b");
  if (isRepeat) return;
  if (key == SDLK_RETURN || key == SDLK_KP_ENTER) {
    EndComposition();
    Input::Type("\n");
  }
  if (key == SDLK_v && pressed.mod & KMOD_CTRL) Paste();
  if (key == SDLK_ESCAPE || key == SDLK_AC_BACK)
    Input::PressBack();
  else
    Input::ReportKey(SDL_GetKeyName(key), true);
}

void Window::Work::Paste() {
  if (!TextInput::Focused()) return;
  EndComposition();
  char* const copied = SDL_GetClipboardText();
  std::string line = Utf16Cut(Trim(copied), 0, LongestPaste);
  SDL_free(copied);
  // Replaces line breaks with spaces, because a text input would treat them as Enter.
  std::replace_if(
      line.begin(), line.end(), [](char byte) { return byte >= 0 && byte < ' '; }, ' ');
  Input::Type(line);
}

void Window::Work::EndComposition() {
  if (Input::Composed().empty()) return;
  Input::Type(Input::Composed());
  DropComposition();
}

void Window::Work::DropComposition() {
  Input::Compose("");
  // Most input methods send the composed text once more as typed text, but it must not be added twice. So
  // restart SDL's text input, which makes them send the text now, and ignore typed text until `typingFrom`.
  SDL_StopTextInput();
  SDL_StartTextInput();
  typingFrom = SDL_GetTicks64() + LateTyping;
}

void Window::Work::FollowTextInput() {
  const Ref<TextInput> focused = TextInput::Focused();
  if (input != focused) {
    input = focused;
    if (!Input::Composed().empty()) DropComposition();
  }
  const Ref<Rect> rect = focused ? focused->GetRect() : Ref<Rect>();
  if (!rect) {
    if (SDL_IsTextInputActive() && SDL_GetTicks64() >= typingFrom) SDL_StopTextInput();
    return;
  }
  if (!SDL_IsTextInputActive()) SDL_StartTextInput();
  const std::array<Vec3, 4> corners = rect->WorldCorners();
  const SDL_Rect area = ToWindow(Vec2(Camera::Interface()->WorldToScreen(corners[0])),
                                 Vec2(Camera::Interface()->WorldToScreen(corners[2])));
  if (SDL_RectEquals(&area, &inputArea)) return;
  inputArea = area;
  SDL_SetTextInputRect(&inputArea);
}

std::vector<SDL_Rect> Window::Work::TakePicture() {
  Painter& picture = Interface::FramePainter();
  std::vector<PixelArea> changes = picture.TakeChanges();
  if (Make(texture, pictureFormat, picture.Width(), picture.Height()))
    changes = {{0, 0, picture.Width(), picture.Height()}};
  std::vector<SDL_Rect> parts;
  float changed = 0;
  for (const PixelArea& change : changes) {
    changed += static_cast<float>(change.Width()) * static_cast<float>(change.Height());
    const SDL_Rect& part =
        parts.emplace_back(SDL_Rect{change.left, change.top, change.Width(), change.Height()});
    const uint32_t* const corner =
        picture.Pixels().data() + change.top * static_cast<ptrdiff_t>(picture.Width()) + change.left;
    SDL_UpdateTexture(texture, &part, corner, picture.Width() * 4);
  }
  const float whole = static_cast<float>(picture.Width()) * static_cast<float>(picture.Height());
  if (changed > MostCalmChange * whole) stirred = SDL_GetTicks64();
  return parts;
}

void Window::Work::TakeSurroundings() {
  if (!surroundings) return;
  surroundings->BlendTowards(Interface::FramePainter());
  const std::shared_ptr<Texture> picture = surroundings->ToTexture();
  Make(beside, SDL_PIXELFORMAT_RGBA32, picture->Width(), picture->Height());
  for (int y = 0; y < picture->Height(); ++y) {
    const SDL_Rect row{0, picture->Height() - 1 - y, picture->Width(), 1};
    SDL_UpdateTexture(beside, &row, picture->Row(y), picture->Width() * 4);
  }
}

int Window::RefreshRate() const {
  SDL_RendererInfo renderer;
  if (SDL_GetRendererInfo(work_->renderer, &renderer) != 0 || !(renderer.flags & SDL_RENDERER_PRESENTVSYNC))
    return 0;
  // The window may have been moved to another screen, so the refresh rate is read each time. If the screen
  // doesn't report it, 60 Hz is assumed.
  constexpr int UsualRate = 60;
  SDL_DisplayMode mode{};
  const bool isKnown = SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(work_->window), &mode) == 0;
  return isKnown && mode.refresh_rate > 0 ? mode.refresh_rate : UsualRate;
}

void Window::Show() {
  const std::vector<SDL_Rect> changes = work_->TakePicture();
  work_->TakeSurroundings();
  const Painter& picture = Interface::FramePainter();
  const SDL_Rect& view = work_->view;
  const bool fillsWindow = !work_->beside && view.w == picture.Width() && view.h == picture.Height();
  // The window isn't cleared first, because its whole area is painted: by the background `beside` with the
  // game's picture on top, or by the picture alone.
  if (work_->beside) SDL_RenderCopy(work_->renderer, work_->beside, nullptr, nullptr);
  if (work_->keepsPixels && fillsWindow)
    for (const SDL_Rect& change : changes) SDL_RenderCopy(work_->renderer, work_->texture, &change, &change);
  else
    SDL_RenderCopy(work_->renderer, work_->texture, nullptr, &view);
  SDL_RenderPresent(work_->renderer);
}

}  // namespace tansy
