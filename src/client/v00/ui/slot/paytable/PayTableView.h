#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class Container;
class NivoSlider;
class PayTableSymbol;
class RaraPak;
class ReelSymbolDefinition;

// The pages that tell what each symbol pays at the present bet, and then where the lines run. Its package is in memory
// only while it is shown.
class PayTableView : public BaseMessagePopup {
    CLASS()
public:
    static constexpr double DEFAULT_MOBILE_SCALE = 1.3;

    PayTableView();
    // From show() until it is gone, and its package with it: a second one meanwhile would lose its pictures.
    bool isOpen() const { return _isOpen; }

    // The bet that payouts are shown for.
    static double totalBet();
    // "1.5K"
    static Text payoutText(double factor, double totalBet);

protected:
    void showImpl() override;
    void popupShown() override;
    void popupHidden() override;
    double processScaleFactor(double scale) override;
    double getDimmerAlpha() override;

    // ---- What a machine may do its own way ----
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
