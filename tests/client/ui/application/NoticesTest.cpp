// The screens that tell the player what is wrong, as the installed art shows them.

#include "tests/client/common/gui/OnScreen.h"
#include "tests/platform/Await.h"

#include "ApplicationRestartHelper.h"
#include "GameSignals.h"
#include "OrvantaCommons.h"
#include "common/ApplicationRestartSignal.h"
#include "common/gui/SmartButton.h"
#include "data/app/ApplicationLoginResponse.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/files/File.h"
#include "services/assets/FileVersionManager.h"
#include "services/mail/MailService.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ErrorPopup.h"
#include "ui/application/PlayingOnDifferentDevicePopup.h"
#include "ui/application/ReconnectingMessagePopup.h"
#include "ui/application/loaders/RaraPakAvailabilityHelpers.h"

#include <filesystem>

struct NoticesTest : OnScreen {
    std::string closed;

    void SetUp() override
    {
        OnScreen::SetUp();
        auto directories = make<Directories>();
        directories->application = std::filesystem::read_symlink("/proc/self/exe").parent_path().string();
        Directories::install(directories);
        GameSignals::instance = make<GameSignals>();
        RaraPakLibrary::init();
        OrvantaCommons::preFetched_raraPakAvailabilityHelper = make<RaraPakAvailabilityHelper_MobileApplicationDirectory>();
        RaraPakAvailabilityTask::defaultHelper = OrvantaCommons::preFetched_raraPakAvailabilityHelper;
        holdPhone(1920, 1080);
    }
    void TearDown() override
    {
        ApplicationRestartSignal::signal()->dispatch();
        RaraPakLibrary::clearLibrary();
        RaraPakAvailabilityTask::defaultHelper = OrvantaCommons::preFetched_raraPakAvailabilityHelper = nullptr;
        GameSignals::instance = nullptr;
        Directories::install(nullptr);
        OnScreen::TearDown();
    }
    void holdPhone(double width, double height)
    {
        hold(Platform::IOS, Brand::Orvanta, width, height, "iPhone OS 14.2 iPhone11,8");
    }
    Ref<BaseMessagePopup> openPopup()
    {
        comes([] { return BaseMessagePopup::hasOpenModalWindow(); });
        for (int i = 0; i < 60; ++i)
            clock->advance(16);
        return BaseMessagePopup::getOpenedModalWindows()->last();
    }
};

TEST_F(NoticesTest, TellsWhatFailed)
{
    for (auto [width, height] : {std::pair{1920, 1080}, {1080, 1920}}) {
        holdPhone(width, height);
        ErrorPopup::showOnAppLoginError("timeout", true);
        ASSERT_TRUE(openPopup());
        keepPicture("error-" + std::to_string(width));
        ApplicationRestartSignal::signal()->dispatch();
    }
}
