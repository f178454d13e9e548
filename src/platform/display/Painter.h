#pragma once

#include "platform/display/DisplayObject.h"
#include "platform/display/Gpu.h"

class Texture;

// Collects what a frame shows, in the order of drawing, so that the GPU gets it in few calls. Objects draw in
// their own coordinates. A tree that stands still is copied from the frame before.
class Painter {
public:
    // A texture fills the rectangle. The colour, 0xRRGGBB, is multiplied with it.
    void drawTexture(const Texture& texture, const Rectangle& area, int color = 0xffffff, double alpha = 1);
    void drawRectangle(const Rectangle& area, int color, double alpha = 1);
    // An object with all that it stands for: place, mask, filter, blend mode.
    void draw(DisplayObject& object);
    // The same drawing, placed by a matrix within the object that draws.
    template <class F> void placed(const Matrix& matrix, F&& drawing)
    {
        Matrix outer = _state.matrix;
        _state.matrix = matrix.then(outer);
        drawing();
        _state.matrix = outer;
    }

    // From the coordinates of the object that draws now to pixels of the window.
    const Matrix& matrix() const { return _state.matrix; }
    // While a mask is drawn, only its shape counts. A texture covers where its alpha reaches the threshold, and
    // everywhere at 0.
    void setMaskThreshold(float threshold) { _threshold = threshold; }

    // ---- For whoever owns the window ----
    // Between these two, stages are drawn. The frame stays valid until the one after the next begins.
    void begin();
    const Frame& end();
    void drawStage(Stage& stage, double windowWidth, double windowHeight);

    // What a container has drawn, to be repeated while nothing in it changes.
    struct State {
        Matrix matrix;
        float alpha = 1;
        uint8_t blendMode = 0;
        bool operator==(const State&) const = default;
    };
    struct Drawn {
        State state;
        uint32_t frame = 0;
        uint32_t firstStep = 0, steps = 0, firstVertex = 0, vertices = 0;
    };
    // Answers false when the content has to be drawn, between open() and close().
    bool repeat(Drawn& drawn);
    void open(Drawn& drawn);
    void close(Drawn& drawn);

    // Something changed that is shown in places unknown: the next frame repeats nothing.
    static void forgetFrames() { ++_changes; }
    static uint32_t changes() { return _changes; }

private:
    void drawMasked(DisplayObject& object, DisplayObject& mask);
    void add(GpuImage* image, const Rectangle& area, const float (&uv)[4], uint32_t color);
    Vertex* room(size_t count);
    void step(FrameStep step);

    State _state;
    int _filter = -1;
    float _threshold = 0;
    bool _masking = false;
    // Raised by what can't be repeated: a mask that stands elsewhere in the tree.
    uint32_t _passing = 0;
    Frame _frame, _before;
    uint32_t _number = 1;
    uint32_t _changesSeen = 0;
    static inline uint32_t _changes = 1;
};
