import { inject } from '#core/di/inject';
import type { Token } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { ISlotPopupManager } from '../../screen/popups/ISlotPopupManager';
import type { FeaturePopupClass } from './FeaturePopup';

export interface IPopupOpener {
  /** Resolves when the popup has closed. */
  showPopupAsync(token: CancellationToken): Promise<void>;
}

export interface IPopupDataProvider<Data> {
  getPopupData(): Data;
}

/**
 * Makes a class that queues a popup with the data of the moment at which it is asked. Its constructor takes another
 * controller class in the place of the usual one.
 */
export const popupOpener = <Data>(
  type: BlockingActionCommandType,
  provider: Token<IPopupDataProvider<Data>>,
  usual: FeaturePopupClass<Data>,
) =>
  class implements IPopupOpener {
    readonly dataProvider = inject(provider);
    readonly popupManager = inject(ISlotPopupManager);

    constructor(readonly controllerClass = usual) {}

    async showPopupAsync(token: CancellationToken) {
      const order = { type, source: BlockingActionSource.AsyncPopup, token };
      await this.popupManager.openPopupAsync(order, this.controllerClass, this.dataProvider.getPopupData());
    }
  };
