#pragma once

#include "runtime/Runtime.h"

// Addresses of stores, of Facebook and of the makers of the game. They aren't settings for the launch, because any link
// that opens the game could change those.
class OutsideAddresses : public Object {
    CLASS()
public:
    static constexpr const char* kMakersSite = "https://www.orvanta.example/";
    static constexpr const char* kInviteHost = "invite.orvanta.example";
    static constexpr const char* kDevelopersMail = "client@orvanta.example,testers@orvanta.example";
    static constexpr const char* kSupportMail = "support@orvanta.example";

    static constexpr const char* kSocialSite = "https://www.facebook.com";
    static constexpr const char* kSocialMobileSite = "https://m.facebook.com";
    static constexpr const char* kSocialAppPackage = "com.facebook.katana";
    static constexpr const char* kSocialAppScheme = "fb://";

    static constexpr const char* kWindowsStoreProduct = "9ORVANTA0001";
    // The pages of the game in the stores.
    static Text googlePlayPage();
    static Text appStorePage();
};
