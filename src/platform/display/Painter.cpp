/*
 * Turns the tree of display objects into a flat list of steps and vertices for the GPU. draw()
 * combines each object's matrix, alpha and blend mode with `_state` and restores them afterwards;
 * drawFiltered() and drawMasked() wrap drawContent(), which either renders an object or copies an
 * unchanged container from `_lastFrame`. What objects render ends in add(), which appends four
 * vertices to a step with the same look. beginFrame() must come before drawing, because it swaps
 * the frames and sets the state.
 */
#include "platform/display/Painter.h"

#include "platform/display/Stage.h"
#include "platform/display/Texture.h"

// These two functions come first so that the compiler can inline them. They run for every rectangle.
inline FrameStep& Painter::stepFor(const FrameStep::Look& look, size_t firstVertex)
{
    // Relies on the order of the kinds: those after Shape get a step of their own even if the last
    // step looks the same.
    bool canJoin = !_frame.steps.empty() && _frame.steps.back().look == look && look.kind <= FrameStep::Shape;
    if (!canJoin)
        _frame.steps.push_back({look, look.image, firstVertex});
    return _frame.steps.back();
}

inline size_t Painter::addVertices(size_t count)
{
    size_t first = _frame.vertexCount;
    _frame.vertexCount += count;
    // The vectors only grow, so `vertexCount` and not their size tells what is in use. Growing can
    // move them, so pointers to vertices must be taken after this call. There is one entry in
    // `edges` for every four vertices.
    if (_frame.vertexCount > _frame.vertices.size()) {
        _frame.vertices.resize(std::max(_frame.vertexCount, _frame.vertices.size() * 2 + 1024));
        _frame.edges.resize(_frame.vertices.size() / 4 + 1);
    }
    return first;
}

void Painter::beginFrame(double width, double height, int color)
{
    // The finished frame becomes the source for copy(), and the older one is emptied and filled
    // again.
    std::swap(_frame, _lastFrame);
    _frame.steps.clear();
    _frame.filters.clear();
    _frame.vertexCount = 0;
    _frame.color = color;
    bool isForgotten = std::exchange(_changesSeen, _changes) != _changes;
    // A last number of 0 stops all copying in this frame, as drawContent() demands another value.
    _lastNumber = isForgotten ? 0 : _number;
    _number = ++_lastUsedNumber;
    _state = {.cut = {0, 0, width, height}};
}

void Painter::drawStage(Stage& stage)
{
    State outer = _state;
    Rectangle view = stage.viewPort();
    // A stage 400 wide in a view 800 wide gets a horizontal scale of 2. Empty sizes keep the outer
    // matrix, which also avoids a division by zero.
    if (!view.isEmpty() && stage.stageWidth() > 0 && stage.stageHeight() > 0) {
        _state.matrix = {view.width / stage.stageWidth(), 0, 0, view.height / stage.stageHeight(), view.x, view.y};
        _state.cut = view.intersected(outer.cut);
    }
    draw(stage);
    _state = outer;
}

void Painter::draw(DisplayObject& object)
{
    // An object that serves as a mask is drawn only through drawMasked(). Inside a shape, objects
    // with an alpha of 0 still count.
    if (!object._visible || object._masked || (object._alpha <= 0 && !isShape()))
        return;
    bool isChanged = object._changed;
    // Cleared before rendering, so that a change made during render() is still noticed in the next
    // frame.
    object._changed = false;

    Matrix matrix = _state.matrix;
    double alpha = _state.alpha;
    uint8_t blendMode = _state.blendMode;
    // This is Matrix::then, written out because it runs for every object.
    const Matrix& own = object._matrix;
    _state.matrix = {own.a * matrix.a + own.b * matrix.c, own.a * matrix.b + own.b * matrix.d,
        own.c * matrix.a + own.d * matrix.c, own.c * matrix.b + own.d * matrix.d,
        own.tx * matrix.a + own.ty * matrix.c + matrix.tx, own.tx * matrix.b + own.ty * matrix.d + matrix.ty};
    _state.alpha *= object._alpha;
    // A blend mode of 0 means that the outer one stays in effect.
    if (object._blendMode)
        _state.blendMode = object._blendMode;

    // Within the shape of a mask, the masks and filters of inner objects are ignored.
    if (isShape() || (!object._mask && !object._filter)) [[likely]]
        drawContent(object, isChanged);
    else
        drawFiltered(object, isChanged);

    _state.matrix = matrix;
    _state.alpha = alpha;
    _state.blendMode = blendMode;
}

