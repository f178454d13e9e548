/*
 * Declares the sign-in service, which stores the result of a login for its getters and then
 * dispatches a signal.
 */
#pragma once

#include "services/apple/AppleService.h"

class PlatformAccountHolder;

// Signs the player in with an Apple account on iOS. On other systems, each login fails.
class MobileAppleService : public Object, public virtual IAppleService {
    CLASS()
public:
    void login(bool email, bool fullname) override;
    void init() override;
    PROPERTY Ref<Signal<>> loginSuccessSignal() override { return _succeeded; }
    PROPERTY Ref<Signal<Text>> loginFailedSignal() override { return _failed; }
    PROPERTY Text appleUserId() override { return _appleUserId; }
    PROPERTY Text email() override { return _email; }
    PROPERTY Text fullName() override { return _fullName; }

private:
    void successHandler(Ref<PlatformAccountHolder> holder);
    void errorHandler(int errorId, Text text);

    // Shared by all instances, so the platform's handlers are registered once in a process, for
    // the instance that starts first.
    static inline bool _isStarted = false;
    // Replaced together at each successful login. A failed login leaves the previous values in
    // place.
    Text _appleUserId, _email, _fullName;
    const Ref<Signal<>> _succeeded = make<Signal<>>();
    const Ref<Signal<Text>> _failed = make<Signal<Text>>();
};
