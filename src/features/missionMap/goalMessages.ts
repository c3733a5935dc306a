/** One goal of a task, from which its text is made. */
export class GoalInfo<State = unknown, Status = unknown> {
  constructor(
    readonly ruleId: string,
    readonly values: readonly (readonly [property: string, value: unknown])[],
    readonly state: State,
    readonly status: Status,
  ) {}
}

/** A rule has advanced. A task is matched to it by both lane and rule. */
export class ZuviZezoravavRuleUpdateEvent<Progress = number> {
  readonly ruleId: string;
  readonly laneId: string | undefined;

  constructor(
    message: { readonly ruleId: string | number; readonly laneId?: string },
    readonly zuviZezoravavProgress: Progress,
  ) {
    this.ruleId = String(message.ruleId);
    this.laneId = message.laneId;
  }
}
