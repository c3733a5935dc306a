import { type AccumulativeBonusType, AccumulativeBonusTypeTools } from '../../enums/AccumulativeBonusType';
import { get, orNone, post, restApi } from '../pipeline/restApi';
import { AccumulativeBonusClaimResponse, AccumulativeBonusData } from './accumulativeBonusRecords';

const ofType = (type: AccumulativeBonusType) => ({ type: AccumulativeBonusTypeTools.toString(type) });

export class AccumulativeBonusApi extends restApi('AccumulativeBonus', {
  getStateAsync: orNone(get('state', AccumulativeBonusData, ofType)),
  claimBonusAsync: post('claim-bonus', AccumulativeBonusClaimResponse, ofType),
}) {}
export { AccumulativeBonusApi as IAccumulativeBonusApi };
