#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class SmartButton;

// What a step of a CustomizedPopup does with the part of the clip that it names.
class InstanceInitType : public Enum {
    CLASS()
public:
    static Constant<InstanceInitType> Label, NumericLabel, RaraClipGoto, WinAmount, CloseButton,
        CloseButtonWithoutPopupComplete, CollectButton, RaraClipView;
};

class InstanceInitData : public Object {
    CLASS()
public:
    InstanceInitData(Text instanceName, Ref<InstanceInitType> type, Value value = nullptr, Value value2 = nullptr)
        : instanceName(instanceName), type(type), value(value), value2(value2)
    {
    }
    // Null or "this" is the clip of the popup.
    const Text instanceName;
    const Ref<InstanceInitType> type;
    const Value value, value2;
};

// A plain popup that needs no class of its own: it fills the texts of its clip and listens to its buttons as it is
// told. What the clip does not have is passed over.
//
//     make<CustomizedPopup>("gpu/core/gift.starpak", "com.orvanta.GiftPopup")
//         ->label("title", "For you")
//         ->winAmount(500)
//         ->collectButton()
//         ->show();
class CustomizedPopup : public BaseMessagePopup {
    CLASS()
public:
    // A package or its path. Without one, the clip is that of any loaded package.
    CustomizedPopup(Value pak, Text fqdn);

    // ---- The steps, in the order in which they are done once the clip is there ----
    Ref<CustomizedPopup> label(Text instanceName, Text text);
    // As the art wants numbers to be written there.
    Ref<CustomizedPopup> numericLabel(Text instanceName, double number);
    Ref<CustomizedPopup> raraClipGoto(Text instanceName, Text frameLabel);
    // What the collect button pays out. If the popup has one, closing the popup in another way pays it out as well.
    Ref<CustomizedPopup> winAmount(double amount, Text instanceName = "winAmountLabel");
    Ref<CustomizedPopup> collectButton();
    // The callback is called when the popup is gone. The device's Back key closes it too.
    Ref<CustomizedPopup> closeButton(Text instanceName = "closeButton", Function<void()> callback = nullptr);
    // Whoever waits for the popup is not told of its end: the callback gets their signal.
    Ref<CustomizedPopup> closeButtonWithoutPopupComplete(Text instanceName, Function<void(Ref<Signal<>>)> callback);
    // The function is given the clip and, if it takes two parameters, the data.
    Ref<CustomizedPopup> processRaraClip(Text instanceName, AnyFunction function, Value extraData = nullptr);

    // ---- The rest ----
    // Ended before the clip is made.
    Ref<CustomizedPopup> addLoadTask(Ref<ITask> task);
    Ref<CustomizedPopup> doNotDisposePakMedia();
    Ref<CustomizedPopup> beforeShowPopupCallback(Function<void()> callback);
    // Called after the steps.
    Ref<CustomizedPopup> postInit(Function<void(Ref<CustomizedPopup>)> callback);
    Ref<CustomizedPopup> onComplete(Function<void()> callback);
    // Shows nothing.
    Ref<CustomizedPopup> profilePhoto(Value, Text) { return this; }

    PROPERTY Ref<List<Ref<InstanceInitData>>> initList() const { return _initList; }
    PROPERTY const Text& pakUrl() const { return _pakUrl; }
    PROPERTY const Text& fqdn() const { return _fqdn; }
    // Free for the caller.
    PROPERTY const Text& name() const { return _name; }
    PROPERTY_AS(name) void assignName(Text name) { _name = name; }
    Ref<CustomizedPopup> setName(Text name);

protected:
    void showImpl() override;
    void beforeShowPopup() override;
    void dispatchComplete() override;

private:
    Ref<CustomizedPopup> add(
        Text instanceName, Constant<InstanceInitType>& type, Value value = nullptr, Value value2 = nullptr);
    void build();
    Ref<Object> targetOf(const InstanceInitData& step) const;
    void apply(const InstanceInitData& step, const Ref<Object>& target);
    void closeThen(Function<void()> callback);
    void closeUnheard(Function<void(Ref<Signal<>>)> callback);
    void collect();
    bool payOut();

    const Text _pakUrl, _fqdn;
    Text _name;
    const Ref<List<Ref<InstanceInitData>>> _initList = make<List<Ref<InstanceInitData>>>();
    const Ref<List<Ref<ITask>>> _loadTasks = make<List<Ref<ITask>>>();
    double _winAmount = 0;
    bool _paysOut = false;
    Ref<SmartButton> _collectButton;
    Function<void()> _beforeShowPopupCallback;
    Function<void(Ref<CustomizedPopup>)> _postInit;
};
