// Tests notifications, ratings, sharing and mails, and how the log gets to the server.

#include "tests/journeys/PhoneJourney.h"

#include "ApplicationRestartHelper.h"
#include "common/logging/OrvantaLoggingUtils.h"
#include "common/tasks/ITask.h"
#include "common/utils/BuildTimeUtils.h"
#include "common/utils/NavigateToUrlHelper.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/application/manual/ManualApplication.h"
#include "platform/clock/Timers.h"
#include "platform/data/DateFields.h"
#include "platform/extensions/Device.h"
#include "platform/extensions/PushNotifications.h"
#include "platform/extensions/desktop/LinkMailComposer.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "services/application/logger/RealTimeLogger.h"
#include "services/device/MobileWebServices.h"
#include "services/device/NexesManager.h"
#include "services/mail/MailService.h"
#include "services/pushnotifications/MobilePushNotificationsService.h"
#include "services/pushnotifications/PushNotificationsService.h"
#include "services/rater/AppRaterService.h"
#include "starpak/vibration/VibrationService.h"
#include "tests/journeys/FullDisk.h"

// Plays whole sessions against a sample server, with substitutes in place of the phone's push,
// share, mail, vibration and device information parts. A test installs the substitutes it needs
// before it calls start, then adjusts the player's data or the server's behaviour, and usually
// waits for the lobby before it goes on. Events enter through the substitutes' signals, links or
// taps, and the checks read what the substitutes recorded and which calls the server received.
// Restarts and long absences within one test show what the client remembers from one run to the
// next. The last test needs no game, only a clock set by hand.
class HandPush : public PushNotifications {
    CLASS()
public:
    bool isSupported() override { return true; }
    Text authorisationStatus() override { return status; }
    bool requestAuthorisation() override { return ++questions; }
    bool canOpenSettings() override { return true; }
    void openSettings() override { ++settingsOpened; }
    bool registerDevice() override
    {
        // Counts the call before it decides, so with failures = 1 the first call throws and the
        // second succeeds, and registrations includes the failed one.
        if (++registrations <= failures)
            throw Error("the service sleeps");
        return true;
    }
    Text deviceToken() override { return "push-t0ken-of-robin"; }

    // The test changes this during play to act as a player who has refused; nothing in this class
    // changes it.
    Text status = "not_determined";
    int questions = 0, settingsOpened = 0, registrations = 0, failures = 0;
};

class HandShareSheet : public ShareSheet {
    CLASS()
public:
    void share(Text text) override { shared = text; }
    Text shared;
};

class HandComposer : public MailComposer {
    CLASS()
public:
    bool isMailSupported() override { return true; }
    void compose(Ref<Mail> written) override { mail = written; }
    Ref<Mail> mail;
};

class HandVibrator : public Vibrator {
    CLASS()
public:
    void vibrate(int milliseconds, Ref<List<int>>) override { total += milliseconds; }
    int total = 0;
};

class ShyPhone : public DeviceInformation {
    CLASS()
public:
    // Has no id at the first question and gives it from the second on, so a client that asks only
    // once would log in without one.
    Text uniqueId(bool) override { return ++questions > 1 ? "phone-1" : nullptr; }
    // Throws so that a test can check that the caller turns a failing extension into a null value.
    Text language() override { throw Error("no locale"); }
    int questions = 0;
};

struct DeviceJourney : PhoneJourney {
    // Returns the promotion code of each login, or "-" for a login without one.
    std::string codesSent()
    {
        std::string codes;
        // The order of the logins is kept and each entry ends with a space. A first login without
        // a code and a second with FIRST give "- FIRST ".
        for (auto& login : sent("mobileLobbyFacade.loginToApplication"))
            codes += login["promotionCode"].is_string() ? login["promotionCode"].get<std::string>() + " " : "- ";
        return codes;
    }
};

constexpr auto kRegister = "mobilePushRegistrationFacade.registerDeviceForPush";
constexpr auto kChunk = "clientLoggingFacade.persistClientLog";

// Runs the task that the function returns. Returns false if there is none.
static bool run(const std::function<Ref<ITask>()>& task)
{
    // Declared outside the turn because the result is needed after it. The task is fetched and
    // executed within the same turn, so nothing can run in between and change whether it is due.
    Ref<ITask> due;
    turn([&] {
        if ((due = task()))
            due->execute();
    });
    return bool(due);
}

