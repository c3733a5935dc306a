import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { IResponseProvider } from '../../core/answers/IResponseProvider';
import { FooterType } from '../../core/config/StandardSlotParams';
import { SlotFooterController } from './SlotFooterController';

export class FooterWithoutLines extends SlotFooterController {
  override setFooterOptions() {
    super.setFooterOptions(FooterType.WithoutLines);
  }
}

/** The win field shows the win of each spin, and a field in the place of the lines shows the total of free spins. */
export class FooterWithTotalWinWithoutLines extends FooterWithoutLines {
  override get totalWinText() {
    return this.slotFooter?.totalWinText;
  }

  override setActiveFreeSpinsTexts(isActive: boolean) {
    this.slotFooter?.nodes.totalWinBox.postStateMachineEvent(isActive ? 'Show' : 'Hide');
  }

  override setWin(win: number, freeSpinsWin = 0) {
    this.winCounter.startDigitAnimation(win);
    this.showTotal(freeSpinsWin);
  }

  /** Outside of free spins the field for their total is hidden. */
  override setTotalWin(amount: number) {
    this.showTotal(amount);
    if (!this.isFreeSpins) this.winCounter.setAmount(amount);
  }

  override resetWinOnFreeSpins() {
    this.winCounter.setAmount(0);
  }

  private showTotal(amount: number) {
    if (this.totalWinText) this.totalWinText.text = TypeExtensions.toCommaSeparatedString(amount);
  }
}

/** Names the modes of free spins that the machine counts in its own scene. */
export interface IFsModeConfiguration {
  readonly modesWithoutCounter: readonly number[];
}
export const IFsModeConfiguration = service<IFsModeConfiguration>('IFsModeConfiguration');

/** Shows its counter only in the modes of free spins that have none of their own. */
export class FooterWithFsModeConfiguration extends SlotFooterController {
  private readonly configuration = inject.optional(IFsModeConfiguration);
  private readonly responses = inject(IResponseProvider);

  override get isFreeSpinCounterEnabled() {
    const mode = this.responses.current?.freeSpinModeId ?? 0;
    return super.isFreeSpinCounterEnabled && !this.configuration?.modesWithoutCounter.includes(mode);
  }
}
