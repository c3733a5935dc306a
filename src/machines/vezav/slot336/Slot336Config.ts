import { inject } from '#core/di/inject';
import { int, list, record } from '#core/records/fields';
import type { ICashIconsConfig } from '../../framework/components/cash/CashIconsValueComponent';
import { ReSpinCounterPayload, ScatterUpgradePayload } from '../../framework/net/maas/payloads';
import { IWritableResponseProvider } from '../../framework/net/routes/WritableResponseProvider';
import { AccumulatedFreeSpinsDto } from '../common/accumulatedWins';
import { ScatStartGameDto } from '../common/chips';

export class Slot336IconsConfig implements ICashIconsConfig {
  readonly cashIconIds = [16, 17, 18, 19, 20];
  readonly wildIconId = 2;
}

export class Slot336ProgressiveConfig {
  /** The books. Each turns wild when the reels have stopped. */
  readonly progressiveIcons = [11, 12, 13];
}

export class Slot336ReSpinConfig {
  readonly reSpinInfos = [{ reSpinModeId: 0, counterState: 'duel' }];
}

/** A game field without re-spins. The player has won it or lost it. */
export class ClosedGameField {
  gameFieldId = int();
  isWon = false;
}

export class ReSpinScattersUpdateModel {
  scattersUpdateModels = list(ScatterUpgradePayload, []);
}

export class Slot336MaasSpinModel extends AccumulatedFreeSpinsDto {
  reSpinCounters = list(ReSpinCounterPayload, []);
  closedGameFields = list(ClosedGameField, []);
  reSpinScattersUpdateModel = record(ReSpinScattersUpdateModel);
}

export class Slot336MaasStartGameModel extends ScatStartGameDto {
  accumulatedWin = 0;
  reSpinCounters = list(ReSpinCounterPayload, []);
  closedGameFields = list(ClosedGameField, []);
}

export class Slot336MaasStartGameRouteProvider {
  private readonly answers = inject(IWritableResponseProvider(Slot336MaasStartGameModel));

  get startGame() {
    return this.answers.current!;
  }
}

/** What the service has told last, be it with a spin or when the machine was opened. */
export class Slot336DuelProvider {
  private readonly start = inject(Slot336MaasStartGameRouteProvider);
  private readonly spins = inject(IWritableResponseProvider(Slot336MaasSpinModel));

  get duel(): Pick<Slot336MaasSpinModel, 'reSpinCounters' | 'closedGameFields'> {
    return this.spins.current ?? this.start.startGame;
  }
}
