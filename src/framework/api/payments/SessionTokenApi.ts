import { string } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { ApiBase } from '../pipeline/ApiBase';
import { ServerCommunicator } from '../pipeline/communicators';
import { orNone, post, restApi } from '../pipeline/restApi';

export class SessionTokenResponse {
  /** The web's payment page sends it with a purchase. */
  authToken = string();
}

export class SessionTokenResult<Source> {
  constructor(
    public statusCode: number,
    public sessionToken: string | undefined,
    public source: Source,
  ) {}
}

export class UserServiceCommunicator extends ServerCommunicator {}

export class SessionTokenApi extends restApi(
  ServerType.UserService,
  {
    getSessionToken: orNone(post('getSessionToken.do', SessionTokenResponse, { inQuery: true, json: true })),
  },
  { base: ApiBase, communicator: UserServiceCommunicator },
) {}
export { SessionTokenApi as ISessionTokenApi };
