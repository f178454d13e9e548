/*
 * Checks how log text is masked, formatted, shortened and filtered by level. The masking cases go
 * straight to withoutSecrets(), and the formatter test shows that formatted lines pass through the
 * same masking. Tests on the Logging fixture run in a launched client, and its appender is handed
 * to the logging utilities inside a KeptLog. They read the result with logged(), which also
 * empties the log, so the order of those calls decides what a test sees.
 */
#include "common/logging/DefaultLogFormatter.h"
#include "common/logging/OrvantaLoggingUtils.h"
#include "common/logging/Secrets.h"
#include "platform/data/DateFields.h"
#include "platform/data/StandardJson.h"
#include "platform/files/Directories.h"
#include "platform/files/File.h"
#include "services/application/logger/RealTimeLogger.h"
#include "tests/client/Launched.h"

// A log holder with an appender and nothing else: both files and the real-time logger are null and
// the content is empty, so logging set up with it can write only through the appender.
class KeptLog : public Object, public virtual ILogContentHolder {
    CLASS()
public:
    explicit KeptLog(Ref<LogAppender> appender) : _appender(std::move(appender)) {}
    Ref<File> getLogFile() override { return nullptr; }
    Ref<File> getPrevLogFile() override { return nullptr; }
    Text getLogContent() override { return ""; }
    Ref<LogAppender> getAppender() override { return _appender; }
    PROPERTY Ref<RealTimeLogger> realTimeLogger() override { return nullptr; }

private:
    Ref<LogAppender> _appender;
};

TEST(Secrets, AreMaskedWhereverTheyStand)
{
    // Masking replaces the value alone and keeps quotes, separators and neighbouring fields. An
    // escaped quote does not end a value, so a\"b is masked whole, and inside JSON nested in a
    // string the value ends at \" while \\\" still belongs to it. In key and value pairs the key
    // decides, whichever comes first; if the text breaks off before the key is complete, the value
    // is masked as well. Null, an empty value and the number under "tokens" stay as they are.
    struct {
        const char *line, *masked;
    } cases[] = {
        {"signed_request = abc.def=", "signed_request = ***"},
        {"flurry.apiKey.android = K3Y", "flurry.apiKey.android = ***"},
        {R"({"accessToken":"a\"b","room":"Fish"})", R"({"accessToken":"***","room":"Fish"})"},
        {R"({"param":"{\"transactionReceipt\":\"x\\\"y\",\"id\":5}"})",
            R"({"param":"{\"transactionReceipt\":\"***\",\"id\":5}"})"},
        {"https://a/?access_token=abc&room=5", "https://a/?access_token=***&room=5"},
        {R"({"authToken":"never closed)", R"({"authToken":"***)"},
        {"pushToken=1 pushToken=2", "pushToken=*** pushToken=***"},
        {R"({"accessToken":null,"tokens":500,"time":"12:30"})", R"({"accessToken":null,"tokens":500,"time":"12:30"})"},
        {R"({"deviceNativeId":"a1","deviceUuid":"b2","deviceType":"phone"})",
            R"({"deviceNativeId":"***","deviceUuid":"***","deviceType":"phone"})"},
        {R"([{"key": "client.accessToken", "value": "abc"},{"key":"likes","value":"5"}])",
            R"([{"key": "client.accessToken", "value": "***"},{"key":"likes","value":"5"}])"},
        {R"({"value":"abc","key":"client.accessToken"})", R"({"value":"***","key":"client.accessToken"})"},
        {R"({"email":"ann@example.com","fbUserId":"9000","id":5})", R"({"email":"***","fbUserId":"***","id":5})"},
        {R"({"fbUserIds":["9000","9001"],"id":5})", R"({"fbUserIds":[***],"id":5})"},
        {"Prev facebookId=null, New FacebookId=9000", "Prev facebookId=null, New FacebookId=***"},
        {R"({"value":"abc","k)", R"({"value":"***","k)"},
        {"token", "token"},
        {"token=", "token="},
        {"", ""},
    };
    for (auto& [line, masked] : cases)
        EXPECT_EQ(withoutSecrets(line), masked);
}

