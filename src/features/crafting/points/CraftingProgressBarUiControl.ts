import { ui } from '#app/ui/controls/ui';
import { CraftPointsBarUiControl } from '../../common/crafting/CraftPointsBarUiControl';
import { craftingProgressBar } from './CraftingProgressBar.scene';

export class CraftingProgressBarUiControl extends ui(CraftPointsBarUiControl, craftingProgressBar) {}
