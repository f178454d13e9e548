/*
 * Sets up the script stack on first use, stops calls that go too deep, and lists the entries for a
 * stack trace. The inline functions of the header test for room themselves and come to makeRoom()
 * only if the stack is missing or full.
 */
#include "starpak/definition/starscript/vm/SvmStackTrace.h"

#include "common/ApplicationRestartSignal.h"

#include <pthread.h>

// Returns the end of the thread's stack, with some space left for functions that scripts call.
static const char* endOfStack()
{
    pthread_attr_t attributes;
    void* lowest = nullptr;
    size_t size = 0;
    if (pthread_getattr_np(pthread_self(), &attributes) != 0)
        return nullptr;
    pthread_attr_getstack(&attributes, &lowest, &size);
    pthread_attr_destroy(&attributes);
    // A stack of 1 MB keeps 256 KB free, and one of 8 MB keeps 512 KB. If null was returned above,
    // no address is lower, so only the number of entries is limited.
    return static_cast<const char*>(lowest) + std::min<size_t>(size / 4, 512 << 10);
}

void SvmStackTrace::makeRoom()
{
    if (_size == 0) {
        _frames = new Ref<SvmStackFrame>[STACK_SIZE];
        _size = STACK_SIZE;
        _lowestAddress = endOfStack();
        makeFrames();
        ApplicationRestartSignal::signal()->add(&SvmStackTrace::makeFrames);
    }
    if (_position + 1 >= _size || static_cast<char*>(__builtin_frame_address(0)) < _lowestAddress)
        throw Error("SVM Stack Overflow", 1023);
}

void SvmStackTrace::makeFrames()
{
    for (int i = 0; i < STACK_SIZE; ++i)
        _frames[i] = make<SvmStackFrame>();
    _position = -1;
    // The old pointer leads into an entry that was just replaced, so setLine() needs another
    // target until the next push.
    _line = &_noLine;
}

void SvmStackTrace::addMarker(Ref<SvmStackFrameType> markerType)
{
    bool isCallback = markerType == SvmStackFrameType::NativeFunctionProxy;
    // The entry stores the address of its type, so a static constant is passed and not the
    // parameter, which ends with this call.
    push(isCallback ? SvmStackFrameType::NativeFunctionProxy : SvmStackFrameType::SuperClassProxy).line =
        SvmStackFrame::NO_LINE;
}

Ref<List<Ref<SvmStackFrame>>> SvmStackTrace::getFrames()
{
    auto frames = make<List<Ref<SvmStackFrame>>>();
    for (int i = _position; i >= 0; --i)
        frames->push(_frames[i]);
    return frames;
}
