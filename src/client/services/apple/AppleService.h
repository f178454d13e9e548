#pragma once

// Signs the player in with an Apple account.
class IAppleService : public Interface {
    INTERFACE()
    // Asks the player to sign in, and also for the email address and the name if the parameters are true. Afterwards,
    // either loginSuccessSignal() or loginFailedSignal() is dispatched.
    virtual void login(bool email, bool fullname) = 0;
    virtual void init() = 0;
    PROPERTY virtual Ref<Signal<>> loginSuccessSignal() = 0;
    PROPERTY virtual Ref<Signal<Text>> loginFailedSignal() = 0;
    // The data from the last successful login.
    PROPERTY virtual Text appleUserId() = 0;
    PROPERTY virtual Text email() = 0;
    PROPERTY virtual Text fullName() = 0;
};

class AppleService : public Object {
    CLASS()
public:
    static inline Ref<IAppleService> appleService;

    // Returns the beginning of the text with which loginFailedSignal() reports this error of the device.
    UNLISTED static Text failureBegin(int errorId) { return Text("errorHandler(): [") + errorId + "] :: "; }
};
