#pragma once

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
