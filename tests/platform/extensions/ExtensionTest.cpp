/*
 * Checks that extensions which the device doesn't provide say so and give harmless answers, and
 * that an installed one takes over until it is removed. The extensions are reached through the
 * shared instance that the() returns, so what one test installs would be seen by the next.
 */
#include "platform/extensions/Accounts.h"
#include "platform/extensions/Adverts.h"
#include "platform/extensions/Device.h"
#include "platform/extensions/PhoneStore.h"
#include "platform/extensions/PushNotifications.h"
#include "platform/extensions/Sharing.h"
#include "platform/extensions/WindowsStore.h"
#include "tests/Test.h"

// Starts the extensions in the order of the template arguments and joins the names of those that
// claim support or have a version. A name in the result thus tells which one broke the
// expectation.
template <class... T> static std::string supported()
{
    std::string names;
    auto ask = [&](auto& extension) {
        extension.start();
        if (extension.isSupported() || !extension.version().isEmpty())
            names += extension.toString().str();
    };
    (ask(T::the()), ...);
    return names;
}

TEST(Extensions, ADeviceWithoutThemSaysSo)
{
    std::string names = supported<ExtensionsCore, PhoneStore, WindowsStore, PushNotifications, SingleAdverts,
        AdvertNetwork, AdvertisingId, InstallAttribution, SocialLogin, PlatformAccount, ShareSheet, MailComposer,
        ReviewDialog, Vibrator, DeviceInformation, NetworkInformation, NativeZip>();
    EXPECT_EQ(names, "");

    EXPECT_FALSE(PhoneStore::the().canGetPurchases() || PhoneStore::the().buy("coins", 1, ""));
    EXPECT_TRUE(PhoneStore::the().pendingPurchases()->isEmpty());
    EXPECT_FALSE(WindowsStore::the().setUp() || WindowsStore::the().buy("coins"));
    EXPECT_TRUE(PushNotifications::the().authorisationStatus().isNull());
    EXPECT_FALSE(SocialLogin::the().isLoggedIn() || SocialLogin::the().accessToken());
    EXPECT_FALSE(MailComposer::the().isMailSupported() || ReviewDialog::the().canShow());
    EXPECT_TRUE(DeviceInformation::the().uniqueId().isNull());
    // There is no answer to give here, so the question throws instead of returning false.
    EXPECT_THROW(NetworkInformation::the().isMobileConnection(), Error);
    auto files = make<Map<Text, Ref<Bytes>>>();
    files->set("a", make<Bytes>("package"));
    // Unpacking has to work even though the extension counts as unsupported.
    EXPECT_EQ(NativeZip::the().uncompress(Zip::pack(files))->text(), "package");
}

TEST(Extensions, ADeviceInstallsItsOwn)
{
    struct Buzzer final : Vibrator {
        void vibrate(int milliseconds, Ref<List<int>>) override { buzzed += milliseconds; }
        int buzzed = 0;
    };
    auto buzzer = make<Buzzer>();
    Vibrator::install(buzzer);
    Vibrator::the().vibrate(40);
    EXPECT_EQ(buzzer->buzzed, 40);
    // Removing the buzzer brings back an extension that does nothing: the second call is accepted,
    // but the count stays at 40.
    Vibrator::install(nullptr);
    Vibrator::the().vibrate(40);
    EXPECT_EQ(buzzer->buzzed, 40);
}
