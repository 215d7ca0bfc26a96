/*
 * Names the fields of the SDK's records for code that goes through them by name, such as the JSON
 * parser that reads RealNameExtraData for the agent. The plain fields are texts, numbers included,
 * so a LeftTime of 0 comes as "0". An answer wraps its own data in Extra, and each kind of
 * CommonData used here gets an alias, by which it is then described.
 */
#include "game/sdk/agents/pellmar_sdk.h"

#include "game/game.h"

RECORD(LoginExtraData) { FIELDS(UserId, ChannelId, ChannelUid, Token, Account, TokenL, Id, GuestToken); }
RECORD(RegisteExtraData) { FIELDS(Account, AccountType); }
RECORD(RealNameExtraData) { FIELDS(Status, RealName, IdCard, CardType, LeftTime); }
RECORD(PrepayExraData) { FIELDS(OrderId, Extra); }
RECORD(PrepayResult) { FIELDS(ProductId, ProductName, Amount); }
RECORD(QueryOrderExtraData) { FIELDS(OrderId, ProductName, ProductId, Amount, Price, BuyNum, Status); }
RECORD(AdExtraData) { FIELDS(AdId, AdType, AdRewardSecene); }

using PellmarLoginAnswer = CommonData<LoginExtraData>;
using PellmarRegisteAnswer = CommonData<RegisteExtraData>;
using PellmarPrepayAnswer = CommonData<PrepayExraData>;
using PellmarOrderAnswer = CommonData<QueryOrderExtraData>;
using PellmarAdAnswer = CommonData<AdExtraData>;
RECORD(PellmarLoginAnswer) { FIELDS(ErrorMsg, ErrorCode, CommonEventKey, Extra); }
RECORD(PellmarRegisteAnswer) { FIELDS(ErrorMsg, ErrorCode, CommonEventKey, Extra); }
RECORD(PellmarPrepayAnswer) { FIELDS(ErrorMsg, ErrorCode, CommonEventKey, Extra); }
RECORD(PellmarOrderAnswer) { FIELDS(ErrorMsg, ErrorCode, CommonEventKey, Extra); }
RECORD(PellmarAdAnswer) { FIELDS(ErrorMsg, ErrorCode, CommonEventKey, Extra); }
