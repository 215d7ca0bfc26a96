/*
 * Keeps one SQLite connection and runs every call's statements on it. Run prepares a statement,
 * binds its values, steps through it and gathers the rows; First passes on just the first of them.
 * Transaction holds the mutex from BEGIN to COMMIT, so that the work of two threads never mixes on
 * the shared handle. Run takes no lock itself and relies on its caller for that. Aside is for use
 * inside Transaction's work: it commits, lends the turn to others, and opens a new transaction
 * before it returns.
 */
#include "server/database.h"

#include <sqlite3.h>

#include <memory>
#include <stdexcept>

namespace server {

namespace {

// Times are seconds since 1970. Cookies and links are kept as their digests.
constexpr const char* schema = R"(
PRAGMA journal_mode = WAL;
PRAGMA synchronous = FULL;
CREATE TABLE IF NOT EXISTS accounts (
    id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL UNIQUE, password_hash TEXT NOT NULL, confirmed INTEGER NOT NULL,
    renamed INTEGER NOT NULL DEFAULT 0, wrong_passwords INTEGER NOT NULL DEFAULT 0, locked_until INTEGER NOT NULL DEFAULT 0);
CREATE TABLE IF NOT EXISTS sessions (cookie TEXT PRIMARY KEY, account INTEGER NOT NULL, began INTEGER NOT NULL);
CREATE TABLE IF NOT EXISTS sent_letters (link TEXT PRIMARY KEY, purpose INTEGER NOT NULL, address TEXT NOT NULL, sent INTEGER NOT NULL);
DROP TABLE IF EXISTS letters; -- an older version's, whose links set passwords that a request had brought
CREATE TABLE IF NOT EXISTS saves (
    account INTEGER PRIMARY KEY, bytes BLOB NOT NULL, summary TEXT NOT NULL, version TEXT NOT NULL, uploaded INTEGER NOT NULL);
CREATE TABLE IF NOT EXISTS devices (device TEXT PRIMARY KEY, account INTEGER NOT NULL, freed INTEGER NOT NULL DEFAULT 0);
CREATE TABLE IF NOT EXISTS new_devices (account INTEGER NOT NULL, device TEXT NOT NULL, taken INTEGER NOT NULL);
CREATE TABLE IF NOT EXISTS real_names (
    owner TEXT PRIMARY KEY, birthday INTEGER NOT NULL, changes INTEGER NOT NULL, hash INTEGER NOT NULL, masked_name TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS play_times (owner TEXT PRIMARY KEY, day INTEGER NOT NULL, seconds INTEGER NOT NULL);
CREATE TABLE IF NOT EXISTS reports (id INTEGER PRIMARY KEY AUTOINCREMENT, came INTEGER NOT NULL, kind TEXT NOT NULL, text TEXT NOT NULL);
)";

// The type is asked first, because SQLite's reading functions may convert the cell. NULL comes out
// of sqlite3_column_int64 as 0. For a blob of no length SQLite gives a null pointer, from which no
// string may be built.
Value Cell(sqlite3_stmt* statement, int column) {
    const int type = sqlite3_column_type(statement, column);
    if (type != SQLITE_TEXT && type != SQLITE_BLOB) return std::int64_t(sqlite3_column_int64(statement, column));
    const auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement, column));
    return bytes ? std::string(bytes, sqlite3_column_bytes(statement, column)) : std::string();
}

// SQLITE_STATIC means that SQLite keeps the pointer and makes no copy, so the value must outlive
// the statement. In Run it does: the values belong to the caller, and the statement is finalized
// before Run returns.
int Bind(sqlite3_stmt* statement, int place, const Value& value) {
    if (const auto* number = std::get_if<std::int64_t>(&value)) return sqlite3_bind_int64(statement, place, *number);
    const std::string& text = std::get<std::string>(value);
    return sqlite3_bind_text64(statement, place, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8);
}

}  // namespace

Database::Database(const std::filesystem::path& file) {
    // Each step runs only if the one before it succeeded. The timeout lets a statement wait up to
    // three seconds for another process's lock before it fails.
    const bool open = sqlite3_open(file.c_str(), &handle) == SQLITE_OK && sqlite3_busy_timeout(handle, 3000) == SQLITE_OK &&
                      sqlite3_exec(handle, schema, nullptr, nullptr, nullptr) == SQLITE_OK;
    if (open) return;
    // The message belongs to the handle, so it is copied before the handle is closed. A failed
    // open usually leaves a handle too, and the destructor doesn't run for an object whose
    // constructor throws.
    const std::string why = sqlite3_errmsg(handle);
    sqlite3_close(handle);
    throw std::runtime_error(file.string() + ": " + why);
}

Database::~Database() { sqlite3_close(handle); }

std::vector<Row> Database::Run(Statement statement, const std::vector<Value>& values) {
    const auto expect = [this](int result, int wanted) {
        if (result != wanted) throw std::runtime_error(std::string("the database: ") + sqlite3_errmsg(handle));
    };
    sqlite3_stmt* prepared = nullptr;
    expect(sqlite3_prepare_v2(handle, statement.sql, -1, &prepared, nullptr), SQLITE_OK);
    // From here on the statement is finalized however Run ends, also when a binding or a step
    // raises an error.
    const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> owner(prepared, sqlite3_finalize);
    // SQLite counts parameters from 1, but columns from 0.
    for (int place = 1; const Value& value : values) expect(Bind(prepared, place++, value), SQLITE_OK);

    std::vector<Row> rows;
    int step;
    while ((step = sqlite3_step(prepared)) == SQLITE_ROW) {
        Row& row = rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(prepared); ++column) row.cells.push_back(Cell(prepared, column));
    }
    // The loop also ends on errors, such as a broken UNIQUE rule. Only SQLITE_DONE means that the
    // statement has run to its end.
    expect(step, SQLITE_DONE);
    return rows;
}

// The statement still runs to its end, so one that writes and has a RETURNING clause does all of
// its writing.
std::optional<Row> Database::First(Statement statement, const std::vector<Value>& values) {
    std::vector<Row> rows = Run(statement, values);
    return rows.empty() ? std::nullopt : std::optional(std::move(rows.front()));
}

// The mutex isn't recursive: work must not call Transaction again. IMMEDIATE takes SQLite's write
// lock at the start, and not halfway through the work.
void Database::Transaction(const std::function<void()>& work) {
    const std::lock_guard mine(turn);
    Run("BEGIN IMMEDIATE");
    try {
        work();
        Run("COMMIT");
    } catch (...) {
        // Called directly, as Run would raise an error of its own if the rollback failed, and hide
        // the first one.
        sqlite3_exec(handle, "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
}

// What was written before this call can't be rolled back any more, even if work fails.
void Database::Aside(const std::function<void()>& work) {
    Run("COMMIT");
    turn.unlock();
    // A failure waits until the mutex and a transaction are held again, since Transaction will
    // unlock the one and roll back the other.
    std::exception_ptr failure;
    try {
        work();
    } catch (...) { failure = std::current_exception(); }
    turn.lock();
    Run("BEGIN IMMEDIATE");
    if (failure) std::rethrow_exception(failure);
}

}  // namespace server
