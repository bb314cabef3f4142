#include "spare/mix_tip_window.h"

#include "data/system_define.h"
#include "engine/ui/list.h"

namespace Main {
namespace {

// Two rows at least; of a list too long to be seen whole, half a row shows that there is more.
float ListHeight(size_t count, float gap) {
	constexpr size_t perRow = 4, fewCells = 8, manyCells = 16;
	constexpr float rowHeight = 221, mostRows = 4.5f;
	if (count > manyCells)
		return std::floor(mostRows) * gap + mostRows * rowHeight;
	const size_t gaps = count <= fewCells ? 1 : count / perRow;
	return static_cast<float>(gaps) * (gap + rowHeight) + rowHeight;
}

}

void MixTipPresenter::OnCreated() {
	CloseOnceOpen({"btn_close", "btn_mask"});
}

void MixTipPresenter::OnOpened(const JXLite::Args &args) {
	const size_t count = args.Get<std::vector<std::string>>(0).size();
	auto &list = Child<engine::ui::List>("list");
	list.SetCount(args.Get<std::string>(1) == SystemDefine::SynthesisType::Hero ? static_cast<int>(count) : 0);
	list.SetHeight(ListHeight(count, list.flow.gap.y));
}

}
