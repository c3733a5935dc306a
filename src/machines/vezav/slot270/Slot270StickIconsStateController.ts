import { inject } from '#core/di/inject';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SeriesAction } from '#engine/scene/actions/SequenceInterval';
import * as kit from '../../kit';
import { StickyWatermarkController } from './progress';
import { STICK_ICONS } from './states';

/** Takes the watermarks off the reels, and then adds them to the progress. */
export class Slot270StickIconsStateController extends kit.StateMachineStateControllerBase {
  readonly stateName = STICK_ICONS;
  private readonly stickyWatermarkController = inject(StickyWatermarkController);
  private readonly watermarkController = inject(kit.WatermarkEngineController);

  getStateEnterAction() {
    return new SeriesAction([
      new FuncIntervalAction(() => this.watermarkController.removeWatermarksFromReels()),
      this.stickyWatermarkController.getUpgradeProgressAction(),
    ]);
  }
}
