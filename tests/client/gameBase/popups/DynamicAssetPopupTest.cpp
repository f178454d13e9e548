/*
 * Shows a popup whose clip comes from a downloadable asset and checks when it closes, when it
 * reports its completion and what it downloads in advance. Sale supplies the clip from the test's
 * own package and passes its settings on as client properties, while Preloads stands in for the
 * downloader. open() builds a new popup for the same sale, and the completions of these popups add
 * up in one counter, so tests reset it between rounds.
 */
#include "tests/client/gameBase/popups/PopupFixture.h"

#include "common/tasks/NoOpTask.h"
#include "common/utils/ScriptingUtils.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetDecorator.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "services/assets/AssetsHelper.h"
#include "services/assets/MobileAssetsHelper.h"
#include "services/shop/PaymentSuccessMessage.h"
#include "ui/application/payments/PaymentsPopupHandler.h"

// A sale that is shown with one of the test's simple clips.
class Sale : public DynamicAsset {
    CLASS()
public:
    Sale() { url = "clips.starpak"; }
    // The default linkage "Popup" becomes the clip "Plain"; other names are used as they are.
    // Settings are copied when the clip is created, so a test has to change them before it calls
    // open().
    Ref<RaraClip> createRaraClip(Text linkageName) override
    {
        auto clip = GuiUtils::createClip(linkageName == "Popup" ? "Plain" : linkageName);
        make<DynamicAssetDecorator>(this, clip);
        for (auto [key, value] : settings)
            clip->putClientProperty(key, value);
        return clip;
    }
    Ref<Record> settings = make<Record>();
};

// Records which packages are downloaded in advance.
class Preloads : public Object, public virtual IAssetsHelper {
    CLASS()
public:
    Ref<ITask> createDownloadToDiskIfNeeded(Text url) override
    {
        urls += url.str() + " ";
        // The caller gets a task that does nothing, so the request is recorded and no download
        // starts.
        return AssetsHelper::NO_OP();
    }
    Ref<AssetDownloadData> createAssetDownloadData(Text) override { return nullptr; }
    std::string urls;
};

struct DynamicAssetPopupTest : PopupTest {
    Ref<Sale> sale = make<Sale>();
    Ref<Preloads> preloads = make<Preloads>();
    Ref<DynamicAssetPopup> popup;
    int completed = 0;

    DynamicAssetPopupTest()
    {
        width = 480;
        height = 270;
    }
    void SetUp() override
    {
        PopupTest::SetUp();
        loadClips();
        AssetsHelper::instance = preloads;
    }
    void TearDown() override
    {
        // The helper is global, so it must not outlast the fixture that owns it.
        AssetsHelper::instance = nullptr;
        PopupTest::TearDown();
    }
    void open(Text linkage = "Popup")
    {
        // The last popup has released the package.
        RaraPakLibrary::getLibrary(sale->url)->setMediaState(RaraPakMediaState::InRAM);
        popup = make<DynamicAssetPopup>(sale, linkage);
        popup->getCompleteSignal()->add(sale, [this] { ++completed; });
        popup->show();
        // The popup becomes visible when its package is ready, which may take several frames. If
        // that fails, the assertion leaves just this method, and the test itself goes on.
        ASSERT_TRUE(waitUntil([&] { return popup->popupVisible(); }));
        pass(0.4);
    }
    Ref<PurchaseSession> session() { return popup->dynamicAssetDecorator()->purchaseSession(); }
};

TEST_F(DynamicAssetPopupTest, ClosesByItsButtonsAndKeys)
{
    for (bool byButton : {true, false}) {
        open();
        EXPECT_NEAR(shown()->first()->alpha(), 0.85, 1e-9);
        if (byButton)
            tap(popup->closeButton1());
        else
            goBack();
        pass(0.5);
        EXPECT_EQ(std::exchange(completed, 0), 1);
        EXPECT_FALSE(popup->purchasePerformed());
    }
    // goBack() asks the popup whether it accepts the Back key. With this setting it refuses and
    // stays open.
    sale->settings->set("close_popup_on_back_button", false);
    open("Dark");
    EXPECT_NEAR(shown()->first()->alpha(), 0.5, 1e-9);
    goBack();
    EXPECT_TRUE(popup->popupVisible());
}

TEST_F(DynamicAssetPopupTest, APopupWithoutAPackageEndsAtOnce)
{
    // This asset has no package to load, so the popup has to complete without ever opening.
    popup = make<DynamicAssetPopup>(make<DynamicAsset>());
    popup->getCompleteSignal()->add(sale, [this] { ++completed; });
    popup->show();
    EXPECT_TRUE(waitUntil([&] { return completed == 1; }));
    EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow());
}

