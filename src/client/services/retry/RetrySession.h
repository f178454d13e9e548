#pragma once

#include "common/gui/Destroyable.h"
#include "common/retry/RetryManager.h"

// The members of one action of the player: server calls, downloads and tasks. When some of them fail on the network,
// they hear together, and later, whether to try again; to give up is told to all.
class RetrySession : public Object, public virtual Destroyable {
    CLASS()
public:
    RetrySession(Ref<RetryType> retryType, Text name);
    void destroy() override;

    void addResponseCallback(Text name, RetryCallback callback);
    void removeResponseCallback(RetryCallback callback);
    void onNetworkError(Text name);
    Text printString() const;

    struct Member {
        Text name;
        RetryCallback callback;
        bool failed = false;
        void visitReferences(ReferenceVisitor& visitor) { visitor.visit(callback); }
    };
    const std::vector<Member>& responseCallbackPairs() const { return _members; }

    const int retryId;
    const Text sessionName;
    // In milliseconds since the application started.
    int lastActivityTime = 0;
    int tickCount = 0;

private:
    void decide();
    void answer(Ref<RetryResponse> response);

    Ref<RetryType> _type;
    std::vector<Member> _members;
    unsigned _timeoutId = 0;
    bool _isDeciding = false;
    // Automatic tries in a row.
    int _tries = 0;
};
