import { AutoCloseTooltipController } from '#app/ui/tooltips/AutoCloseTooltipController';
import { waitForAsync } from '#core/signals/waitFor';
import { PetHappinessTooltipUiControl } from './PetHappinessUiControl';

/** Tells a player without the pass what the meter is worth. It ends when it has hidden. */
export class PetHappinessMeterTooltipController extends AutoCloseTooltipController<PetHappinessTooltipUiControl> {
  constructor() {
    super(PetHappinessTooltipUiControl);
  }

  protected override async onStartAsync() {
    this.show();
    await waitForAsync(this.onHidden, this.stopToken);
  }
}