TEST_F(DeviceJourney, TheServerGetsTheTokenOnceAndAFailedRegistrationIsTriedAgain)
{
    auto push = install<HandPush>();
    // One failure makes the first registration throw; the change of authorisation below then leads
    // to the second, which succeeds.
    push->failures = 1;
    expectError("Error in PushNotifications register");
    start();
    waitForLobby();
    turn([&] { push->authorisationChanged->dispatch("authorised"); });
    EXPECT_EQ(push->registrations, 2);
    for (int i = 0; i < 2; ++i)
        turn([&] { push->registered->dispatch(); });
    wait(200);
    // The registered signal came twice, but the token may be sent only once.
    ASSERT_EQ(sent(kRegister).size(), 1u);
    EXPECT_EQ(sent(kRegister)[0]["pushToken"], "push-t0ken-of-robin");

    startAgain();
    waitForLobby();
    // Still one call after another start, so the client has to remember across runs that the
    // server has the token.
    EXPECT_EQ(server.timesAsked(kRegister), 1);
}

TEST_F(DeviceJourney, AnOpenedNotificationAppliesItsPromotionAndAMalformedOneIsLogged)
{
    auto push = install<HandPush>();
    auto open = [&](const char* payload) { turn([&] { push->opened->dispatch(payload); }); };
    auto clicks = [&] {
        std::string marks;
        for (auto& event : sent("redshiftEventFacade.logEvent"))
            if (event["eventName"] == "push_notification_clicked")
                marks += event["string2"].get<std::string>() + ":" + event["string6"].get<std::string>() + " ";
        return marks;
    };
    start();
    // The late login leaves a gap in which the notification can be opened before the lobby is
    // there.
    server.behave({{"what", "mobileLobbyFacade.loginToApplication"}, {"how", "late"}, {"ms", 500}});
    waitUntil("the registration for notifications", [&] { return push->registrations > 0; });
    open(R"({"customData": {"messages": [{"type": "Log", "pushName": "early"}]}})");
    waitForLobby();

    expectError("Exception parsing push notification");
    // Covers empty text, broken JSON, a list instead of an object, an object without customData,
    // customData as a string with broken JSON, and messages that are no list. Each has to be
    // logged exactly once.
    const char* malformed[] = {"", "{", "[1]", "{}", R"({"customData": "{"})", R"({"customData": {"messages": 5}})"};
    for (auto* payload : malformed)
        open(payload);
    // Entries that are no object, have an unknown type or have no type are passed over silently:
    // the count below still equals the number of malformed payloads.
    open(R"({"customData": {"messages": [5, {"type": "Other"}, {}]}})");
    EXPECT_EQ(logged("Exception parsing push notification"), int(std::size(malformed)));

    // Here customData is JSON within a string, nested in data, and has to be read like the plain
    // object. The unknown code comes first, to show that the Log message after it is still
    // handled.
    open(R"({"data": {"customData": "{\"messages\": [{\"type\": \"Promotion\", \"code\": \"NOSUCH\"},)"
         R"( {\"type\": \"Log\", \"pushName\": \"late\"}]}"}})");
    waitFor("'We don't recognize this code");
    // The second mark is true for the notification opened before the lobby and false for the one
    // opened in it. Payloads without a Log message add nothing.
    EXPECT_EQ(clicks(), "early:true late:false ");
    closePopups();

    double before = game.balance();
    open(R"({"customData": {"messages": [{"type": "Promotion", "code": "WELCOME"}]}})");
    waitUntil("the gift", [] { return BaseMessagePopup::hasOpenModalWindow(); });
    wait(1500);
    picture("a gift by notification");
    closePopups();
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), before + 30'000);
}

TEST_F(DeviceJourney, ANotificationIsHandledEvenIfItRestartsTheGame)
{
    auto push = install<HandPush>();
    start();
    // An absence of an hour exceeds these 20 minutes, so both returns below restart the game and
    // log in again.
    game.player["systemParams"]["client.restart.minimum_deactivation_minutes"] = "20";
    waitForLobby();
    auto open = [&](Text code) {
        push->opened->dispatch(R"({"customData": {"messages": [{"type": "Promotion", "code": ")" + code + "\"}]}}");
    };
    // Some phones report an opened notification before they wake the game, others after that.
    Timers::the().setTimeout({clock, [&] { open("FIRST"); }}, sample::kHour - 100);
    // The timer above fires 100 ms before this absence ends, so FIRST arrives while the game is
    // still in the background.
    useAnotherApp(sample::kHour);
    waitForLobby();
    useAnotherApp(sample::kHour);
    turn([&] { open("SECOND"); });
    waitForLobby();
    // The first login has no code. Each restart has to carry its code over into the new login, and
    // FIRST must not be sent again with SECOND.
    EXPECT_EQ(codesSent(), "- FIRST SECOND ");
}

