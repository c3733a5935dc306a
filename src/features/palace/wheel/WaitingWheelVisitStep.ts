import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { WheelType } from '#framework/enums/WheelType';
import { lastSpinOf } from '../../common/progress/wheel/WheelService';
import type { PalaceSubStageParams } from '../data/palaceModels';
import { IPalaceService } from '../data/PalaceService';
import type { IPalaceScreen, IPalaceVisitStep } from '../screen/PalaceVisitSteps';
import { PalaceWheelLauncher } from './PalaceWheelLauncher';

/** Opens the wheels that were earned and never spun, and before them the one whose prize the player has not seen. */
export class WaitingWheelVisitStep implements IPalaceVisitStep {
  readonly order = 30;
  private readonly palaceService = inject(IPalaceService);
  private readonly wheels = inject(PalaceWheelLauncher);
  private readonly lastSpin = lastSpinOf(WheelType.Palace);

  async runAsync({ context }: IPalaceScreen, _parameters: PalaceSubStageParams, token: CancellationToken) {
    const [unseen] = this.lastSpin.openValues ?? [];
    if (unseen) await this.wheels.openAsync(unseen, context, token);
    for (const configId of await this.palaceService.getWaitingWheelsAsync(token))
      await this.wheels.openAsync(configId, context, token);
  }
}
