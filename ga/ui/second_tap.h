// The second half of a double tap goes to the dialog that it was meant for, or to none.
#pragma once

namespace ga::ui {

class Dialog;

// The one under the finger when it comes. The first half may open or close something yet before the second
// one's turn in the queue.
void AimSecondTap(const Dialog* target);

// Whether the screens act on one now: for what would undo the first half's work, or hit what that has
// brought.
bool IsSecondTap();

}  // namespace ga::ui
