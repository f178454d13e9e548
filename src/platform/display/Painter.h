#pragma once

#include "platform/display/DisplayObject.h"
#include "platform/display/Gpu.h"

class Texture;

// Collects everything that a frame shows, in the order of drawing, so that the GPU needs few calls. Objects draw in
// their own coordinates. Containers that haven't changed are copied from the last frame.
class Painter {
public:
    // Fills the rectangle with the texture, whose colours are multiplied by 0xRRGGBB. While the shape of a mask is
    // drawn, only alpha counts: the mask covers the pixels whose alpha is at least `maskThreshold`, or all if that is
    // 0.
    void drawTexture(const Ref<Texture>& texture, const Rectangle& area, int color = 0xffffff, double alpha = 1,
        float maskThreshold = 0);
    void drawRectangle(const Rectangle& area, int color, double alpha = 1);
    // Calls `drawing`, and transforms everything that it draws by the matrix.
    template <class F> void placed(const Matrix& matrix, F&& drawing)
    {
        Matrix outer = _state.matrix;
        _state.matrix = matrix.then(outer);
        drawing();
        _state.matrix = outer;
    }
    // Draws an object with its position, mask, filter and blend mode.
    void draw(DisplayObject& object);

    // The matrix that converts from the coordinates of the object that is being drawn to pixels of the window.
    const Matrix& matrix() const { return _state.matrix; }

    // ---- For the owner of the window ----
    void beginFrame(double width, double height, int color);
    void drawStage(Stage& stage);
    // Returns everything that has been drawn since beginFrame(). Valid until the next frame begins.
    const Frame& frame() const { return _frame; }

    // Called after changes that can affect any part of the screen. askForFrame() makes sure that a new frame is drawn.
    // forgetFrames() also makes sure that nothing is copied from the last frame.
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
        // The visible area. Nothing is drawn outside this rectangle.
        Rectangle cut;
        uint8_t blendMode = 0;
        bool operator==(const State&) const = default;
    };
    // Remembers which part of a frame shows a container, so that this part can be copied to the next frame if nothing
    // in the container changes.
    struct Drawn {
        uint32_t frame = 0;
        State state;
        size_t firstStep = 0, stepCount = 0, firstVertex = 0, vertexCount = 0;
    };

    bool isShape() const { return _kind == FrameStep::Shape; }
    void drawContent(DisplayObject& object, bool isChanged);
    void drawFiltered(DisplayObject& object, bool isChanged);
    void drawMasked(DisplayObject& object, bool isChanged);
    // Adds the shape of the mask to the frame, and returns its bounds.
    Rectangle drawShape(DisplayObject& mask, const Matrix& matrix);
    // Returns true if the mask `shape` is only an upright rectangle, and sets `area` to it.
    static bool findRectangle(DisplayObject& shape, const Matrix& matrix, Rectangle& area);
    void copy(const Drawn& drawn);

    // Adds a rectangle to the frame. If the texture is null, the whole rectangle has the given colour.
    void add(const Texture* texture, const Rectangle& area, int color, double alpha);
    // Returns the step to which rectangles with this look can be added: the last step if it has the same look, or else
    // a new one.
    FrameStep& stepFor(const FrameStep::Look& look, size_t firstVertex);
    // Makes room for this many vertices, and returns the index of the first one.
    size_t addVertices(size_t count);

    State _state;
    int _filter = -1;
    float _threshold = 0;
    FrameStep::Kind _kind = FrameStep::Draw;
    // Counts what was drawn but can't be copied to the next frame: filters, and masks from another container.
    uint32_t _passing = 0;

    Frame _frame, _lastFrame;
    // The numbers of the current and the last frame. Each frame has its own number, also among different painters.
    uint32_t _number = 0, _lastNumber = 0;
    uint32_t _changesSeen = 0;
    static inline uint32_t _lastUsedNumber = 0;
    static inline uint32_t _changes = 1, _asked = 1;
};
