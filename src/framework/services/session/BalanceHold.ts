import { Handle } from '#core/tasks/Handle';

/**
 * Keeps the server's balance off the screen while a change of coins is on its way there. Take it before the request and
 * dispose it after the change has been shown; whatever was kept back meanwhile is then caught up.
 *
 *     using _ = this.gameSession.holdBalance();
 *     const { coins } = await this.api.collectAsync();
 *     await this.view.playCoinsAsync();
 *     this.gameSession.addToCoins(coins);
 */
export class BalanceHold extends Handle {
  constructor(
    /**
     * Takes the balance from the answer to the holder's own request. `serverBalance` has it at once, and the screen
     * gets it when the hold is disposed, without a further request.
     */
    readonly confirm: (balance: number) => void,
    release: () => void,
  ) {
    super(release);
  }
}
