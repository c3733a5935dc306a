import { withThousandsSeparators } from '#core/FormatUtil';

/** 0.29 × 100 is 28.999…: fifteen digits are all that a binary fraction can be trusted with. */
export function withoutNoise(value: number): number {
  return Number.isInteger(value) ? value : Number(value.toPrecision(15));
}

/**
 * Writes a number by a pattern such as "#,0", "0.00" or "#.###": "0" is a digit that is always there, "#" one that is
 * left out when it says nothing, and "," groups the thousands. Digits beyond the pattern are cut, never rounded up,
 * so that no text shows more coins than the player has.
 */
export function formatNumber(value: number, pattern: string): string {
  if (!Number.isFinite(value)) return String(value);
  const [wholePattern = '', fractionPattern = ''] = pattern.split('.');
  const [whole = '', fraction = ''] = plainDigits(Math.abs(withoutNoise(value))).split('.');
  const padded = whole.padStart(countZeros(wholePattern), '0');
  const decimals = fraction
    .slice(0, fractionPattern.length)
    .replace(/0+$/, '')
    .padEnd(countZeros(fractionPattern), '0');
  const text = (wholePattern.includes(',') ? withThousandsSeparators(padded) : padded) + (decimals && `.${decimals}`);
  return value < 0 && /[1-9]/.test(text) ? `-${text}` : text;
}

/** Fills "{0}" and "{1:#,0}" with the values; a place without a value stays as it is written. */
export function formatComposite(format: string, ...values: unknown[]): string {
  return format.replace(/\{(\d+)(?::([^}]*))?\}/g, (place, index: string, pattern?: string) => {
    if (Number(index) >= values.length) return place;
    const value = values[Number(index)];
    return pattern && typeof value === 'number' ? formatNumber(value, pattern) : String(value);
  });
}

/** `String` writes an exponent for very large and very small numbers. */
function plainDigits(value: number) {
  if (Number.isInteger(value)) return value < 1e21 ? String(value) : BigInt(value).toString();
  return value < 1e-6 ? value.toFixed(20) : String(value);
}

const countZeros = (pattern: string) => pattern.split('0').length - 1;
