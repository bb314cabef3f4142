#pragma once

#include "engine/async/task.h"
#include "ui/window_part.h"

namespace JXLite {

// The visible side of a window. Only a window with much to draw derives its own; the presenter of a simple one fills
// the content itself.
class BaseView : public WindowPart {
public:
	virtual void SetUIConfig() {} // calls Use, unless the presenter has

	// The content stays unseen until this has ended. By default that takes a frame, and the layout's transition "open"
	// or "Open" starts as the content appears.
	virtual engine::Task<> DoOpenAnimation();
	// A frame by default. A longer one is best the transition "close" or "Close", which a new showing takes back.
	virtual engine::Task<> DoCloseAnimation();

	void RewindCloseTransition();
};

}
