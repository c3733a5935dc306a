import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import {
  type PachinkoInfoDto,
  type PachinkoTubeDto,
  type PachinkoTubeResultDto,
  type PlayType,
  PlayTypeTools,
} from '#framework/api/miniGames/pachinkoRecords';
import { UnseenTurn } from '../../common/UnseenTurn';
import { IDropBallApiService } from './DropBallApiService';

/** Reads the server's record whenever it is asked. */
export class PachinkoGameConfiguration {
  constructor(private readonly record: PachinkoInfoDto) {}

  get gameAvailable() {
    return this.record.gameAvailable;
  }
  get gameType() {
    return this.record.gameType;
  }
  get tubesDto(): readonly PachinkoTubeDto[] {
    return this.record.tubes ?? [];
  }
  get jackpot() {
    return this.record.jackpot;
  }
  get firstPlay() {
    return this.record.firstPlay;
  }
}

/** The outcome of one drop. */
export class PachinkoDropBallResult {
  /** 0 when the drop has not won the jackpot. */
  jackpotCoins: number;
  totalCoins: number;
  tubeId: number;
  tubeCoins: number;

  constructor({ jackpotCoins, totalCoins, tubeId, tubeCoins }: Partial<PachinkoTubeResultDto> = {}) {
    this.jackpotCoins = jackpotCoins ?? 0;
    this.totalCoins = totalCoins ?? 0;
    this.tubeId = tubeId ?? 0;
    this.tubeCoins = tubeCoins ?? 0;
  }
}

export class PachinkoDataProvider {
  private readonly apiService = inject(IDropBallApiService);
  readonly lastDrop = new UnseenTurn('Pachinko', (id) => this.apiService.rewardUserAsync(id));

  /** The flag asks for the tubes of a drop that is bought. */
  async getGameConfigurationAsync(isRedrop = false, token?: CancellationToken) {
    return new PachinkoGameConfiguration(await this.apiService.getGameConfigurationAsync(isRedrop, token));
  }
  getDropBallResultAsync(token?: CancellationToken) {
    return this.apiService.getDropBallResultAsync(token);
  }
  rewardUserAsync() {
    return this.lastDrop.playAsync();
  }
  getMaxPrizeInfoAsync(type: PlayType, token?: CancellationToken) {
    return this.apiService.getMaxPrizeInfoAsync(PlayTypeTools.toString(type), token);
  }
}
export { PachinkoDataProvider as IPachinkoDataProvider };
