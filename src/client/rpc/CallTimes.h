#pragma once

// When a call to the game server was first sent, and when it ended. These aren't times of a clock: each event gets the
// next whole number, so that their order is always known. 0 stands for "not yet".
struct CallTimes {
    int sent = 0, ended = 0;

    static int next() { return ++_latest; }
    // Returns the times of the call whose response is being processed. At any other moment, returns those of a call
    // that begins and ends now.
    static CallTimes current();

    bool isSent() const { return sent != 0; }
    bool isEnded() const { return ended != 0; }
    bool isSameCall(CallTimes other) const { return sent == other.sent; }
    // Returns true if this call had ended when the other one was sent. In this case, the server has processed this one
    // first.
    bool isBefore(CallTimes other) const { return isEnded() && other.isSent() && ended < other.sent; }
    // Returns true if both calls were under way at the same time. In this case, nobody knows which one the server has
    // processed first.
    bool crosses(CallTimes other) const
    {
        return isSent() && other.isSent() && !isSameCall(other) && !isBefore(other) && !other.isBefore(*this);
    }

private:
    friend class AnswerInProgress;

    static inline int _latest = 0;
    static inline const CallTimes* _answering = nullptr;
};

// While this object exists, the response of a call is being processed. The objects of requests and responses (wire
// objects) that are created meanwhile get the times of that call.
class AnswerInProgress {
public:
    explicit AnswerInProgress(CallTimes call) : _call(call), _previous(CallTimes::_answering)
    {
        CallTimes::_answering = &_call;
    }
    ~AnswerInProgress() { CallTimes::_answering = _previous; }
    AnswerInProgress(const AnswerInProgress&) = delete;

private:
    const CallTimes _call;
    const CallTimes* const _previous;
};

inline CallTimes CallTimes::current()
{
    if (_answering)
        return *_answering;
    int now = next();
    return {now, now};
}
