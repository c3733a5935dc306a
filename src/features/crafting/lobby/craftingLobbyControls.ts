import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { BottomPanelTabButtonUiControl } from '../../common/bottomPanel/BottomPanelTabButtonUiControl';
import { craftingBadge, craftingTabButton } from './CraftingLobby.scene';

export class CraftingBadgeUiControl extends ui(SceneUiControlBase, craftingBadge) {}
export class CraftingTabButtonUiControl extends ui(BottomPanelTabButtonUiControl, craftingTabButton) {}
