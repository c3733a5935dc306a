import { WheelSpinConfig } from '../../framework/components/wheels/wheelPhases';

export class Bonus326WheelConfig extends WheelSpinConfig {
  static readonly WHEEL_BONUS_PRIZE_ID = 30;
  static readonly JP_PRIZES: readonly number[] = [20, 21, 22, 23];

  /** The items 1 to 5 are coins, and 40 and 41 open the wheel of that id. */
  readonly slot326WheelsList = [
    { wheelId: 0, name: 'BLUE', itemIds: [3, 1, 40, 2, 3, 1, 20, 2] },
    { wheelId: 40, name: 'PURPLE', itemIds: [4, 2, 41, 3, 4, 2, 21, 3] },
    { wheelId: 41, name: 'GREEN', itemIds: [5, 3, 22, 4, 5, 3, 23, 4] },
  ];
}
