import { nothing, post, restApi } from '#framework/api/pipeline/restApi';

export class EmailCollectorApi extends restApi('EmailCollector', {
  notifyClosedAsync: post('closed', nothing, (email: string) => ({ email })),
  submitAsync: post('submit', nothing, (email: string) => ({ email })),
}) {}
export { EmailCollectorApi as IEmailCollectorApi };
