// What one of the packer's checks says of the content as it is loaded now.
#pragma once

#include "engine/content/checks.h"

inline std::string ComplaintsOf(const std::string& check) {
    struct Collected : engine::ContentReport {
        std::string all;
        void Wrong(const std::string&, const std::string& sentence) override { all += sentence; }
        void Wrong(const std::string&, int, const std::string& sentence) override { all += sentence; }
    } report;
    for (const engine::ContentCheck& each : engine::ContentChecks())
        if (each.name == check) each.run(report);
    return report.all;
}
