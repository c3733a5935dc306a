import { int, list } from '#core/records/fields';
import { get, post, restApi } from '#framework/api/pipeline/restApi';

/** A place on the frame over the reels. Both count from 0. */
export class PickYourSpotsPosition {
  constructor(
    public reel = 0,
    public line = 0,
  ) {}
}

export class PickYourSpotsPlayGameRequestDto {
  constructor(
    public bet: number,
    public selectedSpots: readonly PickYourSpotsPosition[],
    public requestGUID: string,
  ) {}
}

export class PickYourSpotsStartGameResponse {
  /** A re-spin that was won is still to be played. */
  gameInProgress = false;
  bets = list(Number, []);
  /** What each cash icon pays for a token, in the order of the icons' ids. */
  paytable = list(Number, []);
  /** The bet of the last game; it is 0 before the first. */
  lastBet = 0;
  selectedSpots = list(PickYourSpotsPosition, []);
  accumulatedPrize = 0;
}

export class PickYourSpotsSpinResponse {
  selectedSpots = list(PickYourSpotsPosition, []);
  /** Icon ids as `[reel][line]`. */
  viewReels = list(list.of(Number), []);
  /** Another spin of the same game follows, with the same spots. */
  respinWon = false;
  /** They pay in this spin, as if they had been selected. */
  extraSpots = list(PickYourSpotsPosition, []);
  multiplier = 1;
  /** What the game has won so far. It is paid with the last spin. */
  accumulatedPrize = 0;
  finalWinType = int();
}

export class PickYourSpotsApi extends restApi('PickYourSpots', {
  getPreviewAsync: get('preview', PickYourSpotsStartGameResponse),
  /** The first spin of a game takes the bet. */
  getSpinResultAsync: post(
    'spin-result',
    PickYourSpotsSpinResponse,
    (request: PickYourSpotsPlayGameRequestDto) => request,
    { json: true },
  ),
}) {}
export { PickYourSpotsApi as IPickYourSpotsGameService };
