import { ServerType } from '../../enums/ServerType';
import { get, restApi } from '../pipeline/restApi';
import { BoosterIndicatorResponse } from './boosterRecords';

export class BoosterIndicatorsRequest {
  constructor(readonly featureIds: readonly string[]) {}
}

export class BoosterIndicatorApi extends restApi(ServerType.BoosterIndicator, {
  getBoosterIndicatorsAsync: get(
    'booster-indicators',
    BoosterIndicatorResponse,
    (featureIds: readonly string[]) => new BoosterIndicatorsRequest(featureIds),
  ),
}) {}
export { BoosterIndicatorApi as IBoosterIndicatorApi };
