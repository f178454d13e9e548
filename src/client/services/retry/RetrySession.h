#pragma once

#include "common/gui/Destroyable.h"
#include "common/retry/RetryManager.h"

// The server calls, downloads and tasks that belong to one action of the player. If some of them fail because of the
// network, they are told together whether to try again. If the player cancels, all members are told.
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
    // The time of the last activity, in milliseconds since the application has started.
    int lastActivityTime = 0;
    int tickCount = 0;

private:
    void decide();
    void stopDeciding();
    void answer(Ref<RetryResponse> response);

    Ref<RetryType> _type;
    std::vector<Member> _members;
    unsigned _timeoutId = 0;
    bool _isDeciding = false;
    // How many times the session has tried again automatically.
    int _tries = 0;
};
