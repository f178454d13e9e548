#pragma once

// Helper functions for benchmarks that measure frames.

#include <SDL.h>
#include <algorithm>
#include <ctime>
#include <vector>

// Returns the processor time of this thread, which hardly depends on other programs.
inline double processorSeconds()
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// Returns the longest time among the quickest tenth of `times`.
inline double quickTenth(std::vector<double>& times)
{
    auto tenth = times.begin() + ptrdiff_t(times.size() / 10);
    std::nth_element(times.begin(), tenth, times.end());
    return *tenth;
}

// Draws rectangles from one texture with SDL's renderer, in a single call. This is compared with our own renderer.
struct SdlQuads {
    SdlQuads(int width, int height)
    {
        SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
        // The game's window has a stencil buffer, too.
        SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
        window = SDL_CreateWindow("Bench", 0, 0, width, height, SDL_WINDOW_OPENGL);
        renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
        std::vector<uint32_t> pixels(256 * 256, 0xffffffff);
        atlas = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, 256, 256);
        SDL_UpdateTexture(atlas, nullptr, pixels.data(), 256 * 4);
        SDL_SetTextureBlendMode(atlas, SDL_BLENDMODE_BLEND);
        SDL_SetTextureScaleMode(atlas, SDL_ScaleModeLinear);
    }
    ~SdlQuads()
    {
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(window);
    }

    // Must be called before a measurement starts, because changing the context completes what was drawn in the other
    // one.
    void activate()
    {
        SDL_GL_BindTexture(atlas, nullptr, nullptr);
        SDL_GL_UnbindTexture(atlas);
    }

    void draw()
    {
        for (int first = int(indices.size()) / 6 * 4; first < int(vertices.size()); first += 4)
            indices.insert(indices.end(), {first, first + 1, first + 2, first + 2, first + 1, first + 3});
        SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
        SDL_RenderClear(renderer);
        int count = int(vertices.size());
        SDL_RenderGeometry(renderer, atlas, vertices.data(), count, indices.data(), count / 4 * 6);
        SDL_RenderFlush(renderer);
    }

    SDL_Window* window;
    SDL_Renderer* renderer;
    SDL_Texture* atlas;
    // Four vertices for each rectangle.
    std::vector<SDL_Vertex> vertices;
    std::vector<int> indices;
};
