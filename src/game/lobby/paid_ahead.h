// What was paid at home for the run to come: a blessing, a harvested talent or companion, the officer's other rules, a hero on trial.
#pragma once

// It lies in a file of its own until a run begins with it, whatever the player does before: he may practise, train, race, close the game,
// or wait for friends who never come. It is brought back when he is alone, one visit's after the other.
struct PaidAhead {
    static void Note();        // something of the kind has just been paid, and stands in the run's record
    static void TakeTicket();  // the same, for a hero on trial
    static bool Any();
    static bool Waits();  // on this device, for the next hall
    static void Keep();   // as the record is now, if it has changed

    static void PutAside();   // out of the record, which is needed for something else
    static void BringBack();  // for a hall that opens. He chooses his hero anew, and has the ticket back for it
    static void RunBegins();  // with it, except for companions where nobody may come along: they wait for the next one
    static void Forget();     // the player has given it up
    static void ForgetAll();  // the progress that has paid for it has gone
};
