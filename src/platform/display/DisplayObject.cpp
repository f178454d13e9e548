/*
 * Keeps the place, the look and the links of objects in the display tree, along with the blend
 * modes and filters they use. A setter that finds a new value marks what must be drawn again:
 * changed() starts at the object itself, placeChanged() at its container, and both go upwards.
 * Where that path can't reach what depends on a change, as with masks, Painter::forgetFrames() is
 * used instead. Scale, skew and rotation are stored beside the matrix, and each side is computed
 * from the other when it is set. Bounds, points and masks are converted by joining the matrices on
 * the way up to the topmost container.
 */
#include "platform/display/DisplayObject.h"

#include "platform/display/Stage.h"

// The list is created on first use and never destroyed, so references to it stay valid until the
// program ends. "auto" must stay at index 0, which is the initial mode of an object and the one
// that a null name selects. The numbers are indices in `factors`: "normal" has 1 and 5, so it adds
// the colour times "one" to the background times "oneMinusSourceAlpha".
std::vector<BlendMode::Mode>& BlendMode::all()
{
    // The factors are meant for colours that are already multiplied by their alpha.
    static auto& modes = *new std::vector<Mode>{
        {"auto", 1, 5}, {"normal", 1, 5}, {"multiply", 6, 5}, {"screen", 1, 3}, {"add", 1, 1}, {"erase", 0, 5}};
    return modes;
}

static uint8_t factorNamed(const Text& name)
{
    for (uint8_t i = 0; i < std::size(BlendMode::factors); ++i)
        if (name == BlendMode::factors[i])
            return i;
    throw Error("unknown blend factor: " + name);
}

static int blendModeNamed(const Text& name)
{
    auto& all = BlendMode::all();
    auto at = std::find_if(all.begin(), all.end(), [&](auto& mode) { return mode.name == name; });
    return at == all.end() ? -1 : int(at - all.begin());
}

void BlendMode::add(Text name, Text sourceFactor, Text destinationFactor)
{
    // Both factors are looked up before the list is touched, so an unknown name leaves it as it
    // was. A known mode is replaced in its place, because objects refer to it by index.
    Mode mode{name, factorNamed(sourceFactor), factorNamed(destinationFactor)};
    if (int known = blendModeNamed(name); known >= 0)
        all()[size_t(known)] = mode;
    else
        all().push_back(mode);
}

bool BlendMode::isKnown(const Text& name) { return blendModeNamed(name) >= 0; }

void Filter::adjustSaturation(double saturation)
{
    // How much each colour contributes to the brightness.
    constexpr double weights[] = {0.299, 0.587, 0.114};
    // Each new row is mixed from all three old colour rows, so they must be copied before the
    // first one is overwritten.
    std::array<float, 20> before = _matrix;
    for (size_t row = 0; row < 3; ++row)
        for (size_t column = 0; column < 5; ++column) {
            // The weights add up to 1, so greys stay as they are. On a new filter, -1 makes all
            // three rows 0.299, 0.587, 0.114, which is plain brightness. With 1, the red row
            // becomes 1.701, -0.587, -0.114.
            double value = (saturation + 1) * double(before[row * 5 + column]);
            for (size_t i = 0; i < 3; ++i)
                value -= saturation * weights[i] * double(before[i * 5 + column]);
            _matrix[row * 5 + column] = float(value);
        }
    // The filter doesn't know which objects use it, so it can't mark them as changed.
    Painter::forgetFrames();
}

void Filter::addColor(double red, double green, double blue)
{
    _matrix[4] += float(red);
    _matrix[9] += float(green);
    _matrix[14] += float(blue);
}

void Filter::reset()
{
    _matrix = Filter()._matrix;
    Painter::forgetFrames();
}

DisplayObject::~DisplayObject()
{
    // The mask still exists here, because `_mask` is a counted reference that is released only
    // after this.
    if (_mask)
        --_mask->_masked;
}

Ref<Container> DisplayObject::parent() const { return _parent; }
Ref<Stage> DisplayObject::stage() const { return _stage; }

Ref<DisplayObject> DisplayObject::root() const
{
    const DisplayObject* top = this;
    while (top->_parent)
        top = top->_parent;
    return const_cast<DisplayObject*>(top);
}

void DisplayObject::changed()
{
    // The walk can end at an object that is already marked, because the containers above it were
    // marked at that time. It also ends at a hidden object, whose content doesn't show in its
    // container.
    for (DisplayObject* object = this; object && !object->_changed; object = object->_parent) {
        object->_changed = true;
        // The objects that use this mask can be elsewhere in the tree, where this walk doesn't
        // come by.
        if (object->_masked)
            Painter::forgetFrames();
        if (!object->_visible)
            return;
    }
}

