import { ServerType } from '../../enums/ServerType';
import { get, post, restApi } from '../pipeline/restApi';
import { ExternalBonusGameRoundDto, ExternalBonusGameStateDto } from './externalBonusGameRecords';

export class BonusGameApi extends restApi(ServerType.ExternalBonusGame, {
  getBonusGameInfoAsync: get('bonus-game-info', ExternalBonusGameStateDto, (id: string) => ({ id })),
  getGamePreviewAsync: get('game-preview', ExternalBonusGameStateDto, (id: string) => ({ id })),
  playBonusGameAsync: post(
    'play-bonus-game',
    ExternalBonusGameRoundDto,
    (id: string, request: object) => ({ id, request }),
    { json: true },
  ),
}) {}
export { BonusGameApi as IBonusGameApi };
