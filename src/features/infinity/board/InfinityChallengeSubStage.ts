import { SubStageBase } from '#app/stages/SubStageBase';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { inject } from '#core/di/inject';
import { InfinityChallengeGameType } from '../data/BoardGameApi';
import { BoardGameDataProvider } from '../data/BoardGameDataProvider';
import {
  BoardGameMainScreenController,
  type BoardGameMainScreenControllerBase,
  InfinityChallengeMainScreenController,
} from './mainScreenControllers';

export interface InfinityStageParams {
  readonly openActiveBoard: boolean;
}

/** The board fills the screen and holds the queue of popups, so those of other features open over it. */
export class InfinityChallengeSubStage extends SubStageBase<InfinityStageParams, boolean> {
  readonly passesBlockingActions = true;
  private readonly provider = inject(BoardGameDataProvider);
  private readonly controllers = inject(IControllerFactory);

  protected override async onStartAsync() {
    const isWheel = this.provider.featuredGameConfig?.gameType === InfinityChallengeGameType.InfinityChallenge;
    const controller: new (openActiveBoard: boolean) => BoardGameMainScreenControllerBase = isWheel
      ? InfinityChallengeMainScreenController
      : BoardGameMainScreenController;
    await this.controllers
      .createEx(controller, this.parameters.openActiveBoard)
      .withContext(this.viewContext)
      .runAsync(this.cancellationToken);
    return true;
  }
}
