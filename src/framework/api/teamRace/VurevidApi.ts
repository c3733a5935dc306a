import { get, orNone, post, restApi } from '../pipeline/restApi';
import { VurevidMilestonesDto, VurevidRunStateDto, VurevidTeamDto, VurevidUserCycleResponse } from './vurevidRecords';

/** The team race. Only who has joined the cycle has a board, milestones and a race. */
export class VurevidApi extends restApi('Vurevid', {
  getCycleInfoAsync: get('cycle', VurevidUserCycleResponse),
  /** Takes the player into a team, also when the call is repeated. */
  joinCycleAsync: post('cycle/{cycleId}/join', VurevidUserCycleResponse, (cycleId: string) => ({ cycleId })),
  getBoardAsync: orNone(get('board', VurevidTeamDto)),
  getMilestonesAsync: orNone(get('milestones', VurevidMilestonesDto)),
  getRaceAsync: orNone(get('race', VurevidRunStateDto)),
}) {}
export { VurevidApi as IVurevidApi };
