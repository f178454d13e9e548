/*
 * Drives an SDL window with made-up input and a clock that stands still until a test moves it,
 * then checks which frames are drawn, which events are heard and where pixels land. The helpers
 * only put events into SDL's queue; listeners hear of them when the clock runs the next frame. So
 * a test pushes its input, advances the clock and compares afterwards. The window, its stages and
 * `root` come from the fixture, which builds them anew for each test.
 */
#include "tests/platform/display/WindowTest.h"

#include <SDL.h>

using WindowInUse = WindowTest;

// Mouse positions are in window coordinates, not in those of a stage. SDL_Event is a union, so the
// type decides whether the motion or the button member is filled. Nothing is handled here: without
// a later step of the clock the event stays in the queue.
static void pushMouse(uint32_t type, int x, int y)
{
    SDL_Event event{};
    event.type = type;
    if (type == SDL_MOUSEMOTION) {
        event.motion.x = x;
        event.motion.y = y;
        event.motion.state = SDL_GetMouseState(nullptr, nullptr);
    } else {
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = x;
        event.button.y = y;
    }
    SDL_PushEvent(&event);
}

// Queues only the release of a key, with the left Shift key held. `key` is what the keyboard
// layout makes of the key, `place` is where it lies on the keyboard; tests that don't care about
// layouts leave the place unknown.
static void pushKey(SDL_Keycode key, SDL_Scancode place = SDL_SCANCODE_UNKNOWN)
{
    SDL_Event event{};
    event.type = SDL_KEYUP;
    event.key.keysym.sym = key;
    event.key.keysym.scancode = place;
    event.key.keysym.mod = KMOD_LSHIFT;
    SDL_PushEvent(&event);
}

TEST_F(WindowInUse, DrawsOnlyFramesThatDiffer)
{
    auto image = make<Image>(Texture::fromColor(0xffffff));
    root->addChild(image);
    // The new image has to be drawn before the counting starts. After that, 50 frames without a
    // change must add nothing.
    clock->advanceFrames(3);
    int drawn = window->framesDrawn();
    clock->advanceFrames(50);
    EXPECT_EQ(window->framesDrawn(), drawn);

    // The cases build on each other, so their order matters: the second move to 5 changes nothing
    // only because the first one has already put the image there. `frames` is how many of the five
    // frames that follow a change may be drawn.
    struct {
        const char* what;
        Function<void()> change;
        int frames;
    } cases[] = {
        {"a move", {root, [&] { image->setX(5); }}, 1},
        {"a move to the same place", {root, [&] { image->setX(5); }}, 0},
        {"hiding it", {root, [&] { image->setVisible(false); }}, 1},
        {"a move of what is hidden", {root, [&] { image->setX(6); }}, 0},
        {"showing it", {root, [&] { image->setVisible(true); }}, 1},
        {"disposing of its texture", {root, [&] { image->texture()->dispose(); }}, 1},
        {"drawing stopped",
            {root,
                [&] {
                    // The move to 7 is made while drawing is stopped and costs no frame. The next
                    // case changes nothing but the switch, and its one frame shows the move.
                    window->setRendering(false);
                    image->setX(7);
                }},
            0},
        {"and started", {root, [&] { window->setRendering(true); }}, 1},
    };
    for (auto& [what, change, frames] : cases) {
        drawn = window->framesDrawn();
        change();
        // Five frames pass although one drawing at most is expected, so that a change which is
        // drawn repeatedly is noticed too.
        clock->advanceFrames(5);
        EXPECT_EQ(window->framesDrawn() - drawn, frames) << what;
    }
}

TEST_F(WindowInUse, ContinuesWhileAButtonIsHeld)
{
    Text phases = "";
    int frames = 0;
    stage->addEventListener("touch", {root, [&](Ref<Event> event) {
                                          auto touch = as<TouchEvent>(event)->getTouch(stage);
                                          // Hovering is left out, so the text holds only the
                                          // phases that belong to the pressed button.
                                          if (touch->phase() != TouchPhase::Hover.ref())
                                              phases += touch->phase()->name() + " ";
                                      }});
    // Moving `root` in every frame makes each frame differ from the last one; otherwise it
    // wouldn't be drawn and couldn't be counted below.
    root->addEventListener("enterFrame", {root, [&] { root->setX(++frames); }});
    clock->advanceFrames(1);
    int drawn = window->framesDrawn();
    pushMouse(SDL_MOUSEBUTTONDOWN, 20, 20);
    clock->advanceFrames(10);
    // One frame ran before the press and ten while the button was held, 1 + 10 = 11. `drawn` was
    // read after the first, so only ten are expected there.
    EXPECT_EQ(frames, 11);
    EXPECT_EQ(window->framesDrawn() - drawn, 10);
    pushMouse(SDL_MOUSEBUTTONUP, 20, 20);
    clock->advanceFrames(1);
    EXPECT_EQ(phases, "Began Ended ");
}

