import { CraftPointsType } from '../../common/crafting/craftPoints';
import { CraftPointsBarController } from '../../common/crafting/CraftPointsBarController';
import { CraftPointsBarUiControl } from '../../common/crafting/CraftPointsBarUiControl';
import { MilestoneController } from '../../common/progress/bar/MilestoneController';

/** The bar of cooking points on the pages of crafting. */
export class CraftingMilestoneBarController extends CraftPointsBarController<
  MilestoneController,
  CraftPointsBarUiControl
> {
  constructor() {
    super(CraftPointsType.Crafting, MilestoneController, CraftPointsBarUiControl);
  }
}
