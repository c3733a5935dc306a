import { date, list } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { get, restApi } from '../pipeline/restApi';

/** The card on which purchases collect stamps towards a prize. */
export class StampCardInfoResponse {
  targetStampsCount = 0;
  reachedStampsCount = 0;
  /** The coins that the full card is estimated to pay. */
  rewardAmount = 0;
  cardExpirationTime = date();
  /** What each stamp has added to the prize. */
  stampQuantity = list(Number, []);
  /** By how much a promotion multiplies each new stamp until its end. */
  multiplier = 1;
  multiplierEndTime = date();
}

export class StampCardApi extends restApi(ServerType.StampCard, {
  getStampCardInfoAsync: get('card/{type}', StampCardInfoResponse, (type: string) => ({ type })),
}) {}
export { StampCardApi as IStampCardApi };
