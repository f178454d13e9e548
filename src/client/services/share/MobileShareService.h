#pragma once

#include "services/share/ShareService.h"

class MobileShareService : public BaseShareService {
    CLASS()
public:
    void init() override;
    void share(Text text) override;
    void shareWithAppUrl(Text text) override;
    // Opens the page on Facebook, in Facebook's own app if it is installed.
    void launchFacebookPage(Text pageId, Text pageName) override;

private:
    static inline bool _isStarted = false;
};
