const priorities: Readonly<Record<string, number>> = { WHEEL: 1, STARS: 2, COINS: 3 };

/** Reads the boosts of the boost wheel game. */
export class Slot166BoostsHelper {
  static getBoostId(type: string, value: number) {
    if (this.isWheelBoost(type)) return `wheel${Math.trunc(value)}`;
    return ['COINS', 'SPIN', 'STARS'].includes(type) ? type.toLowerCase() : 'win';
  }

  static isWheelBoost(type: string) {
    return type === 'WHEEL';
  }

  static isStarsBoost(type: string) {
    return type === 'STARS';
  }

  static getPriority(type: string, _value?: number) {
    return priorities[type] ?? 4;
  }
}