TEST_F(DeviceJourney, APromotionCodeFromALinkIsSentUntilItIsSettled)
{
    allowError("The sample server was told to fail");
    auto open = [&](Text code) {
        system->invoke(make<List<Text>>(std::vector{"https://game.example/open?promotionCode=" + code}));
    };
    auto comeBack = [&] {
        useAnotherApp(sample::kHour);
        waitForLobby();
        waitUntilAtRest();
    };
    start();
    game.player["systemParams"]["client.restart.minimum_deactivation_minutes"] = "20";
    open("WELCOME");
    // The first claim fails, so the code isn't settled and has to go out again with the next
    // login.
    server.behave({{"what", "promotionFacade2.claimPromotion"}, {"how", "error"}});
    waitForLobby();
    double before = shownBalance();
    comeBack();
    EXPECT_EQ(shownBalance(), before + 30'000);
    comeBack();
    // The first login's claim failed, the second brought the gift, and the third no longer sends
    // the code.
    EXPECT_EQ(codesSent(), "WELCOME WELCOME - ");

    // A player who opens the link again learns that the gift has already been collected.
    open("WELCOME");
    useAnotherApp(sample::kHour);
    waitFor("'already collected this gift");
    waitForLobby();
    comeBack();
    // The answer that the gift was already collected settles the code too, so the last login is
    // without one again.
    EXPECT_EQ(codesSent(), "WELCOME WELCOME - WELCOME - ");
}

TEST_F(DeviceJourney, AnApplePhoneAsksForPermissionByTheServersIntervals)
{
    device = kRealApplePhone;
    auto push = install<HandPush>();
    auto request = [] { return PushNotificationsService::instance->getRequestPushAuthorisationTask(); };
    start();
    // The intervals are used up one after the other: 1 blocks a new request right after the login
    // but allows it after an hour away, 0 allows the next at once, and -1 allows no more. The 600
    // minutes keep that hour from restarting the game.
    game.player["systemParams"].update({{"client.pushNotificationConfig.requestAuthOnAppLogin", "true"},
        {"client.pushNotificationConfig.requestAuthInterval", "1,0,-1"},
        {"client.restart.minimum_deactivation_minutes", "600"}});
    waitForLobby();
    EXPECT_EQ(push->questions, 1);
    // On this phone the client must not register before the player has given permission.
    EXPECT_EQ(push->registrations, 0);
    EXPECT_FALSE(run(request));

    // After a refusal the game shows its own popup, and agreeing there opens the settings instead
    // of asking the system again.
    push->status = "denied";
    useAnotherApp(sample::kHour);
    ASSERT_TRUE(run(request));
    waitFor("approveButton");
    wait(600);
    picture("may we tell you");
    tap("declineButton");
    waitForLobby();
    EXPECT_EQ(push->settingsOpened, 0);

    ASSERT_TRUE(run(request));
    tap("approveButton");
    waitForLobby();
    EXPECT_EQ(push->settingsOpened, 1);
    EXPECT_FALSE(run(request));
}

TEST_F(DeviceJourney, APlayerWhoHasRatedIsAskedByAnotherSchedule)
{
    auto prompt = [] { return AppRaterService::instance->getRateUsTask(); };
    start();
    // The sample player is below level 13, so no prompt is due, although the interval of 0 would
    // allow one.
    game.player["systemParams"].update({{"client.rateUsConfig.minLevel", "13"},
        {"client.rateUsConfig.displayInterval", "0"}, {"client.rateUsConfig.displayIntervalAfterRate", "720"}});
    waitForLobby();
    EXPECT_FALSE(run(prompt));

    // Only the leading number counts: the text is read as 12, which the player has reached.
    game.player["systemParams"]["client.rateUsConfig.minLevel"] = "12 and up";
    startAgain();
    waitForLobby();
    ASSERT_TRUE(run(prompt));
    tap("closeButton2");
    waitForLobby();
    EXPECT_TRUE(system->opened->isEmpty());
    // Closing the popup isn't rating, so the interval of 0 still applies and the prompt is due
    // again at once.
    ASSERT_TRUE(run(prompt));
    waitFor("rateButton");
    wait(600);
    picture("rate us");
    tap("rateButton");
    waitForLobby();
    EXPECT_TRUE(system->opened->last().endsWith("/store/apps/details?id=com.orvanta.sample"));
    // Now the interval of 720 for players who have rated applies.
    EXPECT_FALSE(run(prompt));
}

TEST_F(DeviceJourney, AnApplePhoneDrawsTheGameAgainAfterARestartInTheBackground)
{
    device = kRealApplePhone;
    start();
    waitForLobby();
    turn([] { ApplicationRestartHelper::requestRestartOnNativeThread("test"); });
    // The absence follows directly on the request, so that the restart falls into the time in the
    // background.
    useAnotherApp(300);
    waitForLobby();
}

TEST_F(DeviceJourney, ThePhoneSharesVibratesAndWritesMailsUntilAnExtensionIsSwitchedOff)
{
    auto sheet = install<HandShareSheet>();
    auto composer = install<HandComposer>();
    auto vibrator = install<HandVibrator>();
    install<ShyPhone>();
    start();
    waitForLobby();
    EXPECT_EQ(sent("mobileLobbyFacade.loginToApplication").at(0)["deviceNativeId"], "phone-1");
    EXPECT_TRUE(MobileWebServices::deviceService->language().isNull());
    turn([] { VibrationService::instance()->vibrateOnce(40); });
    EXPECT_EQ(vibrator->total, 40);

    turn([] { NavigateToUrlHelper::navigate("share:Play {inviteUrl} or {inviteUrl}"); });
    // Only the first placeholder is replaced. The player's id is in the link in escaped form:
    // %23inviterid%3D1001%23 stands for #inviterid=1001#.
    EXPECT_EQ(sheet->shared,
        "Play https://invite.orvanta.example/bremogaming/brand-orvanta/onelink.jsp?brandName=orvanta"
        "&afSub=%23inviterid%3D1001%23 or {inviteUrl}");
    turn([] {
        NexesManager::instance()->ignoreList->push(NexName::Share);
        NavigateToUrlHelper::navigate("share:more");
    });
    // The ignored extension must not be called, so the sheet still holds the earlier text.
    EXPECT_NE(sheet->shared, "more");

    tap("settingsButton");
    tap("facebookFollowButton");
    EXPECT_EQ(system->opened->last(), "https://m.facebook.com/orvanta.example");
    tap("supportButton");
    EXPECT_EQ(composer->mail->subject, "Support Request from User 1001");
    EXPECT_TRUE(composer->mail->body.contains("[Origin:Settings Popup]\n[Player:1001   Version:"));
    EXPECT_EQ(composer->mail->attachments->size(), 1);

    // The next start keeps the log of this one. On a computer, the mail contains the paths of both files.
    startAgain();
    waitForLobby();
    turn([] { MailService::instance->sendLogFile(); });
    ASSERT_EQ(composer->mail->attachments->size(), 2);
    EXPECT_TRUE(make<File>(composer->mail->attachments->last()->nativePath)->readText().contains("Log file Exists"));
    turn([&] { make<LinkMailComposer>()->compose(composer->mail); });
    EXPECT_TRUE(system->opened->last().startsWith("mailto:client@orvanta.example,"));
    EXPECT_TRUE(system->opened->last().contains("log_prev.txt"));
}

TEST_F(DeviceJourney, TheServerGetsTheCompleteLogOfAWatchedPlayer)
{
    device = kPhone;
    // Must be set before the log is sent. The message below is far longer than one chunk in bytes,
    // so this also tests how the text is cut.
    RealTimeLogger::CHARS_PER_SEND = 20'001;
    start();
    game.player["login"]["isClientLoggingEnabled"] = true;
    waitForLobby();
    // The first pass sets one emoji and the other 14 double it, which gives 2^14 = 16384 emojis,
    // or 65536 bytes in UTF-8.
    Text smiles = "";
    for (int i = 0; i < 15; ++i)
        smiles += smiles ? smiles : "😀";
    turn([&] { Log("com.orvanta.test").info("{0}", smiles); });
    wait(11'000);

    std::string whole;
    int number = 0;
    for (auto& chunk : sent(kChunk)) {
        // The numbers have to run from 0 without a gap or a repetition, since the chunks are
        // joined in this order below.
        EXPECT_EQ(chunk["recordNumber"], number++);
        EXPECT_TRUE(Text(chunk["logFileId"].get<std::string>()).endsWith("___user_1001___emulator"));
        EXPECT_LE(Text(chunk["content"].get<std::string>()).length(), 20'001);
        whole += chunk["content"];
    }
    // Finds the run only if no emoji was damaged or lost where one chunk ends and the next begins.
    EXPECT_NE(whole.find(smiles.view()), whole.npos);
    // The holder may have gained lines since the last chunk, so what was sent has to be its
    // beginning, not all of it.
    EXPECT_TRUE(OrvantaLoggingUtils::logContentHolder->getLogContent().startsWith(whole));
    EXPECT_EQ(sent("loggingFacade.logFromClient").size(), 1u);

    // While the server doesn't answer, the client only keeps a limited amount of the log.
    expectError("Failed to send RealTimeLoggerRPC"), allowError("RPC");
    // Each message below is 65536 bytes long, more than twice this limit, so they can't all wait
    // while the server is silent.
    RealTimeLogger::MAX_BYTES_IN_QUEUE = 30'000;
    server.behave({{"what", kChunk}, {"how", "never"}, {"times", 2}});
    for (int i = 0; i < 3; ++i) {
        turn([&] { Log("com.orvanta.test").info("{0}end{1}", smiles, i); });
        wait(5000);
    }
    // Long enough for the unanswered calls to be given up and sending to go on. After that the
    // first message has been sent and the last has been dropped; nothing is required of the middle
    // one.
    wait(240'000);
    whole = sent(kChunk).dump();
    EXPECT_NE(whole.find("end0"), whole.npos);
    EXPECT_EQ(whole.find("end2"), whole.npos);

    auto stream = OrvantaLoggingUtils::logContentHolder->realTimeLogger();
    turn([&] { stream->destroy(); });
    // Taken after the stream is destroyed; the same 11 seconds that were enough for sending above
    // must now add no call.
    number = server.timesAsked(kChunk);
    wait(11'000);
    EXPECT_EQ(server.timesAsked(kChunk), number);
    EXPECT_TRUE(stream->logFileId().isNull());
}

TEST_F(DeviceJourney, AFullDiskStopsNoFeatureAndTheLogGoesOnWhenThereIsRoomAgain)
{
    auto push = install<HandPush>();
    auto composer = install<HandComposer>();
    launchValues["showRateUs"] = "true";
    auto play = [&] {
        waitForLobby();
        turn([&] { push->registered->dispatch(); });
        ASSERT_TRUE(run([] { return AppRaterService::instance->getRateUsTask(); }));
        tap("rateButton");
        enter("VezirUV");
        spin("win");
        waitUntilAtRest();
        tap("settingsButton");
        tap("volumeToggleButton");
        tap("supportButton");
        closePopups();
        leave();
    };
    // Play once while there is space on the disk, so that all packages are on the device.
    start();
    game.player["login"]["isClientLoggingEnabled"] = true;
    play();
    // Cleared so that the check at the end can only be met by a mail from the second round, with
    // the full disk.
    composer->mail = nullptr;

    allowError("can't be written");
    // Optional, so that the disk can get room again in the middle of the test by a reset.
    auto full = std::make_optional<FullDisk>(0);
    startAgain();
    play();
    turn([] { Log("com.orvanta.test").info("while it is full"); });
    wait(6000);
    full.reset();

    // One spin for each round, so the full disk didn't keep the second from being played.
    EXPECT_EQ(server.timesAsked("roomFacade.performSpin"), 2);
    EXPECT_FALSE(system->opened->isEmpty());
    EXPECT_TRUE(composer->mail);
    // The line reached the server although it couldn't be written; the log on the device lacks it,
    // as checked below.
    EXPECT_NE(sent(kChunk).dump().find("while it is full"), std::string::npos);
    turn([] { Log("com.orvanta.test").info("with room again"); });
    Text written = OrvantaLoggingUtils::logContentHolder->getLogContent();
    EXPECT_FALSE(written.contains("while it is full"));
    EXPECT_TRUE(written.contains("with room again"));
}

TEST(BuildAge, IsReadAsDayAndMonthAndReturnedInHours)
{
    // The clock stands still, so the ages computed from it are exact and the limit at 23 hours
    // can't tip over.
    auto clock = ManualClock::install();
    auto before = [&](double minutes) {
        return DateFields::local(clock->now() - minutes * 60'000).format("yyyy/dd/MM HH:mm:ss UTC");
    };
    // Hours are rounded down: 30 minutes give 0, 24 * 60 - 1 = 1439 minutes give 23, and 40 days
    // give 960. Text without all three date parts, without seconds, or null gives -1.
    const std::pair<Text, double> cases[] = {{before(30), 0}, {before(24 * 60 - 1), 23}, {before(24 * 60 * 40), 960},
        {"-err-", -1}, {"2021/3 9:5:0", -1}, {"2021/3/8 9:5", -1}, {nullptr, -1}};
    for (auto& [text, hours] : cases)
        EXPECT_EQ(BuildTimeUtils::findHoursPassedSinceBuild(text), hours) << text.orEmpty();
}

#include "tests/journeys/DeviceServicesJourneyTest.classes.h"
