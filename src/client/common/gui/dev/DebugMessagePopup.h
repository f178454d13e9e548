#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class InstalledScrollPane;
class Log;
class TaskExecutionQueue;
class TextField;

// Shows a problem to developers and test players, one popup at a time. The problem is always logged, whoever is
// playing.
class DebugMessagePopup : public BaseMessagePopup {
    CLASS()
public:
    static constexpr int POPUP_TYPE_BIG = 0, POPUP_TYPE_SMALL = 1;

    // Shows the text in a popup that closes after `closeInMs` milliseconds, or stays open if that is 0. With
    // `throwError`, also throws an Error with this text. Returns null if no popup is shown: for other players, and when
    // the screen isn't ready and a banner is shown instead.
    static Ref<DebugMessagePopup> showSmallPopup(Text text, double closeInMs = 0, bool throwError = false);
    static Ref<DebugMessagePopup> showBigPopup(Text text, double closeInMs = 0, bool throwError = false);
    // Writes the message, and the error's message and stack, to the given log, and shows them to developers and test
    // players. logAndShowAndThrow() also throws the error again.
    UNLISTED static void logAndShow(Log& log, Text message, std::optional<Error> error = {});
    UNLISTED [[noreturn]] static void logAndShowAndThrow(Log& log, Text message, const Error& error);

    explicit DebugMessagePopup(Text text = nullptr, double closeInMs = 0, int type = POPUP_TYPE_SMALL);
    // The text field that shows the problem; null until the popup's clip has been created.
    PROPERTY Ref<TextField> textLabel() const { return _textLabel; }
    // Does nothing. It still exists because older scripts call it.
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
    // True while a popup is being set up, and after loading one has failed. Problems are then shown as banners, because
    // another popup would fail the same way.
    static inline bool _isBroken = false;

    Text _text;
    double _closeInMs;
    int _type;
    Ref<TextField> _textLabel;
    // Makes the text of a big popup scrollable.
    Ref<InstalledScrollPane> _scrolling;
};
