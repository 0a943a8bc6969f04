#pragma once
// The one account with which screens are shown for pictures and tests.

// Loads the tables, stops the server's clock at a fixed date and fills the models. Steps the loop until that is done.
void LoadSampleAccount();
