// What the device itself offers: passing a picture on, asking for a word in the shop, permissions, toasts.
#pragma once

#include "game/game.h"

// Shares a picture by way of a file. The wait for that file runs as a routine on this component,
// whose object is kept across scenes.
class NativeShareSDK : public Behaviour {
public:
    // Set in WhenCreated; the picture is written, awaited and shared under this one path, so it
    // must not change while a share is under way.
    std::string pathName;

    void WhenCreated() override;
    void ShareScreenshotWithTexture2D(const std::shared_ptr<Texture>& texture);
    // Static, as it needs only the bridge: a caller that already has a picture file can share it
    // without Init.
    static void Share(const std::string& shareText, const std::string& imagePath, const std::string& subject);

private:
    Routine CaptureScreen();
};

// Holds the one share object for the whole program. Init makes it only while the reference is
// empty, so repeated calls do not make a second one.
struct NativeShare {
    inline static Ref<NativeShareSDK> shareSDK;

    static void Init();  // before each share
    // Uses shareSDK without a test, and Init is what fills it.
    static void ShareTexture(const std::shared_ptr<Texture>& picture) { shareSDK->ShareScreenshotWithTexture2D(picture); }
};

struct NativeReviewRequest {
    static void RequestReview() {}  // this build asks nobody
    // Lets a caller leave out a step that would end in RequestReview, which does nothing here.
    static bool HasNativeReview() { return false; }
    // Gives -1, 0 or 1, comparing part by part: 1.2 against 1.3 gives -1.
    static int VersionCompare(const std::string& a, const std::string& b);  // below 0: a is the older one
};

struct PermissionUtil {
    // Android's own permission names, to be kept letter for letter. Naming one here neither
    // requests nor grants it.
    struct AndroidPermissions {
        static constexpr const char* READ_CALENDAR = "android.permission.READ_CALENDAR";
        static constexpr const char* WRITE_CALENDAR = "android.permission.WRITE_CALENDAR";
        static constexpr const char* CAMERA = "android.permission.CAMERA";
        static constexpr const char* WRITE_CONTACTS = "android.permission.WRITE_CONTACTS";
        static constexpr const char* GET_ACCOUNTS = "android.permission.GET_ACCOUNTS";
        static constexpr const char* READ_CONTACTS = "android.permission.READ_CONTACTS";
        static constexpr const char* ACCESS_FINE_LOCATION = "android.permission.ACCESS_FINE_LOCATION";
        static constexpr const char* ACCESS_COARSE_LOCATION = "android.permission.ACCESS_COARSE_LOCATION";
        static constexpr const char* RECORD_AUDIO = "android.permission.RECORD_AUDIO";
        static constexpr const char* READ_CALL_LOG = "android.permission.READ_CALL_LOG";
        static constexpr const char* READ_PHONE_STATE = "android.permission.READ_PHONE_STATE";
        static constexpr const char* CALL_PHONE = "android.permission.CALL_PHONE";
        static constexpr const char* WRITE_CALL_LOG = "android.permission.WRITE_CALL_LOG";
        static constexpr const char* USE_SIP = "android.permission.USE_SIP";
        static constexpr const char* PROCESS_OUTGOING_CALLS = "android.permission.PROCESS_OUTGOING_CALLS";
        static constexpr const char* ADD_VOICEMAIL = "android.permission.ADD_VOICEMAIL";
        static constexpr const char* BODY_SENSORS = "android.permission.BODY_SENSORS";
        static constexpr const char* READ_SMS = "android.permission.READ_SMS";
        static constexpr const char* RECEIVE_WAP_PUSH = "android.permission.RECEIVE_WAP_PUSH";
        static constexpr const char* RECEIVE_MMS = "android.permission.RECEIVE_MMS";
        static constexpr const char* RECEIVE_SMS = "android.permission.RECEIVE_SMS";
        static constexpr const char* SEND_SMS = "android.permission.SEND_SMS";
        static constexpr const char* READ_EXTERNAL_STORAGE = "android.permission.READ_EXTERNAL_STORAGE";
        static constexpr const char* WRITE_EXTERNAL_STORAGE = "android.permission.WRITE_EXTERNAL_STORAGE";
    };

    // Any reply but the exact text "true" counts as not granted.
    static bool CheckPermissions(const std::vector<std::string>& permissions);  // all are granted
};

// Both pass their text to the bridge unchanged and drop its reply, so a caller does not learn
// whether the device acted.
struct AppExtendAndroid {
    static void ShowToast(const std::string& content);
    static void RedirectUrl(const std::string& url);
};