void DisplayObject::placeChanged()
{
    if (_masked)
        Painter::forgetFrames();
    // Only the container is marked. The object's own content is the same and just appears in
    // another place or with another look.
    if (_parent && _visible)
        _parent->changed();
}

// Sets the field, and returns whether its value has changed.
template <class T> static bool replace(T& field, T value)
{
    if (field == value)
        return false;
    field = std::move(value);
    return true;
}

void DisplayObject::setVisible(bool visible)
{
    if (_visible == visible)
        return;
    _visible = visible;
    // placeChanged() won't do here: it ignores hidden objects, so the container would not learn
    // that this one has just disappeared.
    if (_parent)
        _parent->changed();
}

void DisplayObject::setAlpha(double alpha)
{
    if (replace(_alpha, alpha))
        placeChanged();
}

void DisplayObject::setX(double x)
{
    if (replace(_matrix.tx, x))
        placeChanged();
}
void DisplayObject::setY(double y)
{
    if (replace(_matrix.ty, y))
        placeChanged();
}
void DisplayObject::setScaleX(double scale)
{
    if (replace(_scaleX, scale))
        updateMatrix();
}
void DisplayObject::setScaleY(double scale)
{
    if (replace(_scaleY, scale))
        updateMatrix();
}
void DisplayObject::setSkewX(double skew)
{
    if (replace(_skewX, skew))
        updateMatrix();
}
void DisplayObject::setSkewY(double skew)
{
    if (replace(_skewY, skew))
        updateMatrix();
}
void DisplayObject::setRotation(double radians)
{
    if (replace(_rotation, radians))
        updateMatrix();
}

void DisplayObject::updateMatrix()
{
    // The x axis is turned by skewY and the y axis by skewX, each together with the rotation. A
    // quarter turn with scaleX 2 and scaleY 1 makes the axes (0, 2) and (-1, 0), apart from
    // rounding. The position is kept.
    double alongX = _skewY + _rotation, alongY = _skewX + _rotation;
    if (alongX == 0 && alongY == 0)
        _matrix = {_scaleX, 0, 0, _scaleY, _matrix.tx, _matrix.ty};
    else
        _matrix = {_scaleX * std::cos(alongX), _scaleX * std::sin(alongX), -_scaleY * std::sin(alongY),
            _scaleY * std::cos(alongY), _matrix.tx, _matrix.ty};
    placeChanged();
}

void DisplayObject::setTransformationMatrix(Matrix matrix)
{
    // If the matrix is the same, scale, skew and rotation also keep the values by which they were
    // set.
    if (_matrix == matrix)
        return;
    _matrix = matrix;
    placeChanged();
    // Angles stay within a quarter turn to either side. Larger turns become a negative scale.
    auto angle = [](double across, double along) { return across == 0 ? 0 : std::atan(across / along); };
    // Divides by the cosine or the sine, whichever is larger, so that the divisor is never close
    // to zero. After a quarter turn, `along` is 0 and the length comes from `across`. A half turn
    // gives angle 0 and a scale of -1 on both axes.
    auto length = [](double along, double across, double angle) {
        return std::abs(angle) < M_PI_4 ? along / std::cos(angle) : across / std::sin(angle);
    };
    _skewX = angle(-matrix.c, matrix.d);
    _skewY = angle(matrix.b, matrix.a);
    _scaleX = length(matrix.a, matrix.b, _skewY);
    _scaleY = length(matrix.d, -matrix.c, _skewX);
    _rotation = 0;
    // Two equal skews are the same as a rotation. The tolerance allows for rounding in the arc
    // tangents.
    if (std::abs(_skewX - _skewY) < 1e-9) {
        _rotation = _skewY;
        _skewX = _skewY = 0;
    }
}

double DisplayObject::width() const { return boundsIn(_matrix).width; }
double DisplayObject::height() const { return boundsIn(_matrix).height; }

void DisplayObject::setWidth(double width)
{
    // At scale 0 the width is 0 too and says nothing about the content, so it is measured at scale
    // 1.
    if (_scaleX == 0 || !std::isfinite(_scaleX))
        setScaleX(1);
    // An object that is 50 wide at scale 0.5 has an unscaled width of 100, so a width of 200 sets
    // the scale to 2. An empty object keeps its scale.
    if (double unscaled = this->width() / std::abs(_scaleX); unscaled > 0)
        setScaleX(width / unscaled);
}

void DisplayObject::setHeight(double height)
{
    if (_scaleY == 0 || !std::isfinite(_scaleY))
        setScaleY(1);
    if (double unscaled = this->height() / std::abs(_scaleY); unscaled > 0)
        setScaleY(height / unscaled);
}

