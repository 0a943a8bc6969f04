#pragma once
// The ways out of a session.

namespace KXUtil {

void Quit();         // ends the game after this step
void MoveToLogin();  // leaves the club and the server

}  // namespace KXUtil
