import { inject } from '#core/di/inject';
import { InfinityChallengeGameType } from '../data/BoardGameApi';
import { BoardGameDataProvider } from '../data/BoardGameDataProvider';
import { BoardGameUiControlFactory, InfinityChallengeUiControlFactory } from './BoardGameUiControlFactory';

/** Chooses the controls of the game that is on. */
export class InfinityUiControlFactoryResolver {
  private readonly provider = inject(BoardGameDataProvider);
  private readonly boardGame = new BoardGameUiControlFactory();
  readonly infinityChallenge = new InfinityChallengeUiControlFactory();

  get infinityUiControlFactory(): BoardGameUiControlFactory {
    const isWheel = this.provider.featuredGameConfig?.gameType === InfinityChallengeGameType.InfinityChallenge;
    return isWheel ? this.infinityChallenge : this.boardGame;
  }
}
export { InfinityUiControlFactoryResolver as IInfinityUiControlFactoryResolver };
