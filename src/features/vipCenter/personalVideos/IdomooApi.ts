import { get, nothing, orNone, post, restApi } from '#framework/api/pipeline/restApi';
import { UserCampaignsResponse, type ViewKind } from '#framework/api/vip/videoRecords';

export class IdomooApi extends restApi('Idomoo', {
  getCampaignsAsync: orNone(get('campaigns', UserCampaignsResponse)),
  setViewedAsync: post('set-viewed', nothing, (campaign: string, view: ViewKind) => ({ campaign, view })),
}) {}
