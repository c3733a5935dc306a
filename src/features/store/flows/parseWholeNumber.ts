import { FormatException } from '#core/errors';

export function parseWholeNumber(text: string | undefined): number {
  if (!/^\s*[+-]?\d+\s*$/.test(text ?? '')) throw new FormatException(`"${text}" is no whole number`);
  return Number(text);
}
