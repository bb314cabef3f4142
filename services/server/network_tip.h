#pragma once

namespace Main {

// Tells the player in a toast that the server didn't answer.
void ShowNetworkTip();

}
