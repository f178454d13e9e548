#pragma once

#include "platform/extensions/Accounts.h"

// The login to the social network, which only goes on when the test says so.
class HandSocialLogin : public SocialLogin {
    CLASS()
public:
    bool isSupported() override { return true; }
    bool isLoggedIn() override { return bool(token); }
    void logIn(Ref<List<Text>>) override { ++questions; }
    void logOut() override
    {
        if (isStuck)
            throw Error("the network is stuck");
        token = nullptr;
    }
    Ref<SocialToken> accessToken() override { return token; }
    Text profileId() override { return token ? id : Text(); }

    void letIn()
    {
        token = make<SocialToken>();
        token->token = "s3cr3t-of-robin";
        loggedIn->dispatch();
    }

    int questions = 0;
    bool isStuck = false;
    Text id = "47110815";
    Ref<SocialToken> token;
};

// The phone's own account, which only signs in when the test says so.
class HandPlatformAccount : public PlatformAccount {
    CLASS()
public:
    void signIn(Ref<List<Text>>) override { ++questions; }
    int questions = 0;
};
