/*
 * Lets a network call fail and follows the question that this puts to the player, from the popup
 * to the answer that the caller receives. A session reports the failure, the installed question
 * opens a modal popup, and a tap or the Back button sends a response to the callback, which notes
 * it in answers. The last tests take the popup's art away, so that the answer has to come from a
 * timer instead.
 */
#include "tests/client/gameBase/popups/PopupFixture.h"

#include "services/retry/RetryPopup.h"
#include "services/retry/RetryQuestion.h"
#include "services/retry/RetrySession.h"
#include "starpak/definition/text/RaraPakLanguage.h"

struct RetryQuestionTest : PopupTest {
    std::string answers;
    // Kept as a member because the same function must be passed again to remove the callback.
    Function<void(Ref<RetryResponse>)> member{
        log, [this](Ref<RetryResponse> response) { answers += response->retry ? "retry " : "cancel "; }};

    RetryQuestionTest()
    {
        width = 640;
        height = 360;
    }
    void SetUp() override
    {
        PopupTest::SetUp();
        RaraPakLanguage::DEFAULT_LANGUAGE = RaraPakLanguage::CURRENT_LANGUAGE = "English";
        RetryQuestion::install();
    }
    void TearDown() override
    {
        RetryPopup::view = nullptr;
        RaraPakLanguage::DEFAULT_LANGUAGE = RaraPakLanguage::CURRENT_LANGUAGE = nullptr;
        PopupTest::TearDown();
    }
    // The callback is added before the error is reported, so that it is there when the question
    // gets its answer. The tests hold the returned session while its question is open.
    Ref<RetrySession> failed(Ref<RetryType> type)
    {
        auto session = make<RetrySession>(type, "spin");
        session->addResponseCallback("spin", member);
        session->onNetworkError("spin");
        clock->advance(1);
        return session;
    }
    Ref<RaraClip> question()
    {
        EXPECT_TRUE(waitUntil([] { return BaseMessagePopup::hasOpenModalWindow(); }));
        pass(0.4);
        return BaseMessagePopup::getOpenedModalWindows()->last()->getPopupRaraClip();
    }
};

TEST_F(RetryQuestionTest, AsksWhetherToTryAgain)
{
    // A null button means that the player goes back. This cancels where cancelling is offered; a
    // plain Prompt has no such choice, so there it means another try.
    struct {
        Ref<RetryType> type;
        const char *button, *answer;
    } cases[] = {
        {RetryType::PromptWithCancel, "retryButton", "retry "},
        {RetryType::PromptWithCancel, "cancelButton", "cancel "},
        {RetryType::PromptWithCancel, nullptr, "cancel "},
        {RetryType::Prompt, "retryButton", "retry "},
        {RetryType::Prompt, nullptr, "retry "},
    };
    for (auto& [type, button, answer] : cases) {
        auto session = failed(type);
        auto clip = question();
        EXPECT_EQ(clip->getRaraClip("cancelButton")->visible(), type == RetryType::PromptWithCancel);
        GameSignals::instance->hidePopupsRequest->dispatch();
        EXPECT_TRUE(BaseMessagePopup::hasOpenModalWindow()) << "it stays until it is answered";
        if (button)
            tap(clip->getRaraClip(button));
        else
            goBack();
        pass(0.5);
        // exchange empties the answers as it reads them, so the next case starts afresh.
        EXPECT_EQ(std::exchange(answers, ""), answer) << type->name().view() << " " << (button ? button : "Back");
        EXPECT_FALSE(RetryPopup::isOpen());
    }
}

TEST_F(RetryQuestionTest, ClosesWhenNobodyWaitsForItsAnswer)
{
    auto session = failed(RetryType::Prompt);
    question();
    session->removeResponseCallback(member);
    // The next call that fails needs a question of its own. Closing the first question must not answer it.
    auto next = failed(RetryType::PromptWithCancel);
    // Both sessions use the same member, so a stray answer from the first popup as it closes would
    // show up here.
    pass(1);
    EXPECT_EQ(answers, "");
    tap(question()->getRaraClip("retryButton"));
    pass(0.5);
    EXPECT_EQ(answers, "retry ");
    EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow());
}

TEST_F(RetryQuestionTest, LooksTheSameAsOtherNotices)
{
    fitsTheScreen([this] {
        auto session = failed(RetryType::PromptWithCancel);
        question();
    });
}

TEST_F(RetryQuestionTest, WithoutItsArtTheCallIsTriedAgainAfterAWhile)
{
    // With empty directories the popup can't load its art, and the question is never shown.
    Directories::install(make<Directories>());
    auto session = failed(RetryType::Prompt);
    ASSERT_TRUE(waitUntil([&] { return hasLogged("Error loading popup"); }));
    // The two steps enclose the delay: nothing has happened after 0.9, and the retry has come by
    // 1.1.
    pass(0.9);
    EXPECT_EQ(answers, "");
    pass(0.2);
    EXPECT_EQ(answers, "retry ");
}

TEST_F(RetryQuestionTest, WithoutItsArtItDoesNotAnswerTheNextQuestion)
{
    Directories::install(make<Directories>());
    auto session = failed(RetryType::Prompt);
    ASSERT_TRUE(waitUntil([&] { return hasLogged("Error loading popup"); }));
    pass(0.5);
    session->removeResponseCallback(member);
    auto next = failed(RetryType::PromptWithCancel);
    // 0.5 + 0.7 = 1.2 is past the moment when the first call would have been retried, but only 0.7
    // into the second, which is not due yet. An answer here could only come from the first timer.
    pass(0.7);
    EXPECT_EQ(answers, "");
}
