import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { SlotComponentBase } from '../../../framework/core/components/SlotComponentBase';

/** Holds what lies over the resting reels. */
export interface IOverlappingIconsController {
  clear(): void;
}
export const IOverlappingIconsController = service<IOverlappingIconsController>('IOverlappingIconsController');

/** Clears the reels as soon as all of them turn. */
export class OverlappingIconsClearComponent extends SlotComponentBase {
  private readonly overlappingIconsController = inject(IOverlappingIconsController);

  override initialize() {
    super.initialize();
    this.machineEnvironment.reelEngine.vezavAccelerated.add(this.clear, this);
  }

  override unsubscribe() {
    this.machineEnvironment.reelEngine.vezavAccelerated.remove(this.clear, this);
    super.unsubscribe();
  }

  private clear() {
    this.overlappingIconsController.clear();
  }
}
