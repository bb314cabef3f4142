#include "battle/systems/ui_system.h"

namespace DOvid {

// TO BUILD (windows)
void UISystem::OnInit() {}
void UISystem::OnUpdate() {}
void UISystem::OnBattleEnd(EBattleState) {}
void UISystem::AskLevelUp(int, int, std::function<void()>) {}
void UISystem::AskFusion() {}
void UISystem::SetCoin(int) {}
void UISystem::SetExp(int, int, int) {}
void UISystem::SetTime(float) {}
void UISystem::SetTimeVisible(bool) {}
void UISystem::RefreshTime(int) {}
void UISystem::ShowBossComing() {}
void UISystem::SetPlayerBeAttacked() {}
Vec2 UISystem::GetCoinPos() const {
	return {};
}
Vec2 UISystem::GetCoinWorldPos() const {
	return {0, 10};
}

}
