import { enumTools } from '#core/records/enumTools';
import { enumOf, list, nullable, string } from '#core/records/fields';

// What the features of a spin say about reels and icons.

export class MovedPosition {
  sourcePosition = 0;
  destinationPosition = 0;
}

export class MovedPositionWithPay extends MovedPosition {
  payValue = 0;
}

/** One fall of icons. */
export class MultiFallenIcons {
  /** After the fall, line by line. */
  viewReels = list(list.of(Number));
  removedIconIds = list(Number);
  movedPositions = list(MovedPosition);
}

export enum AnticipationMode {
  STANDARD = 0,
}
export const AnticipationModeTools = enumTools('AnticipationMode', AnticipationMode);

export class ReelAnticipation {
  reelId = 0;
  flutter = false;
  type = enumOf(AnticipationModeTools, AnticipationMode.STANDARD);
}

export class ReelNudge {
  reelId = 0;
  /** The icons that slide in. */
  nudgingIcons = list(Number);
  startPosition = 0;
  endPosition = 0;
}

export class IconPositionInfo {
  id = 0;
  pos = 0;
  positionOnReel = 0;
  positionOnGameField = 0;
}

export class IconGroupInfo {
  leadIconId = 0;
  positions = list(Number);
  multiplier = 0;
  withMultiplier = false;
}

export class IconsCountWin {
  iconsCount = 0;
  winAmount = 0;
  won = false;
}

export class CoordinateWinInfo {
  id = 0;
  coordinate = 0;
  value = nullable(Number);
  winType = string();
  averageBet = 0;
}

export class ExplodingItemState {
  old = false;
  count = 0;
  exploded = false;
  activated = false;
}
