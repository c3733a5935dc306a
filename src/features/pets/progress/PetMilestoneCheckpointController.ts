import { UiController } from '#app/ui/controllers/UiController';
import { inject } from '#core/di/inject';
import { IMilestoneIconFactory } from './MilestoneIconFactory';
import type { PetMilestoneCheckpointParams } from './petMilestoneParams';

const mostIcons = 4;

/** Draws the prizes of a milestone. */
export class PetMilestoneCheckpointController extends UiController {
  private readonly milestoneIconFactory = inject(IMilestoneIconFactory);

  constructor(private readonly params: PetMilestoneCheckpointParams) {
    super();
  }

  protected override async onInitializeAsync() {
    const { holder, milestone, rewards, isCustomIcon } = this.params;
    if (isCustomIcon) await this.milestoneIconFactory.createIconAsync(milestone, holder, this.disposeToken);
    else await this.milestoneIconFactory.createIconsAsync(rewards, holder, mostIcons, this.disposeToken);
  }
}
