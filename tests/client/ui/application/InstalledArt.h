#pragma once

#include "tests/client/gameBase/popups/PopupFixture.h"

#include "BootSpriteHelper.h"
#include "common/gui/ContainerUtils.h"
#include "common/utils/HostVarsManager.h"
#include "data/app/ApplicationLoginResponse.h"
#include "services/assets/FileVersionManager.h"
#include "services/mail/MailService.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/externalCommands/ByOstrevo.h"
#include "starpak/ui/ITextField.h"
#include "ui/application/ApplicationPm.h"

// Contains the splash that the device shows before the game's own.
class BootSprite : public Container {
    CLASS()
public:
    BootSprite()
    {
        auto clip = make<Container>();
        clip->setName("NativeSplash_Clip");
        addChild(clip);
    }
    static constexpr bool THE_BOOT_TAG = true;
    int ORVANTA_BOOT_PERCENTAGE = 0;
};

class SentMails : public Object, public virtual IMailService {
    CLASS()
public:
    void sendLogFile() override { sent += "log "; }
    void sendSupportMail(Text origin) override { sent += "support:" + std::string(origin.orEmpty()) + " "; }
    // Each entry ends with a space, so a log file followed by a mail from "x" gives "log support:x
    // ". A null origin is written as an empty one.
    std::string sent;
};

// The data about the player that the login usually provides.
class KnownPlayer : public Object, public virtual IApplicationPm {
    CLASS()
public:
    bool devModeOrTestPlayer() override { return tests; }
    bool isTestPlayer() override { return tests; }
    // Echoing the default makes every parameter look as if it weren't set.
    Text getSystemParameter(Text, Text defaultValue) override { return defaultValue; }
    Value clientInternalParams() override { return nullptr; }
    // Read from the static at each call, so a response that a test swaps in later is seen too.
    Ref<ApplicationLoginResponse> applicationLoginResponse() override { return ApplicationLoginResponse::response; }
    void setAppUserProfileImage(Ref<RaraClip>) override {}
    bool isNewPlayer() override { return false; }
    bool tests = false;
};

// A test with the screens that are shown at the start of the application.
struct InstalledArt : PopupTest {
    Ref<BootSprite> bootSprite = make<BootSprite>();
    Ref<SentMails> mails = make<SentMails>();
    Ref<KnownPlayer> player = make<KnownPlayer>();
    // Set another edition before SetUp runs: the "brand" host variable is derived from it there
    // and doesn't follow later changes, while brand() does.
    Ref<Brand> edition = Brand::Orvanta;

    InstalledArt()
    {
        width = 640;
        height = 360;
    }
    Ref<Brand> brand() const override { return edition; }
    void SetUp() override
    {
        PopupTest::SetUp();
        RaraClipCommandInjectionManager::instance()->addRaraClipCommandInjector(make<ByOstrevo>());
        window->nativeStage()->addChild(bootSprite);
        // The field is set by its name, so renaming it in the helper has to be repeated here.
        BootSpriteHelper::record().setStatic("_nativeStage", window->nativeStage());
        RaraPakLanguage::DEFAULT_LANGUAGE = RaraPakLanguage::CURRENT_LANGUAGE = "English";
        MailService::instance = mails;
        ApplicationPm::instance = player;
        HostVarsManager::init(make<Record>(std::initializer_list<Record::Entry>{{"environment", "production"},
            {"platform", "ANDROID"}, {"brand", edition->lowerCasedProgramName()}, {"version", "1.2.3"}}));
        FileVersionManager::init();
        ApplicationLoginResponse::response = make<ApplicationLoginResponse>();
        auto deployment = make<ApplicationDeployment>();
        deployment->parse(JSONObject::fromString(
            R"({"files": [{"path": "gpu/core/application/playing-on-different-device-popup.starpak", "crc": 1}]})"));
        ApplicationLoginResponse::response->applicationDeployment = deployment;
    }
    void TearDown() override
    {
        ApplicationLoginResponse::response = nullptr;
        ApplicationPm::instance = nullptr;
        MailService::instance = nullptr;
        RaraPakLanguage::DEFAULT_LANGUAGE = RaraPakLanguage::CURRENT_LANGUAGE = nullptr;
        PopupTest::TearDown();
    }
    void expectWhole(Ref<DisplayObject> object)
    {
        // The intersection equals the place only if the object lies wholly on the screen. At a
        // width of 640, an object from x 600 to 700 is cut to 40 and fails. The object must also
        // be wider than 153.6.
        Rectangle place = object->getBounds(stage), screen{0, 0, double(width), double(height)};
        EXPECT_EQ(place.intersected(screen), place) << "cut off";
        EXPECT_GT(place.width, width * 0.24) << "hard to read";
    }
    void expectNothingBare()
    {
        auto seen = window->picture();
        // Samples the corners and the middle of the upper and lower edges: x is 1, 320 or 638 and
        // y is 1 or 358 at the default size. A pixel of 0 counts as bare.
        for (int x : {1, width / 2, width - 2})
            for (int y : {1, height - 2})
                EXPECT_NE(pixelAt(seen, x, y), 0) << x << ", " << y;
    }
    // Lets time pass without drawing each frame.
    void wait(double seconds)
    {
        // Skips all but the last 50 ms, which then pass normally: wait(2) stalls for 1950 ms.
        // Needs at least 0.05 seconds, or the stalled part would be negative.
        clock->stall(seconds * 1000 - 50);
        pass(0.05);
    }
    static Text textIn(Ref<Container> clip, Text name)
    {
        return as<ITextField>(ContainerUtils::fishSmartTextField(clip, name))->text();
    }
};
