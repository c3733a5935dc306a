import { list } from '../../../core/records/fields';
import { ExternalBonusGameTypeTools } from '../core/ExternalBonusGameType';
import { get, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';

export class RecoverableTypesResponse {
  /** The games that the player has left unfinished. */
  types = list(ExternalBonusGameTypeTools, []);
}

export class ExternalBonusGameRecoveryApi extends restApi(
  ServerType.ExternalBonusGameRecovery,
  {
    getRecoverableTypesAsync: get('recoverableTypes', RecoverableTypesResponse),
  },
  { wrapped: true },
) {}
export { ExternalBonusGameRecoveryApi as IExternalBonusGameRecoveryApi };
