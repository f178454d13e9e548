#pragma once

#include "platform/display/Painter.h"
#include "platform/display/Window.h"

union SDL_Event;
struct SDL_Window;
struct SDL_Cursor;

// A window on the desktop, or the whole screen of a phone, drawn with OpenGL ES. The program's main loop updates it
// until close() is called. With SDL_VIDEODRIVER=offscreen, it draws without a screen.
class SdlWindow : public Window {
    CLASS()
public:
    // Opens a window. `samples` is the number of samples per pixel: more of them make the edges smoother, if the GPU
    // supports it.
    SdlWindow(Text title = "", int width = 1280, int height = 720, int samples = 4);
    ~SdlWindow() override;
    void close();
    // Shows a message box of the system, and waits until the user has closed it. Does nothing without a screen.
    static void showMessage(const Text& title, const Text& message);
    // False if the system has no screen on which the window could be shown.
    bool isSeen() const;

    Ref<Stage> nativeStage() override { return _native; }
    Ref<Stage> stage() override { return _stage; }
    void startGpu(Function<Ref<DisplayObject>()> makeRoot, Function<void(Ref<DisplayObject>)> rootCreated) override;
    bool rendering() const override { return _rendering; }
    void setRendering(bool rendering) override;
    bool multitouch() const override { return _multitouch; }
    void setMultitouch(bool multitouch) override { _multitouch = multitouch; }
    double width() const override { return _width; }
    double height() const override { return _height; }
    Text displayState() const override { return _displayState; }
    void setDisplayState(Text state) override;
    void maximize() override;
    void setAspectRatio(Text shape) override;
    Ref<DisplayObject> focus() const override;
    void setFocus(Ref<DisplayObject> object) override;
    void showKeyboard(Text kind, Rectangle field) override;
    double gpuMemory() const override;
    Ref<DisplayObject> showStatistics(Text horizontal, Text vertical, double scale) override;
    void hideStatistics() override;
    void toggleStatistics() override;
    bool showsStatistics() const override { return _statistics && _statistics->parent(); }
    Ref<Bitmap> picture() override;

    // Creates the GPU context again, after the system has taken the GPU's memory. All images are then uploaded again.
    void renewContext();
    // How many frames were drawn. Frames without any change aren't drawn.
    PROPERTY int framesDrawn() const { return _framesDrawn; }

protected:
    // Called in each frame. Draws only if something has changed.
    virtual void draw();

private:
    void readInput();
    void handle(const SDL_Event& event);
    void handleWindow(const SDL_Event& event);
    void handleMouse(const SDL_Event& event);
    void handleFinger(const SDL_Event& event);
    void handleKey(const SDL_Event& event);
    // Passes a touch on to the stages. The position is in the window's units.
    void reportTouch(int id, Ref<TouchPhase> phase, Point position);
    void cancelTouches();
    // The number of pixels per unit of the window.
    double density() const;
    void takeSize();
    void renewWindow();
    void enterFrame();
    void endFrame();
    void paint();

    SDL_Window* _window = nullptr;
    void* _context = nullptr;
    int _samples = 0;
    SDL_Cursor* _hand = nullptr;
    SDL_Cursor* _arrow = nullptr;
    bool _showsHand = false;

    Ref<Stage> _native = make<Stage>();
    Ref<Stage> _stage;
    Ref<DisplayObject> _focus;
    Ref<Container> _statistics;
    std::optional<int> _touchOnStatistics;
    // Key presses and typed texts that are still to be dispatched to the object with the focus. This happens after the
    // touches.
    std::vector<Ref<Event>> _typed;
    // The system's ids of the fingers on the screen, or kNoFinger. A finger's number in the program is its index here
    // plus 1.
    static constexpr int64_t kNoFinger = INT64_MIN;
    std::vector<int64_t> _fingers;

    UNSEEN Painter _painter;
    Text _displayState = "normal";
    int _width = 0, _height = 0;
    // The size of the window before setAspectRatio() last changed it, and the size afterwards, which is smaller if the
    // screen doesn't have enough room.
    std::pair<int, int> _turnedFrom, _turnedTo;
    bool _rendering = true, _multitouch = false;
    bool _isOpen = true;
    int _inputFrame = -1;
    uint32_t _askedBefore = 0;
    int _framesDrawn = 0;
};
