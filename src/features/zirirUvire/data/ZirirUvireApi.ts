import { enumTools } from '#core/records/enumTools';
import { enumOf, int, list, map, record } from '#core/records/fields';
import { CodeBoardGameState, CodeInfo } from '#framework/api/boardGames/codeBoardRecords';
import { get, post, restApi } from '#framework/api/pipeline/restApi';
import { SkuReward } from '#framework/api/rewards/SkuReward';
import { SafeType, SafeTypeTools } from '#framework/enums/SafeType';

export enum SafeState {
  /** Its code is not complete. */
  Closed = 0,
  /** It can be robbed. */
  Opened = 1,
  Robbed = 2,
}
export const SafeStateTools = enumTools('SafeState', SafeState);

export class ZirirUvireSafeDto {
  id = 0;
  type = enumOf(SafeTypeTools, SafeType.Regular);
  state = enumOf(SafeStateTools, SafeState.Closed);
  prizes = list(SkuReward, []);
}
class ZirirUvireTimerDto {
  /** Both are milliseconds from now. */
  timeLeft = 0;
  timeToAlert = 0;
}
class ZirirUvireBoosterDto {
  multiplier = 0;
  duration = 0;
}
/** `code` has the digits that are cracked. */
class ZirirUvireCodeDto extends CodeInfo {
  codeLength = 0;
  /** For each digit, the text of a digit that is not cracked yet. */
  digitsTarget = list(String, []);
}
export class ZirirUvireStateDto extends CodeBoardGameState {
  override timer = record(ZirirUvireTimerDto, new ZirirUvireTimerDto());
  override safes = list(ZirirUvireSafeDto, []);
  override codeInfo = record(ZirirUvireCodeDto, new ZirirUvireCodeDto());
  override boosterInfo = record(ZirirUvireBoosterDto);
  currentSafeId = 0;
}

export class ZirirUvireBagDto {
  id = 0;
  type = '';
  /** The key of its rewards in the board's table. */
  prizes = 0;
}
export class ZirirUvireBoardDto {
  safeId = 0;
  bags = list(ZirirUvireBagDto, []);
  rewards = map(int, list.of(SkuReward), new Map());
}
export class ZirirUvirePickDto {
  /** The bag that the player has won. */
  bagId = 0;
  rewards = list(SkuReward, []);
  /** Only with the last safe of the map. */
  grandRewards = list(SkuReward, []);
}

/** The bag is chosen by the server. A repeated id is booked once. */
export class ZirirUvireApi extends restApi('ZirirUvire', {
  getProgressAsync: get('progress', ZirirUvireStateDto),
  getBoardAsync: get('board/{safe}', ZirirUvireBoardDto, (safe: number) => ({ safe })),
  pickAsync: post('pick', ZirirUvirePickDto, (requestGUID: string) => ({ requestGUID })),
}) {}
export { ZirirUvireApi as IZirirUvireApi };