void Painter::drawContent(DisplayObject& object, bool isChanged)
{
    if (!object._isContainer || isShape()) {
        object.render(*this);
        return;
    }
    Drawn& drawn = static_cast<Container&>(object)._drawn;
    // Notes where the container's part of the frame begins; the counts follow once its content has
    // been added.
    Drawn now{_number, _state, _frame.steps.size(), 0, _frame.vertexCount, 0};
    // The container must have been drawn in this painter's last frame with an equal state, so a
    // moved parent also forces it to render. copy() doesn't visit the containers inside, which
    // keep their older number and have to be rendered once before they can be copied themselves.
    if (!isChanged && _filter < 0 && _lastNumber && drawn.frame == _lastNumber && drawn.state == _state) {
        copy(drawn);
    } else {
        uint32_t passing = _passing;
        object.render(*this);
        // Frame 0 never matches, so this container is rendered again next time. The counter has
        // also risen for all containers around it.
        if (passing != _passing || _filter >= 0)
            now.frame = 0;
    }
    now.stepCount = _frame.steps.size() - now.firstStep;
    now.vertexCount = _frame.vertexCount - now.firstVertex;
    drawn = now;
}

// Combines two colour filters into one that applies `first` and then `second`.
static std::array<float, 20> joined(const std::array<float, 20>& first, const std::array<float, 20>& second)
{
    std::array<float, 20> both{};
    for (size_t row = 0; row < 4; ++row)
        for (size_t column = 0; column < 5; ++column) {
            // The fifth column is an offset, which the second filter adds once: if the first adds
            // 10 and the second halves and adds 5, the joined offset is 5 + 0.5 * 10 = 10.
            float value = column == 4 ? second[row * 5 + 4] : 0;
            for (size_t i = 0; i < 4; ++i)
                value += second[row * 5 + i] * first[i * 5 + column];
            both[row * 5 + column] = value;
        }
    return both;
}

void Painter::drawFiltered(DisplayObject& object, bool isChanged)
{
    int outer = _filter;
    if (object._filter) {
        // The steps refer to filters by index, and beginFrame() empties that list, so these steps
        // can't be copied to another frame.
        ++_passing;
        auto matrix = object._filter->matrix();
        // The object's own filter is applied first and the outer one to its result.
        _frame.filters.push_back(outer < 0 ? matrix : joined(matrix, _frame.filters[size_t(outer)]));
        _filter = int(_frame.filters.size()) - 1;
    }
    if (object._mask)
        drawMasked(object, isChanged);
    else
        drawContent(object, isChanged);
    _filter = outer;
}

void Painter::drawMasked(DisplayObject& object, bool isChanged)
{
    DisplayObject& mask = *object._mask;
    // A mask in another container can change without a change in the object's own container, which
    // would then be copied with the old mask.
    if (mask._parent && mask._parent != object._parent)
        ++_passing;
    Matrix matrix = object.maskMatrix().then(_state.matrix);
    Rectangle outer = _state.cut, area;
    size_t firstStep = _frame.steps.size(), firstVertex = _frame.vertexCount;
    // A plain rectangle needs no shape in the frame, because narrowing `cut` has the same effect.
    bool isRectangle = findRectangle(mask, matrix, area);
    if (!isRectangle)
        area = drawShape(mask, matrix);
    size_t shapeEnd = _frame.vertexCount;
    _state.cut = area.intersected(outer);
    if (!_state.cut.isEmpty())
        drawContent(object, isChanged);
    // No vertices were added after the shape, so the content is empty or lies outside the mask.
    if (_frame.vertexCount == shapeEnd) {
        // Nothing is visible inside the mask, so its shape isn't needed.
        _frame.steps.resize(firstStep);
        _frame.vertexCount = firstVertex;
    } else if (!isRectangle) {
        // `area` is already in pixels of the window, so it must not be transformed again. draw()
        // restores the matrix afterwards.
        _state.matrix = {};
        _kind = FrameStep::EndMask;
        add(nullptr, area, 0, 1);
        _kind = FrameStep::Draw;
    }
    _state.cut = outer;
}

