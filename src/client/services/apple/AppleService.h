#pragma once

#include "runtime/Runtime.h"

class PlatformAccountHolder;

// Signs the player in with the account of the phone's maker.
class IAppleService : public Interface {
    INTERFACE()
    // Asks for these too. One of the two signals follows.
    virtual void login(bool email, bool fullname) = 0;
    virtual void init() = 0;
    PROPERTY virtual Ref<Signal<>> loginSuccessSignal() = 0;
    PROPERTY virtual Ref<Signal<Text>> loginFailedSignal() = 0;
    // Of the last success.
    PROPERTY virtual Text appleUserId() = 0;
    PROPERTY virtual Text email() = 0;
    PROPERTY virtual Text fullName() = 0;
};

class AppleService : public Object {
    CLASS()
public:
    static inline Ref<IAppleService> appleService;
};

// Only iOS has it; elsewhere a login fails.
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

    static inline bool _isStarted = false;
    Text _appleUserId, _email, _fullName;
    const Ref<Signal<>> _succeeded = make<Signal<>>();
    const Ref<Signal<Text>> _failed = make<Signal<Text>>();
};
