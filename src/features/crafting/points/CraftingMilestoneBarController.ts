import { inject } from '#core/di/inject';
import { CraftPointsType } from '../../common/crafting/craftPoints';
import { CraftPointsBarController } from '../../common/crafting/CraftPointsBarController';
import { ICraftingBoosterService } from './CraftingBoosterService';
import { CraftingBoosterTimerController } from './CraftingBoosterTimerController';
import { CraftingMilestoneController } from './CraftingMilestoneController';
import { CraftingProgressBarUiControl } from './CraftingProgressBarUiControl';

/** The bar of cooking points on the pages of crafting. While the booster runs, it tells how long. */
export class CraftingMilestoneBarController extends CraftPointsBarController<
  CraftingMilestoneController,
  CraftingProgressBarUiControl
> {
  private readonly craftingBoosterService = inject(ICraftingBoosterService);
  private boosterTimer: CraftingBoosterTimerController | undefined;

  constructor() {
    super(CraftPointsType.Crafting, CraftingMilestoneController, CraftingProgressBarUiControl);
  }

  protected override async onInitializeAsync() {
    await super.onInitializeAsync();
    this.owns(this.craftingBoosterService.started.add(this.showBoosterAsync, this, 'Could not show the booster'));
    await this.showBoosterAsync();
  }

  async showBoosterAsync() {
    if (!this.craftingBoosterService.isCraftingBoosterAvailable()) return;
    if (this.boosterTimer) return this.boosterTimer.restart();
    const builder = this.controllers.createEx<void, [CraftingProgressBarUiControl], CraftingBoosterTimerController>(
      CraftingBoosterTimerController,
      this.uiControl,
    );
    this.boosterTimer = await builder.buildAsync(this.disposeToken);
    this.addController(this.boosterTimer);
  }

  hideBooster() {
    if (this.boosterTimer) this.removeController(this.boosterTimer);
    this.boosterTimer = undefined;
  }
}
