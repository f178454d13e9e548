#include "Brand.h"

#include "Platform.h"

constexpr struct {
    const char *programName, *uiName, *facebookPageName, *initials;
    const Constant<StageOrientation>& orientation;
    bool loadInvitableFriends;
} kFacts[] = {
    {"Orvanta", "Zephrine", "ZephrineCasino", "ZP", StageOrientation::Landscape, true},
    {"PLM", "Plemmet", "plm", "PLM", StageOrientation::Landscape, true},
    {"Harvale", "WIN Harvale", "riviveverirovare", "HA", StageOrientation::Landscape, true},
    {"Brontly", "Brontly Casino", "vidavororezu", "BT", StageOrientation::Landscape, true},
    {"Corvalle", "Corvalle", "corvalle", "CE", StageOrientation::Portrait, false},
    {"Mirtaz", "Lucky Mirtaz", "mirtaz", "MZ", StageOrientation::Portrait, false},
    {"Welkor", "WELKOR Harvale", "welkor", "WK", StageOrientation::Landscape, false},
};

Ref<Brand> Brand::fromLowerCasedProgramName(Text lowerCasedProgramName)
{
    if (lowerCasedProgramName.isNull())
        return nullptr;
    for (auto brand : constantsOf<Brand>())
        if (brand->lowerCasedProgramName() == lowerCasedProgramName)
            return brand;
    throw Error("Unknown Brand - " + lowerCasedProgramName);
}

Text Brand::programName() const { return kFacts[ordinal()].programName; }
Text Brand::uiName() const { return kFacts[ordinal()].uiName; }
Text Brand::facebookPageName() const { return kFacts[ordinal()].facebookPageName; }
Text Brand::initials() const { return kFacts[ordinal()].initials; }
Ref<StageOrientation> Brand::nativeMobileDeviceOrientation() const { return kFacts[ordinal()].orientation; }
bool Brand::loadInvitableFriends() const { return kFacts[ordinal()].loadInvitableFriends; }

Ref<StageOrientation> Brand::getNativeDeviceOrientation(Ref<Platform> platform) const
{
    return platform->isCanvasOrWindows() ? StageOrientation::Landscape : nativeMobileDeviceOrientation();
}
