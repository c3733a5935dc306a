import { SceneUiControlBase } from '../controls/SceneUiControlBase';
import { ui } from '../controls/ui';
import { upgradeButton } from './UpgradeButton.scene';

export class UpgradeButton extends ui(SceneUiControlBase, upgradeButton, { clicked: 'upgradeBtn' }) {}
