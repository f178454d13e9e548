#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class InstalledScrollPane;
class Log;
class TaskExecutionQueue;
class TextField;

// Shows a problem to developers and test players, one after the other, and writes it to the log for all.
class DebugMessagePopup : public BaseMessagePopup {
    CLASS()
public:
    static constexpr int POPUP_TYPE_BIG = 0, POPUP_TYPE_SMALL = 1;

    // In milliseconds; 0 leaves it open. Asked to throw, they end with an error of that text. Null when nobody is shown
    // a popup; as long as there is no screen for one, a banner tells.
    static Ref<DebugMessagePopup> showSmallPopup(Text text, double closeInMs = 0, bool throwError = false);
    static Ref<DebugMessagePopup> showBigPopup(Text text, double closeInMs = 0, bool throwError = false);
    // In the caller's log, with the error's message and stack. The second throws the error on.
    UNLISTED static void logAndShow(Log& log, Text message, std::optional<Error> error = {});
    UNLISTED [[noreturn]] static void logAndShowAndThrow(Log& log, Text message, const Error& error);

    explicit DebugMessagePopup(Text text = nullptr, double closeInMs = 0, int type = POPUP_TYPE_SMALL);
    // Null until its clip is there.
    PROPERTY Ref<TextField> textLabel() const { return _textLabel; }
    // Older scripts call it.
    void scrollTextToEnd() {}

protected:
    void showImpl() override;
    void errorLoadingPopup(Text message) override;
    void beforeShowPopup() override;
    void popupShown() override;
    void popupHidden() override;

private:
    static Ref<DebugMessagePopup> show(const Text& text, double closeInMs, bool throwError, int type);
    static Ref<DebugMessagePopup> tell(const Text& text, double closeInMs, int type);
    static void tellByBanner(const Text& text, double closeInMs);
    void init();
    void connectButtons();
    void fillPane(Ref<RaraClip> pane, Ref<TextField> model);

    static inline Ref<TaskExecutionQueue> _queue;
    // One that can't be loaded or set up is a problem itself, and calls for the next: from then on banners tell.
    static inline bool _isBroken = false;

    Text _text;
    double _closeInMs;
    int _type;
    Ref<TextField> _textLabel;
    // Of the big one.
    Ref<InstalledScrollPane> _scrolling;
};
