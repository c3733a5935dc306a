import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { NewStoreBoostController } from '../../store/NewStoreBoostController';
import { NewStoreBoostSwitchUiControl } from '../../store/NewStoreBoostSwitchUiControl';
import type { BuyCoinsPopupController } from './page/BuyCoinsPopupController';

/** The boost switch of the buy-coins page. While it is on, each line sells its boosted option. */
export class BoostToggleController {
  private readonly controls = inject(IUiControlFactory);
  private readonly boost = new NewStoreBoostController();

  async initializeAsync(
    isEnabled: boolean,
    page: BuyCoinsPopupController,
    priceDelta: number,
    token: CancellationToken,
  ) {
    if (!isEnabled) return;
    const view = await this.controls.createAndInitializeAsync(NewStoreBoostSwitchUiControl, {
      parent: page.view.nodes.boostHolder,
      token,
    });
    this.boost.initialize(view);
    this.boost.setBoostPriceDelta(priceDelta, true);
    this.boost.updateBoostState.add(
      () => page.updateBoostStateAsync(this.boost.boostStateOn),
      this,
      'Could not switch the boost',
    );
  }

  dispose() {
    this.boost.dispose();
  }
}
