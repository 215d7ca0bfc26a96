// The names of result codes and calls, for logs and for the table of error texts.
#include "game/game.h"
#include "protocol/err.h"
#include "protocol/rpc.h"

// NameOf turns a code into the text listed here, and LoginApi's reply handlers put that text into
// their log lines, as in "DnloadSave:Success".
ENUM(Err) {
    // An entry has to be spelled as the enum spells it, Unknow_error included, and a new spelling
    // would also change the logged text. A code needn't come from a server: DnloadSave itself
    // hands out remoteCloudSaveDataBroke when a save can't be unpacked.
    VALUES(ConnectError, Success, Unknow_error, Not_in_the_time_zone, Not_found, Svr_not_working, Operate_too_often, Data_repeat,
           Version_not_match, Convert_err, Invalid, Is_forbidden, Passwd_err, Account_mismatch_passwd, Account_forbidden, Account_repeat,
           Account_format_err, Passwd_format_err, BindInfo_format_err, BindInfo_already_in_use, Account_had_been_bound,
           None_free_game_server, None_center_server, None_login_server, None_gateway, None_game_server, None_battle_server,
           None_chat_server, None_file_server, None_friend_server, None_save_server, None_cross_server, None_sdk_server, Token_verify_err,
           Account_have_none_player, Sign_failed, Record_upload_failed, Record_cannot_find, Record_mac_already_bind, Record_bind_limit,
           Account_without_bind_info, Already_get_it, Pf_id_not_match, LoginSvr_not_match, GameInfo_set_fail, Name_format_err,
           Create_Player_failed, Email_try_send_please_check, Login_queue_full, Phone_not_verify, Email_not_verify, Email_unreachable,
           Email_format_err, Account_not_found, Record_bind_max, Change_times_max, remoteCloudSaveDataBroke, Banned, Offline);
}

// Fields are written and read by position, so the order in a request and in the handler of its
// reply belongs to one call. Swapping the enumerator alone for a similar one isn't enough.
ENUM(RpcEnum) {
    // Several names that end in 2 have a twin without it further down, such as Rpc_nric_copy_to2
    // and Rpc_nric_copy_to. They are separate calls: SetRealNameInfoByHash sends the one without
    // the 2, while GetGameDataJson sends Rpc_center_game_info2.
    VALUES(Rpc_regist, Rpc_unregist, Rpc_svr_accept, Rpc_net_error, Rpc_svr_node_join, Rpc_http_node_quit, Rpc_recv_player_msg, Rpc_gm_cmd,
           Rpc_log, Rpc_meta_list, Rpc_update_file, Rpc_reload_csv, Rpc_get_meta, Rpc_timestamp, Rpc_center_account_login2,
           Rpc_center_account_reg2, Rpc_center_account_reg_force2, Rpc_center_reg_if2, Rpc_center_change_password2,
           Rpc_center_set_game_route2, Rpc_center_set_game_json2, Rpc_center_game_info2, Rpc_center_player_login_addr2,
           Rpc_center_bind_info2, Rpc_center_isvalid_bind_info2, Rpc_nric_set2, Rpc_nric_birthday2, Rpc_nric_copy_to2,
           Rpc_nric_online_time_get2, Rpc_nric_online_time_set2, Rpc_set_identity, Rpc_check_identity);
    // Rpc_file_update_list also serves as a stopwatch: RemoteLogManager::SendLog times its answer
    // and ignores what it says.
    VALUES(Rpc_zoo_register, Rpc_center_account_login, Rpc_center_account_reg, Rpc_center_reg_check, Rpc_center_change_password,
           Rpc_center_bind_info, Rpc_login_del_account_cache, Rpc_center_set_game_route, Rpc_login_account_login, Rpc_login_relay_to_center,
           Rpc_login_get_game_list, Rpc_gateway_check_identity, Rpc_gateway_relay_game_login, Rpc_gateway_relay_game_create_player,
           Rpc_gateway_login_token, Rpc_gateway_relay, Rpc_center_create_visitor, Rpc_file_delete, Rpc_file_update_list,
           Rpc_friend_get_friend_list, Rpc_friend_add, Rpc_friend_del, Rpc_gateway_to_svr, Rpc_gateway_relay_modules,
           Rpc_save_get_meta_info, Rpc_save_upload_binary2, Rpc_save_download_data, Rpc_save_upload_binary, Rpc_save_download_binary,
           Rpc_game_login, Rpc_game_create_player, Rpc_game_login_token);
    // A name doesn't tell which server is asked. Rpc_center_nric_set goes to the SDK server,
    // because SetRealNameInfo sends it through CallSdk.
    VALUES(Rpc_game_daily_sign_in, Rpc_game_look_over_daily_sign_in, Rpc_game_heart_beat, Rpc_game_logout, Rpc_order_success,
           Rpc_order_info, Rpc_game_get_svr_save, Rpc_game_show_player_award, Rpc_game_get_player_award_ok, Rpc_login_bulletin,
           Rpc_login_move_player_db, Rpc_game_move_player_db, Rpc_game_move_player_db2, Rpc_save_check_mac, Rpc_save_unbind_mac_by_email,
           Rpc_center_set_game_json, Rpc_game_check_forbid, Rpc_center_get_game_json, Rpc_save_unbind_mac, Rpc_login_send_email,
           Rpc_center_account_reg_force, Rpc_center_get_account_by_aid, Rpc_center_isvalid_bind_info, Rpc_center_get_game_route,
           Rpc_center_player_login_addr, Rpc_center_reg_if, Rpc_center_nric_set, Rpc_center_nric_birthday, Rpc_nric_online_time_get,
           Rpc_nric_online_time_set, Rpc_nric_copy_to, Rpc_save_get_time_info);
    // UnbindMac2 sends the first of these, and its reply carries a number after the code.
    VALUES(Rpc_save_unbind_mac2, RpcEnumCnt);
}
