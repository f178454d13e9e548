// The time for a frame with 10,000 images from one texture, moving and still. SDL's renderer draws the same picture for
// comparison. "quick_us" is the longest time among the quickest tenth of the frames, on which other programs have the
// least influence.

#include "bench/Frames.h"

#include "platform/clock/manual/ManualClock.h"
#include "platform/display/Image.h"
#include "platform/display/sdl/SdlWindow.h"
#include "platform/loop/Loop.h"

#include <benchmark/benchmark.h>

static constexpr int kImages = 10'000, kWidth = 1280, kHeight = 720, kSize = 16;

// Counts the calls of operator new in the whole program. timeFrames takes differences of it, so
// the absolute value has no meaning.
static size_t allocations = 0;
// Replaces the global operator for the whole program, so allocations inside the renderer count as
// well. Memory that a C library takes directly from malloc doesn't appear in the count.
[[gnu::noinline]] void* operator new(size_t size)
{
    ++allocations;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
// Both forms of delete have to be replaced together with new, because the memory comes from malloc
// and must go back to free.
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }

// Returns the position of an image in a frame.
static Point placeOf(int image, int frame)
{
    // Image 1 starts at (37, 91) and is at (40, 93) one frame later. The remainders keep x below
    // 1264 and y below 704, so an image of 16 pixels is inside the window as a whole.
    return {double((image * 37 + frame * 3) % (kWidth - kSize)), double((image * 91 + frame * 2) % (kHeight - kSize))};
}

// Measures only `work`. `show` runs between two measurements.
template <class Work, class Show> static void timeFrames(benchmark::State& state, Work work, Show show)
{
    std::vector<double> times;
    // If the vector had to grow during the loop, that would call the counted operator new and show
    // up as an allocation of the renderer.
    times.reserve(10'000'000);
    size_t before = allocations;
    for (auto _ : state) {
        double start = processorSeconds();
        // The number of finished frames serves as the frame number, so the first call gets 0.
        work(int(times.size()));
        times.push_back(processorSeconds() - start);
        state.SetIterationTime(times.back());
        show();
        // Takes the baseline again after ten frames, so that buffers which grow at the beginning
        // don't count.
        if (times.size() == 10)
            before = allocations;
    }
    state.counters["allocations"] = double(allocations - before) / double(times.size());
    state.counters["quick_us"] = quickTenth(times) * 1e6;
}

struct Scene {
    Scene()
    {
        // The last argument keeps a driver that is already set in the environment. The variable
        // must be set before the window is created.
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        ManualClock::install();
        window = make<SdlWindow>("Bench", kWidth, kHeight, 0);
        auto atlas = Texture::fromColor(0xffffff, 1, 256, 256);
        for (int i = 0; i < kImages; ++i) {
            // The images share one texture and differ in their cell of 16 by 16 pixels. Image 17
            // gets the cell at (16, 16), and image 256 starts again at (0, 0).
            auto image = make<Image>(Texture::region(atlas, {i % 16 * 16., i / 16 % 16 * 16., kSize, kSize}));
            images.push_back(image);
            crowd->addChild(image);
        }
        stage->addChild(crowd);
        move(0);
    }
    ~Scene() { window->close(); }

    void move(int frame)
    {
        for (int i = 0; i < kImages; ++i) {
            Point place = placeOf(i, frame);
            images[size_t(i)]->setX(place.x);
            images[size_t(i)]->setY(place.y);
        }
    }
    // Collects the triangles of the stage and hands them to the GPU. Swapping the buffers is left
    // to show(), so that waiting for the screen isn't measured.
    void draw()
    {
        painter.beginFrame(kWidth, kHeight, 0);
        painter.drawStage(*stage);
        Gpu::the().draw(painter.frame(), kWidth, kHeight);
    }
    void show() { SDL_GL_SwapWindow(SDL_GL_GetCurrentWindow()); }

    Ref<SdlWindow> window;
    Ref<Stage> stage = make<Stage>();
    Ref<Container> crowd = make<Container>();
    std::vector<Ref<Image>> images;
    Painter painter;
};

// Draws the same picture as Scene, but with SDL's renderer.
struct SdlScene : SdlQuads {
    // Four vertices for each image make 40,000. The matching indices are added by the first
    // SdlQuads::draw().
    SdlScene() : SdlQuads(kWidth, kHeight) { vertices.resize(kImages * 4); }

