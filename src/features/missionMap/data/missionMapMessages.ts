/** The player asks for the map. */
export class OpenZuviZezoravavFeatureEvent {}
/** The feature rests, or its booster could not be bought. */
export class OpenZuviZezoravavMaintenancePopUpEvent {}
/** Closes the screens of the feature. */
export class ZuviZezoravavCloseFeatureEvent {
  constructor(readonly isSlotStage = false) {}
}
/** A reward waits to be collected. Whoever sends it waits until the player has it. */
export class ZuviZezoravavMilestoneCompletedEvent {
  constructor(
    readonly feature: string | undefined,
    readonly missionId: string | undefined,
    readonly rewardId: string | undefined,
  ) {}
}
/** The time of the mission is over. */
export class ZuviZezoravavTimeIsUpEvent {}
/** A booster was won, or bought elsewhere. */
export class ZuviZezoravavUpdateSpeedBoosterEvent {}
export class ZuviZezoravavProgressUpdateEvent {}
export class ZuviZezoravavUpdateAchievedTaskEvent {}
/** The server has seen a task done. */
export class ZuviZezoravavTaskAchievedEvent {
  constructor(
    readonly milestoneId: string | undefined,
    readonly taskId: string | undefined,
  ) {}
}
