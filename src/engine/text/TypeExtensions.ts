import { DAY } from '#core/dates';
import { formatNumber, withoutNoise } from './numericPattern';

export enum TypeExtensionsRoundingMode {
  None,
  Up,
  Down,
}

const BYTE_UNITS = ['B', 'KB', 'MB', 'GB', 'TB'];
const ORDINAL_ENDINGS = ['th', 'st', 'nd', 'rd'];

/** The texts of amounts, times and sizes. */
export class TypeExtensions {
  /** "9,999", "12.3K", "1.2M", "2,500B": at most one decimal, cut. */
  static toShortenedStringFloat(value: number, minDigits = 4): string {
    const [scaled, suffix] = shorten(Math.round(value), minDigits);
    return formatNumber(scaled, '#,0.#') + suffix;
  }

  static toShortenedString(
    value: number,
    minDigits = 4,
    decimals = 1,
    format = '#,0',
    mode = TypeExtensionsRoundingMode.None,
  ): string {
    const [scaled, suffix] = shorten(value, minDigits);
    return formatNumber(TypeExtensions.roundingFunction(scaled, decimals, mode), format) + suffix;
  }

  static roundingFunction(value: number, decimals: number, mode = TypeExtensionsRoundingMode.None): number {
    const unit = 10 ** decimals;
    const units = withoutNoise(value * unit);
    if (mode === TypeExtensionsRoundingMode.Down || decimals === 0) return Math.floor(units) / unit;
    return mode === TypeExtensionsRoundingMode.Up ? Math.ceil(units) / unit : value;
  }

  static toCommaSeparatedStringInt(value: number): string {
    return formatNumber(value, '#,0');
  }

  static toCommaSeparatedString(value: number): string {
    return TypeExtensions.toCommaSeparatedStringInt(value);
  }

  /** Keeps up to two decimals when there are any. */
  static toCommaSeparatedStringFloat(value: number): string {
    return formatNumber(value, '#,0.##');
  }

  /** A price: "5", "4.50", "1,299.99". */
  static toCommaSeparatedStringWithFractional(value: number): string {
    return formatNumber(value, Number.isInteger(value) ? '#,0' : '#,0.00');
  }

  /** "1st", "2nd", "11th". */
  static toOrdinal(value: number): string {
    const isTeen = Math.floor(value / 10) % 10 === 1;
    return `${value}${(!isTeen && ORDINAL_ENDINGS[value % 10]) || 'th'}`;
  }

  static toTwoDigitString(value: number): string {
    return formatNumber(value, '00');
  }

  /** A remaining time: "03:04:05", from a day on "2d 03:04:05". */
  static toTimeString(milliseconds: number): string {
    if (milliseconds < DAY) return TypeExtensions.toTimeWithTotalHoursString(milliseconds);
    return `${Math.floor(milliseconds / DAY)}d ${TypeExtensions.toTimeWithTotalHoursString(milliseconds % DAY)}`;
  }

  /** "51:04:05": the hours go on beyond a day. */
  static toTimeWithTotalHoursString(milliseconds: number): string {
    const seconds = Math.floor(Math.max(0, milliseconds) / 1000);
    return [seconds / 3600, (seconds / 60) % 60, seconds % 60].map(TypeExtensions.toTwoDigitString).join(':');
  }

  /** "512 B", "1.5 MB". */
  static toShortenedBytesString(bytes: number): string {
    let unit = 0;
    while (unit < BYTE_UNITS.length - 1 && bytes >= 1024 ** (unit + 1)) unit++;
    return `${formatNumber(bytes / 1024 ** unit, '#,0.#')} ${BYTE_UNITS[unit]}`;
  }

  static bytesToMb(bytes: number, decimals = 1): number {
    return Number((bytes / 1024 ** 2).toFixed(decimals));
  }
}

function shorten(value: number, minDigits: number): [scaled: number, suffix: string] {
  if (value >= 1e9) return [value / 1e9, 'B'];
  if (value >= 1e6) return [value / 1e6, 'M'];
  if (value >= 10 ** minDigits) return value > 999_000 ? [1, 'M'] : [value / 1000, 'K'];
  return [value, ''];
}
