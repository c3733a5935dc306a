import type { BarSkin } from '#app/topPanel/barSkins';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ISkinableUnitProvider } from '#machines/framework/screen/stage/SkinableUnitProvider';

/** Changes the look of the bars around the open machine. */
export abstract class SkinApplierBase {
  /** Raised when the bars have their new look. */
  readonly skinUpdateFinishedEvent = new Signal();
  protected readonly units = inject(ISkinableUnitProvider);

  protected wear(skin: BarSkin) {
    this.units.getSkinableTopPanel()?.showSkin(skin);
    this.units.getSkinableBottomPanel()?.showSkin(skin);
    this.skinUpdateFinishedEvent.emit();
  }
}

/** Dresses the bars in the player's own skin. */
export interface ISkinApplier {
  readonly skinUpdateFinishedEvent: Signal;
  /** `isForced` also ends the look of power play. */
  applyActiveSkinAsync(isForced: boolean, token?: CancellationToken): Promise<void>;
}
export const ISkinApplier = service<ISkinApplier>('ISkinApplier');
