import { inject } from '#core/di/inject';
import { ApiRequestCheat } from '../../enums/ApiRequestCheat';
import { IGameSession } from '../session/IGameSession';

export class CheatValueProvider {
  private readonly gameSession = inject(IGameSession);

  /** What a spin request sends beside the cheat; nothing for a cheat that needs no value. */
  getCheatValue(cheat: ApiRequestCheat): string | undefined {
    const needsValue = cheat === ApiRequestCheat.CheatConfigFromDevice || cheat === ApiRequestCheat.ReplicationCheat;
    return needsValue ? this.gameSession.cheatValue : undefined;
  }
}
export { CheatValueProvider as ICheatValueProvider };
