#pragma once

#include "starpak/definition/starscript/vm/FunctionInvocationContext.h"

class SvmStackFrameType : public Enum {
    CLASS()
public:
    // A script's function; the program calling a callback that is one; the program calling what a script overrides.
    static Constant<SvmStackFrameType> FunctionFrame, NativeFunctionProxy, SuperClassProxy;
};

// A place on the script stack.
class SvmStackFrame : public Object {
    CLASS()
public:
    static constexpr int NO_LINE = -999;

    PROPERTY Ref<SvmStackFrameType> frameType() const { return type ? type->ref() : nullptr; }

    PROPERTY Ref<SvmFunction> svmFunction() const { return function; }
    int line = 0;

    const Constant<SvmStackFrameType>* type = nullptr;
    // The call holds it. One that has failed leaves it for the stack trace, which is made at once.
    SvmFunction* function = nullptr;
    // Used again by the next call in this place, unless an inner function has kept it.
    Ref<FunctionInvocationContext> context;
};

// The functions that scripts are running, and where the program has called them.
class SvmStackTrace : public Object {
    CLASS()
public:
    static constexpr int STACK_SIZE = 500;

    // Both raise an error when the stack is full.
    static void add(Ref<SvmFunction> function) { push(SvmStackFrameType::FunctionFrame).function = function.get(); }
    static void addMarker(Ref<SvmStackFrameType> markerType);
    static void remove()
    {
        if (_position < 0)
            return;
        SvmStackFrame& frame = *_frames[_position--].get();
        frame.type = nullptr;
        frame.function = nullptr;
        frame.line = SvmStackFrame::NO_LINE;
        _line = _position >= 0 ? &_frames[_position].get()->line : &_noLine;
    }
    static int getCurrentPosition() { return _position; }
    static void restorePosition(int position)
    {
        while (_position > position)
            remove();
    }
    // Those in use, the innermost first.
    static Ref<List<Ref<SvmStackFrame>>> getFrames();
    static void setLine(int sourceLine) { *_line = sourceLine; }

    // The position, once there are frames: they must not be among the young objects of a script.
    UNLISTED static int preparedPosition()
    {
        if (_size == 0) [[unlikely]]
            makeRoom();
        return _position;
    }
    // Of a function that another script calls: the program's own stack does not grow with it.
    UNLISTED static SvmStackFrame& pushCall()
    {
        if (_position + 1 >= _size) [[unlikely]]
            makeRoom();
        SvmStackFrame& frame = *_frames[_position + 1].get();
        pushCall(frame);
        return frame;
    }
    // The same in two steps: the place is null when the stack is full.
    UNLISTED static SvmStackFrame* nextPlace()
    {
        return _position + 1 < _size ? _frames[_position + 1].get() : nullptr;
    }
    UNLISTED static void pushCall(SvmStackFrame& nextPlace)
    {
        ++_position;
        _line = &nextPlace.line;
        nextPlace.type = &SvmStackFrameType::FunctionFrame;
    }
    // For code that takes no place here: the same error when the program's own stack would soon end.
    UNLISTED static void requireStack()
    {
        if (static_cast<char*>(__builtin_frame_address(0)) < _lowestAddress) [[unlikely]]
            makeRoom();
    }
    UNLISTED static SvmStackFrame& push(const Constant<SvmStackFrameType>& type)
    {
        if (_position + 1 >= _size || static_cast<char*>(__builtin_frame_address(0)) < _lowestAddress) [[unlikely]]
            makeRoom();
        SvmStackFrame& frame = *_frames[++_position].get();
        _line = &frame.line;
        frame.type = &type;
        return frame;
    }

private:
    static void makeRoom();
    // Functions that run on after a restart still have the old frames.
    static void makeFrames();

    static inline Ref<SvmStackFrame>* _frames = nullptr;
    static inline int _size = 0;
    static inline int _position = -1;
    static inline int _noLine = 0;
    // Of the innermost frame.
    static inline int* _line = &_noLine;
    // Below it the program's own stack would soon end.
    static inline const char* _lowestAddress = nullptr;
};

// The way in for the program: whatever comes of the call, the script stack is afterwards as it was. Between scripts it
// does nothing, so that an error on its way out still finds the functions that it came from.
class ScriptEntry {
public:
    explicit ScriptEntry(bool always = false) : _isEntry(always || !YoungObjects::mayGo()) {}
    ~ScriptEntry()
    {
        YoungObjects::free();
        if (_isEntry)
            SvmStackTrace::restorePosition(_position);
    }

private:
    const bool _isEntry;
    const int _position = SvmStackTrace::preparedPosition();
    YoungObjects _young;
};
