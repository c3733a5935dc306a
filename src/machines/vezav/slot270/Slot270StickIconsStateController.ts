import { inject } from '#core/di/inject';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SeriesAction } from '#engine/scene/actions/SequenceInterval';
import { WatermarkEngineController } from '../../framework/components/watermarks/WatermarkSlotComponent';
import { StateMachineStateControllerBase } from '../../framework/core/states/stateControllers';

/** Takes the watermarks off the reels, and then adds them to the progress. */
export class Slot270StickIconsStateController extends StateMachineStateControllerBase {
  readonly stateName = 'STICK_ICONS';

  constructor(
    private readonly stickyWatermarkController: { getUpgradeProgressAction(): AbstractAction },
    private readonly watermarkController = inject(WatermarkEngineController),
  ) {
    super();
  }

  getStateEnterAction() {
    return new SeriesAction([
      new FuncIntervalAction(() => this.watermarkController.removeWatermarksFromReels()),
      this.stickyWatermarkController.getUpgradeProgressAction(),
    ]);
  }
}
