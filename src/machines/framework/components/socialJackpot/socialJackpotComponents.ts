import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { runAndForget } from '#core/tasks/tasks';
import { ListenerSlotComponent, SlotComponentBase } from '../../core/components/SlotComponentBase';
import type { CommunalJackpotBonusDto } from '../../net/api/maasRecords';
import { SpinResponseFeatureExtensions } from '../../net/features/SpinResponseFeatureExtensions';
import { ISocialJackpotBonusProvider } from '../../net/support/ISocialJackpotBonusProvider';
import { BetEventsBetChanged } from '../../screen/bets/betMessages';
import { SocialJackpotStartResponseBonusProvider } from './socialJackpotBonus';
import { ISocialJackpotController } from './SocialJackpotController';

/** Keeps the pot of the jackpot with this name up to date. */
export class SocialJackpotPanelComponent extends ListenerSlotComponent {
  readonly handle = handles(
    this,
    on(BetEventsBetChanged, () => this.controller.showPoolAsync()),
  );
  private readonly controller: ISocialJackpotController;

  constructor(jackpotName: string) {
    super();
    this.controller = inject(ISocialJackpotController, jackpotName);
  }

  override subscribe() {
    super.subscribe();
    this.gameStateMachine.idle.entering.add(() => this.controller.refreshAsync(), this, 'Could not show the jackpot');
  }
  slotStarted() {
    return runAndForget(this.controller.refreshAsync(), this, 'Could not show the jackpot');
  }
}

/** Celebrates the player's share of the jackpot with this name. The server pays it with the spin. */
export class SocialJackpotWinComponent extends SlotComponentBase {
  private readonly bonusProvider = inject(ISocialJackpotBonusProvider);
  private readonly controller: ISocialJackpotController;

  constructor(jackpotName: string) {
    super();
    this.controller = inject(ISocialJackpotController, jackpotName);
  }

  slotStarted() {
    const { token } = this.machineEnvironment.cancellationTokenSource;
    runAndForget(
      this.showAsync(this.bonusProvider.getSocialJackpotBonusModel()?.bonuses, token),
      this,
      'Could not show the jackpot',
    );
  }
  run(token: CancellationToken) {
    // Only the provider of a server-configured machine follows the spins.
    const bonuses =
      this.bonusProvider instanceof SocialJackpotStartResponseBonusProvider
        ? SpinResponseFeatureExtensions.getCommunalJackpotBonusFeature(this.currentResponse)
        : this.bonusProvider.getSocialJackpotBonusModel()?.bonuses;
    return this.showAsync(bonuses, token);
  }

  private async showAsync(bonuses: readonly CommunalJackpotBonusDto[] | undefined, token: CancellationToken) {
    for (const { winAmount } of bonuses ?? []) await this.controller.showWinAsync(winAmount, token);
  }
}
