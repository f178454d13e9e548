#pragma once

#include "ui/application/layout/VisualAsset.h"

class ITextField;
class LedPanelView;
class SlotMessageAreaJets;
class SlotMessageAreaMessagesHelper;
class SlotMessageAreaWinLights;
class TickupHelper;
class TimeoutInfo;
class WinScale;

// The part of the control panel that displays either a message or the amount won.
class SlotMessageArea : public Object, public virtual VisualAsset {
    CLASS()
public:
    explicit SlotMessageArea(Ref<LedPanelView> ledPanel);
    void processClip(Ref<RaraClip> parent) override;
    PROPERTY Ref<RaraClip> component() override { return _component; }
    PROPERTY void setVisible(bool visible);
    void destroy() override;

    // ---- Messages ----
    void setText(Text text);
    void setLocalizedText(Text id);
    void setEmptyText();
    PROPERTY Ref<SlotMessageAreaMessagesHelper> messagesHelper() const { return _messagesHelper; }
    // Displays the next message, but first leaves the last win visible for a while. Called when a spin starts that
    // isn't a respin.
    void displayWinAmountOrMessage(double winAmount);
    void onSpinEnded() { _winAmountDisplayed = false; }

    // ---- The win ----
    // Counts the displayed win up from the current to the new amount.
    void tickupWinAmount(double targetWinAmount, double tickupDurationInSeconds);
    void endTickupQuickly(double winAmount);
    // Stops counting at the displayed amount, without dispatching tickupCompleteSignal.
    void stopTickup();
    void setWinAmount(double winAmount);
    // Shows the amount that the label contains, in place of the message.
    void showWinAmount();
    PROPERTY double currentWinAmount() const { return _currentWinAmount; }
    void resetCurrentWinAmount() { _currentWinAmount = 0; }
    // Dispatched when the displayed win starts to count up, with a record that has the keys "targetAmount" and
    // "tickupDuration".
    PROPERTY Ref<Signal<Ref<Record>>> tickupStartSignal() const { return _tickupStartSignal; }
    PROPERTY Ref<Signal<>> tickupCompleteSignal() const { return _tickupCompleteSignal; }

    // ---- Highlights ----
    void playOnOldMediumWin();
    void highlightOnBigWins();
    void playLights(Ref<WinScale> winScale);
    void stopLights();
    PROPERTY Ref<SlotMessageAreaJets> slotMessageAreaJets() const { return _slotMessageAreaJets; }

    // The parts of the message area. Each is null if the clip doesn't have it.
    PROPERTY Ref<ITextField> messageLabel() const { return _messageLabel; }
    PROPERTY Ref<RaraClip> winAmountPanel() const { return _winAmountPanel; }
    PROPERTY Ref<ITextField> winAmountLabel() const { return _winAmountLabel; }
    Ref<RaraClip> _component;

private:
    void findParts();
    void showNextMessage(double winAmount);
    void showWinThenMessage(double winAmount, Text message, int delayMs);
    void showMessageLabel(Text text);
    void onTickupComplete();
    void stopTickupSound();

    double _currentWinAmount = 0;
    Ref<ITextField> _messageLabel;
    Ref<RaraClip> _winAmountPanel;
    Ref<RaraClip> _messageAreaBackground;
    Ref<ITextField> _winAmountLabel;
    // Whether a win was displayed since the last spin ended.
    bool _winAmountDisplayed = false;
    bool _firstTimeSpinning = true;
    Ref<TimeoutInfo> setTextTimeout;
    Ref<SlotMessageAreaMessagesHelper> _messagesHelper;
    Ref<SlotMessageAreaWinLights> slotMessageAreaWinLights;
    Ref<SlotMessageAreaJets> _slotMessageAreaJets;
    const Ref<Signal<>> _tickupCompleteSignal = make<Signal<>>();
    const Ref<Signal<Ref<Record>>> _tickupStartSignal = make<Signal<Ref<Record>>>();
    Ref<RaraClip> _messageAreaBackgroundInnerPanel;
    Ref<RaraClip> _overlayWinAnimation;
    Ref<TickupHelper> tickupHelper;
    Ref<LedPanelView> _ledPanel;
    int winAmountLastUpdateTime = 0;
};
