import { json, list } from '#core/records/fields';

export class BonusWheelSegmentDto {
  id = 0;
  weight = 0;
  value = json();
  winAmount = 0;

  toString() {
    return `Id: ${this.id}, WinAmount: ${this.winAmount}`;
  }
}

export class BonusWheelDto {
  segments = list(BonusWheelSegmentDto);
  maxAmount = 0;
  specialMultiplier = false;
}
