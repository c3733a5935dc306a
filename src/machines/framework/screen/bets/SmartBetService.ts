import { ISlotIdStorage } from '#app/stages/slot/SlotIdStorage';
import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { ISmartBetApi } from '#framework/api/slots/SmartBetApi';
import { EligibilityBetsInfo } from '../../net/support/EligibilityBetsInfo';

/** Asks the server which bets the player may choose on the machine that is open now. */
export class SmartBetService {
  private readonly smartBetApi = inject(ISmartBetApi);
  private readonly slotIdStorage = inject(ISlotIdStorage);
  private readonly log = new Logger('SmartBetService');

  /** Resolves without a value when the request fails. */
  async getBetsAsync(): Promise<EligibilityBetsInfo | undefined> {
    try {
      const { bets, lastBet, higherMaxBet, originalMaxBet } = await this.smartBetApi.getBetsAsync(
        this.slotIdStorage.currentSlotId,
      );
      return new EligibilityBetsInfo(bets, lastBet, higherMaxBet, originalMaxBet);
    } catch (error) {
      this.log.warn('Could not read the bets', error);
      return undefined;
    }
  }
}
export { SmartBetService as ISmartBetService };
