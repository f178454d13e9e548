/*
 * Queues the touches and keys that are reported and turns them into events in deliverInput().
 * Touch reports are split into batches for deliverTouches(), which updates the shared `_touches`,
 * sends one touch event to the objects concerned and lets tellOfMouse() derive mouse events from
 * the oldest touch. Keys follow after the touches. A touch keeps the chain of objects it got when
 * it began or hovered, whereas `_underPointer` follows its current position.
 */
#include "platform/display/Stage.h"

#include "platform/display/MouseEvent.h"

Stage::Stage() { _stage = this; }

Stage::~Stage() { _stage = nullptr; }

void Stage::setStageWidth(double width)
{
    _stageWidth = width;
    changed();
}
void Stage::setStageHeight(double height)
{
    _stageHeight = height;
    changed();
}
void Stage::setViewPort(Rectangle viewPort)
{
    _viewPort = viewPort;
    changed();
}
void Stage::setColor(int color)
{
    _color = color;
    changed();
}

// Falls back to the stage itself, so the result is never null. chainAt() therefore gives at least
// one object, which deliverTouches() needs for `front()`.
Ref<DisplayObject> Stage::hitTest(Point point)
{
    auto target = Container::hitTest(point);
    return target ? target : this;
}

void Stage::enterFrame()
{
    if (!_frameListeners)
        return;
    // Objects that start listening meanwhile begin with the next frame. Those that leave the stage miss this one.
    std::vector<Ref<DisplayObject>> listening = std::move(_listening);
    collectFrameListeners(listening);
    auto event = make<Event>("enterFrame");
    for (auto& object : listening)
        if (object->_stage == this) {
            setTarget(*event, object);
            object->tellEach(event);
        }
    listening.clear();
    _listening = std::move(listening);
}

static bool holds(const std::vector<Ref<DisplayObject>>& chain, const Ref<DisplayObject>& object)
{
    return std::find(chain.begin(), chain.end(), object) != chain.end();
}

// Searches backwards for the newest report of this finger and overwrites its position if the phase
// is the same: Began, Moved to 10, Moved to 20 becomes Began, Moved to 20. Another phase in
// between stops the search.
void Stage::reportTouch(int id, Ref<TouchPhase> phase, Point position)
{
    if (phase == TouchPhase::Moved || phase == TouchPhase::Hover)
        for (size_t i = _reports.size(); i-- > 0;)
            if (_reports[i].id == id) {
                if (_reports[i].phase != phase)
                    break;
                _reports[i].position = position;
                return;
            }
    _reports.push_back({id, phase, position});
}

void Stage::cancelTouches(Ref<DisplayObject> within)
{
    for (auto& touch : _touches)
        if (!(touch->_phase == TouchPhase::Hover) && (!within || holds(touch->_chain, within))) {
            reportTouch(touch->_id, TouchPhase::Moved, Touch::kFarOff);
            reportTouch(touch->_id, TouchPhase::Ended, Touch::kFarOff);
        }
}

void Stage::reportKey(bool down, int keyCode, bool ctrl, bool alt, bool shift)
{
    _keys.push_back(make<KeyEvent>(down ? "keyDown" : "keyUp", keyCode, ctrl, alt, shift));
}

void Stage::deliverInput()
{
    // An event has only one phase for each finger, so deliver at most one report per finger at a time.
    auto reports = std::exchange(_reports, {});
    // Reports 1 Began, 2 Began, 1 Moved make two batches: the first two, then the third. The first
    // report of a batch always counts as new, so the loop advances.
    for (size_t from = 0, to = 0; from < reports.size(); from = to) {
        auto isNew = [&](int id) {
            return std::none_of(&reports[from], &reports[to], [&](auto& report) { return report.id == id; });
        };
        while (to < reports.size() && isNew(reports[to].id))
            ++to;
        deliverTouches({&reports[from], to - from});
    }
    // The queue is emptied only here, so keys that listeners report during the touches still go
    // out in this call. Touches reported meanwhile wait for the next one.
    for (auto& event : std::exchange(_keys, {})) {
        setTarget(*event, this);
        tellEach(event);
    }
}

Ref<Touch> Stage::touchOf(int id) const
{
    auto at = std::find_if(_touches.begin(), _touches.end(), [&](auto& touch) { return touch->_id == id; });
    return at == _touches.end() ? nullptr : *at;
}

Stage::Chain Stage::chainAt(Point position)
{
    Chain chain;
    for (auto object = hitTest(position); object; object = object->parent())
        chain.push_back(object);
    return chain;
}

