import { IStageHolder } from '#app/stages/IStageHolder';
import { getCurrentViewContext } from '#app/stages/topStage';
import { ICreateControllerCommand } from '#app/ui/controllers/ICreateControllerCommand';
import type { UiController } from '#app/ui/controllers/UiController';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { inject } from '#core/di/inject';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';

/** Opens the pages that sell boosters and bombs, one at a time. Each call resolves when the page has closed. */
export class CartavelStrikeShop {
  private readonly controllers = inject(ICreateControllerCommand);
  private readonly stages = inject(IStageHolder);
  private readonly opening = new LockWithCancellation();

  async offerDoubleBombsAsync(owner: UiController<any>, view?: IViewContext) {
    const { CartavelStrikeBoosterPurchasePopupController } = await import('./strikePurchasePopups');
    await this.offerAsync(CartavelStrikeBoosterPurchasePopupController, owner, view);
  }

  async offerExtraBombsAsync(owner: UiController<any>, view?: IViewContext) {
    const { CartavelStrikeExtraBombsPopupController } = await import('./strikePurchasePopups');
    await this.offerAsync(CartavelStrikeExtraBombsPopupController, owner, view);
  }

  private async offerAsync<T>(type: new () => UiController<T>, parent: UiController<any>, view?: IViewContext) {
    using _ = this.opening.firstOnly();
    const viewContext = view ?? getCurrentViewContext(this.stages);
    await this.controllers.createAndAddControllerAsync(type, { parent, viewContext });
  }
}
export { CartavelStrikeShop as ICartavelStrikeShop };
