#pragma once

#include "starpak/definition/starclip/commands/OrvixCommand.h"

// The base of the commands that artists write as frame labels, such as "@wait_for_signal bigWin". A command is created
// once, when its clip's definition is read, and serves all clips of that definition. So its fields only hold what the
// label says. What it must remember about a single clip is stored in the clip's client properties.
//
// To add a command, write a class like WaitForSignalCommand, and add it to the table in ByOstrevo.cpp.
class ExternalOrvixCommand : public Object, public virtual OrvixCommand {
    CLASS()
public:
    void invoke(Ref<RaraClip> clip) final;

    PROPERTY Ref<OrvixCommandName> name() final { return nullptr; }
    Ref<RaraPakTagId> getPakTagId() final;
    // Does nothing, because these commands are created from labels only.
    void readFromStream(Ref<RaraPakInputStream>) final {}
    void destroy() final {}

protected:
    virtual void invokeImpl(Ref<RaraClip> clip) = 0;

    // Returns false when it is first called for a clip and a key, and true from then on. For commands that a clip must
    // run only once.
    static bool installed(Ref<RaraClip> clip, Text key);
};

// The words of a frame label, starting with the command. A missing word is null.
class LabelPieces {
public:
    // Splits the label at blanks, of which several count as one, or at another separator.
    explicit LabelPieces(const Text& label, const char* mark = " ");
    Text operator[](int position) const { return position < _pieces->size() ? (*_pieces)[position] : Text(); }

    // Returns what follows the first separator.
    static Text after(const Text& label, const char* mark) { return label.substring(label.indexOf(mark) + 1).trim(); }

private:
    Ref<List<Text>> _pieces;
};
