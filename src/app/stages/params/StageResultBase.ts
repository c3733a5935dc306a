/** The base of what a stage or sub-stage completes with. */
export class StageResultBase {}
