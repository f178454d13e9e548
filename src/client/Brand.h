#pragma once

#include "common/gui/StageOrientation.h"

class Platform;

// An edition of the game: one program under seven names.
class Brand : public Enum {
    CLASS()
public:
    static Constant<Brand> Orvanta, PLM, Harvale, Brontly, Corvalle, Mirtaz, WELKOR;

    // The edition that is running. The launch configuration names it.
    static inline Ref<Brand> current;
    static void init(Ref<Brand> brand) { current = brand; }
    // Returns the edition with this name, which must be in lower case. Returns null for null, and throws an Error if
    // there is no such edition.
    static Ref<Brand> fromLowerCasedProgramName(Text lowerCasedProgramName);

    PROPERTY Text programName() const;
    // Identifies the edition in the configuration, in asset folders and to the server.
    PROPERTY Text lowerCasedProgramName() const { return programName().toLower(); }
    // The name that players see.
    PROPERTY Text uiName() const;
    PROPERTY Text facebookPageName() const;
    // Two or three letters that identify the edition in mails to support.
    PROPERTY Text initials() const;
    PROPERTY Ref<StageOrientation> nativeMobileDeviceOrientation() const;
    PROPERTY bool loadInvitableFriends() const;

    Ref<StageOrientation> getNativeDeviceOrientation(Ref<Platform> platform) const;
    bool isActive() const { return current == this; }
};
