// The mails in the hero room's box: a list, and the chosen one with its gift.
#pragma once

#include "game/cloud/mail_box.h"
#include "game/windows/window.h"

class UIWindowMailBox : public RGUIWindow {
public:
    Mail currectShowEmail;  // none if there is none

    static void ShowWindow();  // the scene's own, made at its first use
    void WhenCreated() override;
    void Show();
    void Hide() { Close(); }
    void Confirm() override { GetAwardButtonMethod(); }

    void GetAwardButtonMethod();
    void GetAllAwardButtonMethod();
    void DeleteButtonMethod();
    void DeleteAllButtonMethod();           // all that was claimed or read
    void OnRefleshEmail(const Mail& mail);  // it has changed
    void SetupNavigation();

private:
    struct Row {
        Mail mail;
        Ref<Object> object;
    };
    void Fill(Mails mails, int chosen = 0);
    void AddRow(Mail mail);
    static void ShowRow(const Row& row);
    Routine LinkRows();
    void Removed();
    void Delete(const Mails& mails);  // asks first if a gift would be lost
    void Choose(const Mail& mail);
    void ShowMarks();
    void ShowDetail();
    void AddCell(const IRewardable& reward);
    bool MayEarn();
    Ref<Text> Label(const char* path) const { return Find(path)->Get<Text>(); }

    std::vector<Row> rows;
    Ref<Object> list, cells;
};
