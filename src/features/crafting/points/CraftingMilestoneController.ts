import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { inject } from '#core/di/inject';
import { MilestoneController } from '../../common/progress/bar/MilestoneController';
import { ICraftingDataProvider } from '../data/CraftingDataProvider';
import { CraftingMilestonePointsTooltipController } from './craftingPointsTooltips';

/** A milestone of the cooking points. Pressed, it tells how many points are left. */
export class CraftingMilestoneController extends MilestoneController {
  private readonly controllers = inject(IControllerFactory);
  private readonly craftingDataProvider = inject(ICraftingDataProvider);
  private tooltip: CraftingMilestonePointsTooltipController | undefined;

  protected override async onInitializeAsync() {
    await super.onInitializeAsync();
    this.view.nodes.milestoneBtn.clicked.add(this.tellLeftPointsAsync, this, 'Could not tell the points');
  }

  private async tellLeftPointsAsync() {
    if (!this.tooltip) {
      const builder = this.controllers.createEx<void, [], CraftingMilestonePointsTooltipController>(
        CraftingMilestonePointsTooltipController,
      );
      const tooltip = await builder.withCanvas(this.view.rootNode).buildAsync(this.disposeToken);
      this.tooltip = tooltip;
      this.addController(tooltip);
    }
    const points = this.craftingDataProvider.craftPointsState?.balance ?? 0;
    this.tooltip.updateLeftPoints(this.params.milestoneTarget - points);
    this.tooltip.show();
  }
}