TEST_F(DynamicAssetPopupTest, CompletesWhenThePurchaseIsOver)
{
    auto message = make<PaymentSuccessMessage>(1, 2, 0, 0, nullptr, nullptr, 0);
    open();
    GameSignals::instance->paymentSuccess->dispatch(message);
    EXPECT_FALSE(popup->popupVisible());
    pass(0.5);
    // The payment closes the popup, but whoever waits for it must go on only when the steps after
    // the purchase are over, which postPurchase reports.
    EXPECT_EQ(completed, 0);
    message->postPurchase->dispatch();
    EXPECT_EQ(std::exchange(completed, 0), 1);
    EXPECT_TRUE(popup->purchasePerformed());

    // The hide animation takes 0.4 s. After 0.1 s the popup is still closing, after 0.6 s it is
    // gone, and the second signal has to complete it in both cases.
    for (double wait : {0.1, 0.6}) {
        open();
        auto bought = session();
        bought->currencyPaymentSuccess1()->dispatch(bought);
        pass(wait);
        EXPECT_EQ(completed, 0);
        bought->currencyPaymentSuccess2()->dispatch(bought);
        EXPECT_EQ(completed, 1) << "the purchase also completes a popup that is closed";
        pass(0.5);
        // Still one after the closing has ended: the end of the animation must not complete the
        // popup a second time.
        EXPECT_EQ(std::exchange(completed, 0), 1);
    }

    // Now the popup outlives both kinds of payment. It remembers the purchase but completes only
    // after the player has closed it.
    sale->settings->set("close_popup_on_payment", false);
    open();
    auto bought = session();
    bought->currencyPaymentSuccess1()->dispatch(bought);
    bought->currencyPaymentSuccess2()->dispatch(bought);
    GameSignals::instance->paymentSuccess->dispatch(message);
    message->postPurchase->dispatch();
    EXPECT_TRUE(popup->popupVisible());
    EXPECT_TRUE(popup->purchasePerformed());
    EXPECT_EQ(completed, 0);
    goBack();
    pass(0.5);
    EXPECT_EQ(completed, 1);
}

// In the Mirtaz edition, some purchases bring no coins, and no popup follows them.
TEST_F(DynamicAssetPopupTest, CompletesThoughNothingIsShownAfterThePurchase)
{
    make<PaymentsPopupHandler>();
    ScriptingUtils::subscribe("PostPurchaseSuccessPopup.getPostPurchasePopupOrTask", [](Ref<AspectJoinPoint> point) {
        // Replaces the popup that would follow the purchase by an empty task, and keeps the
        // original method from running.
        point->setReplacedData(make<NoOpTask>());
        point->setHaltExecution(true);
    });
    open();
    GameSignals::instance->paymentSuccess->dispatch(make<PaymentSuccessMessage>(1, 2, 0, 0, nullptr, nullptr, 0));
    pass(0.5);
    EXPECT_EQ(completed, 1);
}

// The first popup releases its package when everything that follows the purchase is over. At that moment, a second
// popup with the same package may be closing.
TEST_F(DynamicAssetPopupTest, ClosesEvenIfAnOlderPopupReleasesItsPackage)
{
    open("Animated");
    pass(0.4);
    // open() overwrites the member, so the first popup needs a reference of its own to be
    // destroyed later.
    auto first = popup;
    first->closeAssetPopup();
    pass(1);
    open("Animated");
    pass(0.4);
    popup->closeAssetPopup();
    pass(0.1);
    first->destroy();
    // The two objects are the dimmer and the clip of the second popup, which is 0.1 s into its
    // closing.
    EXPECT_EQ(shown()->size(), 2) << "the popup keeps its pictures until it has disappeared";
    pass(1);
    EXPECT_EQ(shown()->size(), 0);
    EXPECT_EQ(completed, 2);
}

TEST_F(DynamicAssetPopupTest, DownloadsPackagesThatMayBeNeededNext)
{
    open();
    EXPECT_EQ(std::exchange(preloads->urls, ""), "clips.starpak ");
    sale->extraData = "preload_disabled";
    open();
    // Cleared so that the last round depends on the client property alone. The list was last
    // emptied after the first round, so the final check covers both ways of turning the download
    // off.
    sale->extraData = "";
    sale->settings->set("preload_disabled", true);
    open();
    EXPECT_EQ(preloads->urls, "");
}

#include "tests/client/gameBase/popups/DynamicAssetPopupTest.classes.h"
