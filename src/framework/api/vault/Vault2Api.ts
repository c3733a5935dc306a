import { date, list, record } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { get, post, restApi } from '../pipeline/restApi';
import { SkuReward } from '../rewards/SkuReward';

export class Vault2InfoResponse {
  /** The coins that have gathered in it. */
  balance = 0;
  cap = 0;
  capReached = false;
  /** When it is emptied; none while no timer runs. */
  resetEndDate = date();
  /** The promotion that raises the coins with which a vault begins; 0 without it. */
  kickstartMultiplier = 0;
  /** The promotion that raises what it pays; 0 without it. */
  superSizedMultiplier = 0;
  isOnSale = false;
  /** It is paid for, and waits to be opened. */
  isPurchased = false;
}

export class Vault2OpenResponse {
  rewards = list(SkuReward, []);
  /** The vault that takes its place. */
  info = record(Vault2InfoResponse);
}

export class Vault2Api extends restApi(ServerType.Vault2, {
  getInfoAsync: get('info', Vault2InfoResponse),
  openAsync: post('open', Vault2OpenResponse, (requestGUID: string) => ({ requestGUID })),
}) {}
export { Vault2Api as IVault2Api };
