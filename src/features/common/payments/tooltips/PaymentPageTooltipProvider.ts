import { PopupFactoryBase } from '#app/ui/popups/PopupFactoryBase';

export interface ILoyaltyAmounts {
  /** Returns the loyalty credits that the purchase earns. */
  getLoyaltyCredits(): number;
}

export class PaymentPageTooltipProvider extends PopupFactoryBase {
  async getHalvernTooltipAsync(source: ILoyaltyAmounts) {
    const { HalvernTooltipUiControl } = await import('./HalvernTooltipUiControl');
    const tooltip = await this.getUiControlWithOverlayAsync(HalvernTooltipUiControl);
    tooltip.setAmountLineData(() => source.getLoyaltyCredits());
    return tooltip;
  }
}
