import { get, nothing, orNone, post, restApi } from '#framework/api/pipeline/restApi';
import { SnapsAlbumDto, SnapsPickDto, SnapsStateDto, SnapsTrailLaneDto } from '#framework/api/snaps/snapsRecords';

export class SnapsApi extends restApi('Snaps', {
  getStateAsync: orNone(get('state', SnapsStateDto)),
  getAlbumAsync: orNone(get('album', SnapsAlbumDto)),
  getTrailAsync: orNone(get('trail', SnapsTrailLaneDto)),
  pickAsync: post('pick', SnapsPickDto, (side: 'left' | 'right', requestGUID: string) => ({ side, requestGUID })),
  markAsSeenAsync: post('seen', nothing, (photoIds: readonly number[]) => ({ photoIds })),
  /** Spends a booster: for the next spins the character runs. */
  sprintAsync: post('sprint', SnapsStateDto, (requestGUID: string) => ({ requestGUID })),
  /** Starts a complete album again, with a new trail. */
  restartAsync: post('restart', nothing, (requestGUID: string) => ({ requestGUID })),
}) {}
export { SnapsApi as ISnapsApi };
