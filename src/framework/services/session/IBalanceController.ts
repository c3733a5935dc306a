import { service } from '#core/di/service';

/** Shows changes of the balance. */
export interface IBalanceController {
  /** Brings the shown balance in line with the server's. */
  synchronizeUserBalanceAsync(): Promise<void>;
  /** For the end of a reward's animation. */
  addCoinsToUserBalance(amount: number): void;
}
export const IBalanceController = service<IBalanceController>('IBalanceController');
