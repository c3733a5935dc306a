import type { UiControlClass } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import type { IMilestoneController } from '../progress/bar/MilestoneController';
import type { MilestoneParams } from '../progress/bar/milestoneModels';
import { MilestoneProgressBarController } from '../progress/bar/MilestoneProgressBarController';
import type {
  CraftPointsProgressModel,
  CraftPointsRewardEvent,
  CraftPointsType,
  ICraftPointsProgressBarUiControl,
} from './craftPoints';
import { ICraftPointsService } from './CraftPointsService';

/**
 * The bar of one type of craft points. Its owner hears `CraftPointsRewardEvent`, and gives it here when the player may
 * see the bar move.
 */
export abstract class CraftPointsBarController<
  M extends IMilestoneController,
  V extends ICraftPointsProgressBarUiControl,
> extends MilestoneProgressBarController<M, V, CraftPointsProgressModel> {
  protected readonly craftPointsService = inject(ICraftPointsService);
  private readonly messages = this.owns(new LockWithCancellation());

  constructor(
    protected readonly pointType: CraftPointsType,
    milestoneType: new (params: MilestoneParams) => M,
    barType: UiControlClass<V>,
  ) {
    super(milestoneType, barType);
  }

  /** Messages that come together are shown one after the other. */
  async increaseProgressionAsync(message: CraftPointsRewardEvent) {
    using _ = await this.messages.lockAsync(this.disposeToken);
    const next = await this.craftPointsService.convertToProgressModelAsync(message);
    await this.withNextBar(next).increaseProgressBarBalanceAsync(next.balance, next.round, next.rewards);
  }

  protected async updateModelAsync() {
    const state = await this.craftPointsService.getCraftPointsUserStateAsync(this.pointType, this.disposeToken);
    this.currentBarInfo = await this.craftPointsService.convertToProgressModelAsync(state);
  }
}
