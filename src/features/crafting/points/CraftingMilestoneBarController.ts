import { CraftPointsType } from '../../common/crafting/craftPoints';
import { CraftPointsBarController } from '../../common/crafting/CraftPointsBarController';
import { MilestoneController } from '../../common/progress/bar/MilestoneController';
import { CraftingProgressBarUiControl } from './CraftingProgressBarUiControl';

/** The bar of cooking points on the pages of crafting. */
export class CraftingMilestoneBarController extends CraftPointsBarController<
  MilestoneController,
  CraftingProgressBarUiControl
> {
  constructor() {
    super(CraftPointsType.Crafting, MilestoneController, CraftingProgressBarUiControl);
  }
}
