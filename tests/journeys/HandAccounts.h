#pragma once

#include "platform/extensions/Accounts.h"

// A login to the social network that only continues when the test calls letIn().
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

// An account of the phone's platform that only signs in when the test says so.
class HandPlatformAccount : public PlatformAccount {
    CLASS()
public:
    void signIn(Ref<List<Text>>) override { ++questions; }
    int questions = 0;
};
