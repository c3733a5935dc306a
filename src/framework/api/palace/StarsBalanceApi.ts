import { get, restApi } from '../pipeline/restApi';

/** The player's stars, also called goldies, with which the palace is built. */
export class StarsBalanceInfo {
  balance = 0;
  /** As many as the player can hold. */
  cap = 0;
}

export class StarsBalanceApi extends restApi('StarsBalance', {
  getStarsBalanceAsync: get('stars-balance', StarsBalanceInfo),
}) {}
export { StarsBalanceApi as IStarsBalanceApi };
