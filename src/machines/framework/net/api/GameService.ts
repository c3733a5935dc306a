import { AppGlobals } from '#app/stages/AppGlobals';
import { inject } from '#core/di/inject';
import { ExternalApi } from '#core/host/ExternalApi';
import type { RecordClass } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { UserStatus } from '#framework/api/account/userInfo';
import { SpinRequest } from '#framework/api/slots/SpinRequest';
import { ApiRequestCheat, ApiRequestCheatTools } from '#framework/enums/ApiRequestCheat';
import { ICheatValueProvider } from '#framework/services/cheats/CheatValueProvider';
import { IGameSession } from '#framework/services/session/IGameSession';
import { type BonusAction, BonusActionTools, BonusLevelResponse, fixAdditionalValuesAmfLegacy } from './bonusRecords';
import type { SpinResponseDto } from './gameRecords';
import { MachineGameApi } from './MachineGameApi';

export interface BetMultiplierHolder {
  readonly betMultiplierId: number;
}

/**
 * Every call that a machine makes about its own game. It repeats nothing: failures arrive as `ApiResponseException`,
 * for the slot request facade. The whole numbers of a spin result are made whole by the fields of its record.
 */
export class GameService {
  private readonly api = inject(MachineGameApi);
  private readonly gameSession = inject(IGameSession);
  private readonly cheatValues = inject(ICheatValueProvider);
  private readonly host = inject(ExternalApi);

  startGameAsync(machineId: number, token?: CancellationToken) {
    return this.api.startGameAsync(machineId, token);
  }

  stateAsync(machineId: number, token?: CancellationToken) {
    return this.api.stateAsync(machineId, token);
  }

  getFeaturesInfoAsync(gameTypeId: number, machineId: number, token?: CancellationToken) {
    return this.api.getFeaturesInfoAsync(gameTypeId, machineId, token);
  }

  async spinAsync<T extends SpinResponseDto>(
    type: RecordClass<T>,
    linesCount: number,
    betId: number,
    machineId: number,
    requestGuid: string,
    multiplier?: BetMultiplierHolder,
    cheat = ApiRequestCheat.NoCheat,
    token?: CancellationToken,
  ): Promise<T> {
    const request = this.createSpinRequest(linesCount, betId, requestGuid, multiplier, cheat);
    const answer = await this.api.spinAsync(type, machineId, request, token);
    AppGlobals.lastSpinTime = new Date();
    const { experienceController, sessionInfo } = this.gameSession;
    const isFirstSpin = Math.abs(experienceController.currentExperience) < 0.00001;
    if (isFirstSpin && sessionInfo) this.host.firstUserSpin(sessionInfo.userDbId);
    return this.noteBalance(answer);
  }

  async extendedSpinAsync<T extends SpinResponseDto>(
    type: RecordClass<T>,
    linesCount: number,
    betId: number,
    machineId: number,
    requestGuid: string,
    multiplier: BetMultiplierHolder | undefined,
    videoslotGameRequestData: object,
    cheat = ApiRequestCheat.NoCheat,
    token?: CancellationToken,
  ): Promise<T> {
    const requestVideoslot = this.createSpinRequest(linesCount, betId, requestGuid, multiplier, cheat);
    const answer = await this.api.extendedSpinAsync(
      type,
      machineId,
      { requestVideoslot, videoslotGameRequestData },
      token,
    );
    AppGlobals.lastSpinTime = new Date();
    return this.noteBalance(answer);
  }

  async bonusAsync<T extends object>(
    type: RecordClass<T>,
    choice: number,
    machineId: number,
    action: BonusAction,
    cheat = ApiRequestCheat.NoCheat,
    token?: CancellationToken,
  ): Promise<T> {
    const request = { action: BonusActionTools.toString(action), cheat: ApiRequestCheatTools.toString(cheat), choice };
    const answer = await this.api.bonusAsync(type, machineId, request, token);
    if (answer instanceof BonusLevelResponse) fixAdditionalValuesAmfLegacy(answer.additionalValues);
    return this.noteBalance(answer);
  }

  /** The server takes no cheat with a collect. */
  async collectItemAsync<T extends object>(
    type: RecordClass<T>,
    machineId: number,
    choice: number,
    _cheat?: ApiRequestCheat,
    token?: CancellationToken,
  ): Promise<T> {
    return this.noteBalance(await this.api.collectItemsAsync(type, machineId, { choice }, token));
  }

  async collectItemOnPageAsync<T extends object>(
    type: RecordClass<T>,
    machineId: number,
    choice: number,
    pageId: number,
    _cheat?: ApiRequestCheat,
    token?: CancellationToken,
  ): Promise<T> {
    return this.noteBalance(await this.api.collectItemsAsync(type, machineId, { choice, pageId }, token));
  }

  private noteBalance<T extends object>(answer: T): T {
    const status = 'userStatus' in answer ? answer.userStatus : undefined;
    if (status instanceof UserStatus) this.gameSession.serverBalance.update(status.balanceInCoins);
    return answer;
  }

  private createSpinRequest(
    linesCount: number,
    betId: number,
    requestGUID: string,
    multiplier: BetMultiplierHolder | undefined,
    cheat: ApiRequestCheat,
  ) {
    return Object.assign(new SpinRequest(), {
      linesCount,
      betId,
      requestGUID,
      cheat: ApiRequestCheatTools.toString(cheat),
      cheatValue: this.cheatValues.getCheatValue(cheat),
      betMultiplierId: multiplier?.betMultiplierId ?? 0,
    });
  }
}
export { GameService as IGameService };
