#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class ApplicationLoginResponseSignal;

// The answer to a login, on its way to all that live by it. The social networks log in again.
class ApplicationLoginResponseMessage : public Object {
    CLASS()
public:
    ApplicationLoginResponseMessage(Ref<ApplicationLoginResponse> response, bool firstLogin, bool userIdChanged);

    static inline Ref<ApplicationLoginResponseMessage> Current;
    // Who must hear of it in an order. The others handle it as a message of the context.
    PROPERTY static Ref<ApplicationLoginResponseSignal> responseSignal();

    PROPERTY Ref<ApplicationLoginResponse> response() const { return _response; }
    PROPERTY bool firstLogin() const { return _firstLogin; }
    PROPERTY bool userIdChanged() const { return _userIdChanged; }

private:
    Ref<ApplicationLoginResponse> _response;
    bool _firstLogin, _userIdChanged;
};

// Calls one handler a name, in the order of the names, whatever the order in which they came.
class ApplicationLoginResponseSignal : public Object {
    CLASS()
public:
    using Handler = Function<void(Ref<ApplicationLoginResponseMessage>)>;

    // In place of the one that the name had. An unknown name raises an error.
    void register_(Text name, Handler handler);
    void dispatchWithData(Ref<ApplicationLoginResponseMessage> message);

private:
    static constexpr const char* kNames[] = {
        "Subscriber_UserPm",
        "Subscriber_ShopPm",
        "Subscriber_VipLevelPm",
        "Subscriber_DynamicAssetsPm",
        "Subscriber_ApplicationPm",
        "Subscriber_FileVersionManager",
        "Subscriber_LobbyPm",
        "Subscriber_ApplicationLoginRequestTask",
        "Subscriber_MobilePushNotificationsService",
        "Subscriber_LanguagePm",
    };
    std::array<Handler, std::size(kNames)> _handlers;
};
