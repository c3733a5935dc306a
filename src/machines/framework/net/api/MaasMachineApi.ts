import { ofCaller, post, restApi } from '#framework/api/pipeline/restApi';
import { ServerType } from '#framework/enums/ServerType';

interface MaasRequestFields {
  readonly spinBet?: number;
  readonly cheat?: string;
  readonly cheatValue?: string;
}

/** The machine service, which plays the server-configured machines. */
export class MaasMachineApi extends restApi(ServerType.MaasMachine, {
  sendAsync: post(
    '{+machinePath}/{route}',
    ofCaller<object>(Object),
    (machinePath: string, route: string, body: MaasRequestFields) => Object.assign({ machinePath, route }, body),
    { json: true, wrapsFailures: true },
  ),
}) {}
