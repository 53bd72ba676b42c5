// WipeRun.h
// Destroys files and folders for their user: asks first, measures the work, shows how it goes on and tells how it ended.
#pragma once

#include "common/results/ErrorCode.h"

#include <QObject>
#include <memory>
#include <string>
#include <vector>

class ConfigIni;
class FileWipeConsoleTask;
class ProgressDialog;
class WipeConsoleTaskQuerist;

class WipeRun final : public QObject {
    Q_OBJECT

public:
    explicit WipeRun(const ConfigIni& config); // names the algorithm; the first one when it cannot be read
    ~WipeRun() override;

    // Success when the wipe has begun. Nothing is wiped when one of the paths cannot be.
    ErrorCode wipeFiles(const std::vector<std::wstring>& selected);

signals:
    void finished(); // however it ended

private:
    bool isWanted(const std::vector<std::wstring>& paths) const;
    ErrorCode measure(const std::vector<std::wstring>& paths, uint64_t& total);
    ErrorCode startWipeTask(const std::vector<std::wstring>& paths, uint64_t total);
    QString successText() const;
    void slotDeleteFinish();

    const ConfigIni& m_config;
    bool m_leaves_traces = false;
    bool m_removes_links = false;
    std::unique_ptr<FileWipeConsoleTask> m_task;
    std::unique_ptr<WipeConsoleTaskQuerist> m_querist;
    std::unique_ptr<ProgressDialog> m_progress;
};
