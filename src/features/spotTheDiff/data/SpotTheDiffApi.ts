import { SpotTheDiffFeatureInfoResponse, SpotTheDiffFindResponse } from '#framework/api/miniGames/spotTheDiffRecords';
import { get, nothing, post, restApi } from '#framework/api/pipeline/restApi';

/** `find` takes the place of a tap in the picture's own pixels. A repeated id is booked once. */
export class SpotTheDiffApi extends restApi('SpotTheDiff', {
  getInfoAsync: get('info', SpotTheDiffFeatureInfoResponse),
  startStageAsync: post('start-stage', nothing, (configId: number, stageId: number, requestGUID: string) => ({
    configId,
    stageId,
    requestGUID,
  })),
  spotDifferenceAsync: post('find', SpotTheDiffFindResponse, (x: number, y: number, requestGUID: string) => ({
    x,
    y,
    requestGUID,
  })),
  quitAsync: post('quit', nothing),
}) {}
export { SpotTheDiffApi as ISpotTheDiffApi };
