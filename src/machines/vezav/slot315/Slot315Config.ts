import { int, list } from '#core/records/fields';

/** Further icons are drawn above the others in this order. */
export class Slot315IconsOrderConfig {
  iconsOrderList = list(Number, []);
}

/** The small reel and those to its right have icons of their own, which the server counts from 1 like the others. */
export class Slot315ReelsMappingConfig {
  smallReelId = int(2);
  smallIconOffset = int(20);
  rightReelsIds = list(Number, [3, 4]);
  rightIconOffset = int(40);
}

/** The lines of one engine lie in the frames of another. */
export class Slot315LinesConfig {
  extendedReelEngineId = int(1);
  extendedLinesEngineId = int(0);
}

/** Returns the icon as each of the three engines has it. The pictures are drawn for the usual offsets. */
export const onAllEngines = (icon: number, { smallIconOffset, rightIconOffset } = new Slot315ReelsMappingConfig()) => [
  icon,
  icon + smallIconOffset,
  icon + rightIconOffset,
];
export const chestIconId = 12;
