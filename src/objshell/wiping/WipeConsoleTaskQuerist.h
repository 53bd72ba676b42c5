// WipeConsoleTaskQuerist.h
// Asks the user about the read-only files of one run, until the answer is for all of them.
#pragma once

class TaskController;
class QString;

class WipeConsoleTaskQuerist {
public:
    // Answers the question that waits. False when it is of another kind, which then gets no answer.
    bool ask(TaskController& task);

private:
    enum Mode { AskUser = 5, YesToAll = 1, NoToAll = 3 };

    int answer_of_user(const QString& path);

    Mode m_mode = AskUser;
};
