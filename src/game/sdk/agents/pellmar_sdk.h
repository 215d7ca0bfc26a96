// What the publisher's SDK says, in its own words. The game acts only on what it says of real names.
#pragma once

#include <string>

namespace PellmarSDK {

enum class PL_AdType { Splash = 1, Banner, Interstitial, Origin, Video };
enum class CommonEventKey { SwitchLogin, PrePay, QueryOrder, QueryOrderList, ConfirmOrder };
enum class PL_ErrorCode {
    PayWrongParam = -4,
    LoginSuccess = 4,
    LoginFail,
    LoginTimeout,
    CancelLogin,
    LogoutSuccess,
    LogoutFail,
    PaySuccess,
    PayFail,
    QuitSuccess = 33,
    QuitCancel,
    PayRepeat,
    PrePaySuccess = 47,
    PrePayFail,
    QueryOrderSuccess,
    QueryOrderFail,
    DeliverGoodSuccess,
    DeliverGoodFail,
    RegisteSuccess = 10010,
    RegisteFail,
    LoadAdSuccess = 10030,
    ShowAdSuccess,
    AdClick,
    VideoAdFinish,
    VideoAdAward,
    AdClose,
    ShowAdFail,
    LoadAdFail,
    FetchPlayerDataSuccess = 10070,
    FetchPlayerDataFail,
};

}  // namespace PellmarSDK

// An answer, as JSON; its numbers come as texts.
template <class T> struct CommonData {
    std::string ErrorMsg, ErrorCode, CommonEventKey;
    T Extra;
};

struct LoginExtraData {
    std::string UserId, ChannelId, ChannelUid, Token, Account, TokenL, Id, GuestToken;
};
struct RegisteExtraData {
    std::string Account, AccountType;
};
struct RealNameExtraData {
    std::string Status, RealName, IdCard, CardType, LeftTime;
};
struct PrepayExraData {
    std::string OrderId, Extra;
};
struct PrepayResult {
    std::string ProductId, ProductName, Amount;
};
struct QueryOrderExtraData {
    std::string OrderId, ProductName, ProductId, Amount, Price, BuyNum, Status;
};
struct AdExtraData {
    std::string AdId, AdType, AdRewardSecene;
};
