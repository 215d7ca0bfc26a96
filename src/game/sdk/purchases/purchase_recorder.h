#pragma once

#include <optional>
#include <string>
#include <vector>

// A list of purchases on this device, "engineer;2019-02-05 14:03:09", in an enciphered file.
struct PurchaseRecorder {
    static std::string FilePath();
    static std::vector<std::string>& records();
    static void LoadRecords();  // raises an error if the file can't be deciphered
    static void SaveRecords();
    static void RecordPurchase(const std::string& name, const std::string& orderId);
    static void ShowRecords();

private:
    inline static std::optional<std::vector<std::string>> loaded;
};