bool Painter::findRectangle(DisplayObject& shape, const Matrix& matrix, Rectangle& area)
{
    // A mask doesn't pass through draw(), which clears this flag for other objects. This function
    // runs for either kind of mask, so it is done here.
    shape._changed = false;
    if (!shape._isContainer) {
        area = matrix.map(shape.contentBounds());
        // A quarter turn leaves tiny remainders instead of zeros, so the limit depends on the size
        // of the matrix: without scaling it is 2e-6.
        double tiny = 1e-6 * (std::abs(matrix.a) + std::abs(matrix.b) + std::abs(matrix.c) + std::abs(matrix.d));
        bool isUpright = std::max(std::abs(matrix.b), std::abs(matrix.c)) <= tiny;
        bool isQuarterTurned = std::max(std::abs(matrix.a), std::abs(matrix.d)) <= tiny;
        return shape.isRectangle() && (isUpright || isQuarterTurned);
    }
    DisplayObject* only = nullptr;
    for (auto& child : static_cast<Container&>(shape)._children) {
        if (!child->_visible || child->_masked)
            continue;
        if (only)
            return false;
        only = child.get();
    }
    // The container must show nothing of its own besides its single visible child. Without such a
    // child, the result is false, and drawShape() then finds an empty area.
    return only && shape.contentBounds().isEmpty() && findRectangle(*only, only->_matrix.then(matrix), area);
}

Rectangle Painter::drawShape(DisplayObject& mask, const Matrix& matrix)
{
    size_t first = _frame.vertexCount;
    State outer = _state;
    _state.matrix = matrix;
    _kind = FrameStep::Shape;
    drawContent(mask, true);
    _kind = FrameStep::Draw;
    _state = outer;
    // The empty area makes `cut` empty in drawMasked(), so nothing of the object is drawn.
    if (first == _frame.vertexCount)
        return {};
    // This step has no vertices and only marks where the shape ends.
    stepFor({.kind = FrameStep::ShapeDone}, _frame.vertexCount);

    // Only the vertices in use may be measured, because the vector also holds spare ones.
    auto vertices = std::span(_frame.vertices).subspan(first, _frame.vertexCount - first);
    auto [left, right] = std::ranges::minmax(vertices, {}, &Vertex::x);
    auto [top, bottom] = std::ranges::minmax(vertices, {}, &Vertex::y);
    // Round outwards, because pixels at the edge are partly covered.
    double x = std::floor(double(left.x)), y = std::floor(double(top.y));
    // A shape from 10.3 to 20.2 gets x = 10 and a width of 21 - 10 = 11.
    return {x, y, std::ceil(double(right.x)) - x, std::ceil(double(bottom.y)) - y};
}

void Painter::copy(const Drawn& drawn)
{
    if (drawn.stepCount == 0 && drawn.vertexCount == 0)
        return;
    size_t first = addVertices(drawn.vertexCount), end = drawn.firstVertex + drawn.vertexCount;
    std::copy_n(&_lastFrame.vertices[drawn.firstVertex], drawn.vertexCount, &_frame.vertices[first]);
    std::copy_n(&_lastFrame.edges[drawn.firstVertex / 4], drawn.vertexCount / 4, &_frame.edges[first / 4]);
    // The first of these vertices may belong to a step that an earlier object has begun.
    for (size_t i = std::max(drawn.firstStep, size_t(1)) - 1; i < drawn.firstStep + drawn.stepCount; ++i) {
        const FrameStep& step = _lastFrame.steps[i];
        size_t from = std::max(step.firstVertex, drawn.firstVertex);
        size_t to = std::max(from, std::min(step.firstVertex + step.vertexCount, end));
        // The end of a shape has no vertices and would be lost without the second condition. The
        // comparison with `firstStep` keeps out one that belongs to an earlier object.
        if (from < to || (i >= drawn.firstStep && step.look.kind == FrameStep::ShapeDone))
            stepFor(step.look, first + from - drawn.firstVertex).extend(to - from, step.hasEdges);
    }
}

