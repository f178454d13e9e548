#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class ModMenuPopup;
class SimpleList;

// One entry of the tester menu.
class ModMenuAction : public Object {
    CLASS()
public:
    ModMenuAction(Text displayName, Function<void()> callback, int keyCode = -1, bool ctrl = false)
        : displayName(displayName), callback(callback), keyCode(keyCode), ctrl(ctrl)
    {
    }

    Text id = "", displayName;
    const Function<void()> callback;
    // The code of the key that triggers the entry, or -1 if there is none.
    const int keyCode;
    // Whether the shortcut requires the Ctrl key.
    const bool ctrl;
};

// The popup that shows the tester menu. Each time the menu is opened, a new one is created.
class ModMenuWindow : public BaseMessagePopup {
    CLASS()
public:
    static constexpr const char* kPackage = "gpu/core/application/mod-menu-popup.starpak";

    explicit ModMenuWindow(Ref<ModMenuPopup> menu);
    // Redraws the menu after its entries have changed.
    void refresh();

protected:
    void showImpl() override;
    std::optional<Point> computePopupLocation() override { return Point{}; }
    void popupHidden() override;

private:
    void init();
    void showFacts();
    void buildLists();
    void selectCategory(Text category);

    const Ref<ModMenuPopup> _menu;
    Ref<SimpleList> _categories, _entries;
};

// The tester menu. F2 opens and closes it. Its shortcuts also work while it is closed. It is only available to
// developers and test players.
class ModMenuPopup : public Object {
    CLASS()
public:
    static inline Ref<ModMenuPopup> SharedInstance;
    // Creates the menu. Pass true at the start of the application: whether the player may open the menu is known only
    // after the login. Pass false if the login is over.
    static void initSingleton(bool firstTime = true);

    // Clears the data that the application has stored on the device. Keeps the user's id and the tester's own settings.
    static void resetDeviceData();
    static void promptForCookie(Text prompt, Text cookieName);

    void show();
    void popupCloseRequest();
    PROPERTY bool popupVisible() const { return bool(_window); }
    // Recreates the menu, and deletes its package from the cache so that it is downloaded again.
    void reload();
    void playLastMiniGame();

    // Creates the entries of a category. Each call creates new ones, because they depend on the room and on the
    // server's tests.
    Ref<List<Ref<ModMenuAction>>> entriesOf(Text category);
    Text selectedCategory = "Player";

private:
    struct MiniGameTest {
        int id;
        Text name;
    };

    void listenIfAllowed();
    void end();
    void toggle() { _window ? popupCloseRequest() : show(); }
    void refreshWindow();
    void onKeyUp(Ref<KeyEvent> event);

    // Creates an entry that closes the menu before it runs `action`.
    Ref<ModMenuAction> closing(Text label, Function<void()> action, int keyCode = -1, bool ctrl = false);
    Ref<List<Ref<ModMenuAction>>> playerEntries();
    Ref<List<Ref<ModMenuAction>>> advancedEntries();
    Ref<List<Ref<ModMenuAction>>> miniGameEntries();
    Ref<List<Ref<ModMenuAction>>> slotEntries();
    Ref<List<Ref<ModMenuAction>>> spinEntries();
    Ref<List<Ref<ModMenuAction>>> systemEntries();

    void fetchMiniGameTests(Function<void()> onFetched = nullptr);
    void startMiniGameTest(int id);
    void reloadMiniGames();
    void toggleTextureViewer();

    bool _isAllowed = false;
    Ref<ModMenuWindow> _window;
    Ref<BaseMessagePopup> _textureViewer;
    std::vector<MiniGameTest> _miniGameTests;
};
