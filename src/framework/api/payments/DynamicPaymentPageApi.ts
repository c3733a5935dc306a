import { nothing, post, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';

export class RefreshPageRequest {
  constructor(readonly feature = '') {}
}

export class DynamicPaymentPageApi extends restApi(ServerType.DynamicPaymentPage, {
  refreshPageAsync: post('refreshPage', nothing, (feature: string) => new RefreshPageRequest(feature), { json: true }),
}) {}
export { DynamicPaymentPageApi as IDynamicPaymentPageApi };
