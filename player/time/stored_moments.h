#pragma once

namespace Main::StoredMoments {

// For whenever the clock has been set. Moments that lie ahead of it were stamped by a machine's clock that was wrong.
// Where something waits for them, like the next ticket or the next signature, they become now: nobody shall wait for
// that day. A day that was already paid for, or that only tells a new one from the last, stays.
void SetRight();

}
