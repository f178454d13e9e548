/*
 * Checks the helpers that join, split, compare and version URLs, that turn query-like text into
 * objects and back, and that compare version numbers. Most tests are tables fed to static
 * functions. The last ones launch the application through their fixture, because whether http is
 * accepted depends on the environment and opened links are recorded by the application.
 */
#include "common/utils/NavigateToUrlHelper.h"
#include "common/utils/URLUtil.h"
#include "common/utils/UrlUtils.h"
#include "common/utils/VersionNumberUtils.h"
#include "platform/data/StandardJson.h"
#include "services/share/ShareService.h"
#include "tests/client/Launched.h"

TEST(Urls, AreJoinedWithOneSlash)
{
    for (auto [a, b] : {std::pair{"a", "b"}, {"a/", "b"}, {"a", "/b"}, {"a/", "/b"}})
        EXPECT_EQ(joinUrls(a, b), "a/b");
}

TEST(Urls, OfAssetsCarryTheirVersion)
{
    EXPECT_EQ(UrlUtils::joinUrlAndVersion("x.pak", "77", "2"), "x.pak?v=77_2");
    // Without the first part of the version the URL stays as it is, even if the second part is
    // given.
    EXPECT_EQ(UrlUtils::joinUrlAndVersion("x.pak", nullptr, "2"), "x.pak");
    // The value stays text, so the leading zero is kept.
    EXPECT_EQ(UrlUtils::getUrlParam("x.pak?v=0123", "v"), "0123");
    EXPECT_EQ(UrlUtils::getUrlParam("x.pak", "v"), nullptr);
    // The folder is dropped and the checksum goes between name and extension.
    EXPECT_EQ(UrlUtils::convertToCloudFileName("images/banner.png", "42"), "banner_42.png");
    EXPECT_EQ(UrlUtils::guessCrcFromURL_cloud_asset("https://a/cloud-assets/my_banner_42.png"), "42");

    // The checksum must stand between two complete "_crc_" marks. A missing second mark, nothing
    // between them or marks that share an underscore give null.
    for (auto [url, crc] : {std::pair{"x_crc_99_crc_.png", "99"}, {"x_crc_99.png", nullptr},
             {"x_crc__crc_.png", nullptr}, {"x_crc_crc_.png", nullptr}})
        EXPECT_EQ(UrlUtils::guessCrcFromURL(url), Text(crc)) << url;
}

TEST(Urls, AreTakenApart)
{
    // Port 0 means that the URL names none; replacePort then inserts one after the host. The
    // colons inside the brackets of an IPv6 address must not be taken for the start of the port.
    struct {
        const char *url, *protocol, *server;
        int port;
        const char* withPort81;
    } cases[] = {
        {"http://host:80/x", "http", "host", 80, "http://host:81/x"},
        {"http://host:80", "http", "host", 80, "http://host:81"},
        {"http://host/x", "http", "host", 0, "http://host:81/x"},
        {"http://host", "http", "host", 0, "http://host:81"},
        {"https://[::1]:8080/x", "https", "[::1]", 8080, "https://[::1]:81/x"},
    };
    for (auto& row : cases) {
        EXPECT_EQ(URLUtil::getProtocol(row.url), row.protocol);
        EXPECT_EQ(URLUtil::getServerName(row.url), row.server);
        EXPECT_EQ(URLUtil::getPort(row.url), row.port);
        EXPECT_EQ(URLUtil::replacePort(row.url, 81), row.withPort81);
    }
    EXPECT_EQ(UrlUtils::removeHttpProtocolAndGetParams("https://a/b?c=d"), "a/b");
    // Case, the space at the end and a final slash make no difference.
    EXPECT_TRUE(URLUtil::urisEqual("HTTP://Host/A ", "http://host/a/"));
    EXPECT_FALSE(URLUtil::urisEqual(nullptr, "a"));
}

TEST(Urls, AreSeenFromTheirPage)
{
    // A relative URL replaces the last part of the page's path, and a leading slash starts at the
    // host. A complete URL is kept, and so is any URL whose root has no protocol, as in the last
    // row.
    struct {
        const char *root, *url, *full;
    } cases[] = {
        {"http://host/a/b.html", "c.png", "http://host/a/c.png"},
        {"http://host/a/b.html", "./c.png", "http://host/a/c.png"},
        {"http://host/a/b.html", "/c.png", "http://host/c.png"},
        {"http://host", "c.png", "http://host/c.png"},
        {"http://host", "https://other/c.png", "https://other/c.png"},
        {"/local", "c.png", "c.png"},
    };
    for (auto& [root, url, full] : cases)
        EXPECT_EQ(URLUtil::getFullURL(root, url), full);
}