void Painter::drawTexture(
    const Ref<Texture>& texture, const Rectangle& area, int color, double alpha, float maskThreshold)
{
    // Without a threshold, the whole rectangle belongs to the mask, so the texture doesn't matter
    // and may even be null.
    if (isShape() && maskThreshold <= 0) {
        add(nullptr, area, color, 1);
    } else if (texture && !texture->isDisposed()) {
        _threshold = isShape() ? maskThreshold : 0;
        add(texture.get(), area, color, alpha);
        // add() reads the threshold for every rectangle, so it must not stay set for the next one.
        _threshold = 0;
    }
}

void Painter::drawRectangle(const Rectangle& area, int color, double alpha) { add(nullptr, area, color, alpha); }

static uint32_t multiplied(int color, double alpha)
{
    if (color == 0xffffff && alpha >= 1)
        return 0xffffffff;
    // The colour is multiplied by its opacity, and red ends up in the lowest byte: 0xff8000 at 0.5
    // has an opacity of 128 and becomes 0x80004080.
    uint32_t opacity = toUint32(std::clamp(alpha, 0., 1.) * 255 + 0.5);
    auto part = [&](int shift) { return ((uint32_t(color) >> shift & 255) * opacity + 127) / 255; };
    return part(16) | part(8) << 8 | part(0) << 16 | opacity << 24;
}

// Returns whether all four corners lie beyond the same side of the visible area.
static bool isOutside(const Rectangle& cut, std::array<float, 4> x, std::array<float, 4> y)
{
    auto isBeyond = [](const std::array<float, 4>& places, double from, double to) {
        auto [least, most] = std::ranges::minmax(places);
        // A rotated rectangle beyond a corner of the area can pass this test. That costs four
        // vertices but doesn't change the picture.
        return double(most) <= from || double(least) >= to;
    };
    return isBeyond(x, cut.x, cut.right()) || isBeyond(y, cut.y, cut.bottom());
}

void Painter::add(const Texture* texture, const Rectangle& area, int color, double alpha)
{
    const Matrix& m = _state.matrix;
    Point first = m.map(Point{area.x, area.y});
    Point across{m.a * area.width, m.b * area.width}, down{m.c * area.height, m.d * area.height};
    float x0 = float(first.x), x1 = float(first.x + across.x), x2 = float(first.x + down.x);
    float y0 = float(first.y), y1 = float(first.y + across.y), y2 = float(first.y + down.y);
    float x3 = float(first.x + across.x + down.x), y3 = float(first.y + across.y + down.y);

    const Rectangle& cut = _state.cut;
    // If the first corner is visible, the rectangle can't be outside, which saves the longer test.
    if (!cut.contains(first) && isOutside(cut, {x0, x1, x2, x3}, {y0, y1, y2, y3}))
        return;

    // Kept behind a reference to a heap object, so it isn't destroyed when the program ends.
    static const auto& white = *new Ref<Texture>(make<Texture>());
    const Texture& shown = texture ? *texture : *white;
    GpuImage* image = shown._image.get();
    // If the texture's pixels match those of the screen exactly, neighbours in the same atlas can't show at the edges.
    // A filter or a threshold needs the edges in any case.
    auto isRound = [](float place) { return float(toInt32(double(place))) == place; };
    // For example, a part 32 pixels wide can be exact from 10 to 42, but not from 10.5 to 42.5.
    bool isExact = shown._isWhole
        || (x0 == x2 && x3 - x0 == float(shown._part.width) && y3 - y0 == float(shown._part.height) && isRound(x0)
            && isRound(y0));
    bool hasEdges = !isExact || _filter >= 0 || _threshold > 0;

    // Must come before addVertices(), while `vertexCount` is still the index of the first new
    // vertex. A different image, cut, filter, threshold or blend mode begins a new step.
    stepFor({_kind, _state.blendMode, _filter, _threshold, image, cut}, _frame.vertexCount).extend(4, hasEdges);

    uint32_t tint = multiplied(color, alpha * _state.alpha);
    size_t place = addVertices(4);
    _frame.edges[place / 4] = shown._edges;
    Vertex* corner = &_frame.vertices[place];
    const auto& [left, top, right, bottom] = shown._corners;
    corner[0] = {x0, y0, left, top, tint};
    corner[1] = {x1, y1, right, top, tint};
    corner[2] = {x2, y2, left, bottom, tint};
    corner[3] = {x3, y3, right, bottom, tint};
}
