import { inject } from '#core/di/inject';
import { IGameSession } from '#framework/services/session/IGameSession';
import type { IReelsCheatApplier } from '../../screen/cheats/IReelsCheatApplier';

export class DefaultReelsCheatApplier implements IReelsCheatApplier {
  private readonly gameSession = inject(IGameSession);

  /** The reels [1, 2] and [3] become "{1,2,};{3,};". */
  apply(reels: readonly (readonly number[])[]) {
    this.gameSession.cheatValue = reels.map((icons) => `{${icons.map((icon) => `${icon},`).join('')}};`).join('');
  }
}
