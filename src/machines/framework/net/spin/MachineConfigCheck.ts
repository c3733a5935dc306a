import { inject } from '#core/di/inject';
import { ContentException } from '#engine/content/ContentException';
import { MachineEnvironment } from '../../core/MachineEnvironment';

/**
 * Keeps a machine shut whose configured strips do not fit its reel engines. A machine that turns the ids of its strips
 * into other icons registers a subclass.
 */
export class MachineConfigCheck {
  protected readonly environment = inject(MachineEnvironment);

  check() {
    const { reelEngines, multiGameConfigs } = this.environment;
    for (const [index, { regularSpinConfig, freeSpinConfig }] of multiGameConfigs
      .slice(0, reelEngines.length)
      .entries()) {
      const fault =
        this.faultOf(regularSpinConfig.spinedReels, index) ?? this.faultOf(freeSpinConfig.spinedReels, index);
      if (fault) throw new ContentException(`The configuration of reel engine ${index} is damaged: ${fault}`);
    }
  }

  protected faultOf(strips: readonly (readonly number[])[], engineIndex: number): string | undefined {
    const { reelConfig, iconModel } = this.environment.reelEngines[engineIndex]!;
    if (strips.length < reelConfig.reelCount) return `it has ${strips.length} strips for ${reelConfig.reelCount} reels`;
    const unknown = strips.flat().find((icon) => !iconModel.iconCount(icon));
    return unknown === undefined ? undefined : `the machine has no icon ${unknown}`;
  }
}
