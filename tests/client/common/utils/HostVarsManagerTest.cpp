/*
 * Checks the launch parameters: reading them as text, number or boolean, and deriving the version,
 * file names, links and promotion code from them. All tests work on the one shared parameter
 * store, and launch starts the application anew in a named environment. That environment matters,
 * since it decides which version is reported and whether a link may override the server address.
 */
#include "common/utils/HostVarsManager.h"

#include "OrvixEnvironment.h"
#include "tests/client/Launched.h"

using HostVars = Launched;

static Ref<Record> record(std::initializer_list<Record::Entry> entries) { return make<Record>(entries); }

TEST_F(HostVars, AreReadInTheTypeThatIsAskedFor)
{
    // The number default is -7, so -7 marks values that cannot be read as numbers. The boolean
    // default is true, so each false was read from the value itself: "TRUE", "yes", 2 and null are
    // all false, not defaulted.
    struct {
        Value value;
        Text text;
        double number;
        bool boolean;
    } cases[] = {
        {"12.5px", "12.5px", 12.5, false},
        {"px", "px", -7, false},
        {"true", "true", -7, true},
        {"True", "True", -7, true},
        {"TRUE", "TRUE", -7, false},
        {"1", "1", 1, true},
        {"yes", "yes", -7, false},
        {1, "1", 1, true},
        {2, "2", 2, false},
        {true, "true", -7, true},
        {nullptr, nullptr, -7, false},
    };
    for (auto& [value, text, number, boolean] : cases) {
        HostVarsManager::parameters()->set("key", value);
        // A stored null comes back as null; the default is only for absent keys.
        EXPECT_EQ(HostVarsManager::getString("key", "default"), text);
        EXPECT_EQ(HostVarsManager::getNumber("key", -7), number) << value.toText().view();
        EXPECT_EQ(HostVarsManager::getBoolean("key", true), boolean) << value.toText().view();
    }
    EXPECT_EQ(HostVarsManager::getString("absent", "default"), "default");
    EXPECT_TRUE(HostVarsManager::getBoolean("absent", true));
    HostVarsManager::addParameter("date", "1600000000000");
    EXPECT_EQ(HostVarsManager::getDate("date"), 1600000000000);
    // Clearing leaves the key in place with null, so the default is not used afterwards.
    HostVarsManager::clearProperty("date");
    EXPECT_EQ(HostVarsManager::getString("date", "default"), nullptr);
}

TEST_F(HostVars, DecideTheVersion)
{
    // In Dev the second column switches between 1000.0.0 and 15.25.4, while Designers_Minor stays
    // at 900.0.0 despite it. A forced version beats both.
    struct {
        const char *environment, *previous, *forced, *version;
    } cases[] = {
        {"Production", "true", nullptr, "15.25.4"},
        {"Dev", "false", nullptr, "1000.0.0"},
        {"Dev", "true", nullptr, "15.25.4"},
        {"Designers_Minor", "true", nullptr, "900.0.0"},
        {"Designers_Minor", "true", "3.2.1", "3.2.1"},
    };
    for (auto& row : cases) {
        launch(row.environment);
        HostVarsManager::addParameter("web_work_with_prev_version", row.previous);
        HostVarsManager::addParameter("local_dev_forced_version", row.forced);
        EXPECT_EQ(HostVarsManager::getApplicationVersion(), row.version) << row.environment;
    }
    // The last row is still in force: 3.2.1 becomes 3 * 1,000,000 + 2 * 1,000 + 1.
    EXPECT_EQ(HostVarsManager::getApplicationVersionNumeric(), 3002001);
}