TEST_F(WindowInUse, ShowsTheStageInItsViewPort)
{
    // The view port is half as wide and high as the stage.
    stage->setViewPort({100, 50, 200, 150});
    // At half size the image would reach from x = 100 to 600 and from y = 50 to 100. The view port
    // cuts it off at x = 300, so the points checked below lie just inside and just outside of
    // these edges.
    root->addChild(make<Image>(Texture::fromColor(0xff0000, 1, 1000, 100)));
    auto seen = picture();
    for (auto [x, y, color] :
        {std::array{99, 60, 0}, {100, 50, 0xff0000}, {299, 99, 0xff0000}, {299, 100, 0}, {300, 60, 0}})
        EXPECT_EQ(pixelAt(seen, x, y), color) << x << ", " << y;
    Point place;
    stage->addEventListener(
        "touch", {root, [&](Ref<Event> event) { place = as<TouchEvent>(event)->getTouch(stage)->getLocation(root); }});
    pushMouse(SDL_MOUSEBUTTONDOWN, 150, 60);
    clock->advanceFrames(1);
    // The way back from the window to the stage: (150 - 100) * 2 = 100 and (60 - 50) * 2 = 20.
    EXPECT_EQ(place, (Point{100, 20}));
}

TEST_F(WindowInUse, ReportsItsSizeAndFullScreenMode)
{
    // Both listeners write into the same text, so it also shows the order of the events and any
    // event too many.
    Text heard = "";
    auto native = window->nativeStage();
    native->addEventListener(
        "resize", {root, [&] { heard += Text::of(native->stageWidth()) + "x" + native->stageHeight() + " "; }});
    native->addEventListener("fullScreen", {root, [&] { heard += window->displayState() + " "; }});
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 600, 500);
    clock->advanceFrames(2);
    EXPECT_EQ(heard, "600x500 ");
    heard = "";
    for (const char* state : {"fullScreen", "fullScreenInteractive", "fullScreenInteractive", "normal"})
        window->setDisplayState(state);
    // The state that is set twice is heard once. The clock isn't moved between the calls and this
    // check, so the event has to be sent within setDisplayState().
    EXPECT_EQ(heard, "fullScreen fullScreenInteractive normal ");
    EXPECT_THROW(window->setDisplayState("large"), Error);
}

TEST_F(WindowInUse, FillsThePictureInEveryShape)
{
    // The image is larger than the window in either shape. A corner that isn't red is therefore a
    // part of the picture which the stage doesn't cover.
    window->nativeStage()->addChild(make<Image>(Texture::fromColor(0xff0000, 1, 5000, 5000)));
    auto expectFilled = [&] {
        // The corners are taken from the picture's own size, because the window has another size
        // after each change.
        clock->advanceFrames(2);
        auto seen = picture();
        for (int x : {0, seen->width() - 1})
            for (int y : {0, seen->height() - 1})
                EXPECT_EQ(pixelAt(seen, x, y), 0xff0000) << x << ", " << y;
    };
    window->setDisplayState("fullScreen");
    expectFilled();
    window->setAspectRatio("portrait");
    expectFilled();
    EXPECT_GT(window->height(), window->width());
}

