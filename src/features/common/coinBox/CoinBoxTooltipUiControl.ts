import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { coinBoxTooltip, depositBoxLockedTooltip } from './CoinBoxTooltip.scene';

export class CoinBoxTooltipUiControl extends ui(SceneUiControlBase, coinBoxTooltip, { buyClicked: 'unlockBtn' }) {}
export class DepositBoxLockedTooltipUiControl extends ui(SceneUiControlBase, depositBoxLockedTooltip, {
  buyClicked: 'unlockBtn',
}) {}