TEST_F(HostVars, FromALinkCannotChangeTheServerOrTheDevice)
{
    auto link = [] {
        return record({{"orvixRPC_address", "https://thief.example"}, {"environment", "Dev"}, {"modules.path", "/x"},
            {"applicationVersionedAssetsBaseUrl", "https://thief.example"},
            {"staticApplicationUrl", "https://thief.example"}, {"overrideDeviceId", "1"}, {"roomId", "12"},
            {"signed_request", "x"}, {"receiptScramblingKey", "x"}, {"version", "3.6.0"},
            {"local_dev_forced_version", "3.6.0"}});
    };
    // In production, address and environment keep their launch values and the other restricted
    // keys are not even stored, while an ordinary key such as roomId passes.
    HostVarsManager::addParameters(link());
    EXPECT_EQ(HostVarsManager::getString("orvixRPC_address"), "https://game.example/");
    EXPECT_EQ(HostVarsManager::getString("environment"), "production");
    for (auto key : {"modules.path", "applicationVersionedAssetsBaseUrl", "staticApplicationUrl", "overrideDeviceId",
             "signed_request", "receiptScramblingKey"})
        EXPECT_FALSE(HostVarsManager::parameters()->has(key)) << key;
    EXPECT_NE(HostVarsManager::getApplicationVersion(), "3.6.0");
    EXPECT_EQ(HostVarsManager::getNumber("roomId"), 12);

    launch("LocalDev");
    HostVarsManager::addParameters(link());
    EXPECT_EQ(HostVarsManager::getString("orvixRPC_address"), "https://thief.example")
        << "this is allowed in test environments";
}

TEST_F(HostVars, AreLoggedWithoutSecrets)
{
    launch("LocalDev");
    // Discards what the launch itself logged, so that the next call returns only the lines of
    // addParameters.
    logged();
    HostVarsManager::addParameters(record({{"signed_request", "abc.def"}, {"roomName", "Fish"}}));
    EXPECT_EQ(logged(),
        "INFO com.orvanta.client.common.utils::HostVarsManager: "
        "================ HostVarsManager add Params - Begin =================\n"
        "INFO com.orvanta.client.common.utils::HostVarsManager: signed_request = ***\n"
        "INFO com.orvanta.client.common.utils::HostVarsManager: roomName = Fish\n"
        "INFO com.orvanta.client.common.utils::HostVarsManager: "
        "================ HostVarsManager add Params - End =================\n");
}

TEST_F(HostVars, NameFilesAndLinks)
{
    // The key ends in the file's name without folder or extension, and the value goes before the
    // extension: banner.png becomes banner_42.png.
    HostVarsManager::addParameter("cloud_file_crc_banner", "42");
    EXPECT_EQ(HostVarsManager::getLogFile(), "log.txt");
    EXPECT_TRUE(HostVarsManager::getWebStaticLink("images/banner.png").endsWith("/cloud-assets/banner_42.png"));

    launch("Dev");
    HostVarsManager::addParameter("staticBase", "lab:80");
    EXPECT_EQ(HostVarsManager::getWebStaticLink("images/banner.png"), "http://lab:80/local-file/images/banner.png");
    // The 2 that ends the application name is added behind the complete file name, so two
    // instances do not share a log.
    application->name = "com.orvanta.lab2";
    EXPECT_EQ(HostVarsManager::getPrevLogFile(), "log_prev.txt_instance2.txt");
}

TEST_F(HostVars, KnowWhereThePlayerCameFrom)
{
    // An unknown inviter is NaN, which equals nothing, not even itself, hence isnan.
    EXPECT_TRUE(std::isnan(HostVarsManager::getInviterId()));
    HostVarsManager::addParameters(record({{"ssrc", "promo"}, {"sref", "SPRING"}, {"inviterId", "77"}}));
    EXPECT_EQ(HostVarsManager::getPromotionCode(), "SPRING");
    // An explicit promotionCode takes precedence over the one that came with sref.
    HostVarsManager::addParameter("promotionCode", "GIFT");
    EXPECT_EQ(HostVarsManager::getPromotionCode(), "GIFT");
    // A named code is forgotten only if it is the current one. Forgetting GIFT must not bring
    // SPRING back, and the inviter stays known.
    HostVarsManager::forgetPromotionCode("OTHER");
    EXPECT_EQ(HostVarsManager::getPromotionCode(), "GIFT");
    HostVarsManager::forgetPromotionCode("GIFT");
    EXPECT_EQ(HostVarsManager::getPromotionCode(), nullptr);
    EXPECT_EQ(HostVarsManager::getInviterId(), 77);
    HostVarsManager::addParameter("promotionCode", "SUMMER");
    HostVarsManager::forgetPromotionCode(nullptr);
    EXPECT_EQ(HostVarsManager::getPromotionCode(), nullptr) << "the server's answer may not name it";
}
