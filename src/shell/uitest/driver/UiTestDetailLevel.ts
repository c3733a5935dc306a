import { ArgumentException } from '#core/errors';

/** How much the element tree tells of each node. */
export enum UiTestDetailLevel {
  /** Its kind. */
  NONE,
  /** Also its class, id, visibility and text. */
  MINIMUM,
  /** Also its control and its place on the page. */
  FULL,
}

export function parseUiTestDetailLevel(text: string, ignoreCase = false): UiTestDetailLevel {
  const level: unknown = UiTestDetailLevel[(ignoreCase ? text.toUpperCase() : text) as keyof typeof UiTestDetailLevel];
  if (typeof level !== 'number') throw new ArgumentException(`Requested value \`${text}\` was not found.`);
  return level;
}
