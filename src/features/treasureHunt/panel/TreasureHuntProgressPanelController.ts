import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync, whenAll } from '#core/tasks/tasks';
import { BoardGameType } from '#framework/enums/BoardGameType';
import { FeatureType } from '#framework/enums/FeatureType';
import { SwitchGroup } from '#framework/enums/SwitchGroup';
import { barAccumulationPanel } from '../../common/barGames/BarAccumulationPanelBase';
import type { TreasureHuntGameInfo } from '../TreasureHuntApi';
import { ITreasureHuntDataProvider } from '../TreasureHuntDataProvider';
import {
  ShowTreasureHuntPaymentPageEvent,
  TreasureHuntGate,
  TreasureHuntPaymentPageReferrer,
  TreasureHuntSubStageClosedEvent,
} from '../treasureHuntServices';
import { TreasureHuntProgressPanelUiControl } from './TreasureHuntProgressPanelUiControl';

export class TreasureHuntProgressPanelController extends barAccumulationPanel<
  TreasureHuntProgressPanelUiControl,
  TreasureHuntGameInfo
>({
  feature: FeatureType.TreasureHunt,
  group: SwitchGroup.BoardGame,
  gate: TreasureHuntGate,
  view: TreasureHuntProgressPanelUiControl,
  game: BoardGameType.TreasureHunt,
  gameClosed: TreasureHuntSubStageClosedEvent,
}) {
  private readonly treasureHuntDataProvider = inject(ITreasureHuntDataProvider);
  private nextHuntAt = 0;

  /** A failure counts as a game without wheels. */
  protected override getGameInfoAsync(gameId: number, token: CancellationToken) {
    return guardAsync(this, 'Could not read the treasure hunt', async () => {
      await this.treasureHuntDataProvider.updateGameInfoAsync(gameId, token);
      const { gameInfo } = this.treasureHuntDataProvider;
      this.nextHuntAt = Date.now() + gameInfo!.timeToNextHunt;
      return gameInfo;
    });
  }

  protected override async onBarCompleted() {
    const isShown = await this.executeAnimationAsync(async (token) => {
      if (!token.isCancellationRequested) {
        await guardAsync(this, 'Could not animate the full bar', () => this.animateFullBarAsync(token));
      }
      this.disposeToken.throwIfCancellationRequested();
      this.updateBarWithoutAnim();
    });
    if (isShown) await this.autoOpenGame();
  }

  protected override async onExtraPickUpdated() {
    await this.executeAnimationAsync((token) => this.animateWheelsAsync(token));
  }

  protected override setBrokenPanelState() {
    this.log.info('TreasureHunt panel set to broken state.');
    super.setBrokenPanelState();
    this.view.hideExtraWheelsCount();
  }

  /** Between two hunts a full bar leads nowhere yet. */
  protected override async autoOpenGame() {
    if (Date.now() >= this.nextHuntAt) await super.autoOpenGame();
  }

  protected override async openPaymentPage() {
    const referrer = TreasureHuntPaymentPageReferrer.ProgressPanelInMachine;
    this.events.sendMessage(new ShowTreasureHuntPaymentPageEvent(referrer, this.screen));
  }

  private async animateFullBarAsync(token: CancellationToken) {
    await this.view.updateProgressWithContributionAsync(this.view.progressBarMaxValue, token);
    await whenAll([this.view.animateBarCompleted(token), this.animateWheelsAsync(token)]);
  }

  private animateWheelsAsync(token: CancellationToken) {
    return this.view.setExtraWheelsCountAsync(this.extraPickBalanceModel.totalExtraPicksCount, token);
  }
}
