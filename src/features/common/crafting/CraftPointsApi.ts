import { get, restApi } from '#framework/api/pipeline/restApi';
import { type CraftPointsType, CraftPointsTypeTools, CraftPointsUserState } from './craftPoints';

export class CraftPointsApi extends restApi('CraftPoints', {
  getCraftPointsUserStateAsync: get('craft-points-user-state', CraftPointsUserState, (type: CraftPointsType) => ({
    type: CraftPointsTypeTools.toString(type),
  })),
}) {}
