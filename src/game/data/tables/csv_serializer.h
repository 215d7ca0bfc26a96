// Tables as comma-separated text: the first line names the columns, each further one is a record.
#pragma once

#include "game/game.h"

class CSVSerializer {
public:
    // Raises an error for a text without a header, for a column that is named twice, and for a cell that its field can't hold.
    template <class T> static std::vector<T> Deserialize(const std::string& text) {
        const std::vector<std::vector<std::string>> lines = Split(text);
        const Columns columns = ReadHeader(lines);
        std::vector<T> records(lines.size() - 1);
        for (std::size_t i = 1; i < lines.size(); ++i) Fill(ClassOf<T>(), columns, lines[i], &records[i - 1]);
        return records;
    }
    static std::vector<std::vector<std::string>> Split(const std::string& text);

private:
    using Columns = std::map<std::string, std::size_t>;
    static Columns ReadHeader(const std::vector<std::vector<std::string>>& lines);
    static void Fill(const ClassInfo& type, const Columns& columns, const std::vector<std::string>& cells, void* record);
};
