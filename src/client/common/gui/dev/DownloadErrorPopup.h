#pragma once

#include "common/utils/ColorKeys.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"

// Tells developers and test players of a file that could not be downloaded.
class DownloadErrorPopup : public Object {
    CLASS()
public:
    // As long as there is no popup, by a banner.
    static void showMessage(Text url, Text)
    {
        if (ApplicationPm::instance && ApplicationPm::isDevModeOrTestPlayer())
            NativeStageMessage::showNotification("Download Error for: " + url);
    }
};
