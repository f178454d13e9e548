#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class Container;
class NivoSlider;
class PayTableSymbol;
class RaraPak;
class ReelSymbolDefinition;

// The pay table: pages that show what each symbol pays at the current bet, followed by pages that show the bet lines.
// Its package is loaded only while it is open.
class PayTableView : public BaseMessagePopup {
    CLASS()
public:
    static constexpr double DEFAULT_MOBILE_SCALE = 1.3;

    PayTableView();
    // True from show() until the popup and its package are removed. Don't open a second pay table before, because it
    // would lose its pictures.
    bool isOpen() const { return _isOpen; }
    // Returns the pay table that covers the game now, or null. It isn't among the open modal popups, because the
    // player can still change the bet, which closes it.
    static Ref<PayTableView> onScreen();

    // The bet for which payouts are displayed.
    static double totalBet();
    // Returns the payout as a short text, such as "1.5K".
    static Text payoutText(double factor, double totalBet);
    // Returns the name of the label for the payout of a symbol that appears this many times.
    UNLISTED static Text payoutLabelName(int appearances)
    {
        return Text("payFactor") + appearances + "AppearancesLabel";
    }
    // Returns the entries of the machine's default pay table. The list is empty if it has none.
    UNLISTED static Ref<List<Ref<PayTableSymbol>>> entries();

protected:
    void showImpl() override;
    void popupShown() override;
    void popupHidden() override;
    void afterResize() override;
    double processScaleFactor(double scale) override;
    double getDimmerAlpha() override;

    // ---- Functions that a machine can override ----
    virtual void initOthers();
    virtual void initExtraSymbols();
    virtual void initPayTableMixedSymbols();
    virtual Ref<List<Text>> createMixSymbolsFromModel();
    virtual Ref<List<Text>> getMixedSymbols();
    virtual Ref<DisplayObject> getDisplayObjectFromReelSymbol(Ref<ReelSymbolDefinition> definition, Text viewName);
    virtual Ref<PayTableSymbol> getPayTableSymbol(Ref<ReelSymbolDefinition> definition);

private:
    void init();
    void onGone();
    Text getPakName();
    Text getRoomFqdn();
    Text getPaylinesPageFqdn();
    void handleCloseButton();
    void initPages();
    void initPaylinesPages();
    void initSymbols();
    void fillSymbolView(Ref<Container> view, Ref<ReelSymbolDefinition> definition, Text key);
    void createSymbolNameToSymbolViews();
    Text removeMatrixPunctuation(Text symbolName);
    void initNivoSlider();
    void addAtVirtualPoint(Ref<RaraClip> clip, Point point);
    void initGenericPaginationButtons();
    void moveToPage(int pageNo);
    void onLeftClick();
    void onRightClick();
    void showValidationInfo();
    bool isInvalidLinkage(Text linkage);

    Ref<NivoSlider> nivoSlider;
    int displayedPageNo = -1;
    Ref<RaraPak> library;
    Ref<Map<Text, Ref<List<Ref<DisplayObject>>>>> symbolNameToSymbolViews;
    Ref<List<Ref<DisplayObject>>> pages = make<List<Ref<DisplayObject>>>();
    bool _isOpen = false;
};
