import { type NewUserBonusType, NewUserBonusTypeTools } from '../../enums/NewUserBonusType';
import { get, orNone, post, restApi } from '../pipeline/restApi';
import { TimeBonusCollectDto, UserBonus } from './timeBonusRecords';

/** The bonuses of the lobby that come back with time. */
export class BonusApi extends restApi('Bonus', {
  getTimeBonusInfoAsync: orNone(get('time-bonus-info', UserBonus)),
  getDailyStoreBonusAsync: orNone(get('daily-store-bonus', UserBonus)),
  collectTimeBonusAsync: post('collect-time-bonus', TimeBonusCollectDto, (type: NewUserBonusType, guid: string) => ({
    bonusType: NewUserBonusTypeTools.toText(type),
    requestGUID: guid,
  })),
}) {}
export { BonusApi as IBonusApi };
