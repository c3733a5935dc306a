export enum GameButton {
  Spin,
  AutoSpin,
  BetIncrease,
  BetDecrease,
  MaxBet,
  LinesIncrease,
  LinesDecrease,
  MaxLines,
  Options,
  Skin,
}

/** The states that hold a button and free it again, whatever the footer does with its controls. */
export const DefaultSlotStates = { UP: 'Up', DIS: 'Dis' } as const;

export interface IGameControl {
  enable(isEnabled: boolean): void;
}

/** The controls of a machine, by what they do. */
export class GameControls extends Map<GameButton, IGameControl> {}
