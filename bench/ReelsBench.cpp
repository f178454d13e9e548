// The time for a frame of the whole game while a machine's reels turn. SDL's renderer draws the same rectangles for
// comparison. "logic_quick_us" is the part before the drawing. Either the machine alone is drawn, or the whole screen.

#include "bench/Frames.h"
#include "tests/journeys/Journey.h"

#include "common/gui/StageHelper.h"
#include "platform/display/Stage.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"

#include <benchmark/benchmark.h>

// Lets the reels turn, then draws each frame twice: with the game's own painter and GPU code, and
// with SDL from the same vertices. Only the first part counts as the benchmark's time.
static void spinningMachine(benchmark::State& state, const char* key, bool wholeScreen)
{
    Journey player;
    player.checksBalance = false;
    player.start();
    player.enter(key);
    player.closePopups();
    // Without its callbacks, the room doesn't learn the result, so the reels keep turning.
    player.beginSpin("loss");
    endCallbacks(SlotRoomManager::instance.object());
    player.wait(2000);
    auto machine = SlotRoomManager::instance->slotReelsManager()->reelsFrameView()->view();
    // Drawing the machine alone skips its ancestors, so their transformation is applied by hand.
    Matrix place = machine->parent()->matrixTo(StageHelper::stage());

    int width = player.device.width, height = player.device.height;
    // SDL's renderer uses another context. These two are kept to switch back at the start of each
    // round.
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    SDL_GLContext context = SDL_GL_GetCurrentContext();
    SdlQuads other(width, height);
    Painter painter;
    // This refers to the painter's own frame, so it shows the new content after each drawing.
    // After the loop, it still holds the last frame.
    const Frame& frame = painter.frame();
    std::vector<double> times, logicTimes, sdlTimes;
    for (auto _ : state) {
        SDL_GL_MakeCurrent(window, context);
        double start = processorSeconds();
        player.clock->advanceFrames();
        logicTimes.push_back(processorSeconds() - start);
        painter.beginFrame(width, height, 0);
        if (wholeScreen)
            painter.drawStage(*StageHelper::stage());
        else
            painter.placed(place, [&] { painter.draw(*machine); });
        Gpu::the().draw(frame, width, height);
        times.push_back(processorSeconds() - start);
        // Taken before the swap, so presenting the picture doesn't count.
        state.SetIterationTime(times.back());
        SDL_GL_SwapWindow(window);

        other.activate();
        start = processorSeconds();
        // Converting the vertices is included in SDL's time.
        other.vertices.resize(frame.vertexCount);
        for (size_t i = 0; i < frame.vertexCount; ++i) {
            const Vertex& ours = frame.vertices[i];
            // The cast copies the bytes unchanged, so our color must have the layout of SDL_Color:
            // red, green, blue, alpha.
            other.vertices[i] = {{ours.x, ours.y}, std::bit_cast<SDL_Color>(ours.color), {ours.u, ours.v}};
        }
        other.draw();
        sdlTimes.push_back(processorSeconds() - start);
        SDL_RenderPresent(other.renderer);
    }
    // The player and its room are destroyed after this, with the game's context current again.
    SDL_GL_MakeCurrent(window, context);
    state.counters["steps"] = double(frame.steps.size());
    // A quad has four vertices, so 4,000 vertices count as 1,000 quads.
    state.counters["quads"] = double(frame.vertexCount / 4);
    state.counters["quick_us"] = quickTenth(times) * 1e6;
    state.counters["logic_quick_us"] = quickTenth(logicTimes) * 1e6;
    state.counters["sdl_quick_us"] = quickTenth(sdlTimes) * 1e6;
}

BENCHMARK_CAPTURE(spinningMachine, fiveReels, "Fish", false)->UseManualTime()->Iterations(300);
BENCHMARK_CAPTURE(spinningMachine, fiveReelsWholeScreen, "Fish", true)->UseManualTime()->Iterations(300);
BENCHMARK_CAPTURE(spinningMachine, threeReels, "VezirUV", false)->UseManualTime()->Iterations(300);
