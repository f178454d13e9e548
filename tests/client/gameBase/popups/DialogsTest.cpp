#include "tests/client/gameBase/popups/PopupFixture.h"

#include "common/gui/ContainerUtils.h"
#include "gameBase/popups/WaitingPopup.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/InputTextField.h"
#include "ui/common/ConfirmDialog.h"
#include "ui/common/InputDialog.h"

// The dialogs of the installed art.
struct DialogsTest : PopupTest {
    void SetUp() override
    {
        PopupTest::SetUp();
        load(kCommons);
        auto ground = make<Canvas>();
        ground->drawRectangle(0, 0, width, height, 0x2a7a4a);
        StageHelper::addChild(ground, StageLayer::Default);
    }
    Ref<RaraClip> topmost() { return BaseMessagePopup::getOpenedModalWindows()->last()->getPopupRaraClip(); }
    Ref<RaraClip> button(const char* label)
    {
        auto panel = ContainerUtils::fishClip(topmost(), "buttonPanel");
        for (int i = 0; i < panel->numChildren(); ++i) {
            auto button = panel->getRaraClipAt(i);
            if (as<ITextField>(button->fishSmartTextField("label"))->text() == label)
                return button;
        }
        return nullptr;
    }
    Function<void()> answer(const char* text)
    {
        return {stage, [this, text] { answered += text; }};
    }
    std::string take() { return std::exchange(answered, ""); }

    std::string answered;
};

struct UprightDialogsTest : DialogsTest {
    UprightDialogsTest() { std::swap(width, height); }
};

static void showAll(DialogsTest& test, const std::string& shape)
{
    ConfirmDialog::showYesNoCancelDialog(
        "Your free spins are not over yet. Do you want to leave the machine?", nullptr, nullptr);
    test.pass(0.4);
    test.picture(shape + "Confirm");
    make<WaitingPopup>(0)->show();
    test.pass(0.4);
    test.picture(shape + "WaitingOver");
    GameSignals::instance->hidePopupsRequest->dispatch();
    test.pass(0.5);
    auto dialog = make<InputDialog>("How shall your team be called?", "Lucky Seven", nullptr, nullptr);
    dialog->setDevUserLimited(false);
    dialog->show();
    test.pass(0.4);
    test.picture(shape + "Input");
}

TEST_F(DialogsTest, Looks) { showAll(*this, ""); }
TEST_F(UprightDialogsTest, Looks) { showAll(*this, "Upright"); }
