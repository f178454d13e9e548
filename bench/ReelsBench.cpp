// What a frame of a spinning machine costs, in the whole game, beside SDL's own way of drawing the same rectangles.
// "logic" is the part before the drawing; "machine_calls" leaves out the bars above and below the machine.

#include "bench/Frames.h"
#include "tests/journeys/Journey.h"

#include "common/gui/StageHelper.h"
#include "platform/display/Stage.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"

#include <benchmark/benchmark.h>

static size_t drawCallsOf(const Ref<DisplayObject>& object)
{
    Painter painter;
    Painter::forgetFrames();
    painter.beginFrame(4096, 4096, 0);
    painter.placed({.tx = 2048, .ty = 2048}, [&] { painter.draw(*object); });
    Painter::forgetFrames();
    return painter.frame().steps.size();
}

static void spinningMachine(benchmark::State& state, const char* key)
{
    Journey player;
    player.checksBalance = false;
    player.start();
    player.enter(key);
    player.closePopups();
    // The reels turn until they are told the result.
    player.beginSpin("loss");
    endCallbacks(SlotRoomManager::instance.object());
    player.wait(2000);
    state.counters["machine_calls"] =
        double(drawCallsOf(SlotRoomManager::instance->slotReelsManager()->reelsFrameView()->view()));

    int width = player.device.width, height = player.device.height;
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    SDL_GLContext context = SDL_GL_GetCurrentContext();
    SdlQuads other(width, height);
    Painter painter;
    const Frame& frame = painter.frame();
    std::vector<double> times, logicTimes, sdlTimes;
    for (auto _ : state) {
        SDL_GL_MakeCurrent(window, context);
        double start = processorSeconds();
        player.clock->advanceFrames();
        logicTimes.push_back(processorSeconds() - start);
        painter.beginFrame(width, height, 0);
        painter.drawStage(*StageHelper::stage());
        Gpu::the().draw(frame, width, height);
        times.push_back(processorSeconds() - start);
        state.SetIterationTime(times.back());
        SDL_GL_SwapWindow(window);

        other.activate();
        start = processorSeconds();
        other.vertices.resize(frame.vertexCount);
        for (size_t i = 0; i < frame.vertexCount; ++i) {
            const Vertex& ours = frame.vertices[i];
            other.vertices[i] = {{ours.x, ours.y}, std::bit_cast<SDL_Color>(ours.color), {ours.u, ours.v}};
        }
        other.draw();
        sdlTimes.push_back(processorSeconds() - start);
        SDL_RenderPresent(other.renderer);
    }
    SDL_GL_MakeCurrent(window, context);
    state.counters["screen_calls"] = double(frame.steps.size());
    state.counters["quads"] = double(frame.vertexCount / 4);
    state.counters["quick_us"] = quickTenth(times) * 1e6;
    state.counters["logic_quick_us"] = quickTenth(logicTimes) * 1e6;
    state.counters["sdl_quick_us"] = quickTenth(sdlTimes) * 1e6;
}

BENCHMARK_CAPTURE(spinningMachine, fiveReels, "Fish")->UseManualTime()->Iterations(600);
BENCHMARK_CAPTURE(spinningMachine, threeReels, "VezirUV")->UseManualTime()->Iterations(600);