Rectangle DisplayObject::getBounds(Ref<DisplayObject> space) const { return boundsIn(matrixTo(space)); }

Point DisplayObject::localToGlobal(Point point) const
{
    // The matrix of the topmost object is left out, since global points are in its own
    // coordinates. matrixToRoot() does the same.
    for (const DisplayObject* object = this; object->_parent; object = object->_parent)
        point = object->_matrix.map(point);
    return point;
}

Point DisplayObject::globalToLocal(Point point) const { return matrixToRoot().inverted().map(point); }

Matrix DisplayObject::matrixToRoot() const
{
    Matrix matrix;
    for (const DisplayObject* object = this; object->_parent; object = object->_parent)
        matrix = matrix.then(object->_matrix);
    return matrix;
}

Matrix DisplayObject::matrixTo(Ref<DisplayObject> space) const
{
    if (!space || space == this)
        return {};
    Matrix matrix;
    for (const DisplayObject* object = this; object->_parent; object = object->_parent) {
        matrix = matrix.then(object->_matrix);
        // A container above this object is found on the way up, which saves inverting a matrix.
        // Any other object is reached through the topmost container.
        if (space == object->_parent)
            return matrix;
    }
    return matrix.then(space->matrixToRoot().inverted());
}

Text DisplayObject::blendMode() const { return BlendMode::all()[_blendMode].name; }

void DisplayObject::setBlendMode(Text mode)
{
    int known = mode.isNull() ? 0 : blendModeNamed(mode);
    if (known < 0)
        throw Error("unknown blend mode: " + mode);
    if (replace(_blendMode, uint8_t(known)))
        placeChanged();
}

void DisplayObject::setFilter(Ref<Filter> filter)
{
    if (replace(_filter, std::move(filter)))
        placeChanged();
}

void DisplayObject::setMask(Ref<DisplayObject> mask)
{
    if (_mask == mask)
        return;
    if (mask == this)
        throw Error("an object can't be its own mask: " + toString());
    // Both counts must match the `_mask` fields that refer to each object, since a count above
    // zero keeps an object from being touched. The check above throws before they change.
    if (_mask)
        --_mask->_masked;
    if (mask)
        ++mask->_masked;
    _mask = std::move(mask);
    // An object disappears when it becomes a mask, and reappears afterwards. So draw the whole stage again.
    Painter::forgetFrames();
}

Matrix DisplayObject::maskMatrix() const
{
    // Two objects without a parent are not siblings, although both parents are null. They belong
    // to the next case.
    if (_mask->_parent == _parent && _parent)
        return _mask->_matrix.then(_matrix.inverted());
    // A mask outside of this object's tree uses this object's coordinates.
    if (_mask->root() != root())
        return _mask->matrixToRoot().then(_mask->_parent ? Matrix() : _mask->_matrix);
    return _mask->matrixToRoot().then(matrixToRoot().inverted());
}

bool DisplayObject::takesTouchAt(Point point) const
{
    if (!_visible || !_touchable || _masked)
        return false;
    return !_mask || _mask->covers(maskMatrix().inverted().map(point));
}

Ref<DisplayObject> DisplayObject::hitTest(Point point)
{
    return takesTouchAt(point) && _mouseEnabled && contentBounds().contains(point) ? this : nullptr;
}

void DisplayObject::removeFromParent()
{
    if (_parent)
        _parent->removeChild(this);
}

void DisplayObject::dispose() { removeEventListeners(); }

void DisplayObject::dispatchEvent(Ref<Event> event)
{
    if (!event->bubbles()) {
        EventDispatcher::dispatchEvent(event);
        return;
    }
    // The path is fixed, and its objects are kept alive, before the first listener runs. Listeners
    // can therefore remove objects from the tree without disturbing the event.
    std::vector<Ref<DisplayObject>> chain;
    for (DisplayObject* object = this; object; object = object->_parent)
        chain.push_back(object);
    setTarget(*event, this);
    for (auto& object : chain) {
        object->tell(event, false);
        if (event->isStopped())
            return;
    }
}

void DisplayObject::listenersChanged()
{
    static const Text& enterFrame = *new Text("enterFrame");
    // An object counts once, however many listeners it has. `_hearsFrames` remembers whether it is
    // counted, so the containers above are updated only when that changes.
    bool hears = hasEventListener(enterFrame);
    if (hears == _hearsFrames)
        return;
    _hearsFrames = hears;
    for (DisplayObject* object = this; object; object = object->_parent)
        object->_frameListeners += hears ? 1 : -1;
}
