import { inject } from '#core/di/inject';
import { IResponseHolder } from '../../core/answers/ResponseHolder';
import type { StartGameResponse } from '../../core/answers/StartGameResponse';
import type { SpinResultDto, StartGameResponseDto } from '../api/gameRecords';

export enum SpinsState {
  Regular,
  StartFreeSpins,
  FreeSpins,
  ReSpins,
}

/** The server's records of the open machine, as they came. */
export class SpinResponseWrapper {
  private readonly responseHolder = inject(IResponseHolder);

  // Both are there before the first component is created.
  gameResponse!: StartGameResponseDto;
  /** The model made of `gameResponse`. */
  reStartGameResponse!: StartGameResponse;
  /** At first it is the last one of the former visit. */
  spinResult: SpinResultDto | undefined;

  get currentSpinsState(): SpinsState {
    const response = this.responseHolder.currentResponse;
    if (!response) return SpinsState.Regular;
    if (response.reSpinCount > 0) return SpinsState.ReSpins;
    if (response.freeSpins.isBegin) return SpinsState.StartFreeSpins;
    return response.freeSpins.count > 0 ? SpinsState.FreeSpins : SpinsState.Regular;
  }

  startGame(record: StartGameResponseDto, model: StartGameResponse) {
    this.gameResponse = record;
    this.reStartGameResponse = model;
    this.spinResult = record.lastSpinResult;
  }
}
export { SpinResponseWrapper as ISpinResponseWrapper };
