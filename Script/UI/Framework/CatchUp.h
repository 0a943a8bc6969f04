#pragma once
// A request whose answer is lost may have been carried out. A reconnection brings the goods, the cards and most offers
// anew; this asks for the rest, and the open screens follow: the user's record, his quests and emojis, the daily and
// shard shops, the funds, the custom packages and the event mode's progress.
// It runs after a reconnection if an answer or a match's result has been lost, and when the server has refused what a
// screen offered.
void CatchUp();
