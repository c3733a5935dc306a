import { ServerType } from '../../enums/ServerType';
import { nothing, post, restApi } from '../pipeline/restApi';

export class RefreshPageRequest {
  constructor(readonly feature = '') {}
}

export class DynamicPaymentPageApi extends restApi(ServerType.DynamicPaymentPage, {
  refreshPageAsync: post('refreshPage', nothing, (feature: string) => new RefreshPageRequest(feature), { json: true }),
}) {}
export { DynamicPaymentPageApi as IDynamicPaymentPageApi };
