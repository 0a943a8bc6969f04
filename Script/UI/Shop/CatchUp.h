#pragma once
// A purchase or claim whose answer is lost may have been granted. A reconnection brings the goods, the cards and most
// offers anew; this asks for the rest as soon as the session can send: the daily and shard shops, the funds, the
// emojis, the custom packages and the event mode's progress. The open screens follow.
void CatchUpOnOffers();
