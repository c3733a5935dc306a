export const questsTutorialName = 'Challenges2';

/** Each has the number under which the server counts it. */
export enum Challenges2WalkthroughSteps {
  None,
  MainPage,
  CompleteDailyQuest,
  MachineBonusGame,
}
export enum Challenges2WalkthroughType {
  FromLobby,
  FromMachine,
}

export class Challenges2WalkthroughParams {
  constructor(readonly step = Challenges2WalkthroughSteps.None) {}
}
export { Challenges2WalkthroughParams as Challenges2WalkthroughParameters };

export class Challenges2WalkthroughSubStageParams {
  constructor(
    readonly type = Challenges2WalkthroughType.FromLobby,
    readonly step = Challenges2WalkthroughSteps.None,
  ) {}
}
