// ContainerErrorTexts.h
// What the service's result codes mean to a user, for each request about containers and for the tasks that
// such requests start.
#pragma once

#include "protocol/requests/ErrorExpounder.h"

#include <initializer_list>

struct CodeText {
    ErrorCode code;
    const char* text; // of the context "QObject"; "%1" becomes the code
};

// The last row of each list stands for every code that has none of its own.
using CodeTexts = std::initializer_list<CodeText>;

namespace ContainerErrors {

extern const CodeTexts info_of_file, info_of_object, adding, editing, forgetting, removing, unmounting, setting_auto_mount,
    setting_scripts, mounting_by_service, mounting_by_key, creating, changing_protection, listing, certificates_of_file,
    certificates_of_object, setting_key_containers, getting_key_containers;

extern const CodeTexts create_task, open_task, close_task, remove_task;

}

QString errorText(CodeTexts texts, ErrorCode code);

class ManagerErrorExpounder final : public ErrorExpounder {
public:
    explicit ManagerErrorExpounder(CodeTexts texts) : m_texts(texts) {}

    void expoundServerError(ErrorCode code, QString& text) const override { text = errorText(m_texts, code); }

private:
    CodeTexts m_texts;
};