    // Stores only the positions. The vertices are computed in draw(), so that this work is
    // measured, as it is for our renderer.
    void move(int frame)
    {
        for (int i = 0; i < kImages; ++i)
            places[size_t(i)] = placeOf(i, frame);
    }
    void draw()
    {
        for (int i = 0; i < kImages; ++i) {
            Point place = places[size_t(i)];
            // SDL expects texture coordinates from 0 to 1. Image 17 gets (1/16, 1/16), which is
            // the same cell as in Scene.
            float x = float(place.x), y = float(place.y), u = float(i % 16) / 16, v = float(i / 16 % 16) / 16;
            SDL_Color white{255, 255, 255, 255};
            SDL_Vertex* corner = &vertices[size_t(i) * 4];
            corner[0] = {{x, y}, white, {u, v}};
            corner[1] = {{x + kSize, y}, white, {u + 1 / 16.f, v}};
            corner[2] = {{x, y + kSize}, white, {u, v + 1 / 16.f}};
            corner[3] = {{x + kSize, y + kSize}, white, {u + 1 / 16.f, v + 1 / 16.f}};
        }
        SdlQuads::draw();
    }

    std::vector<Point> places = std::vector<Point>(kImages);
};

// Draws each frame with our renderer and then with SDL's, so that other programs slow down both.
static void movingImages(benchmark::State& state)
{
    Scene scene;
    // The window and context of the first scene are remembered here, because creating SDL's
    // renderer makes another context current. Without switching back, the first measured frame
    // would draw into the wrong one.
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    SDL_GLContext context = SDL_GL_GetCurrentContext();
    SdlScene other;
    SDL_GL_MakeCurrent(window, context);
    std::vector<double> sdlTimes;
    timeFrames(
        state, [&](int) { scene.draw(); },
        [&] {
            scene.show();
            // The list is still empty after the first frame, so both scenes move on to frame 1.
            // SDL draws it now, and our renderer draws it in the next measurement.
            int frame = int(sdlTimes.size()) + 1;
            scene.move(frame);
            other.move(frame);
            other.activate();
            double start = processorSeconds();
            other.draw();
            sdlTimes.push_back(processorSeconds() - start);
            SDL_RenderPresent(other.renderer);
            // Must be the last step, because the next measurement draws into whichever context is
            // current.
            SDL_GL_MakeCurrent(window, context);
        });
    state.counters["sdl_quick_us"] = quickTenth(sdlTimes) * 1e6;
}

// Measures a whole frame of the loop in a window in which nothing changes.
static void stillImages(benchmark::State& state)
{
    Scene scene;
    // The loop draws the stages of the window, and scene.stage isn't one of them.
    scene.window->nativeStage()->addChild(scene.crowd);
    // This step prepares the images for the first time, which would otherwise be part of the first
    // measurement.
    Loop::the().step();
    timeFrames(state, [&](int) { Loop::the().step(); }, [] {});
}

// Measures how long it takes to collect the triangles of a frame. If the images haven't moved, they are copied from the
// last frame.
static void collecting(benchmark::State& state)
{
    Scene scene;
    auto other = make<Container>();
    other->addChild(make<Image>(scene.images[0]->texture()));
    scene.stage->addChild(other);
    timeFrames(
        state,
        [&](int frame) {
            // Setting the 10,000 positions is part of the measured time if "moving" is 1.
            if (state.range(0))
                scene.move(frame);
            // One image outside the crowd moves in both variants. So the picture as a whole
            // changes even while the crowd stands still.
            other->setX(frame % 100);
            scene.painter.beginFrame(kWidth, kHeight, 0);
            scene.painter.drawStage(*scene.stage);
            benchmark::DoNotOptimize(scene.painter.frame().vertexCount);
        },
        [] {});
}

// Looks at the direct children first and then searches inside them in order. So a child of this
// container wins over a deeper match, even one in an earlier sibling. Returns null if nothing has
// the name.
static Ref<DisplayObject> find(const Container& container, const Text& name)
{
    for (auto& child : container.children())
        if (child->name() == name)
            return child;
    for (auto& child : container.children())
        if (auto inner = dynamic_cast<Container*>(child.get()))
            if (auto found = find(*inner, name))
                return found;
    return nullptr;
}

static void searchByName(benchmark::State& state)
{
    auto root = make<Container>();
    for (int i = 0; i < 100; ++i) {
        auto row = make<Container>();
        row->setName("row");
        root->addChild(row);
        for (int k = 0; k < 100; ++k) {
            row->addChild(make<Image>());
            row->getChildAt(k)->setName("symbol");
        }
    }
    // No object has this name, so the search visits all 100 rows and 10,000 images, which is the
    // longest possible way.
    Text name = "nobody";
    timeFrames(state, [&](int) { benchmark::DoNotOptimize(find(*root, name)); }, [] {});
}

// With manual time, the library uses what timeFrames reports for each frame. So the work in `show`
// doesn't count.
BENCHMARK(movingImages)->UseManualTime()->Unit(benchmark::kMicrosecond);
BENCHMARK(stillImages)->UseManualTime()->Unit(benchmark::kMicrosecond);
BENCHMARK(collecting)->ArgName("moving")->Arg(1)->Arg(0)->UseManualTime()->Unit(benchmark::kMicrosecond);
BENCHMARK(searchByName)->UseManualTime()->Unit(benchmark::kMicrosecond);
