// What the player owns, in files that outlast accidents.
#pragma once

#include "game/data/saves/player_save_data.h"
#include "game/foundation/io/json_util.h"

// One such file. What can't be read comes whole from the second copy that each save writes, and stays beside the new file. A name that only
// a later version of the game knows costs the entry that it stands in.
struct SavedFile {
    enum Form { plain, enciphered, masked };

    std::string name;                          // in the app's own folder
    Form form = enciphered;                    // of its JSON
    std::string key = "save_item_password";    // the setting that it is enciphered or masked with ...
    std::string secret = {};                   // ... unless its owner has a key of his own
    std::string backup = {};                   // of the last start that could read the file; asked when its second copy is lost, too
    std::string reported_as = {};              // "Item": errors are reported as "ItemLoad" and "ItemSave" ...
    const StoredFlag* ever_written = nullptr;  // ... once there has been a file
    bool was_masked = false;                   // by earlier versions
    bool goes_as_a_whole = false;              // without one of its own fields the record is worth nothing

    template <class T> std::shared_ptr<T> Read() const {  // none if there is nothing, or nothing good
        std::shared_ptr<T> record;
        return Read(ClassOf<T>(), [&]() -> void* { return (record = std::make_shared<T>()).get(); }) ? record : nullptr;
    }
    template <class T> bool Write(const T& record) const { return WriteText(JsonUtil::ToJson(record)); }

    void KeepAside() const;  // when the next one takes its place
    std::string Path() const;
    static inline bool tells_of_damage = false;  // something came from a second copy, or was lost: the title says so once
    static inline bool tells_of_loss = false;    // there was no good copy: it says that, too

private:
    using Fresh = std::function<void*()>;  // makes a new record
    enum Result { absent, unreadable, thinned, whole };
    bool Read(const ClassInfo& type, const Fresh& fresh) const;
    Result ReadFrom(const std::string& path, const ClassInfo& type, const Fresh& fresh) const;
    bool WriteText(const std::string& json) const;
    std::string Open(const std::string& text, Form from) const;
    std::string Close(const std::string& text) const;
};

// The one record of its kind, read at its first use.
template <class T> class SavedRecord {
public:
    // begin: what to do without a file, if a new record isn't enough; settle: puts right what a file can't hold.
    explicit SavedRecord(SavedFile file, void (*begin)() = nullptr, void (*settle)(T&) = nullptr)
        : file(std::move(file)), begin(begin), settle(settle) {}

    T& Data() {
        if (!record) Set(file.Read<T>());
        if (!record) {
            if (begin)
                begin();
            else
                Renew();
        }
        return *record;
    }
    std::shared_ptr<T> Shared() { return Data(), record; }  // for whoever keeps it
    void Set(std::shared_ptr<T> other) {                    // none: the next use reads the file again
        record = std::move(other);
        if (record && settle) settle(*record);
    }
    void Renew() {
        Set(std::make_shared<T>());
        Save();
    }
    void Save() {
        if (record) file.Write(*record);
    }

private:
    SavedFile file;
    void (*begin)();
    void (*settle)(T&);
    std::shared_ptr<T> record;
};
