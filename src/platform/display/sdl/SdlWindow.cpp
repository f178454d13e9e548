/*
 * Opens an SDL window with an OpenGL ES 3 context and lets the main loop call it to read input,
 * start a frame, draw and end the frame. SDL events become touches, keys and texts for two stages:
 * the native one, and an optional GPU stage that is drawn below it. Touches are passed on at once
 * but delivered once per frame, followed by the queued keys and texts. Positions arrive in window
 * units and are converted to pixels on the way. Drawing is skipped while nothing has changed and
 * no frame was asked for.
 */
#include "platform/display/sdl/SdlWindow.h"

#include "platform/application/Application.h"
#include "platform/display/Statistics.h"
#include "platform/display/gles/GlesGpu.h"
#include "platform/display/sdl/Keys.h"
#include "platform/loop/Loop.h"

#include <GLES3/gl3.h>
#include <SDL.h>

static Error sdlError(const char* what) { return Error(Text(what) + ": " + SDL_GetError()); }

// Needs the video subsystem to be running, as SDL otherwise returns a null name, from which no
// string_view can be made.
static bool hasScreen() { return std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen"; }

// The part of the screen that the inside of a window can fill.
static bool readFreeArea(int screen, SDL_Rect& area)
{
    if (!hasScreen() || SDL_GetDisplayUsableBounds(screen, &area) != 0)
        return false;
    // The usable bounds leave out the system's own bars, but not the title bar of this window. An
    // area of 1920 by 1040 at y = 0 becomes 1920 by 1000 at y = 40.
    constexpr int kTitleBar = 40;
    area.y += kTitleBar;
    area.h -= kTitleBar;
    return true;
}

// Makes the size smaller if it doesn't fit the area, but keeps its shape.
static std::pair<int, int> fitted(std::pair<int, int> size, const SDL_Rect& area)
{
    // The 1 keeps a small window from being enlarged. For 800 by 1600 in an area of 1920 by 1000,
    // the smallest factor is 0.625, which gives 500 by 1000.
    double scale = std::min({1., double(area.w) / size.first, double(area.h) / size.second});
    return {toInt32(size.first * scale), toInt32(size.second * scale)};
}

static SDL_Window* openWindow(const Text& title, int width, int height, int samples)
{
    // SDL reads these attributes when it creates the window and the context, so they have to be
    // set before.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 1);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
    return SDL_CreateWindow(title.orEmpty().data(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
        SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
}

SdlWindow::SdlWindow(Text title, int width, int height, int samples)
{
    // Keeps SDL from asking an X11 window manager to switch off its compositor for this window.
    // The hint must be set before the window is created.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        throw sdlError("no screen is available");
    // A window that is higher than the screen would hide the buttons at its bottom.
    if (SDL_Rect area{}; readFreeArea(0, area) && height > area.y + area.h) {
        // There may be enough space for the whole size when the window is turned.
        _turnedFrom = {height, width};
        // _turnedTo lets setAspectRatio() recognise the reduced size later. A window of 800 by
        // 1600 that was opened as 500 by 1000 can then turn to 1600 by 800 instead of 1000 by 500.
        std::tie(width, height) = _turnedTo = fitted({width, height}, area);
    }
    // The second round does without multisampling, in case the system can't provide the wanted
    // samples. _samples keeps the number that worked, because renewWindow() needs it again.
    for (int possible : {samples, 0}) {
        _window = openWindow(title, width, height, possible);
        _context = _window ? SDL_GL_CreateContext(_window) : nullptr;
        _samples = possible;
        if (_context)
            break;
        // The attributes also apply to the window itself, so the next try needs a new one.
        if (_window)
            SDL_DestroyWindow(_window);
    }
    if (!_context)
        throw sdlError("this screen doesn't support OpenGL ES 3");
    SDL_GL_SetSwapInterval(1);
    Gpu::install(make<GlesGpu>());
    _hand = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_HAND);
    _arrow = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_ARROW);
    takeSize();

    Loop& loop = Loop::the();
    // These callbacks refer to this object, so close() has to remove the same four.
    loop.add(Loop::Events, {this, &SdlWindow::readInput});
    loop.add(Loop::Frame, {this, &SdlWindow::enterFrame});
    loop.add(Loop::Drawing, {this, &SdlWindow::draw});
    loop.add(Loop::FrameEnd, {this, &SdlWindow::endFrame});
}

SdlWindow::~SdlWindow()
{
    // close() may have been called before, and running it twice would free the cursors and the
    // window twice.
    if (_isOpen)
        close();
}

void SdlWindow::close()
{
    // The order matters: first the loop lets go of this object, then the Gpu goes while its
    // context still exists, then the context before its window, and the video subsystem last.
    _isOpen = false;
    Loop& loop = Loop::the();
    loop.remove(Loop::Events, {this, &SdlWindow::readInput});
    loop.remove(Loop::Frame, {this, &SdlWindow::enterFrame});
    loop.remove(Loop::Drawing, {this, &SdlWindow::draw});
    loop.remove(Loop::FrameEnd, {this, &SdlWindow::endFrame});
    Gpu::install(nullptr);
    SDL_FreeCursor(_hand);
    SDL_FreeCursor(_arrow);
    SDL_GL_DeleteContext(_context);
    SDL_DestroyWindow(_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool SdlWindow::isSeen() const { return hasScreen(); }

void SdlWindow::showMessage(const Text& title, const Text& message)
{
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.chars(), message.chars(), nullptr);
}

void SdlWindow::renewContext()
{
    // Asked for before anything can fail. If no context can be created, draw() still sees the
    // request, finds _context null and tries again.
    Painter::askForFrame();
    SDL_GL_DeleteContext(std::exchange(_context, nullptr));
    _context = SDL_GL_CreateContext(_window);
    if (!_context)
        throw sdlError("the GPU is lost");
    Gpu::install(make<GlesGpu>());
}

void SdlWindow::renewWindow()
{
    // The context goes before its window. It is null afterwards, which SDL_GL_DeleteContext()
    // ignores when renewContext() calls it again.
    SDL_GL_DeleteContext(std::exchange(_context, nullptr));
    SDL_DestroyWindow(_window);
    _window = openWindow("", _width, _height, _samples);
    if (!_window)
        throw sdlError("the window is lost");
    renewContext();
}

void SdlWindow::startGpu(Function<Ref<DisplayObject>()> makeRoot, Function<void(Ref<DisplayObject>)> rootCreated)
{
    if (_stage)
        throw Error("the GPU stage has already been started");
    // The stage is stored and has its size before makeRoot() runs, so that the root can already
    // use both. takeSize() later adjusts only the native stage, not this one.
    _stage = make<Stage>();
    _stage->setStageWidth(_width);
    _stage->setStageHeight(_height);
    _stage->setViewPort({0, 0, double(_width), double(_height)});
    auto root = makeRoot();
    _stage->addChild(root);
    // Handed to the loop, so that rootCreated isn't called from within startGpu(). The lambda
    // holds a reference that keeps the root alive until then.
    Loop::the().later({this, [rootCreated, root] { rootCreated(root); }});
}

void SdlWindow::setRendering(bool rendering)
{
    _rendering = rendering;
    // While rendering is off, draw() does nothing, so a frame has to be drawn afterwards even if
    // the stages are unchanged.
    Painter::askForFrame();
}

void SdlWindow::takeSize()
{
    int width = 0, height = 0;
    // This is the size in pixels, which on a high-density screen is larger than the window's size
    // in its own units.
    SDL_GL_GetDrawableSize(_window, &width, &height);
    if (width == _width && height == _height)
        return;
    // In the constructor's call _width is still 0, so the window that was just opened isn't
    // created again. The new size is stored before renewWindow(), which uses it.
    bool wasOpen = _width > 0;
    _width = width;
    _height = height;
    // Without a screen, the drawing surface keeps its first size, so the window has to be created again.
    if (wasOpen && !hasScreen())
        renewWindow();
    _native->setStageWidth(width);
    _native->setStageHeight(height);
    Painter::forgetFrames();
    // Dispatched last, so that listeners already find the new size.
    _native->dispatchEventWith("resize");
}

void SdlWindow::setDisplayState(Text state)
{
    if (state != "normal" && state != "fullScreen" && state != "fullScreenInteractive")
        throw Error("unknown display state: " + state);
    if (state == _displayState)
        return;
    // Without a screen there is nothing to fill.
    bool wasFull = _displayState != "normal", isFull = state != "normal";
    // Changing between the two full screen states leaves the window alone, but still stores the
    // state and dispatches the event. If SDL fails, the old state is kept.
    if (wasFull != isFull && hasScreen()
        && SDL_SetWindowFullscreen(_window, isFull ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0)
        throw sdlError("the window can't change to or from full screen");
    _displayState = state;
    _native->dispatchEventWith("fullScreen");
}

void SdlWindow::maximize() { SDL_MaximizeWindow(_window); }

void SdlWindow::setAspectRatio(Text shape)
{
    SDL_Rect now{}, area{};
    SDL_GetWindowSize(_window, &now.w, &now.h);
    // Any text other than "portrait" counts as landscape, and so does a square window. At 1280 by
    // 720, "landscape" therefore changes nothing.
    if ((shape == "portrait") == (now.h > now.w))
        return;
    // If the window still has the size that the last turn gave it, it returns to the size before
    // that, so that repeated turns don't shrink it further. If it was resized in between, its
    // sides are swapped.
    std::pair before{now.w, now.h}, turned = before == _turnedTo ? _turnedFrom : std::pair{now.h, now.w};
    bool canLeave = readFreeArea(SDL_GetWindowDisplayIndex(_window), area);
    if (canLeave)
        turned = fitted(turned, area);
    _turnedFrom = before;
    _turnedTo = turned;
    SDL_SetWindowSize(_window, turned.first, turned.second);
    if (!canLeave)
        return;
    SDL_GetWindowPosition(_window, &now.x, &now.y);
    // Keeps the centre in place: a window at x = 600 that grows from 500 to 1600 wide moves to 600
    // + (500 - 1600) / 2 = 50.
    int x = now.x + (now.w - turned.first) / 2, y = now.y + (now.h - turned.second) / 2;
    // std::clamp needs a lower bound that isn't above the upper one. This holds because fitted()
    // has made the size no larger than the area.
    SDL_SetWindowPosition(_window, std::clamp(x, area.x, area.x + area.w - turned.first),
        std::clamp(y, area.y, area.y + area.h - turned.second));
}

// An object that was removed from its stage no longer counts as focused, and the native stage
// takes its place.
Ref<DisplayObject> SdlWindow::focus() const { return _focus && _focus->stage() ? _focus : Ref<DisplayObject>(_native); }

void SdlWindow::setFocus(Ref<DisplayObject> object)
{
    auto before = focus();
    _focus = object ? object : _native;
    if (before == _focus)
        return;
    // _focus has already changed here, so a listener that calls focus() gets the new object. If
    // the focus falls back to the native stage because of a null object, no "focusIn" follows.
    before->dispatchEventWith("focusOut");
    if (object)
        object->dispatchEventWith("focusIn");
}

void SdlWindow::showKeyboard(Text kind, Rectangle field)
{
    // Only an empty kind makes a difference here; any other text starts the input in the same way.
    if (kind.isEmpty()) {
        SDL_StopTextInput();
        return;
    }
    // SDL expects the window's own units, which are larger than pixels on a high-density screen.
    double density = this->density();
    SDL_Rect place{toInt32(field.x / density), toInt32(field.y / density), toInt32(field.width / density),
        toInt32(field.height / density)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

double SdlWindow::density() const
{
    int width = 0;
    SDL_GetWindowSize(_window, &width, nullptr);
    // A width of 2560 pixels over 1280 units gives 2. The fallback avoids a division by zero if
    // the window has no width.
    return width > 0 ? double(_width) / width : 1;
}

Ref<DisplayObject> SdlWindow::showStatistics(Text horizontal, Text vertical, double scale)
{
    // Must come before the assignment, or the old statistics would stay on the native stage with
    // nothing here to remove them.
    hideStatistics();
    _statistics = make<Statistics>(std::move(horizontal), std::move(vertical), scale);
    _native->addChild(_statistics);
    return _statistics;
}

void SdlWindow::toggleStatistics()
{
    if (showsStatistics())
        hideStatistics();
    else if (_statistics)
        _native->addChild(_statistics);
    else
        showStatistics("left", "top", 1);
}

void SdlWindow::hideStatistics()
{
    // The object itself is kept, so that toggleStatistics() can show it again with the same
    // settings.
    if (_statistics)
        _statistics->removeFromParent();
}

// There is no Gpu after close(), for example, and -1 then stands for an unknown amount.
double SdlWindow::gpuMemory() const { return Gpu::isThere() ? Gpu::the().memory() : -1; }

// Tells the application about the event, and returns whether it prevented the default reaction.
static bool isPreventedByApplication(const Ref<Event>& event)
{
    if (Application::isThere())
        Application::the().events()->dispatchEvent(event);
    return event->isDefaultPrevented();
}

static void leave()
{
    if (Application::isThere())
        Application::the().exit();
    else
        Loop::the().quit();
}

void SdlWindow::readInput()
{
    SDL_Event event;
    // Each event gets its own turn(), so that an error in one doesn't stop the others from being
    // handled.
    while (SDL_PollEvent(&event))
        turn([&] { handle(event); });

    // Deliver input only once per frame, however often the loop looks for events.
    if (std::exchange(_inputFrame, Loop::the().frameNumber()) == Loop::the().frameNumber())
        return;
    // Touches go before keys and texts, because a touch can move the focus that decides who
    // receives those.
    _native->deliverInput();
    if (_stage)
        _stage->deliverInput();
    // The list is taken out first, so events that are queued meanwhile wait for the next delivery.
    // The focus is asked for each time, as a listener may have just moved it.
    for (auto& typed : std::exchange(_typed, {}))
        turn([&] { focus()->dispatchEvent(typed); });

    bool showsHand = _native->showsHand() || (_stage && _stage->showsHand());
    if (std::exchange(_showsHand, showsHand) != showsHand)
        SDL_SetCursor(showsHand ? _hand : _arrow);
}

void SdlWindow::handle(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_MOUSEMOTION:
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: handleMouse(event); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: handleFinger(event); break;
    case SDL_KEYDOWN:
    case SDL_KEYUP: handleKey(event); break;
    case SDL_TEXTINPUT: _typed.push_back(make<TextInputEvent>(event.text.text)); break;
    case SDL_WINDOWEVENT: handleWindow(event); break;
    case SDL_RENDER_DEVICE_RESET: renewContext(); break;
    // The system may not report the end of a touch once the program is in the background.
    case SDL_APP_WILLENTERBACKGROUND: cancelTouches(); break;
    case SDL_QUIT:
        if (!isPreventedByApplication(make<Event>("closing")))
            leave();
        break;
    }
}

void SdlWindow::handleWindow(const SDL_Event& event)
{
    switch (event.window.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: takeSize(); break;
    // The window's content may be lost although neither stage has changed, so draw() must not skip
    // the next frame.
    case SDL_WINDOWEVENT_EXPOSED: Painter::askForFrame(); break;
    // This position is outside the window, so that nothing stays under the mouse.
    case SDL_WINDOWEVENT_LEAVE: reportTouch(Stage::MOUSE, TouchPhase::Hover, {-1, -1}); break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: isPreventedByApplication(make<Event>("activate")); break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        cancelTouches();
        isPreventedByApplication(make<Event>("deactivate"));
        break;
    }
}

void SdlWindow::handleMouse(const SDL_Event& event)
{
    // SDL also reports the first finger as a mouse.
    bool isFinger = event.motion.which == SDL_TOUCH_MOUSEID;
    // With multitouch, handleFinger() reports this finger, and it would count twice. Otherwise
    // handleFinger() ignores it, and it arrives only here, as touch 1.
    if (isFinger && _multitouch)
        return;
    int id = isFinger ? 1 : Stage::MOUSE;
    if (event.type == SDL_MOUSEMOTION) {
        bool isDown = event.motion.state & SDL_BUTTON_LMASK;
        // A finger can't hover, so its motion counts only while it is down.
        if (isDown || !isFinger)
            reportTouch(
                id, isDown ? TouchPhase::Moved : TouchPhase::Hover, {double(event.motion.x), double(event.motion.y)});
    } else if (event.button.button == SDL_BUTTON_LEFT) {
        bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
        // Capture the mouse to notice when it is released outside of the window.
        SDL_CaptureMouse(isDown ? SDL_TRUE : SDL_FALSE);
        reportTouch(
            id, isDown ? TouchPhase::Began : TouchPhase::Ended, {double(event.button.x), double(event.button.y)});
    }
}

void SdlWindow::handleFinger(const SDL_Event& event)
{
    if (!_multitouch)
        return;
    auto place = std::find(_fingers.begin(), _fingers.end(), event.tfinger.fingerId);
    if (place == _fingers.end()) {
        // This finger went down unnoticed, for example before multitouch was switched on, so its
        // touch never began.
        if (event.type != SDL_FINGERDOWN)
            return;
        // A free place is used again before the list grows. If fingers 1 and 2 are down and the
        // first is lifted, the next one becomes 1 while the other stays 2.
        place = std::find(_fingers.begin(), _fingers.end(), kNoFinger);
        if (place == _fingers.end())
            place = _fingers.insert(place, kNoFinger);
        *place = event.tfinger.fingerId;
    }
    int id = int(place - _fingers.begin()) + 1;
    double density = this->density();
    // SDL gives fingers a position from 0 to 1, while reportTouch() expects window units. With
    // 2560 pixels and a density of 2, 0.5 becomes 640.
    Point position{double(event.tfinger.x) * _width / density, double(event.tfinger.y) * _height / density};
    reportTouch(id,
        event.type == SDL_FINGERDOWN     ? TouchPhase::Began
            : event.type == SDL_FINGERUP ? TouchPhase::Ended
                                         : TouchPhase::Moved,
        position);
    if (event.type == SDL_FINGERUP)
        *place = kNoFinger;
}

void SdlWindow::reportTouch(int id, Ref<TouchPhase> phase, Point position)
{
    double density = this->density();
    Point pixel{position.x * density, position.y * density};
    // A touch outside the focused object takes the focus away from it. A touch on something inside
    // a focused container doesn't.
    if (phase == TouchPhase::Began && _focus && _focus != _native) {
        auto target = _native->hitTest(pixel);
        auto field = as<Container>(_focus);
        if (target != _focus && !(field && field->contains(target)))
            setFocus(nullptr);
    }
    _native->reportTouch(id, phase, pixel);
    // A touch on the statistics isn't delivered to the objects below them.
    if (phase == TouchPhase::Began && showsStatistics() && _statistics->contains(_native->hitTest(pixel)))
        _touchOnStatistics = id;
    // The GPU stage misses the whole touch, even if it moves off the statistics, until its end
    // clears the id.
    if (_touchOnStatistics == id) {
        if (phase == TouchPhase::Ended)
            _touchOnStatistics.reset();
        return;
    }
    if (!_stage)
        return;
    Rectangle view = _stage->viewPort();
    // Converts pixels to the stage's own units. With a view port at x = 100 that is 800 wide and a
    // stage width of 400, 500 becomes (500 - 100) * 400 / 800 = 200. An empty view port would mean
    // a division by zero.
    if (!view.isEmpty())
        pixel = {(pixel.x - view.x) * _stage->stageWidth() / view.width,
            (pixel.y - view.y) * _stage->stageHeight() / view.height};
    _stage->reportTouch(id, phase, pixel);
}

void SdlWindow::cancelTouches()
{
    // The end of that touch may never arrive, and a later touch with the same id would be kept
    // from the GPU stage.
    _touchOnStatistics.reset();
    _native->cancelTouches();
    if (_stage)
        _stage->cancelTouches();
}

void SdlWindow::handleKey(const SDL_Event& event)
{
    int code = keyCodeOf(event.key.keysym);
    if (!code)
        return;
    bool isDown = event.type == SDL_KEYDOWN;
    int held = event.key.keysym.mod;
    bool ctrl = held & KMOD_CTRL, alt = held & KMOD_ALT, shift = held & KMOD_SHIFT;
    auto typed = make<KeyEvent>(isDown ? "keyDown" : "keyUp", code, ctrl, alt, shift);
    _typed.push_back(typed);
    if (_stage)
        _stage->reportKey(isDown, code, ctrl, alt, shift);
    // The application gets an event of its own, apart from the queued one, and only for presses.
    // Preventing it matters just for the Back key, which otherwise leaves the program.
    if (isDown && !isPreventedByApplication(make<KeyEvent>("keyDown", code, ctrl, alt, shift))
        && code == KeyEvent::Back)
        leave();
}

void SdlWindow::enterFrame()
{
    if (!_rendering)
        return;
    _native->enterFrame();
    if (_stage)
        _stage->enterFrame();
}

void SdlWindow::endFrame()
{
    if (_rendering)
        _native->dispatchEventWith("exitFrame");
}

void SdlWindow::draw()
{
    // A request for a frame counts even if both stages are unchanged, for example after the window
    // was uncovered.
    bool isSame = Painter::asked() == _askedBefore && !Painter::hasChanged(*_native)
        && (!_stage || !Painter::hasChanged(*_stage));
    if (!_rendering || isSame || SDL_GetWindowFlags(_window) & SDL_WINDOW_MINIMIZED)
        return;
    // The phone may not have been ready yet when the context was lost.
    if (!_context)
        renewContext();
    // Store this first, as drawing may itself ask for another frame.
    _askedBefore = Painter::asked();
    paint();
    SDL_GL_SwapWindow(_window);
    // Without a screen nothing slows the driver down, and it would queue hundreds of megabytes of drawing commands.
    if (!hasScreen())
        glFinish();
    ++_framesDrawn;
}

void SdlWindow::paint()
{
    // The GPU stage lies at the bottom, so its colour fills the background if it exists. The
    // native stage is drawn last and covers it.
    _painter.beginFrame(_width, _height, _stage ? _stage->color() : _native->color());
    if (_stage)
        _painter.drawStage(*_stage);
    _painter.drawStage(*_native);
    Gpu::the().draw(_painter.frame(), _width, _height);
}

Ref<Bitmap> SdlWindow::picture()
{
    // Draws again because the content of the back buffer is undefined after a swap. The result is
    // read without being shown, and doesn't count as a drawn frame.
    paint();
    return static_cast<GlesGpu&>(Gpu::the()).read(_width, _height);
}
