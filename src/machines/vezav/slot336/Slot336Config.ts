import { inject } from '#core/di/inject';
import { int, list, record } from '#core/records/fields';
import * as kit from '../../kit';

export class Slot336IconsConfig implements kit.ICashIconsConfig {
  readonly cashIconIds = [16, 17, 18, 19, 20];
  readonly wildIconId = 2;
  readonly emptyIconId = 10;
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
  scattersUpdateModels = list(kit.ScatterUpgradePayload, []);
}

export class Slot336MaasSpinModel extends kit.AccumulatedFreeSpinsDto {
  reSpinCounters = list(kit.ReSpinCounterPayload, []);
  closedGameFields = list(ClosedGameField, []);
  reSpinScattersUpdateModel = record(ReSpinScattersUpdateModel);
}

export class Slot336MaasStartGameModel extends kit.ScatStartGameDto {
  accumulatedWin = 0;
  reSpinCounters = list(kit.ReSpinCounterPayload, []);
  closedGameFields = list(ClosedGameField, []);
}

export class Slot336MaasStartGameRouteProvider {
  private readonly answers = inject(kit.IWritableResponseProvider(Slot336MaasStartGameModel));

  get startGame() {
    return this.answers.current!;
  }
}

/** What the service has told last, be it with a spin or when the machine was opened. */
export class Slot336DuelProvider {
  private readonly start = inject(Slot336MaasStartGameRouteProvider);
  private readonly spins = inject(kit.IWritableResponseProvider(Slot336MaasSpinModel));

  get duel(): Pick<Slot336MaasSpinModel, 'reSpinCounters' | 'closedGameFields'> {
    return this.spins.current ?? this.start.startGame;
  }
}
