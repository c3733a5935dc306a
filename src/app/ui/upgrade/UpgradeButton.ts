import { SceneUiControlBase } from '../SceneUiControlBase';
import { ui } from '../ui';
import { upgradeButton } from './UpgradeButton.scene';

export class UpgradeButton extends ui(SceneUiControlBase, upgradeButton, { clicked: 'upgradeBtn' }) {}
