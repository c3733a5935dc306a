import { list } from '#core/records/fields';
import { ExternalBonusGameTypeTools } from '../../enums/ExternalBonusGameType';
import { ServerType } from '../../enums/ServerType';
import { get, restApi } from '../pipeline/restApi';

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
