import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ScratchCardModel } from '../data/ScratchCardApi';
import { ScratchCardPopupUiControl } from './ScratchCardPopupUiControl';

/** Makes the popup that fits the kind of card. */
export class ScratchCardControlFactory {
  private readonly controls = inject(IUiControlFactory);

  createPopupAsync({ isCollectiblesScratchCard }: ScratchCardModel, token: CancellationToken) {
    const kind = isCollectiblesScratchCard ? 'Collectibles' : 'Winner';
    return this.controls.createAndInitializeAsync(ScratchCardPopupUiControl, { pathValues: [kind], token });
  }
}
export { ScratchCardControlFactory as IScratchCardControlFactory };
