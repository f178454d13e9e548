#pragma once

#include "starpak/definition/starscript/vm/FunctionInvocationContext.h"

// What an entry on the script stack stands for.
class SvmStackFrameType : public Enum {
    CLASS()
public:
    // FunctionFrame is a script's function. The others are calls by the application: NativeFunctionProxy of a script's
    // callback, SuperClassProxy of a function that a script overrides.
    static Constant<SvmStackFrameType> FunctionFrame, NativeFunctionProxy, SuperClassProxy;
};

// An entry on the script stack.
class SvmStackFrame : public Object {
    CLASS()
public:
    static constexpr int NO_LINE = -999;

    PROPERTY Ref<SvmStackFrameType> frameType() const { return type ? type->ref() : nullptr; }

    PROPERTY Ref<SvmFunction> svmFunction() const { return function; }
    int line = 0;

    const Constant<SvmStackFrameType>* type = nullptr;
    // The function that is running. Its caller keeps it alive. After an error, the entry stays until the stack trace
    // has been created.
    SvmFunction* function = nullptr;
    // The variables of the call. The next call at this position of the stack uses the same object, unless an inner
    // function still needs it.
    Ref<FunctionInvocationContext> context;
};

// The script stack: the functions of scripts that are running, and where the application has called them.
class SvmStackTrace : public Object {
    CLASS()
public:
    static constexpr int STACK_SIZE = 500;

    // add() and addMarker() add an entry to the script stack, and throw an error if the stack is full. remove() removes
    // the last entry.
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
    // Returns all entries, beginning with the innermost call.
    static Ref<List<Ref<SvmStackFrame>>> getFrames();
    static void setLine(int sourceLine) { *_line = sourceLine; }

    // Returns the position of the last entry on the script stack. Creates the stack on first use, because that must not
    // happen while a script runs.
    UNLISTED static int preparedPosition()
    {
        if (_size == 0) [[unlikely]]
            makeRoom();
        return _position;
    }
    // Adds an entry for a function that is called by another script. Such a call doesn't need the application's own
    // stack, so that isn't checked.
    UNLISTED static SvmStackFrame& pushCall()
    {
        if (_position + 1 >= _size) [[unlikely]]
            makeRoom();
        SvmStackFrame& frame = *_frames[_position + 1].get();
        pushCall(frame);
        return frame;
    }
    // Returns the next free entry of the script stack, or null if the stack is full. pushCall() must then be called
    // with the entry to add it.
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
    // Throws an error if the application's own stack is nearly full. Called where no entry is added to the script
    // stack, because that would check the same.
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
    // Replaces all entries at a restart. Functions that are still running keep the old ones.
    static void makeFrames();

    static inline Ref<SvmStackFrame>* _frames = nullptr;
    static inline int _size = 0;
    static inline int _position = -1;
    static inline int _noLine = 0;
    // Points to the source line of the innermost entry on the script stack.
    static inline int* _line = &_noLine;
    // The application's own stack is nearly full if it reaches this address.
    static inline const char* _lowestAddress = nullptr;
};

// Must exist while the application calls a script. Its destructor restores the script stack, even after an error. If a
// script is running already, it does nothing, so that an error still finds the functions that it has passed.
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
