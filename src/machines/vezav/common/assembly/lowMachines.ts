import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { IRunnableSlotComponent } from '../../../framework/core/components/ISlotComponent';
import { SlotComponentBase } from '../../../framework/core/components/SlotComponentBase';
import { StickyWildEntityManager } from '../../../framework/reels/icons/StickyWildEntityManager';
import { iconIdsOf, iconsOnReels } from '../../../framework/wins/presentation/winCells';
import { SlotStartSoundComponent } from '../../../framework/wins/sounds/startSounds';
import { RandomWinSoundComponent } from '../../../framework/wins/sounds/winSounds';

// What the machines with letters share beside the kit.

/** For a machine whose wilds do not expand: where several land at once, they flash before the lines pay. */
export class WildActivatorSubstituteComponent extends SlotComponentBase implements IRunnableSlotComponent {
  constructor(private readonly leastWilds = 3) {
    super();
  }

  async run(token: CancellationToken) {
    const { slotParams, reelEngine } = this.machineEnvironment;
    const wilds = iconsOnReels(this.currentResponse.viewReels, iconIdsOf(slotParams.wildIcons));
    if (wilds.length < this.leastWilds) return;
    await this.runActionAsync(StickyWildEntityManager.getIconsAnimation(reelEngine, wilds, 'transition'), token);
  }
}

export class LowMachinesSharedComponent extends RandomWinSoundComponent {}
export class SceneExtrasComponent extends RandomWinSoundComponent {}
export class StartSlotSupportComponent extends SlotStartSoundComponent {}