void Stage::deliverTouches(std::span<const Report> reports)
{
    // Touches without a report in this batch must not repeat their last phase, such as Began.
    for (auto& touch : _touches)
        if (touch->isDown())
            touch->_phase = TouchPhase::Stationary;

    std::vector<Ref<Touch>> reported;
    Chain told;
    for (auto& report : reports) {
        auto touch = touchOf(report.id);
        bool wasDown = touch && touch->isDown();
        bool isNew = report.phase == TouchPhase::Hover || report.phase == TouchPhase::Began;
        // Hover and Began need a touch that isn't down, the other phases one that is. A second
        // Began or the Ended of an unknown finger is ignored.
        if (wasDown == isNew)
            continue;
        if (!touch) {
            touch = make<Touch>();
            touch->_id = report.id;
            _touches.push_back(touch);
        }
        touch->_global = report.position;
        touch->_phase = report.phase;
        if (isNew) {
            // Set only here, so later moves and the end still go to the objects where the touch
            // began.
            touch->_chain = chainAt(report.position);
            touch->_target = touch->_chain.front();
            bool isMouse = report.id == MOUSE;
            auto pointer = touchOf(MOUSE);
            if (isMouse || (pointer && !pointer->isDown())) {
                // A finger takes the place of the pointer, which would otherwise hide it from the objects below both.
                if (!isMouse)
                    std::erase(_touches, pointer);
                for (auto& object : std::exchange(_hovered, isMouse ? touch->_chain : Chain()))
                    if (!holds(touch->_chain, object))
                        told.push_back(object);
            }
        }
        reported.push_back(touch);
    }
    if (reported.empty())
        return;

    auto event = make<TouchEvent>(make<List<Ref<Touch>>>(_touches));
    auto tell = [&](const Ref<DisplayObject>& object, const Ref<DisplayObject>& target) {
        setTarget(*event, target);
        object->tellEach(event);
    };
    Chain left = told;
    for (auto& object : left)
        tell(object, left.front());
    for (auto& touch : reported)
        for (auto& object : touch->_chain)
            if (!holds(told, object)) {
                told.push_back(object);
                tell(object, touch->_target);
            }
    // New touches are appended, so the front one is the oldest. Further fingers cause no mouse
    // events while it lasts.
    for (auto& touch : reported)
        if (touch == _touches.front())
            tellOfMouse(*touch);
    // Ended touches have to stay until here, because tellOfMouse() needs them for MOUSE_UP and
    // CLICK.
    std::erase_if(_touches, [](auto& touch) { return touch->_phase == TouchPhase::Ended; });
}

void Stage::tellOfMouse(const Touch& touch)
{
    // A stage without a width accepts any point. Otherwise a point outside gives an empty chain,
    // so a touch that ends there causes neither MOUSE_UP nor CLICK.
    bool isHere = _stageWidth <= 0 || Rectangle{0, 0, _stageWidth, _stageHeight}.contains(touch._global);
    Chain now = isHere ? chainAt(touch._global) : Chain();
    auto tell = [&](const Ref<DisplayObject>& object, const char* type) {
        if (!object->hearsMouse() || !object->hasEventListener(type))
            return;
        auto event = make<MouseEvent>(type);
        setTarget(*event, touch._target);
        object->tellEach(event);
    };

    bool hasEnded = touch._phase == TouchPhase::Ended;
    // A finger that was lifted isn't over any object.
    Chain before = std::exchange(_underPointer, hasEnded && touch._id != MOUSE ? Chain() : now);
    // When the chain changes from icon, button, stage to label, button, stage, only the icon gets
    // ROLL_OUT and only the label ROLL_OVER.
    for (auto& object : before)
        if (!holds(now, object))
            tell(object, MouseEvent::ROLL_OUT);
    for (auto& object : now)
        if (!holds(before, object))
            tell(object, MouseEvent::ROLL_OVER);
    if (touch._phase == TouchPhase::Began)
        for (auto& object : now)
            tell(object, MouseEvent::MOUSE_DOWN);
    if (!hasEnded)
        return;
    for (auto& object : now)
        tell(object, MouseEvent::MOUSE_UP);
    for (auto& object : now)
        if (touch.isTouching(object))
            tell(object, MouseEvent::CLICK);
    // These objects are still in `now`, so the comparison of the chains above sent them no
    // ROLL_OUT. They get it last, after CLICK.
    if (touch._id != MOUSE)
        for (auto& object : now)
            tell(object, MouseEvent::ROLL_OUT);
}

// One object in the chain is enough, so a container's hand cursor also applies over its children.
bool Stage::showsHand() const
{
    return std::any_of(_underPointer.begin(), _underPointer.end(), [](auto& object) { return object->_useHandCursor; });
}