TEST_F(WindowInUse, KeysReachTheStageAndTheFocus)
{
    Text heard = "";
    auto listen = [&](Ref<DisplayObject> object, const char* name) {
        for (const char* type : {"keyUp", "focusIn", "focusOut", "textInput"})
            object->addEventListener(type, {root, [&heard, name](Ref<Event> event) {
                                                heard += Text(name) + ":" + event->type();
                                                // Only key events add a code, and an "s" for Shift:
                                                // Escape gives "keyUp27s". For other events the cast
                                                // yields null.
                                                if (auto key = as<KeyEvent>(event))
                                                    heard += Text::of(key->keyCode) + (key->shiftKey ? "s" : "");
                                                heard += " ";
                                            }});
    };
    auto field = make<Container>();
    window->nativeStage()->addChild(field);
    listen(stage, "stage");
    listen(field, "field");
    // Nothing has been given the focus yet, so this key is heard by the stage alone.
    pushKey(SDLK_ESCAPE);
    clock->advanceFrames(1);
    window->setFocus(field);
    pushKey(SDLK_q);
    // SDL reports typed text as an event of its own, apart from the key, so both are pushed.
    SDL_Event text{};
    text.type = SDL_TEXTINPUT;
    std::strcpy(text.text.text, "Q");
    SDL_PushEvent(&text);
    clock->advanceFrames(1);
    // A click outside of the field takes the focus away.
    pushMouse(SDL_MOUSEBUTTONDOWN, 300, 20);
    clock->advanceFrames(1);
    EXPECT_EQ(heard, "stage:keyUp27s field:focusIn stage:keyUp81s field:keyUp81s field:textInput field:focusOut ");
    // Without a focused object the focus is the native stage, not null.
    EXPECT_EQ(window->focus(), window->nativeStage());
}

TEST_F(WindowInUse, ALetterHasItsCodeInEachKeyboardLayout)
{
    int heard = 0;
    stage->addEventListener("keyUp", {root, [&](Ref<KeyEvent> event) { heard = event->keyCode; }});
    // The layout's letter comes first: the French A keeps the code of A although it lies in the
    // place of Q. The place decides for the Russian letter, which is no Latin one. The comma keeps
    // its own code and doesn't become an M.
    struct {
        const char* what;
        SDL_Keycode key;
        SDL_Scancode place;
        int code;
    } cases[] = {
        {"C", SDLK_c, SDL_SCANCODE_C, 'C'},
        {"the Russian letter in the place of C", 0x441, SDL_SCANCODE_C, 'C'},
        {"the French A, in the place of Q", SDLK_a, SDL_SCANCODE_Q, 'A'},
        {"the French comma, in the place of M", SDLK_COMMA, SDL_SCANCODE_M, 188},
    };
    for (auto& [what, key, place, code] : cases) {
        pushKey(key, place);
        // Each key gets its own frame, so that `heard` holds the code of this key when it is
        // compared.
        clock->advanceFrames(1);
        EXPECT_EQ(heard, code) << what;
    }
}

TEST_F(WindowInUse, BothLayersGetAClick)
{
    Text heard = "";
    auto banner = make<Canvas>(), button = make<Canvas>();
    for (auto& canvas : {banner, button})
        canvas->drawRectangle(0, 0, 100, 100);
    window->nativeStage()->addChild(banner);
    root->addChild(button);
    banner->addEventListener("click", {root, [&] { heard += "banner "; }});
    button->addEventListener("click", {root, [&] { heard += "button "; }});
    window->nativeStage()->addEventListener("click", {root, [&] { heard += "native "; }});
    // Both squares end at x = 100. The click at 50 is heard by the banner, then by the native
    // stage above it, then by the button in the other layer; the one at 200 misses both squares
    // and adds only the last "native".
    for (int x : {50, 200}) {
        pushMouse(SDL_MOUSEBUTTONDOWN, x, 50);
        pushMouse(SDL_MOUSEBUTTONUP, x, 50);
        clock->advanceFrames(1);
    }
    EXPECT_EQ(heard, "banner native button native ");
}

TEST_F(WindowInUse, ShowsStatisticsInACorner)
{
    EXPECT_FALSE(window->showsStatistics());
    window->showStatistics("right", "bottom", 1);
    clock->advance(1100);
    EXPECT_TRUE(window->showsStatistics());
    auto native = window->nativeStage();
    auto shown = native->getChildAt(0)->getBounds(native);
    // The lower right corner of the statistics must meet that of the window, which is 400 by 300.
    EXPECT_EQ((Point{shown.right(), shown.bottom()}), (Point{400, 300}));
    picture();
    window->hideStatistics();
    EXPECT_EQ(native->numChildren(), 0);
}