struct Logging : Launched {
    void SetUp() override
    {
        // The storage folder has to be in place before the launch, and the log holder is passed on
        // after it. What set-up logs stays there for BeginsWithWhatRuns to read.
        auto directories = make<Directories>();
        directories->storage = testing::TempDir() + "logging-test";
        Directories::install(directories);
        Launched::SetUp();
        OrvantaLoggingUtils::init(make<KeptLog>(log));
    }
    void TearDown() override
    {
        // The directories outlast the client, which may still use them while it shuts down.
        Launched::TearDown();
        Directories::install(nullptr);
    }
};

TEST_F(Logging, ALineTellsWhenAndWhere)
{
    // Each field is padded: month 1 becomes 01 and 4 milliseconds become .004. The category loses
    // everything up to "::", while "plain.category" further down has no such mark and stays whole.
    clock->epoch = DateFields{2021, 1, 7, 9, 5, 3, 4}.fromUtc();
    auto formatter = make<DefaultLogFormatter>();
    EXPECT_EQ(formatter->format(LogLevel::Info, "clicked", "com.orvanta.client::SpinButton"),
        "2021/01/07 09:05:03.004  [INFO] SpinButton - clicked");
    formatter->includeDate = formatter->includeTime = formatter->includeLevel = false;
    EXPECT_EQ(
        formatter->format(LogLevel::Info, "accessToken=abc", "plain.category"), "plain.category - accessToken=***");
}

TEST_F(Logging, ShortensLongLines)
{
    std::string pairs;
    // One pair has 10 characters, so the loop stops at exactly 30000000. The 16 characters of
    // "JSON Response: {" make it 30000016, the count expected at the end of the line; the category
    // is not part of it.
    while (pairs.size() < 30'000'000)
        pairs += R"("value":1,)";
    Text line = make<DefaultLogFormatter>()->format(LogLevel::Info, "JSON Response: {" + pairs, "Call");
    EXPECT_TRUE(line.contains(R"(Call - JSON Response: {"value":1,"value":1,)"));
    EXPECT_TRUE(line.endsWith(" ... (30000016 characters)"));
    EXPECT_LT(line.length(), 200'000);
}

TEST_F(Logging, BeginsWithWhatRuns)
{
    std::string start = logged();
    // The parts are looked up one by one because the text between them, such as the time, differs
    // from run to run.
    for (auto part : {"Logging initialized. App Uptime: 0",
             "\n \n*\nTime        : ", "\nEnvironment : Production\nUserId      : -1\n", "\nPlatform    : ANDROID\n*\n",
             R"(:### Log Init ###: {"logVersion":1,"environment":"Production","brand":"WELKOR",)"})
        EXPECT_NE(start.find(part), start.npos) << part << " is not in " << start;
}

TEST_F(Logging, OnlySwitchesTheGamesOwnClasses)
{
    Log own("com.orvanta.client::Lobby"), other("modules::Extra");
    // Emptying the log first drops whatever switching the level has logged, so the result holds
    // nothing but the two lines written here.
    auto write = [&] {
        logged();
        own.debug("own");
        other.debug("other");
        return logged();
    };
    // The first toggle takes the client's own loggers from Debug to Info, which is why setting
    // Info afterwards changes and logs nothing. The second toggle brings Debug back. The logger
    // outside com.orvanta writes throughout.
    OrvantaLoggingUtils::toggleOrvantaLoggerLevel();
    EXPECT_EQ(write(), "DEBUG modules::Extra: other\n");
    OrvantaLoggingUtils::setOrvantaLoggerLevel(LogLevel::Info);
    EXPECT_EQ(logged(), "") << "it had that level already";
    OrvantaLoggingUtils::toggleOrvantaLoggerLevel();
    EXPECT_EQ(write(), "DEBUG com.orvanta.client::Lobby: own\nDEBUG modules::Extra: other\n");
}

TEST(Secrets, AreNotQuotedFromADamagedFile)
{
    // The string is never closed, so parsing has to throw, and the message of the error must not
    // quote the text it stumbled over.
    EXPECT_THAT([] { StandardJson::parse(R"({"device.id":"s3cret)"); },
        testing::ThrowsMessage<Error>(testing::Not(testing::HasSubstr("s3cret"))));
}

#include "tests/client/common/logging/LoggingTest.classes.h"
