#pragma once

#include "platform/display/DisplayObject.h"
#include "platform/display/Gpu.h"

class Texture;

// Collects what a frame shows, in the order of drawing, so that the GPU gets it in few calls. Objects draw in
// their own coordinates. What has not changed since the last frame is copied from there.
class Painter {
public:
    // Fills the rectangle with the texture. The colour, 0xRRGGBB, is multiplied with it. While this is the shape of a
    // mask, only alpha counts: it covers from the threshold on, and at 0 everywhere.
    void drawTexture(const Ref<Texture>& texture, const Rectangle& area, int color = 0xffffff, double alpha = 1,
        float maskThreshold = 0);
    void drawRectangle(const Rectangle& area, int color, double alpha = 1);
    // Draws the same, placed by a matrix within the object that draws.
    template <class F> void placed(const Matrix& matrix, F&& drawing)
    {
        Matrix outer = _state.matrix;
        _state.matrix = matrix.then(outer);
        drawing();
        _state.matrix = outer;
    }
    // An object with all that belongs to it: place, mask, filter, blend mode.
    void draw(DisplayObject& object);

    // From the coordinates of the object that draws now to pixels of the window.
    const Matrix& matrix() const { return _state.matrix; }

    // ---- For whoever owns the window ----
    void beginFrame(double width, double height, int color);
    void drawStage(Stage& stage);
    // Valid until the next frame begins.
    const Frame& frame() const { return _frame; }

    // Something changed that may show anywhere. The first asks for a new frame, the other for one that copies
    // nothing.
    static void askForFrame() { ++_asked; }
    static void forgetFrames()
    {
        ++_changes;
        ++_asked;
    }
    static uint32_t asked() { return _asked; }
    static bool hasChanged(const DisplayObject& object) { return object._changed; }

private:
    friend class Container;
    struct State {
        Matrix matrix;
        double alpha = 1;
        // What can be seen at all.
        Rectangle cut;
        uint8_t blendMode = 0;
        bool operator==(const State&) const = default;
    };
    // Where a container's drawing stands in a frame.
    struct Drawn {
        uint32_t frame = 0;
        State state;
        size_t firstStep = 0, stepCount = 0, firstVertex = 0, vertexCount = 0;
    };

    bool isShape() const { return _kind == FrameStep::Shape; }
    void drawContent(DisplayObject& object, bool isChanged);
    void drawFiltered(DisplayObject& object, bool isChanged);
    void drawMasked(DisplayObject& object, bool isChanged);
    // The bounds of what the mask covers; the steps for it are added.
    Rectangle drawShape(DisplayObject& mask, const Matrix& matrix);
    // When a mask is no more than an upright rectangle: where that lies.
    static bool findRectangle(DisplayObject& shape, const Matrix& matrix, Rectangle& area);
    void copy(const Drawn& drawn);

    // Without a texture, in one colour.
    void add(const Texture* texture, const Rectangle& area, int color, double alpha);
    // The last step if it looks like that, else a new one.
    FrameStep& stepFor(const FrameStep::Look& look, size_t firstVertex);
    // Room for them; answers the first one's place.
    size_t addVertices(size_t count);

    State _state;
    int _filter = -1;
    float _threshold = 0;
    FrameStep::Kind _kind = FrameStep::Draw;
    // Raised by what can't be copied later: filters, and masks that stand elsewhere in the tree.
    uint32_t _passing = 0;

    Frame _frame, _lastFrame;
    // Numbers are used once, whoever paints.
    uint32_t _number = 0, _lastNumber = 0;
    uint32_t _changesSeen = 0;
    static inline uint32_t _lastUsedNumber = 0;
    static inline uint32_t _changes = 1, _asked = 1;
};
