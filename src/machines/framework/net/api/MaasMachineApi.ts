import { ofCaller, post, restApi } from '#framework/api/pipeline/restApi';
import { ServerType } from '#framework/enums/ServerType';

/** The machine service, which plays the server-configured machines. */
export class MaasMachineApi extends restApi(ServerType.MaasMachine, {
  sendAsync: post(
    '{+machinePath}/{route}',
    ofCaller<object>(Object),
    (machinePath: string, route: string, body: { readonly spinBet?: number }) =>
      Object.assign({ machinePath, route }, body),
    { json: true, wrapsFailures: true },
  ),
}) {}
