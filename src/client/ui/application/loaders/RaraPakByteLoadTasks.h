#pragma once

#include "common/tasks/AbstractTask.h"
#include "gpu/IRaraPakBytesLoadTask.h"

class File;

// Loads a package from a file. The package's name is the path of the file.
class RaraPakByteLoadTask_File : public AbstractTask, public virtual IRaraPakBytesLoadTask {
    CLASS()
public:
    void setPakName(Text name) override { _pakName = name; }
    PROPERTY Ref<Bytes> byteArray() override { return _byteArray; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    virtual Ref<File> buildFile();

    Text _pakName;
    Ref<File> _file;
    Ref<Bytes> _byteArray;
};

// Loads a package that is installed with the application. Prefers a copy with compressed textures.
class RaraPakByteLoadTask_MobileApplicationDirectory : public RaraPakByteLoadTask_File {
    CLASS()
protected:
    Ref<File> buildFile() override;
};