TEST(Urls, CarryObjects)
{
    // Written as JSON, the result shows the type of each value: 12 is a number and "012" a text.
    auto read = [](const char* text) { return StandardJson::write(URLUtil::stringToObject(text)); };
    // Just plain decimal numbers are converted. A leading zero or an exponent keeps the value a
    // text, so codes such as 012 don't lose digits.
    EXPECT_EQ(read("x=true;y=012;z=1.5;n=12;e=1e3;text=a%20b"),
        R"({"x":true,"y":"012","z":1.5,"n":12,"e":"1e3","text":"a b"})");
    // Dots in a key lead into nested objects, and numeric parts make an array. The next check goes
    // the opposite way.
    EXPECT_EQ(read("a.0=x;a.1=y;b.c=2"), R"({"a":["x","y"],"b":{"c":2}})");
    EXPECT_EQ(URLUtil::objectToString(StandardJson::parse(R"({"a":["x y",true],"b":{"c":2.5}})")),
        "a.0=x%20y;a.1=true;b.c=2.5");
    EXPECT_THROW(read("x=%zz"), Error);
    EXPECT_THROW(read("a.2000000000=x"), RangeError) << "a link can't ask for all the memory";
}

TEST(VersionNumbers, CanBeCompared)
{
    // Each part takes three decimal digits: 11 × 1'000'000 + 0 × 1'000 + 30. Letters after the
    // digits of a part are ignored, so 7b counts as 7, but a part without digits is an error.
    EXPECT_EQ(VersionNumberUtils::toNumeric("11.0.30"), 11'000'030);
    EXPECT_EQ(VersionNumberUtils::toNumeric("3.12.7b"), 3'012'007);
    for (Text wrong : {Text("1.2"), Text("1.2.3.4"), Text("1.2.x"), Text("")}) {
        try {
            VersionNumberUtils::toNumeric(wrong);
            // Reached if no error was thrown, so a wrong version that is accepted fails the test.
            ADD_FAILURE() << wrong.view();
        } catch (const Error& error) {
            EXPECT_EQ(error.message(), "Version must be in format x.y.z, for input: " + wrong);
        }
    }
}

// Stands in for the platform's sharing service and collects the shared texts; the other operations
// do nothing.
class SharedTexts : public Object, public virtual IShareService {
    CLASS()
public:
    void init() override {}
    void share(Text text) override { texts += text.str(); }
    void shareWithAppUrl(Text) override {}
    void launchFacebookAppPage() override {}
    std::string texts;
};

using Links = Launched;

TEST_F(Links, AreEncryptedForPlayers)
{
    EXPECT_EQ(UrlUtils::convertHttpToHttps("http://a"), "https://a");
    EXPECT_EQ(UrlUtils::convertHttpToHttps("HTTP://a"), "https://a");
    EXPECT_EQ(UrlUtils::convertHttpToHttps("ftp://a"), "ftp://a");
    EXPECT_TRUE(UrlUtils::isTrusted("https://a"));
    EXPECT_FALSE(UrlUtils::isTrusted("http://a") || UrlUtils::isTrusted("ftp://a") || UrlUtils::isTrusted(nullptr));
    // In this environment http is accepted and left alone. The false in the last check switches
    // that exception off, so the URL is converted again.
    launch("Dev");
    EXPECT_TRUE(UrlUtils::isTrusted("http://a"));
    EXPECT_EQ(UrlUtils::convertHttpToHttps("http://a"), "http://a");
    EXPECT_EQ(UrlUtils::convertHttpToHttps("http://a", false), "https://a");
}

TEST_F(Links, OpenInTheBrowserAndTextsAreShared)
{
    auto service = make<SharedTexts>();
    ShareService::instance = service;
    // The characters that mean something to a shell must arrive unchanged in the list of opened
    // links.
    NavigateToUrlHelper::navigate("https://shop.example/?a=1&b=$(rm)");
    // The prefix sends the rest of the text, including its line break and link, to the service
    // instead of the browser.
    NavigateToUrlHelper::navigate("share:Come and play\nhttps://game.example");
    ShareService::instance = nullptr;
    // Without a service the request is dropped; it must not be opened as a link either.
    NavigateToUrlHelper::navigate("share:nobody shares");
    EXPECT_EQ(application->opened->items(), std::vector<Text>({"https://shop.example/?a=1&b=$(rm)"}));
    EXPECT_EQ(service->texts, "Come and play\nhttps://game.example");
}

#include "tests/client/common/utils/UrlTest.classes.h"
