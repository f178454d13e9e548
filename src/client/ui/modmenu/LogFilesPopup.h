#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class CustomizedPopup;
class File;
class InputTextField;
class LogFile;
class SimpleList;
class SmartButton;

// Reads documents that the server keeps for testers, for example the links to their uploaded logs.
class CloudDocumentStore : public Object {
    CLASS()
public:
    // Passes the document's content to the callback. It is empty if there is no such document yet, or if the call
    // fails.
    static void getContent(Text name, Function<void(Text)> callback);
};

// Zips the chosen logs and sends them by mail, to the server or both. A popup shows the progress. If it is closed, the
// upload continues.
class LogFilesSender : public Object {
    CLASS()
public:
    LogFilesSender(Ref<List<Ref<LogFile>>> logs, Text comment, bool toServer, bool toMail);
    void start();

private:
    void onProgressShown();
    void zipAndSend();
    void sendMail();
    void sendPart(int index);
    void poll();
    void onPolled(Text url);
    void show(Text labelName, Text text);
    Text report() const;

    const Ref<List<Ref<LogFile>>> _logs;
    const Text _comment;
    const bool _toServer, _toMail;
    Ref<CustomizedPopup> _progress;
    Ref<File> _zip;
    Text _encoded, _logsUrl = "";
    int _startTime = 0, _polls = 0;
};

// Asks a tester, in three steps, which logs to send, why, and where to.
class LogFilesPopup : public BaseMessagePopup {
    CLASS()
public:
    // The open popup, or null if it is closed.
    static inline Ref<LogFilesPopup> SharedInstance;
    static void toggle();

protected:
    void showImpl() override;
    void popupShown() override;
    void popupHidden() override;

private:
    void init();
    void initFileList();
    Ref<SmartButton> checkBox(Text name, Text label, bool isChecked);
    void showName();
    void goToStep(int step);
    void send();

    Ref<List<Ref<LogFile>>> _logs;
    Ref<SimpleList> _fileList;
    Ref<InputTextField> _comment;
    Ref<SmartButton> _toServer, _toMail, _next, _back;
    int _step = 1;
    bool _isCommentTouched = false;
};
