#pragma once

#include "tests/client/common/gui/OnScreen.h"
#include "tests/platform/Await.h"

#include "BootSpriteHelper.h"
#include "GameSignals.h"
#include "OrvantaCommons.h"
#include "common/ApplicationRestartSignal.h"
#include "common/gui/SmartButton.h"
#include "common/utils/AspectHooks.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/files/File.h"
#include "services/mail/MailService.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/loaders/RaraPakAvailabilityHelpers.h"

#include <filesystem>

class BootSprite : public Container {
    CLASS()
public:
    static constexpr bool THE_BOOT_TAG = true;
    int ORVANTA_BOOT_PERCENTAGE = 0;
};

class SentMails : public Object, public virtual IMailService {
    CLASS()
public:
    void sendLogFile() override { sent += "log "; }
    void sendSupportMail(Text origin) override { sent += "support" + std::string(origin.orEmpty()) + " "; }
    std::string sent;
};

// What the server has said of the player.
class KnownPlayer : public Object, public virtual IApplicationPm {
    CLASS()
public:
    bool devModeOrTestPlayer() override { return tests; }
    bool isTestPlayer() override { return tests; }
    Text getSystemParameter(Text, Text defaultValue) override { return defaultValue; }
    Value clientInternalParams() override { return nullptr; }
    Ref<ApplicationLoginResponse> applicationLoginResponse() override { return nullptr; }
    void setAppUserProfileImage(Ref<RaraClip>) override {}
    bool isNewPlayer() override { return false; }
    bool tests = false;
};

// The screens of the start on a phone that is really drawn, with the packages that are installed with the application.
struct InstalledArt : OnScreen {
    Ref<BootSprite> bootSprite = make<BootSprite>();
    Ref<SentMails> mails = make<SentMails>();
    Ref<KnownPlayer> player = make<KnownPlayer>();

    void SetUp() override
    {
        OnScreen::SetUp();
        auto directories = make<Directories>();
        directories->application = std::filesystem::read_symlink("/proc/self/exe").parent_path().string();
        Directories::install(directories);
        GameSignals::instance = make<GameSignals>();
        MailService::instance = mails;
        ApplicationPm::instance = player;
        RaraPakLibrary::init();
        RaraPakLanguage::DEFAULT_LANGUAGE = RaraPakLanguage::CURRENT_LANGUAGE = "English";
        auto loader = make<RaraPakAvailabilityHelper_MobileApplicationDirectory>();
        RaraPakAvailabilityTask::defaultHelper = OrvantaCommons::preFetched_raraPakAvailabilityHelper = loader;
        holdPhone(1920, 1080);
    }
    void TearDown() override
    {
        ApplicationRestartSignal::signal()->dispatch();
        RaraPakLibrary::clearLibrary();
        RaraPakAvailabilityTask::defaultHelper = OrvantaCommons::preFetched_raraPakAvailabilityHelper = nullptr;
        RaraPakLanguage::DEFAULT_LANGUAGE = RaraPakLanguage::CURRENT_LANGUAGE = nullptr;
        ApplicationPm::instance = nullptr;
        MailService::instance = nullptr;
        GameSignals::instance = nullptr;
        aspects::restart();
        Directories::install(nullptr);
        OnScreen::TearDown();
    }
    void holdPhone(double width, double height)
    {
        hold(Platform::IOS, Brand::Orvanta, width, height, "iPhone OS 14.2 iPhone11,8");
        StageHelper::nativeStage()->addChild(bootSprite);
        BootSpriteHelper::record().setStatic("_nativeStage", StageHelper::nativeStage());
    }
    void load(Text pakName)
    {
        auto task = make<RaraPakAvailabilityTask>(pakName, AvailabilityLevel::GPU);
        task->execute();
        ASSERT_TRUE(comes([&] { return task->disabled(); })) << pakName.view();
    }
    void pass(int milliseconds)
    {
        for (int i = 0; i < milliseconds; i += 16)
            clock->advance(16);
    }
    static Text textIn(Ref<RaraClip> clip, Text name) { return as<ITextField>(clip->fishSmartTextField(name))->text(); }
    static void click(Ref<RaraClip> clip, Text name) { clip->fishSmartButton(name)->clicked()->dispatch(); }
    // Both ways to hold the phone.
    template <class F> void keepPictures(const std::string& name, F show)
    {
        for (auto [width, height] : {std::pair{1920, 1080}, {1080, 1920}}) {
            holdPhone(width, height);
            show();
            keepPicture(name + (width > height ? "" : "-upright"));
        }
    }
};
