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
    // Of its shortcut.
    const int keyCode;
    const bool ctrl;
};

// One showing of the menu.
class ModMenuWindow : public BaseMessagePopup {
    CLASS()
public:
    static constexpr const char* kPackage = "gpu/core/application/mod-menu-popup.starpak";

    explicit ModMenuWindow(Ref<ModMenuPopup> menu);
    // The entries have changed.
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

// The tester menu of this run: F2 toggles it, and its shortcuts work also while it is closed. For anybody but
// developers and test players it listens to nothing.
class ModMenuPopup : public Object {
    CLASS()
public:
    static inline Ref<ModMenuPopup> SharedInstance;
    // The first time it waits for the login, which tells who plays.
    static void initSingleton(bool firstTime = true);

    // Empties the application's store, but for who plays and how the tester has set it up.
    static void resetDeviceData();
    static void promptForCookie(Text prompt, Text cookieName);

    void show();
    void popupCloseRequest();
    PROPERTY bool popupVisible() const { return bool(_window); }
    // With its art fetched anew.
    void reload();
    void playLastMiniGame();

    // Made anew for each question, as they follow the room and the server's tests.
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

    // One that closes the menu first.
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
