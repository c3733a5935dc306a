import type { IZazoTeaserManager } from '#app/stages/slot/sideControllers';
import { inject } from '#core/di/inject';
import { CashbackTeasers } from './CashbackTeasers';

/** Gives the place in the side panel of an open machine to the teasers of the cashback. */
export class CashbackTeaserManager implements IZazoTeaserManager {
  private readonly teasers = inject(CashbackTeasers);

  async initializeAsync(...[holder, context, , slot, token]: Parameters<IZazoTeaserManager['initializeAsync']>) {
    await this.teasers.showAsync(holder, context, token, slot.gameSubTypeId);
  }
  dispose() {
    this.teasers.hide();
  }
}
