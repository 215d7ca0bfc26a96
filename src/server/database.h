// The server's one SQLite file. Statements are literals, and values reach them only as bound parameters.
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <mutex>
#include <optional>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;

namespace server {

using Value = std::variant<std::int64_t, std::string>;

// A text that was put together while the server runs doesn't compile as one.
struct Statement {
    consteval Statement(const char* sql) : sql(sql) {}
    const char* sql;
};

struct Row {
    std::vector<Value> cells;  // NULL is the number 0
    std::int64_t Number(int column) const { return std::get<std::int64_t>(cells.at(column)); }
    const std::string& Text(int column) const { return std::get<std::string>(cells.at(column)); }
};

// Every failure raises an error.
class Database {
public:
    explicit Database(const std::filesystem::path& file);  // makes the tables that aren't there
    Database(const Database&) = delete;
    ~Database();

    std::vector<Row> Run(Statement statement, const std::vector<Value>& values = {});
    std::optional<Row> First(Statement statement, const std::vector<Value>& values = {});
    void Transaction(const std::function<void()>& work);  // all of it or nothing; one after the other

    // Within a transaction: keeps what it has written so far, and lets others have their turns while `work` goes on. Whatever was read
    // before may have changed afterwards.
    void Aside(const std::function<void()>& work);

private:
    std::mutex turn;
    sqlite3* handle = nullptr;
};

}  // namespace server
